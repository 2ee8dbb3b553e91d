import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import type { Language } from '@/core/market';
import { deviceLocation } from '@/platform/location';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { baseColors } from '@/ui/theme/palettes';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { driverPortalLabel } from '../../driver.copy';
import { driverText } from '../../kit/driverText';
import { useDriverOrderLocation } from '../../location/useDriverOrderLocation';
import { locationCopy, notificationPermissionCopy } from './locationSharing.copy';

const { info, error } = baseColors;

type Sharing = ReturnType<typeof useDriverOrderLocation>;

/** Lets the customer follow the driver on a map. Sharing starts only after the driver has read what it means. */
export function LocationSharingCard({ order }: { order: Order }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = locationCopy[language];
  const sharing = useDriverOrderLocation(order, language);
  const { eligible, enabled, state, lastPublishedAt } = sharing;
  const openSettings = needsSettings(sharing) && deviceLocation.settings?.ofApp;
  const canRetry = enabled && ['error', 'retrying'].includes(state);
  const hasFailed = ['error', 'denied', 'notification-denied'].includes(state);
  const quiet = [driverText.body, { color: theme.textSecondary }];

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
    <Card>
      <View style={styles.head}>
        <Ionicons name="navigate" size={28} color={info} />
        <View style={styles.rest}>
          <Text role="heading" style={[driverText.title, { color: theme.text }]}>
            {copy.title}
          </Text>
          <Text
            accessibilityLiveRegion="polite"
            style={[driverText.body, { color: hasFailed ? error : theme.textSecondary }]}
          >
            {statusLine(sharing, language)}
          </Text>
        </View>
      </View>
      <Text style={quiet}>{eligible ? copy.foreground : copy.unavailable}</Text>
      {lastPublishedAt && (
        <Text style={quiet}>
          {`${copy.lastUpdate}: ${inOwnDirection(formatDate(lastPublishedAt, 'toTheSecond', language))}`}
        </Text>
      )}
      <View>
        <Permission label={copy.foregroundPermission} isGranted={sharing.foregroundPermissionGranted} />
        <Permission label={copy.backgroundPermission} isGranted={sharing.backgroundPermissionGranted} />
        <Permission
          label={notificationPermissionCopy[language].permission}
          isGranted={sharing.notificationPermissionGranted}
        />
      </View>
      {enabled ? (
        <Button kind="secondary" label={copy.stop} disabled={!eligible} onPress={stop} />
      ) : (
        <Button label={copy.start} disabled={!eligible} onPress={disclose} />
      )}
      {canRetry && <Button kind="secondary" label={copy.retry} onPress={sharing.retry} />}
      {openSettings && <Button kind="secondary" label={copy.openSettings} onPress={openSettings} />}
    </Card>
  );
}

function statusLine({ servicesEnabled, state }: Sharing, language: Language): string {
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

/** Whether only the phone's settings can help, because the phone no longer shows its permission question. */
function needsSettings({ servicesEnabled, state, permissionCanAskAgain }: Sharing): boolean {
  const isDenied = state === 'denied' || state === 'background-denied';
  return servicesEnabled === false || state === 'notification-denied' || (isDenied && !permissionCanAskAgain);
}

function Permission({ label, isGranted }: { label: string; isGranted: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const copy = locationCopy[language];
  return (
    <View accessible style={styles.permission}>
      <Text style={[driverText.body, styles.rest, { color: theme.text }]}>{label}</Text>
      <Text style={[driverText.strong, { color: isGranted ? signals.success : signals.warning }]}>
        {isGranted ? copy.granted : copy.required}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12 },
  rest: { flex: 1 },
  permission: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 40 },
});
