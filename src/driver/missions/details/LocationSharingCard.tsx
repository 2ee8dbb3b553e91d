/*
 * Shows whether the driver's location is being shared, when it was last published and which
 * permissions are granted. Everything comes from the `sharing` object of the parent; the card
 * itself holds no state and passes the object on to the controls, which act on it. Status text
 * comes from `sharingStatus`, while the card chooses its colour from `state`.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { baseColors } from '@/ui/theme/palettes';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { driverText } from '../../kit/driverText';
import { locationCopy, notificationPermissionCopy } from './locationSharing.copy';
import { type Sharing, SharingControls, StartSharing, sharingStatus } from './SharingControls';

const { info, error } = baseColors;

type LocationSharingCardProps = {
  /**
   * The status line, the permission rows and the buttons read this one object, so they describe
   * the same moment.
   */
  sharing: Sharing;
  /** "Start location sharing" stands below the next stop instead. */
  isOffered: boolean;
};

/** Lets the customer follow the driver on a map. */
export function LocationSharingCard({ sharing, isOffered }: LocationSharingCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = locationCopy[language];
  const { eligible, state, lastPublishedAt } = sharing;
  // Matches whole state names. "denied" turns the status line to the error colour, but
  // "background-denied" and "retrying" do not match and keep the secondary colour.
  const hasFailed = ['error', 'denied', 'notification-denied'].includes(state);
  const quiet = [driverText.body, { color: theme.textSecondary }];

  // The start button needs both conditions: sharing is off and the parent does not offer the
  // button elsewhere. With `enabled` false and `isOffered` true it is left out here, so it does
  // not appear twice. `SharingControls` is rendered in either case, and the line for the last
  // update is dropped while `lastPublishedAt` is null.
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
            {sharingStatus(sharing, language)}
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
      {!sharing.enabled && !isOffered && <StartSharing sharing={sharing} />}
      <SharingControls sharing={sharing} />
    </Card>
  );
}

/**
 * One row of the permission list. `accessible` on the outer view joins both texts, so a screen
 * reader announces the permission together with its state instead of as two separate elements.
 */
function Permission({ label, isGranted }: { label: string; isGranted: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // The status colours come from a hook, which is why they are read here and not beside the
  // constants taken from `baseColors`.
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
