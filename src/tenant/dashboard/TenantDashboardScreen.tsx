/*
 * Composes the tenant's home screen from several independent reads. The orders are turned into
 * figures twice, once for the range the user chose and once for a fixed current period. The first
 * set feeds the revenue and the status rows; the second feeds the active orders, the workload, the
 * alerts and the tiles, which therefore do not move with the range. Each part copes with its own
 * missing data, so one failed read does not empty the page. The driver cards stand outside this
 * flow and read their data themselves.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasFailed } from '@/core/queryCache';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { NotificationBell } from '@/notifications/NotificationBell';
import { Chip } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { BelowTheFold } from '@/ui/page/BelowTheFold';
import { Page } from '@/ui/page/Page';
import { PageTitle } from '@/ui/page/PageTitle';
import { isForbidden, ReadNotice, ReadPlaceholder, ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { UserAvatar } from '@/ui/widgets/UserAvatar';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import type { TenantLiveGrid } from '../live/liveGrid';
import { useTenantLiveGrid } from '../live/liveGrid.queries';
import { isWithinDateRange, periodParameters, type TenantOrderDateRange } from '../orders/orderList';
import { periodText } from '../orders/orderList.copy';
import type { TenantOrderRow } from '../orders/tenantOrders';
import { DashboardDateRange } from './DashboardDateRange';
import { CountRow, DashboardSection } from './DashboardSection';
import { dashboardFigures } from './dashboard';
import { dashboardCopy } from './dashboard.copy';
import { useDashboardReads } from './dashboard.queries';
import { LatestAccounts, NetPosition } from './FinanceSections';
import { PlanCard } from './PlanCard';
import { QuickActions } from './QuickActions';
import {
  boundsOf,
  currentPeriodNames,
  currentPeriods,
  type DashboardRange,
  dashboardPresets,
  dashboardRangeLabel,
} from './ranges';
import { StatCard, type StatCardProps } from './StatCard';
import { alertsOf, workloadOf } from './workload';

const ACCENT = '#8B5CF6';
/**
 * In milliseconds, the step in which the screen's notion of "now" advances.
 */
const MINUTE = 60_000;

/** The console's home: figures for a period, alerts, and links to all areas. */
export function TenantDashboardScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = dashboardCopy[language];

  // Either the name of a preset or a pair of custom dates. The code below tells them apart by
  // checking for a string.
  const [range, setRange] = useState<DashboardRange>('7d');
  const reads = useDashboardReads();
  const { orders, finance, organisation } = reads;
  // Runs over every entry of the reads, so whatever is added there must have a refetch. It returns
  // one promise for all of them, which gives the pressing button something to wait for.
  const refresh = () => Promise.all(Object.values(reads).map(({ refetch }) => refetch()));

  // Taken from the server's clock, so a wrong clock on the device does not shift the periods. As
  // it advances, the bounds below are worked out again and old orders drop out of the figures
  // without a new request.
  const now = useClock(serverNow, MINUTE);
  const period = boundsOf(range, now);
  // Follows the chosen range. It is undefined until orders have arrived, and the rest of the
  // screen uses that to tell "not known" from "none".
  const figures = figuresOf(orders.data, period);
  // Ignores the chosen range. With "24h" selected, an order that has waited for 3 days is missing
  // from the status rows but is still counted as waiting here.
  const current = figuresOf(orders.data, boundsOf(currentPeriods.orders, now));
  // An unknown number is "-", while 0 is formatted as a real count.
  const count = (value: number | undefined) => (value === undefined ? '-' : formatCount(value, language));
  // A preset has a name; custom dates are written out. The same text stands under the revenue and
  // the status rows, so both say which period they cover.
  const periodName = typeof range === 'string' ? dashboardRangeLabel(range, language) : periodText(period, language);
  // One text for each sum, which StatCard draws as separate lines. Without orders it stays
  // undefined and the card shows "-".
  const revenue = figures?.revenue.map((sum) => formatMoney(sum, language));
  // Receives the current figures and not those of the range. Passing the other set would make
  // alerts and tiles change whenever the user looks at another period.
  const workload = workloadOf(reads, current, language);
  const alerts = alertsOf(workload, reads, language);
  // Shared by the notice at the top and the placeholder further down, so a failure of the orders
  // reads the same in both places.
  const ordersFailure = { title: copy.refreshFailed, body: copy.noDashboardData, retry: copy.refresh };
  const linkTo = (label: string, route: string) => ({ label, onPress: () => openScreen(route) });

  // The notice and the placeholder get the orders read with its refetch replaced, so their retry
  // renews everything and not just the orders. The alerts wait until the orders have arrived or
  // failed; otherwise "no alerts" could appear while they are still loading. A status row passes
  // its status together with the bounds of the period, so the list it opens covers the same orders
  // as the count. Alerts are keyed by route, so two alerts must not lead to the same one.
  return (
    <Page width="wide">
      <View style={styles.row}>
        <ActionPressable label={copy.profile} onPress={() => openScreen('/(tenant)/profile')} style={styles.avatar}>
          <UserAvatar size={44} />
        </ActionPressable>
        <NotificationBell role="tenant" />
        <ActionPressable
          label={copy.refresh}
          onPress={refresh}
          style={[styles.tool, { backgroundColor: theme.surfaceSecondary, borderColor: theme.cardBorder }]}
          blockedStyle={styles.busy}
        >
          <Ionicons name="refresh-outline" size={22} color={theme.text} />
        </ActionPressable>
      </View>
      <View>
        <PageTitle>{copy.overview}</PageTitle>
        <Text style={[styles.text, { color: theme.textSecondary }]}>{copy.commandCenter}</Text>
      </View>
      <View style={styles.row}>
        <HomeThemeControl compact />
      </View>

      {/* Near the "Refresh" button, where the user looks after a press. */}
      <ReadNotice read={{ ...orders, refetch: refresh }} failure={ordersFailure} />

      <View style={styles.range}>
        <Text style={[styles.text, { color: theme.textSecondary }]}>{copy.range}</Text>
        <View style={styles.pills}>
          {dashboardPresets.map((preset) => (
            <Chip
              key={preset}
              label={dashboardRangeLabel(preset, language)}
              selected={preset === range}
              onPress={() => setRange(preset)}
            />
          ))}
        </View>
        <DashboardDateRange onApply={setRange} />
        {typeof range !== 'string' && <Text style={[styles.text, { color: theme.text }]}>{periodName}</Text>}
      </View>

      <PlanCard terms={organisation.data?.billing} />

      <View style={styles.figures}>
        <StatCard
          icon="receipt-outline"
          iconColor={baseColors.warning}
          label={copy.activeOrders}
          value={count(current?.active)}
          subtitle={[`${copy.dispatchQueue}:\u00a0${count(current?.waiting)}`, currentPeriodNames(language).orders]}
        />
        <DriverCard
          icon="car-sport-outline"
          iconColor={baseColors.info}
          label={copy.driversOnRoad}
          count={({ activeDrivers, onlineDrivers }) => activeDrivers ?? onlineDrivers}
          subtitle={copy.currentLoad}
        />
        <StatCard
          icon="cash-outline"
          iconColor={baseColors.success}
          label={copy.periodRevenue}
          value={revenue ?? '-'}
          subtitle={[copy.yieldLabel, periodName]}
        />
        <DriverCard
          icon="navigate-outline"
          iconColor={ACCENT}
          label={copy.availableDrivers}
          count={({ availableDrivers }) => availableDrivers}
          subtitle={copy.currentLoad}
        />
      </View>

      <BelowTheFold>
        {/* Hidden from staff members who may not see the finances. */}
        {!isForbidden(finance) && (
          <ReadView
            read={finance}
            failure={{ title: copy.refreshFailed, body: copy.financeTruth, retry: copy.refresh }}
          >
            {(summary) => <NetPosition finance={summary} />}
          </ReadView>
        )}

        <QuickActions workload={workload} />

        {/* The alerts come from several reads. One that fails does not hide the others. */}
        {(figures || hasFailed(orders)) && (
          <DashboardSection title={copy.operationalAlerts} link={linkTo(copy.openAll, '/(tenant)/notifications')}>
            {alerts.length === 0 && <EmptyState icon="shield-checkmark-outline" title={copy.noAlerts} />}
            <View style={styles.figures}>
              {alerts.map(({ title, note = copy.open, count, route }) => (
                <CountRow key={route} title={title} note={note} count={count} onPress={() => openScreen(route)} />
              ))}
            </View>
          </DashboardSection>
        )}
        {figures ? (
          <DashboardSection
            title={copy.statusBreakdown}
            note={periodName}
            link={linkTo(copy.orders, '/(tenant)/orders')}
          >
            {figures.statuses.length === 0 && <EmptyState icon="stats-chart-outline" title={copy.noStatusData} />}
            <View style={styles.figures}>
              {figures.statuses.map(({ status, count: found }) => (
                <CountRow
                  key={status}
                  title={localizeTenantStatusLabel(status, language)}
                  note={copy.byStatus}
                  count={found}
                  onPress={() =>
                    openScreen({ pathname: '/(tenant)/orders', params: { status, ...periodParameters(period) } })
                  }
                />
              ))}
            </View>
          </DashboardSection>
        ) : (
          <ReadPlaceholder
            read={{ ...orders, refetch: refresh }}
            failure={ordersFailure}
            loading={<EmptyState icon="hourglass-outline" title={copy.preparing} />}
          />
        )}

        {finance.data && <LatestAccounts finance={finance.data} />}
      </BelowTheFold>
    </Page>
  );
}

/**
 * The card's props with the finished value exchanged for a function that picks a number from the
 * live metrics. It may return undefined if the metrics lack that number.
 */
type DriverCardProps = Omit<StatCardProps, 'value'> & {
  count: (metrics: TenantLiveGrid['metrics']) => number | undefined;
};

/**
 * Reads the drivers by itself: they are checked every second, and the rest of the screen need not render again for
 * that.
 */
function DriverCard({ count, ...card }: DriverCardProps) {
  const { language } = useI18n();
  const { data } = useTenantLiveGrid();
  // Undefined both before the data arrives and when the metric is missing; either way the card
  // shows "-". A count of 0 is shown as a number. For the drivers on the road, "??" moves on to
  // the online drivers only if the active count is missing, not if it is 0.
  const drivers = data && count(data.metrics);
  return <StatCard {...card} value={drivers === undefined ? '-' : formatCount(drivers, language)} />;
}

/**
 * Missing orders stay undefined, but an empty list still yields figures, so the screen can say
 * that there are no orders. The filter goes by the time of creation: with a range of seven days,
 * an order created 3 days ago is passed on and one created 30 days ago is not.
 */
function figuresOf(orders: TenantOrderRow[] | undefined, period: TenantOrderDateRange) {
  return orders && dashboardFigures(orders.filter(({ createdAt }) => isWithinDateRange(createdAt, period)));
}

/**
 * The automatic end margin of "avatar" takes up the free space of the top row and moves the bell
 * and the refresh button to its far end, in either writing direction. "busy" is the style the
 * refresh button gets while it is blocked.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  tool: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 16 },
  avatar: { marginEnd: 'auto' },
  busy: { opacity: 0.5 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
  range: { gap: spacing.sm },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
});
