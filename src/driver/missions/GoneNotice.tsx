/*
 * Decides from a mission's data, its last error and its last known version whether the driver has
 * lost it, and shows a notice in that case. `isGone` holds the rule, and `GoneNotice` applies it
 * itself, so a screen can render the notice without a condition of its own.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useRouter } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { isLost, type OrderStatus } from '@/business/orders/orderStatus';
import { hasApiErrorCode } from '@/core/apiError';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeArrow } from '@/ui/locale/locale';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { driverPortalLabel } from '../driver.copy';
import { driverText } from '../kit/driverText';
import type { useDriverMission } from '../missions.queries';
import { driverNavigationCopy } from './navigation.copy';

type Mission = Pick<ReturnType<typeof useDriverMission>, 'data' | 'error' | 'known'>;

/** Whether the order is no longer the driver's: it was cancelled, or given to another driver. */
export function isGone({ data, error, known }: Mission, status: OrderStatus | undefined): boolean {
  // As long as there is data, the status alone decides and an error beside it is not looked at. An
  // undefined status does not count as gone.
  if (data) return status !== undefined && isLost(status);
  // A refusal is enough on its own. NOT_FOUND counts only if the mission was known before, so an
  // id that never led to a mission is not reported as taken away. Other errors, such as a lost
  // connection, leave the answer at false.
  return hasApiErrorCode(error, 'FORBIDDEN') || (known !== undefined && hasApiErrorCode(error, 'NOT_FOUND'));
}

/** Tells the driver that the order is gone, with a button to the current missions. */
export function GoneNotice({ mission, status }: { mission: Mission; status: OrderStatus | undefined }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const router = useRouter();
  const copy = driverNavigationCopy(language);
  const shows = isGone(mission, status);
  // Stands after all hooks, because React needs the same hooks on every render, also when the
  // notice begins to show later.
  if (!shows) return null;
  // The button replaces the current route instead of adding one, so going back does not lead to
  // the lost order again.
  return (
    <Card role="alert" accessibilityLiveRegion="polite">
      <View style={styles.line}>
        <Ionicons name="alert-circle" size={28} color={baseColors.error} />
        <Text style={[driverText.strong, styles.text, { color: theme.text }]}>
          {status === 'CANCELLED' ? copy.cancelled : copy.stale}
        </Text>
      </View>
      <Button
        label={driverPortalLabel(language, 'missions')}
        onPress={() => router.replace('/(driver)/missions')}
        endIcon={localeArrow(language)}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  text: { flex: 1 },
});
