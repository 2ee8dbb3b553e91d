import { askIfHere } from '@/accounts/geography/askIfHere';
import { readCustomerCurrentLocation, readPostalPlace, tellNoPosition } from '@/accounts/geography/currentLocation';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { hasDeliveryArea } from '../addresses';
import { areYouAt, deliveryAddressCopy } from './deliveryAddress.copy';
import { fieldsOfPlace, isWholeAddress, noPosition } from './formPosition';
import type { AddressForm, useAddressForm } from './useAddressForm';

/** The address where the customer says that she is: the saved one in the form, or a new one. */
type Here = 'saved' | 'new';

/** Takes the device's position into the address form, after a question. */
export function useCurrentPosition({ form, isKnown, change, open, startNew }: ReturnType<typeof useAddressForm>) {
  const { language } = useI18n();
  const isStillHere = useIsStillHere();
  const copy = deliveryAddressCopy[language];
  const { onPress: fillIn, busy: isReading } = useSinglePress((here?: Here) => takePosition(here).catch(tellFailure));

  async function takePosition(here: Here | undefined) {
    const isNowhere = form.lat == null && !hasDeliveryArea(form.geography);
    const { lat, lng } = await readCustomerCurrentLocation(here === 'saved' && isNowhere);
    // The texts of a saved address stay as they are.
    const place = here === 'saved' ? undefined : await readPostalPlace({ lat, lng });
    // A position that comes late must not change an address behind the customer's back.
    if (!isStillHere()) return;

    function fill(taken: AddressForm['taken']) {
      change((now) => ({ ...(place && fieldsOfPlace(place, now, form)), lat, lng, taken }), false);
      // The open form shows that the address is not saved yet.
      open();
    }

    function fillHere() {
      fill('here');
      premiumToast(here === 'new' || !form.street ? copy.incompleteGeo : copy.positionAdded, 'info');
    }

    if (here) return fillHere();
    if (!place?.street) {
      const elsewhere = () => change(() => noPosition, false);
      return askIfHere(copy.title, language, { here: fillHere, elsewhere });
    }
    fill('atStreet');
    if (!isWholeAddress(place)) premiumAlert(copy.title, copy.incompleteGeo, undefined, { variant: 'warning' });
  }

  function tellFailure(error: unknown) {
    const texts = { title: copy.title, denied: copy.denied, notFound: copy.noPosition };
    if (isStillHere()) tellNoPosition(error, language, texts);
  }

  function ask() {
    const cancel = { text: copy.cancel, style: 'cancel' } as const;
    // The dialogs close without waiting for the position. One may open while the screen is still appearing, and that
    // change of route would close it.
    const options = { variant: 'confirmation', icon: 'location-outline', outlivesScreen: true } as const;
    const { street, houseNumber } = form;
    if (isKnown && street.trim()) {
      // Whoever has lunch brought to work must not move her saved home there.
      const yes = { text: copy.yes, onPress: () => void fillIn('saved') };
      const no = { text: copy.addHere, onPress: () => startNew(() => void fillIn('new')) };
      premiumAlert(copy.useLocation, areYouAt[language](`${street} ${houseNumber}`.trim()), [cancel, yes, no], options);
    } else {
      const use = { text: copy.useLocation, onPress: () => void fillIn() };
      premiumAlert(copy.useLocation, copy.locationBody, [cancel, use], options);
    }
  }

  return { ask, isReading };
}
