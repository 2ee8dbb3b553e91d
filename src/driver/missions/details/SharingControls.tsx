import type { Language } from '@/core/market';
import { deviceLocation } from '@/platform/location';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { driverPortalLabel } from '../../driver.copy';
import type { useDriverOrderLocation } from '../../location/useDriverOrderLocation';
import { locationCopy, notificationPermissionCopy } from './locationSharing.copy';

export type Sharing = ReturnType<typeof useDriverOrderLocation>;

type SharingControlsProps = {
  sharing: Sharing;
  /** Keeps "Start" from taking a press that was meant for the button which stood there before: see `ActionPressable`. */
  agreesTo?: string;
};

/** Starts or stops sharing. It starts only after the driver has read what it means. */
export function SharingControls({ sharing, agreesTo }: SharingControlsProps) {
  const { language } = useI18n();
  const copy = locationCopy[language];
  const { eligible, enabled, state } = sharing;
  const openSettings = needsSettings(sharing) && deviceLocation.settings?.ofApp;
  const canRetry = enabled && ['error', 'retrying'].includes(state);

  function disclose() {
    const buttons = [
      { text: copy.cancel, style: 'cancel' as const },
      // The dialog closes without waiting for the start, because the phone's own questions would appear behind it.
      { text: copy.continue, onPress: () => void sharing.start() },
    ];
    const options = { variant: 'confirmation', icon: 'location-outline' } as const;
    premiumAlert(copy.permissionTitle, copy.permissionBody, buttons, options);
  }

  /** Ends sharing. When that fails, the driver has to know that their position is still shared. */
  const stop = () => sharing.stop().catch(() => premiumAlert(driverPortalLabel(language, 'requestFailed')));

  return (
    <>
      {enabled ? (
        <Button kind="secondary" label={copy.stop} disabled={!eligible} onPress={stop} />
      ) : (
        <Button label={copy.start} disabled={!eligible} agreesTo={agreesTo} onPress={disclose} />
      )}
      {canRetry && <Button kind="secondary" label={copy.retry} onPress={sharing.retry} />}
      {openSettings && <Button kind="secondary" label={copy.openSettings} onPress={openSettings} />}
    </>
  );
}

export function sharingStatus({ servicesEnabled, state }: Sharing, language: Language): string {
  const copy = locationCopy[language];
  if (servicesEnabled === false) return copy.servicesDisabled;
  const lines: Partial<Record<Sharing['state'], string>> = {
    active: copy.active,
    'requesting-permission': copy.requesting,
    'requesting-background-permission': copy.requestingBackground,
    denied: copy.denied,
    'background-denied': copy.backgroundDenied,
    'notification-denied': notificationPermissionCopy[language].denied,
    retrying: copy.retrying,
    error: copy.error,
  };
  return lines[state] ?? copy.idle;
}

/** Whether the phone does not allow sharing. What was refused once may have been allowed since, in its settings. */
export function isSharingRefused({ servicesEnabled, state, ...sharing }: Sharing): boolean {
  const isAllowed =
    sharing.foregroundPermissionGranted && sharing.backgroundPermissionGranted && sharing.notificationPermissionGranted;
  return servicesEnabled === false || (!isAllowed && /denied$/.test(state));
}

/** Whether only the phone's settings can help, because the phone no longer shows its permission question. */
function needsSettings({ servicesEnabled, state, permissionCanAskAgain }: Sharing): boolean {
  const isDenied = state === 'denied' || state === 'background-denied';
  return servicesEnabled === false || state === 'notification-denied' || (isDenied && !permissionCanAskAgain);
}
