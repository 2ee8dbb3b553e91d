import type { Language } from '@/core/market';
import { signedInSession } from '@/core/session/revision';
import { requestMobilePushPermissionAndSync } from '@/notifications/push/registration';
import { loadNativeNotifications, supportsNativeNotifications, visitMobilePushSettings } from '@/platform/push';
import { type PremiumDialogOptions, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { notificationPermissionCopy } from './notificationPermission.copy';

/**
 * Channel that explains a driver's notifications in the phone's settings. The notification that is shown while the
 * position is read comes from the location package, which uses a channel of its own.
 */
const DRIVER_LOCATION_NOTIFICATION_CHANNEL_ID = 'driver-location';

const LONGEST_VISIT_TO_SETTINGS_MS = 180_000;

/** Creates the channel, or updates its texts. Android does not ask for the permission while there is no channel. */
export async function ensureDriverLocationNotificationChannel(language: Language): Promise<void> {
  const phone = await loadNativeNotifications();
  const { channelName, channelDescription } = notificationPermissionCopy[language];
  await phone?.setQuietChannel({
    id: DRIVER_LOCATION_NOTIFICATION_CHANNEL_ID,
    name: channelName,
    description: channelDescription,
  });
}

export async function getDriverNotificationPermissionSnapshot(): Promise<{ granted: boolean; canAskAgain: boolean }> {
  const phone = await loadNativeNotifications();
  return phone ? phone.readPermission() : { granted: false, canAskAgain: false };
}

let flow: Promise<boolean> | undefined;

/**
 * Asks for the permission if it is missing, and resolves to whether notifications are allowed in the end. Calls that
 * come while the driver is being asked get the same answer.
 */
export function ensureDriverNotificationPermission(language: Language): Promise<boolean> {
  if (!supportsNativeNotifications()) return Promise.resolve(false);
  flow ??= askForPermission(language).finally(() => {
    flow = undefined;
  });
  return flow;
}

async function askForPermission(language: Language): Promise<boolean> {
  const phone = await loadNativeNotifications();
  if (!phone) return false;
  await ensureDriverLocationNotificationChannel(language);
  const { granted, canAskAgain } = await getDriverNotificationPermissionSnapshot();
  if (granted) return true;
  if (canAskAgain && !(await explain(language))) return false;
  const session = signedInSession();
  if (!session) return false;
  const { permission } = await requestMobilePushPermissionAndSync(session, language);
  return permission.granted || offerSettings(language);
}

/** Keeps a question open until it is answered, also when the screen below it changes: the flow waits for the answer. */
const untilAnswered = { cancelable: false, outlivesScreen: true } satisfies PremiumDialogOptions;

function explain(language: Language): Promise<boolean> {
  const copy = notificationPermissionCopy[language];
  return new Promise((resolve) => {
    premiumAlert(
      copy.explanationTitle,
      copy.explanationBody,
      [
        { text: copy.cancel, style: 'cancel', onPress: () => resolve(false) },
        { text: copy.continue, onPress: () => resolve(true) },
      ],
      { variant: 'info', icon: 'notifications-outline', ...untilAnswered },
    );
  });
}

function offerSettings(language: Language): Promise<boolean> {
  const copy = notificationPermissionCopy[language];
  return new Promise((resolve) => {
    premiumAlert(
      copy.deniedTitle,
      copy.deniedBody,
      [
        { text: copy.cancel, style: 'cancel', onPress: () => resolve(false) },
        // The dialog stays busy until the driver is back from the settings.
        { text: copy.openSettings, onPress: () => recheckAfterOpeningSettings().then(resolve) },
      ],
      { variant: 'warning', icon: 'notifications-off-outline', ...untilAnswered },
    );
  });
}

async function recheckAfterOpeningSettings(): Promise<boolean> {
  await visitMobilePushSettings(LONGEST_VISIT_TO_SETTINGS_MS);
  const permission = await getDriverNotificationPermissionSnapshot().catch(() => undefined);
  return permission?.granted ?? false;
}
