import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import type { FailureNoticeProps } from '@/ui/reads/FailureNotice';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { driverPortalLabel } from '../driver.copy';
import { isRefused } from '../driver.queries';
import { driverQueryReadState } from '../driverLabels';

/** What a `ReadView` shows when a record that has to be current, such as the offers, cannot be read. */
export function readFailure(read: { data: unknown; error: Error | null }, language: Language) {
  const isOffline = driverQueryReadState(read) === 'paused';
  return {
    title: driverPortalLabel(language, isOffline ? 'read_paused' : 'read_error'),
    retry: driverPortalLabel(language, 'retryRead'),
    Notice: ReadFailure,
  };
}

/** What a `ReadView` shows when an order cannot be read. It may no longer be the driver's. */
export function orderFailure({ error }: { error: Error | null }, language: Language) {
  return {
    title: driverPortalLabel(language, isRefused(error) ? 'notFound' : 'read_error'),
    retry: driverPortalLabel(language, 'retryRead'),
    Notice: ReadFailure,
  };
}

/** Notice of a failed read for a `ReadView`, in large letters that can be read on the road. */
export function ReadFailure({ title, retry, onRetry }: FailureNoticeProps) {
  const { theme } = useTheme();
  return (
    <Card role="alert" accessibilityLiveRegion="polite" style={styles.row}>
      <Ionicons name="cloud-offline-outline" size={24} color={theme.text} />
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      <Button kind="secondary" label={retry} onPress={onRetry} style={styles.retry} />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10, rowGap: 10 },
  title: { ...font.semibold, flexGrow: 1, flexShrink: 1, flexBasis: 140, fontSize: 16, lineHeight: 26 },
  retry: { marginStart: 'auto' },
});
