/*
 * Draws the head of the orders list: title, subtitle, the numbers of active and past orders, and a
 * refresh button. It counts nothing itself; the caller passes both numbers and the function that
 * refreshes.
 */
import { StyleSheet, View } from 'react-native';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { ordersScreenCopy } from './ordersScreen.copy';

type OrdersHeadingProps = {
  /** Undefined until the orders have been read: a dash is shown then, because 0 would be wrong. */
  active: number | undefined;
  /**
   * Independent of `active`: one can be a number while the other is still a dash.
   */
  past: number | undefined;
  onRefresh: () => unknown;
};

/**
 * The result of `onRefresh` is of no concern here, so an asynchronous function fits too.
 */
export function OrdersHeading({ active, past, onRefresh }: OrdersHeadingProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = ordersScreenCopy(language);
  // `??` replaces undefined but keeps 0, so a customer without past orders sees 0; with `||` that
  // would turn into a dash.
  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <View style={styles.texts}>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {copy.title}
        </Text>
        <Text style={[styles.subtitle, { color: theme.textSecondary }]}>{copy.subtitle}</Text>
        <View style={styles.counts}>
          <Text style={[styles.count, { color: theme.tint }]}>
            {`${active ?? '–'} ${customerCheckoutLabel(language, 'activeOrders')}`}
          </Text>
          <Text style={[styles.count, { color: theme.textSecondary }]}>
            {`${past ?? '–'} ${customerCheckoutLabel(language, 'pastOrders')}`}
          </Text>
        </View>
      </View>
      <RefreshButton label={copy.refresh} onPress={onRefresh} />
    </View>
  );
}

/**
 * `flex: 1` gives the texts the width that the button leaves, and `flex-start` holds the button at
 * the top however many lines they take. The two counts wrap onto separate lines when a row is too
 * narrow.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: spacing.md,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
  },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 24, lineHeight: 38 },
  subtitle: { ...font.regular, fontSize: 13, lineHeight: 22 },
  counts: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.lg, marginTop: spacing.sm },
  count: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
