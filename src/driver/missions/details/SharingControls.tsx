import type { Language } from '@/core/market';
import { deviceLocation } from '@/platform/location';
import { Button } from '@/ui/controls/Button';
import { offerSettings } from '@/ui/dialogs/offerSettings';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { driverPortalLabel } from '../../driver.copy';
import type { useDriverOrderLocation } from '../../location/useDriverOrderLocation';
import { locationCopy, notificationPermissionCopy } from './locationSharing.copy';

export type Sharing = ReturnType<typeof useDriverOrderLocation>;

/** Starts sharing after the driver has read what it means. Whoever cannot share is told why. */
export function StartSharing({ sharing }: { sharing: Sharing }) {
  const { language } = useI18n();
  const copy = locationCopy[language];

  async function start() {
    const state = await sharing.start();
    if (state === 'error') premiumAlert(driverPortalLabel(language, 'requestFailed'));
    const offer = (message: string, settings = deviceLocation.settings?.ofApp) =>
      offerSettings(language, { title: copy.title, message, settings });
    if (state === 'gps-disabled') offer(copy.servicesDisabled, deviceLocation.settings?.ofDevice);
    if (state === 'denied') offer(copy.denied);
    if (state === 'background-denied') offer(copy.allowAllTheTime);
  }

  function disclose() {
    const buttons = [
      { text: copy.cancel, style: 'cancel' as const },
      // The dialog closes without waiting for the start, because the phone's own questions would appear behind it.
      { text: copy.continue, onPress: () => void start() },
    ];
    const options = { variant: 'confirmation', icon: 'location-outline' } as const;
    premiumAlert(copy.permissionTitle, copy.permissionBody, buttons, options);
  }

  return <Button kind="secondary" label={copy.start} disabled={!sharing.eligible} onPress={disclose} />;
}

/** Stops sharing, or helps when it does not work. */
export function SharingControls({ sharing }: { sharing: Sharing }) {
  const { language } = useI18n();
  const copy = locationCopy[language];
  const { eligible, enabled, state, servicesEnabled } = sharing;
  const { settings } = deviceLocation;
  const openSettings = servicesEnabled === false ? settings?.ofDevice : isSharingRefused(sharing) && settings?.ofApp;
  const canRetry = enabled && ['error', 'retrying'].includes(state);

  /** Ends sharing. When that fails, the driver has to know that their position is still shared. */
  const stop = () => sharing.stop().catch(() => premiumAlert(driverPortalLabel(language, 'requestFailed')));

  return (
    <>
      {enabled && <Button kind="secondary" label={copy.stop} disabled={!eligible} onPress={stop} />}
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

/** Whether the driver has refused a permission. It may have been allowed since, in the phone's settings. */
export function isSharingRefused({ state, ...sharing }: Sharing): boolean {
  const isAllowed =
    sharing.foregroundPermissionGranted && sharing.backgroundPermissionGranted && sharing.notificationPermissionGranted;
  return !isAllowed && /denied$/.test(state);
}
