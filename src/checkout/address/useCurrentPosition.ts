import { useNavigation } from 'expo-router';
import { deviceLocation } from '@/platform/location';
import { type PremiumDialogButton, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { fieldsOfPlace, isWholeAddress, readCustomerCurrentLocation, readPostalPlace } from './currentLocation';
import { deliveryAddressCopy } from './deliveryAddress.copy';
import type { AddressForm, useAddressForm } from './useAddressForm';

/** Fills the address from where the device is, after a question. */
export function useCurrentPosition({ form, change, open }: ReturnType<typeof useAddressForm>) {
  const { language } = useI18n();
  const { isFocused: isInFront } = useNavigation();
  const copy = deliveryAddressCopy[language];
  const { onPress: fill, busy: isReading } = useSinglePress(() => readPosition().catch(tellFailure));

  async function readPosition() {
    const position = await readCustomerCurrentLocation();
    const place = await readPostalPlace(position);
    const found = place ? fieldsOfPlace(place, form) : {};
    // What the person has typed meanwhile is what they want.
    change((now) => ({ ...position, ...fieldsWhere(found, (name) => now[name] === form[name]) }));
    // Nothing of it is saved yet, and the open form says so.
    open();
    if (!place || !isWholeAddress(place)) tell(copy.incompleteGeo);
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
        // The dialog does not wait for the position.
        { text: copy.useLocation, onPress: () => void fill() },
      ],
      // It may come up together with the screen.
      { variant: 'confirmation', icon: 'location-outline', outlivesScreen: true },
    );
  }

  return { ask, isReading };
}

function fieldsWhere(fields: Partial<AddressForm>, isWanted: (name: keyof AddressForm) => boolean) {
  const wanted = Object.entries(fields).filter(([name]) => isWanted(name as keyof AddressForm));
  return Object.fromEntries(wanted) as Partial<AddressForm>;
}
