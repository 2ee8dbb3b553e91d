import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '@/ui/controls/Button';
import { Chip } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { leaveScreen, openScreen } from '@/ui/openScreen';
import { PageTitle } from '@/ui/page/PageTitle';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ProofOfDelivery } from '@/ui/proof/ProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { useScreenEnd } from '@/ui/screenEnd';
import { spacing } from '@/ui/theme/baseTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { canOpenDispatch } from '../orders/orderList';
import { useTenantOrdersDetails } from '../orders/tenantOrders.queries';
import { AmountsCard, ReferenceCard, SettlementCard } from './AboutCards';
import { DestinationCard, ItemsCard, SummaryCards, TimelineCard } from './OrderCards';
import type { TenantOrderDetails } from './orderDetail';
import { orderDetailCopy } from './orderDetail.copy';

const WIDE = 760;
const tabs = ['view', 'timeline', 'about'] as const;
type Tab = (typeof tabs)[number];

/** All that is known of one order. */
export function TenantOrderDetailScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const end = useScreenEnd();
  const isWide = useWindowDimensions().width >= WIDE;
  const { id = '', tab: named } = useLocalSearchParams<{ id: string; tab: string }>();
  const copy = orderDetailCopy[language];

  const order = useTenantOrdersDetails(id);
  const { refreshing, onRefresh } = useManualRefresh(order.refetch);
  const [tab, setTab] = useState<Tab>(tabs.find((one) => one === named) ?? 'view');

  const title = <PageTitle>{copy.title}</PageTitle>;
  return (
    <View style={[styles.screen, { backgroundColor: theme.background }]}>
      <View style={[styles.width, styles.header, { paddingTop: top + spacing.md }]}>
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
      <SteadyScroll
        contentContainerStyle={[styles.width, styles.content, { paddingBottom: end }]}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} tintColor={theme.tint} />}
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
                <SummaryCards order={shown} />
                <TabCards tab={tab} order={shown} />
              </>
            )}
          </ReadView>
        )}
      </SteadyScroll>
    </View>
  );
}

function TabCards({ tab, order }: { tab: Tab; order: TenantOrderDetails }) {
  if (tab === 'timeline') return <TimelineCard order={order} />;
  if (tab === 'view') {
    return (
      <>
        <ItemsCard order={order} />
        <DestinationCard order={order} />
      </>
    );
  }
  return (
    <>
      <ReferenceCard order={order} />
      <AmountsCard order={order} />
      <ProofOfDelivery order={order} />
      <SettlementCard order={order} />
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  width: { width: '100%', maxWidth: 860, alignSelf: 'center', paddingHorizontal: spacing.lg },
  header: { gap: spacing.md, paddingBottom: spacing.sm },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
  content: { gap: 14, paddingTop: spacing.sm },
});
