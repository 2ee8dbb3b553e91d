import { useNavigation } from 'expo-router';
import { askIfHere } from '@/accounts/geography/askIfHere';
import { readCustomerCurrentLocation, readPostalPlace, tellNoPosition } from '@/accounts/geography/currentLocation';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { areYouAt, deliveryAddressCopy } from './deliveryAddress.copy';
import { fieldsOfPlace, isWholeAddress, noPosition } from './formPosition';
import type { AddressForm, useAddressForm } from './useAddressForm';

/** Takes the device's position into the address form, after a question. */
export function useCurrentPosition({ form, change, open, startNew }: ReturnType<typeof useAddressForm>) {
  const { language } = useI18n();
  const { isFocused: isInFront } = useNavigation();
  const copy = deliveryAddressCopy[language];
  const { onPress: read, busy: isReading } = useSinglePress((take: () => Promise<void>) => take().catch(tellFailure));

  /** Adds the position to a saved address. Its texts stay as they are. */
  async function addPosition() {
    const { lat, lng } = await readCustomerCurrentLocation();
    // A position that comes late must not change an address behind the customer's back.
    if (!isInFront()) return;
    change(() => ({ lat, lng, taken: 'here' }), false);
    open();
    premiumToast(copy.positionAdded, 'info');
  }

  /** Fills in a new address. With `isHere`, its customer has said already that she is there. */
  async function fillIn(isHere: boolean) {
    const { lat, lng } = await readCustomerCurrentLocation();
    const place = await readPostalPlace({ lat, lng });
    if (!isInFront()) return;

    function fill(taken: AddressForm['taken']) {
      change((now) => ({ ...(place && fieldsOfPlace(place, now, form)), lat, lng, taken }), false);
      // The open form shows that the new address is not saved yet.
      open();
    }

    function fillHere() {
      fill('here');
      premiumToast(isHere || !form.street ? copy.incompleteGeo : copy.positionAdded, 'info');
    }

    if (isHere) return fillHere();
    if (!place?.street) {
      const elsewhere = () => change(() => noPosition, false);
      return askIfHere(copy.title, language, { here: fillHere, elsewhere });
    }
    fill('atStreet');
    if (!isWholeAddress(place)) premiumAlert(copy.title, copy.incompleteGeo, undefined, { variant: 'warning' });
  }

  function tellFailure(error: unknown) {
    const texts = { title: copy.title, denied: copy.denied, notFound: copy.noPosition };
    if (isInFront()) tellNoPosition(error, language, texts);
  }

  function ask() {
    const cancel = { text: copy.cancel, style: 'cancel' } as const;
    // The dialogs close without waiting for the position. One may open while the screen is still appearing, and that
    // change of route would close it.
    const options = { variant: 'confirmation', icon: 'location-outline', outlivesScreen: true } as const;
    const { savedAddressId, street, houseNumber } = form;
    if (savedAddressId && street.trim()) {
      // Whoever has lunch brought to work must not move her saved home there.
      const yes = { text: copy.yes, onPress: () => void read(addPosition) };
      const no = { text: copy.addHere, onPress: () => startNew(() => void read(() => fillIn(true))) };
      premiumAlert(copy.useLocation, areYouAt[language](`${street} ${houseNumber}`.trim()), [cancel, yes, no], options);
    } else {
      const use = { text: copy.useLocation, onPress: () => void read(() => fillIn(false)) };
      premiumAlert(copy.useLocation, copy.locationBody, [cancel, use], options);
    }
  }

  return { ask, isReading };
}
