/*
 * Shows the merchant's orders as a list grouped by delivery progress, with counts and a filter
 * above it. One query feeds everything: its orders are sorted into groups, and these go both to
 * the figures and, through `trackingRows`, to the list. A row is either the title of a group or a
 * line of cards, and `Row` draws both kinds. The filter works on orders that are already loaded,
 * so choosing a group does not change what the query asks for.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { ListPage } from '@/ui/page/ListPage';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { MerchantFilterGroup } from '@/ui/widgets/MerchantFilterGroup';
import { useMerchantOrders } from '../orders/merchantOrders.queries';
import { FigureGrid } from '../reports/ReportCard';
import { ReportHeader } from '../reports/ReportHeader';
import { merchantReportStatusCopy } from '../reports/reports.copy';
import { merchantAccent, merchantSuccess, merchantWarning } from '../workspace/merchantColors';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { TrackedOrderCard } from './TrackedOrderCard';
import { byTrackingGroup, type TrackingGroup, type TrackingRow, trackingGroups, trackingRows } from './tracking';
import { merchantTrackingGroupCopy, trackingCopy } from './tracking.copy';

/** The store's orders by the progress of their delivery. */
export function MerchantTrackingScreen() {
  const { language } = useI18n();
  const { isLarge } = useMerchantResponsive();
  const copy = trackingCopy[language];
  const { error, retry } = merchantReportStatusCopy[language];

  const orders = useMerchantOrders();
  const [shown, setShown] = useState<TrackingGroup | 'all'>('all');

  // The number is also the key of the list, so turning the device may mount a new list. Rows are
  // cut to this length, and the old ones would not fit the new layout.
  const columns = isLarge ? 2 : 1;
  // Both this and the time below stay undefined until there is data, so the header and the figures
  // can show '-' instead of a false 0 or date.
  const groups = orders.data && byTrackingGroup(orders.data);
  const updatedAt = orders.data && formatDate(orders.dataUpdatedAt, 'dateAndTime', language);

  return (
    <ListPage
      key={columns}
      width="wide"
      heading={
        <ReportHeader
          title={copy.title}
          subtitle={copy.subtitle}
          notes={[`${copy.lastUpdated}: ${updatedAt ?? '-'}`, copy.noMap]}
        />
      }
      read={orders}
      failure={{ title: error, retry }}
      loading={<EmptyState icon="navigate-outline" title={copy.loading} />}
      empty={
        orders.data?.length ? (
          <EmptyState icon="navigate-outline" title={copy.emptyGroup} />
        ) : (
          <EmptyState icon="navigate-outline" title={copy.empty} body={copy.emptyHint} />
        )
      }
      head={
        <>
          <GroupFigures groups={groups} />
          <MerchantFilterGroup
            title={copy.filter}
            items={(['all', ...trackingGroups] as const).map((key) => ({
              key,
              label: merchantTrackingGroupCopy[language][key],
              active: key === shown,
              // The choice lives in the screen and not in the list, so it outlasts the new list
              // that a change of columns mounts.
              onPress: () => setShown(key),
            }))}
          />
        </>
      }
      rows={groups && trackingRows(groups, shown, columns)}
      keyOf={rowKey}
      getItemType={(row) => (row.orders ? 'orders' : 'title')}
      renderRow={(row) => <Row {...row} columns={columns} />}
      gap={0}
    />
  );
}

/**
 * A title row has no orders, so its key is the group alone, such as 'active'. A row with the
 * orders 0 and 2 becomes 'active 0 2', and gets another key when its orders change.
 */
const rowKey = ({ group, orders = [] }: TrackingRow) => [group, ...orders.map(({ id }) => id)].join(' ');

function Row({ group, orders, columns }: TrackingRow & { columns: number }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  if (!orders) {
    return (
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {merchantTrackingGroupCopy[language][group]}
      </Text>
    );
  }
  // The last row of a group may be short: three orders in two columns give a row of two and a row
  // of one. The empty view then takes the other half, so that the single card does not stretch.
  // One such view is enough, because there are at most two columns.
  return (
    <View style={styles.cards}>
      {orders.map((order) => (
        <TrackedOrderCard key={order.id} order={order} />
      ))}
      {orders.length < columns && <View style={styles.free} />}
    </View>
  );
}

/**
 * The figures cover the whole store whichever filter is chosen, since they get the groups before
 * `trackingRows` narrows them.
 */
function GroupFigures({ groups }: { groups: Record<TrackingGroup, Order[]> | undefined }) {
  const { language } = useI18n();
  const copy = merchantTrackingGroupCopy[language];
  // Adds up the sizes of the given groups. With 3 delivered and 2 completed orders the last figure
  // shows 5, while the filter and the list keep the two groups apart.
  const count = (...wanted: TrackingGroup[]) =>
    groups ? formatCount(wanted.flatMap((group) => groups[group]).length, language) : '-';
  return (
    <FigureGrid
      figures={[
        { label: copy.active, value: count('active'), icon: 'flame-outline', tone: merchantAccent },
        { label: copy.waiting, value: count('waiting'), icon: 'hourglass-outline', tone: merchantWarning },
        { label: copy.picked, value: count('picked'), icon: 'bicycle-outline', tone: commerceColors.info },
        {
          label: copy.delivered,
          value: count('delivered', 'completed'),
          icon: 'checkmark-done-outline',
          tone: merchantSuccess,
        },
      ]}
    />
  );
}

/**
 * The list itself has a gap of 0, so the distance between rows comes from the bottom padding of
 * titles and cards.
 */
const styles = StyleSheet.create({
  title: { ...font.bold, paddingBottom: spacing.md, fontSize: 18, lineHeight: 29 },
  cards: { flexDirection: 'row', gap: spacing.md, paddingBottom: spacing.md },
  free: { flex: 1 },
});
