import { useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';
import { askIfHere, askIfThere } from '@/accounts/geography/askIfHere';
import { sameText } from '@/core/sameText';
import { deviceLocation } from '@/platform/location';
import { type PremiumDialogButton, premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { isWholeAddress, readCustomerCurrentLocation, readPostalPlace } from './currentLocation';
import { deliveryAddressCopy } from './deliveryAddress.copy';
import { withFound, withoutFound } from './formPosition';
import type { useAddressForm } from './useAddressForm';

/** Fills the address form from the device's position, after a confirmation dialog. */
export function useCurrentPosition({ form, change, open, startNew }: ReturnType<typeof useAddressForm>) {
  const { language } = useI18n();
  const { isFocused: isInFront } = useNavigation();
  const copy = deliveryAddressCopy[language];
  const { onPress: fill, busy: isReading } = useSinglePress(() => readPosition().catch(tellFailure));

  // To find a position takes a while, in which people go on typing.
  const formNow = useRef(form);
  useEffect(() => {
    formNow.current = form;
  });

  async function readPosition() {
    const position = await readCustomerCurrentLocation();
    const place = await readPostalPlace(position);
    const { street, houseNumber, savedAddressId, found } = formNow.current;
    const isTyped = street !== '' && street !== found?.street;

    function fill(keepsStreet = isTyped) {
      change((now, saved) => withFound(now, saved, place, position), false);
      // The open form shows that the new address is not saved yet.
      open();
      if (keepsStreet) premiumToast(copy.positionAdded, 'info');
      else if (!place || !isWholeAddress(place)) premiumToast(copy.incompleteGeo, 'info');
    }

    function askAboutDoor() {
      // Whoever orders lunch at work must not move her home there.
      const another = { no: copy.newAddress, elsewhere: () => startNew(() => fill(false)) };
      const door = `${street} ${houseNumber}`.trim();
      askIfThere(door, language, { here: fill, elsewhere: () => undefined, ...(savedAddressId && another) });
    }

    if (!isInFront()) return;
    if (place?.street) {
      const isSameDoor = sameText([place.street, place.streetNumber || houseNumber], [street, houseNumber]);
      return !isTyped || isSameDoor ? fill() : askAboutDoor();
    }
    askIfHere(copy.title, language, {
      here: isTyped && savedAddressId ? askAboutDoor : fill,
      elsewhere: () => found && change(withoutFound, false),
    });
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
