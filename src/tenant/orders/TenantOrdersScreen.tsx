/*
 * Shows the operator's orders page by page, with filters, figures and sheets for the history and
 * for a new order. One view object in state holds what the user has chosen; search turns it and
 * the loaded orders into matches and figures, and pageOf cuts out the rows for the cards. Controls
 * in the header and the pager all change the view through change. Filtering happens on the device,
 * so a new filter or page needs no new read of the orders.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { qk } from '@/core/queryKeys';
import { useWalletPayments } from '@/payments/walletPayments.queries';
import { Button } from '@/ui/controls/Button';
import { Pager, pageCount, pageOf } from '@/ui/controls/Pager';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { ListPage } from '@/ui/page/ListPage';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { tenantPresentation } from '../kit/tenantPresentation';
import { HARDLY_CHANGES, useTenantDrivers, useTenantMerchants } from '../partners/partners.queries';
import { NewOrderSheet } from './NewOrderSheet';
import { OrderHistorySheet } from './OrderHistorySheet';
import { OrderListHeader } from './OrderListHeader';
import {
  isWithinDateRange,
  linkedPeriod,
  matchesTenantOrderFilter,
  mayOweDelivery,
  type OrderListView,
  resolveDateRange,
  searchTenantOrders,
  tenantOrderFigures,
} from './orderList';
import { copyFor, periodText } from './orderList.copy';
import { TenantOrderCard } from './TenantOrderCard';
import type { TenantOrderRow } from './tenantOrders';
import { useTenantOrders } from './tenantOrders.queries';

/** All orders of the operator, with links to their details and to their dispatch. */
export function TenantOrdersScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = copyFor(language);
  // Taking status out leaves from and to together in period, the form in which linkedPeriod gets
  // them.
  const { status, ...period } = useLocalSearchParams<{ status?: string; from?: string; to?: string }>();

  const orders = useTenantOrders();
  // Merchants and drivers are not shown by the list itself; here they are just read again on
  // refresh.
  const merchants = useTenantMerchants(HARDLY_CHANGES);
  const drivers = useTenantDrivers(HARDLY_CHANGES);
  const cache = useQueryClient();
  const refresh = () =>
    Promise.all([
      ...[orders, merchants, drivers].map((read) => read.refetch()),
      // Read only while an order on view needs them.
      cache.invalidateQueries({ queryKey: qk.finance.wallet() }),
    ]);

  // The link's parameters count only for the first render, as with any initial state. A later
  // change of the address does not move the view. An empty status is treated like a missing one.
  const [view, setView] = useState<OrderListView>({
    filter: status || 'all',
    search: '',
    period: 'all',
    linked: linkedPeriod(period),
    from: '',
    to: '',
    size: 25,
    page: 1,
  });
  const [showsHistory, setShowsHistory] = useState(false);
  const [isCreating, setIsCreating] = useState(false);
  // page: 1 stands before the spread on purpose. A change such as { filter: 'all' } goes back to
  // the first page, while { page: 3 } from the pager overrides the 1. The other way round, the
  // pager could never leave page 1.
  const change = (changed: Partial<OrderListView>) => setView((known) => ({ ...known, page: 1, ...changed }));

  // The compiler does not remember this by itself, and there may be thousands of orders.
  const { found, figures } = useMemo(() => search(orders.data ?? [], view), [orders.data, view]);
  const { page, start, rows } = pageOf(found, view.page, view.size);
  // The payments are asked for only if a card on this page may need them, so turning the page can
  // start the read.
  const { data: payments } = useWalletPayments(rows.some(mayOweDelivery));
  const count = (number: number) => formatCount(number, language);
  // start counts from zero and end is the number of the last row. For 60 matches in pages of 25,
  // page 3 has start 50 and 10 rows, so end is 60 and the caption says 51 to 60. With no matches,
  // Math.min(1, 0) makes it 0 to 0.
  const end = start + rows.length;
  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];

  // Figures and found are held back until there is data, because search runs on an empty list
  // before that and its zeros would look like real results. The history sheet gets found rather
  // than rows, so it covers the matches on all pages.
  return (
    <>
      <ListPage
        hasFields
        title={copy.title}
        subtitle={copy.subtitle}
        read={orders}
        onRefresh={refresh}
        failure={{ title: errorText(orders.error, language) ?? queryErrorCopy(language), retry: copy.refresh }}
        loading={<EmptyState icon="receipt-outline" title={copy.loadingOrders} />}
        empty={<EmptyState icon="receipt-outline" title={copy.noOrders} />}
        head={
          <>
            <View style={styles.toolbar}>
              <Button label={copy.createOrder} onPress={() => setIsCreating(true)} />
              <Button kind="secondary" label={copy.liveFeed} onPress={() => setShowsHistory(true)} />
              <Button kind="secondary" label={copy.refresh} onPress={refresh} />
            </View>
            <OrderListHeader
              view={view}
              onChange={change}
              figures={orders.data && figures}
              found={orders.data && found.length}
            />
            <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
              {copy.title}
            </Text>
            {view.linked && (
              <View style={styles.toolbar}>
                <Text style={quiet}>{periodText(view.linked, language)}</Text>
                <Button kind="secondary" label={copy.allTime} onPress={() => change({ linked: undefined })} />
              </View>
            )}
          </>
        }
        rows={rows}
        keyOf={({ id }) => id}
        renderRow={(order) => <TenantOrderCard order={order} payments={payments} />}
        foot={
          orders.data && (
            <>
              <Text style={[quiet, styles.caption]}>
                {[
                  copy.showing,
                  count(Math.min(start + 1, end)),
                  copy.to,
                  count(end),
                  copy.of,
                  count(found.length),
                  copy.orders,
                ].join(' ')}
              </Text>
              <Pager
                page={page}
                total={found.length}
                pageSize={view.size}
                position={`${copy.page} ${count(page)} / ${count(pageCount(found.length, view.size))}`}
                onPage={(next) => change({ page: next })}
              />
            </>
          )
        }
      />
      <NewOrderSheet visible={isCreating} onClose={() => setIsCreating(false)} />
      <OrderHistorySheet orders={found} visible={showsHistory} onClose={() => setShowsHistory(false)} />
    </>
  );
}

/** The orders that match all filters, and the figures of all orders in the period. */
function search(orders: TenantOrderRow[], view: OrderListView) {
  // A linked period wins over the chosen one, so a control that sets a period has to clear linked
  // too.
  const range = view.linked ?? resolveDateRange(view.period, view.from, view.to);
  const inRange = orders.filter(({ createdAt }) => isWithinDateRange(createdAt, range));
  const matching = inRange.filter(({ status }) => matchesTenantOrderFilter(status, view.filter));
  // The figures are taken before status and search are applied. If 10 orders lie in the period and
  // 3 have the chosen status, the figures still describe all 10, and the search looks through the
  // 3.
  return { found: searchTenantOrders(matching, view.search), figures: tenantOrderFigures(inRange) };
}

const styles = StyleSheet.create({
  toolbar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  caption: { textAlign: 'center' },
});
