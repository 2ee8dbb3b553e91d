import { useNavigation } from 'expo-router';
import { askIfHere } from '@/accounts/geography/askIfHere';
import { deviceLocation } from '@/platform/location';
import type { Position } from '@/platform/positionFix';
import { type PremiumDialogButton, premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { fieldsOfPlace, isWholeAddress, readCustomerCurrentLocation, readPostalPlace } from './currentLocation';
import { deliveryAddressCopy } from './deliveryAddress.copy';
import { takenFor, withoutTaken } from './formPosition';
import type { AddressForm, useAddressForm } from './useAddressForm';

/** Fills the address form from the device's position, after a confirmation dialog. */
export function useCurrentPosition({ form, change, open, startNew }: ReturnType<typeof useAddressForm>) {
  const { language } = useI18n();
  const { isFocused: isInFront } = useNavigation();
  const copy = deliveryAddressCopy[language];
  const { onPress: fill, busy: isReading } = useSinglePress(() => readPosition().catch(tellFailure));

  async function readPosition() {
    const position = await readCustomerCurrentLocation();
    const place = await readPostalPlace(position);
    const found = place ? fieldsOfPlace(place, form) : {};

    function fill() {
      // Fields that the user has changed in the meantime keep what was typed.
      change((now) => {
        const fields = fieldsWhere(found, (name) => now[name] === '' || now[name] === form[name]);
        return { ...fields, ...takenFor({ ...now, ...fields }, position) };
      }, false);
      // The open form shows that the new address is not saved yet.
      open();
    }

    // A position that comes late must not change an address behind the customer's back.
    if (!isInFront()) return;
    if (place?.street) {
      fill();
      if (!isWholeAddress(place)) tell(copy.incompleteGeo);
    } else {
      askIfHere(copy.title, language, {
        here: () => {
          // Whoever has lunch brought to work must not move her saved home there.
          if (isSavedElsewhere(form, position)) startNew(fill);
          else fill();
          premiumToast(form.street ? copy.positionAdded : copy.incompleteGeo, 'info');
        },
        elsewhere: () => {
          if (form.takenWith) change((now, saved) => withoutTaken(now, saved, found), false);
        },
      });
    }
  }

  function tellFailure(error: unknown) {
    const reason = error instanceof Error ? error.message : '';
    const { settings } = deviceLocation;
    if (reason === 'LOCATION_SERVICES_DISABLED') tell(copy.services, settings?.ofDevice);
    else if (reason === 'LOCATION_PERMISSION_DENIED') tell(copy.denied, settings?.ofApp);
    else tell(copy.noPosition);
  }

  function tell(message: string, openSettings?: () => Promise<void>) {
    if (!isInFront()) return;
    const buttons: PremiumDialogButton[] | undefined = openSettings && [
      { text: copy.cancel, style: 'cancel' },
      { text: copy.openSettings, onPress: openSettings },
    ];
    premiumAlert(copy.title, message, buttons, { variant: 'warning', icon: 'location-outline' });
  }

  function ask() {
    premiumAlert(
      copy.useLocation,
      copy.locationBody,
      [
        { text: copy.cancel, style: 'cancel' },
        // The dialog closes without waiting for the position.
        { text: copy.useLocation, onPress: () => void fill() },
      ],
      // The dialog may open while the screen is still appearing, and that change of route would close it.
      { variant: 'confirmation', icon: 'location-outline', outlivesScreen: true },
    );
  }

  return { ask, isReading };
}

/** Whether this is a saved address that lies elsewhere, half a kilometre away or more. */
function isSavedElsewhere({ savedAddressId, takenWith, lat, lng }: AddressForm, here: Position): boolean {
  const isSaved = savedAddressId !== undefined && !takenWith && lat != null && lng != null;
  return isSaved && Math.hypot(lat - here.lat, lng - here.lng) > 0.005;
}

function fieldsWhere(fields: Partial<AddressForm>, isWanted: (name: keyof AddressForm) => boolean) {
  const wanted = Object.entries(fields).filter(([name]) => isWanted(name as keyof AddressForm));
  return Object.fromEntries(wanted) as Partial<AddressForm>;
}
