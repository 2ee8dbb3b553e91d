/*
 * Shows one order, found by the id in the route, under a bar with buttons to close it and to go to
 * its dispatch. The query feeds both the bar and ReadView, which hands the order to the cards once
 * it is there. The chosen tab is kept as local state, and it decides which cards surround the
 * summary, which stays on all three tabs. Pulling to refresh repeats the same query, so the whole
 * page follows one read.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Chip } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { leaveScreen, openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { PageTitle } from '@/ui/page/PageTitle';
import { pageWidths } from '@/ui/page/pageFrame';
import { ProofOfDelivery } from '@/ui/proof/ProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/baseTokens';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { canOpenDispatch } from '../orders/orderList';
import { useTenantOrdersDetails } from '../orders/tenantOrders.queries';
import { AmountsCard, ReferenceCard, SettlementCard } from './AboutCards';
import { DestinationCard, ItemsCard, SummaryCards, TimelineCard } from './OrderCards';
import { orderDetailCopy } from './orderDetail.copy';

/**
 * From this window width on the title fits between the two buttons; at 759 it still gets a row of
 * its own below them.
 */
const WIDE = 760;
/**
 * The names do three jobs: they are matched with the route's tab parameter, they form the Tab
 * type, and they are the keys of the chips' labels in orderDetailCopy. A new tab needs a text
 * there and a branch in the page below.
 */
const tabs = ['view', 'timeline', 'about'] as const;
type Tab = (typeof tabs)[number];

/** All details of one order, in three tabs. */
export function TenantOrderDetailScreen() {
  const { language } = useI18n();
  const isWide = useWindowDimensions().width >= WIDE;
  // A missing id becomes an empty text, for which the page says that the order was not found.
  const { id = '', tab: named } = useLocalSearchParams<{ id: string; tab: string }>();
  const copy = orderDetailCopy[language];

  // Called even for an empty id, because hooks may not depend on a condition.
  const order = useTenantOrdersDetails(id);
  // An unknown, empty or missing name opens 'view'. The parameter counts only for the first
  // render; after that the chips alone change the tab.
  const [tab, setTab] = useState<Tab>(tabs.find((one) => one === named) ?? 'view');

  // Made once and placed in one of two spots, so exactly one title is on the page at any width.
  const title = <PageTitle>{copy.title}</PageTitle>;
  return (
    <Page
      onRefresh={order.refetch}
      bar={
        <View style={styles.header}>
          <View style={styles.bar}>
            <Button kind="secondary" label={copy.close} onPress={() => leaveScreen('/(tenant)/orders')} />
            {isWide && title}
            <Button
              label={copy.dispatch}
              disabled={!order.data || !canOpenDispatch(order.data)}
              onPress={() => openScreen({ pathname: '/(tenant)/dispatch', params: { orderId: id } })}
            />
          </View>
          {!isWide && title}
        </View>
      }
    >
      {id === '' ? (
        <EmptyState icon="receipt-outline" title={copy.missing} />
      ) : (
        <ReadView
          read={order}
          failure={{ title: queryErrorCopy(language) }}
          loading={<EmptyState icon="receipt-outline" title={copy.loading} />}
        >
          {(shown) => (
            <>
              <TenantFilterGroup>
                {tabs.map((one) => (
                  <Chip key={one} label={copy[one]} selected={one === tab} onPress={() => setTab(one)} />
                ))}
              </TenantFilterGroup>
              {/* The events come first: otherwise, on a small phone, the tab would seem to do nothing. */}
              {tab === 'timeline' && <TimelineCard order={shown} />}
              <SummaryCards order={shown} />
              {tab === 'view' && (
                <>
                  <ItemsCard order={shown} />
                  <DestinationCard order={shown} />
                </>
              )}
              {tab === 'about' && (
                <>
                  <ReferenceCard order={shown} />
                  <AmountsCard order={shown} />
                  <ProofOfDelivery order={shown} />
                  <SettlementCard order={shown} />
                </>
              )}
            </>
          )}
        </ReadView>
      )}
    </Page>
  );
}

/**
 * The bar is limited to the width of a column and centered, so on a wide window the buttons do not
 * drift to its far edges.
 */
const styles = StyleSheet.create({
  header: {
    width: '100%',
    maxWidth: pageWidths.column,
    alignSelf: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
});
