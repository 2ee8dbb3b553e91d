/*
 * Composes the merchant's home screen and owns the data that its panels share. The chosen period
 * lives here: the picker inside the balance card changes it, the figures are read for the new
 * period, and the formatted amounts go back down. The orders are read once and handed to both the
 * activity tiles and the recent list, so the two cannot disagree. On a tablet the balance and
 * activity panels stand side by side and the date appears; on a phone they are stacked, under a
 * row for the appearance.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEFAULT_CURRENCY } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { Page } from '@/ui/page/Page';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { useMerchantOrders } from '../orders/merchantOrders.queries';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { BalanceCard } from './BalanceCard';
import { ClosedStoreNotice } from './ClosedStoreNotice';
import { DashboardIdentity } from './DashboardIdentity';
import { averageOrderValue, merchantDashboardSummary, recentOrders } from './dashboard';
import { dashboardCopy } from './dashboard.copy';
import { usePeriodFigures } from './dashboard.queries';
import { OrderActivity } from './OrderActivity';
import type { MerchantDashboardPeriod } from './periods';
import { RecentOrders } from './RecentOrders';
import { StoreShortcuts } from './StoreShortcuts';

/** Home screen of the merchant workspace: earnings in a period, current orders, and links to the other screens. */
export function MerchantDashboardScreen() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { isTablet } = useMerchantResponsive();
  // Starts with the last 7 days each time the screen is mounted, as the choice is kept in memory
  // alone.
  const [period, setPeriod] = useState<MerchantDashboardPeriod>({ range: '7d' });
  // Two separate reports stand behind this: `summary` holds the settlement amounts, `performance`
  // the averages. One can be missing while the other is shown; `hasFailed` then brings up the
  // retry line in the balance card.
  const { summary, performance, hasFailed, refetch } = usePeriodFigures(period);
  const orders = useMerchantOrders();
  // Shared by pull-to-refresh and the card's retry, so a retry reads the orders again as well. The
  // promise covers both reads, which lets the caller wait until they are done.
  const reload = () => Promise.all([refetch(), orders.refetch()]);
  const copy = dashboardCopy[language];

  // The currency passed beside the summary is that of the first recent order, or the default while
  // orders are unread or empty. The resulting `earned.currency` then selects the average: with
  // entries for USD and SYP and earnings in SYP, the SYP one is shown. Taking the average from
  // elsewhere could put two currencies on one card.
  const earned = merchantDashboardSummary(summary, recentOrders(orders.data ?? [])[0]?.currency ?? DEFAULT_CURRENCY);

  return (
    <Page width="wide" onRefresh={reload}>
      {!isTablet && (
        <View style={styles.row}>
          <Text style={[styles.note, { color: theme.textSecondary }]}>{copy.appearance}</Text>
          <HomeThemeControl compact />
        </View>
      )}
      <DashboardIdentity />
      <ClosedStoreNotice />
      <View style={styles.row}>
        <View style={styles.titles}>
          <Text role="heading" style={[styles.title, { color: theme.text }]}>
            {copy.title}
          </Text>
          <Text style={[styles.note, { color: theme.textSecondary }]}>{copy.subtitle}</Text>
        </View>
        {isTablet && <Today />}
      </View>
      <View style={isTablet ? styles.sideBySide : styles.stack}>
        <View style={isTablet && styles.balance}>
          <BalanceCard
            period={period}
            onPeriod={setPeriod}
            net={formatMoney(earned.net, language)}
            gross={formatMoney(earned.gross, language)}
            average={formatMoney(averageOrderValue(performance, earned.currency), language)}
            onRetry={hasFailed ? reload : undefined}
          />
        </View>
        <View style={isTablet && styles.activity}>
          <OrderActivity read={orders} />
        </View>
      </View>
      <RecentOrders read={orders} />
      <View style={[styles.share, { backgroundColor: theme.surfaceSecondary }]}>
        <Ionicons name="shield-checkmark-outline" size={20} color={theme.tint} />
        <Text style={[styles.note, styles.titles, { color: theme.textSecondary }]}>{copy.tenantFee}</Text>
        <Text fits style={[styles.shareAmount, { color: theme.text }]}>
          {formatMoney(earned.tenantShare, language)}
        </Text>
      </View>
      <StoreShortcuts />
    </Page>
  );
}

/** Today's date. It updates by itself, because a tablet at the counter stays on for days. */
function Today() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // The clock sits in this small component so that a tick renders one line of text again and not
  // the whole dashboard. 60_000 ms is one minute, and the time comes from `serverNow`.
  const now = useClock(serverNow, 60_000);
  return <Text style={[styles.today, { color: theme.textSecondary }]}>{formatDate(now, 'dayAndMonth', language)}</Text>;
}

/**
 * On phones the panel wrappers receive `false` as their style, which React Native ignores, so each
 * panel takes its natural height in `stack`. On tablets the flex values 1.35 and 1 divide the row,
 * less its gap, at about 57 to 43 percent.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
  titles: { flex: 1 },
  title: { ...font.bold, fontSize: 24, lineHeight: 37 },
  note: { ...font.medium, fontSize: 14, lineHeight: 23 },
  today: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  stack: { gap: spacing.lg },
  sideBySide: { flexDirection: 'row', gap: spacing.lg },
  balance: { flex: 1.35 },
  activity: { flex: 1 },
  share: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.lg,
    borderRadius: 20,
  },
  shareAmount: { ...font.bold, fontSize: 15, lineHeight: 24 },
});
