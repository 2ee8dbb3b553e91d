import type { Language } from '@/core/market';
import { deviceLocation } from '@/platform/location';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { driverPortalLabel } from '../../driver.copy';
import { driverText } from '../../kit/driverText';
import type { useDriverOrderLocation } from '../../location/useDriverOrderLocation';
import { locationCopy, notificationPermissionCopy } from './locationSharing.copy';

export type Sharing = ReturnType<typeof useDriverOrderLocation>;

/** Starts or stops sharing. It starts only after the driver has read what it means. */
export function SharingControls({ sharing }: { sharing: Sharing }) {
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
        <Button label={copy.start} disabled={!eligible} onPress={disclose} />
      )}
      {canRetry && <Button kind="secondary" label={copy.retry} onPress={sharing.retry} />}
      {openSettings && <Button kind="secondary" label={copy.openSettings} onPress={openSettings} />}
    </>
  );
}

/** The offer to share at the end of the page, with the reason if the phone does not allow it. */
export function SharingOffer({ sharing }: { sharing: Sharing }) {
  const { language } = useI18n();
  const signals = useStatusColors();
  return (
    <>
      {isRefused(sharing) && (
        <Text accessibilityLiveRegion="polite" style={[driverText.body, { color: signals.error }]}>
          {sharingStatus(sharing, language)}
        </Text>
      )}
      <SharingControls sharing={sharing} />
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

const isRefused = ({ servicesEnabled, state }: Sharing) =>
  servicesEnabled === false || ['error', 'denied', 'background-denied', 'notification-denied'].includes(state);

/** Whether only the phone's settings can help, because the phone no longer shows its permission question. */
function needsSettings({ servicesEnabled, state, permissionCanAskAgain }: Sharing): boolean {
  const isDenied = state === 'denied' || state === 'background-denied';
  return servicesEnabled === false || state === 'notification-denied' || (isDenied && !permissionCanAskAgain);
}
