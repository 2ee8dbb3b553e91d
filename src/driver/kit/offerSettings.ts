import type { Language } from '@/core/market';
import { deviceLocation } from '@/platform/location';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { driverPortalLabel } from '../driver.copy';

type Settings = keyof NonNullable<typeof deviceLocation.settings>;

/** Shows what the phone prevents, with a button to the settings that help, where the app can open them. */
export function offerSettings(title: string, message: string, language: Language, settings: Settings = 'ofApp'): void {
  const open = deviceLocation.settings?.[settings];
  premiumAlert(
    title,
    message,
    open && [
      { text: driverPortalLabel(language, 'cancel'), style: 'cancel' },
      { text: driverPortalLabel(language, 'openSettings'), onPress: open },
    ],
    { variant: 'warning', icon: 'location-outline' },
  );
}
