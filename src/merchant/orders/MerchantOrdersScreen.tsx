import { FlashList } from '@shopify/flash-list';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useScreenEnd } from '@/ui/screenEnd';
import { spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { useMerchantContentTopInset } from '@/ui/workspace/headerInsets';
import { inRows } from '../inRows';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { InboxHeader } from './InboxHeader';
import { InboxWithPreview } from './InboxWithPreview';
import { MerchantOrderCard } from './MerchantOrderCard';
import { type MerchantOrderQueue, merchantOrderQueues } from './merchantOrders';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { useMerchantOrders } from './merchantOrders.queries';
import { orderQueues, searchOrders } from './orderInbox';
import { useOrderStep } from './useOrderStep';

const openDetails = ({ id }: Order) => openScreen({ pathname: '/(merchant)/orders/[id]', params: { id } });

/** Up to this width of its column, a card stacks what else stands side by side. */
const COMPACT_CARD = 390;

/** All orders of the store, by what has to be done about them. */
export function MerchantOrdersScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { isLarge, isTablet, isLandscape, contentWidth } = useMerchantResponsive();
  const columns = isTablet && isLandscape && !isLarge ? 2 : 1;
  const top = useMerchantContentTopInset() + 16;
  const end = useScreenEnd();
  const copy = merchantOrdersCopy(language);

  const orders = useMerchantOrders();
  const { refreshing, onRefresh } = useManualRefresh(orders.refetch);
  const takeStep = useOrderStep();
  const { queue, setQueue, search, setSearch } = useChoice();

  const queues = orderQueues(orders.data ?? []);
  const visible = searchOrders(queues[queue], search, language);

  const failure = { title: copy.loadError, body: orders.error?.message, retry: copy.retry };
  const screen = [styles.screen, { backgroundColor: theme.background }];
  if (!orders.data) {
    return (
      <View style={[screen, styles.placeholder, { paddingTop: top }]}>
        <ReadPlaceholder read={orders} failure={failure} />
      </View>
    );
  }

  const header = (
    <InboxHeader
      queues={queues}
      queue={queue}
      onQueue={setQueue}
      search={search}
      onSearch={setSearch}
      shown={visible.length}
      onRefresh={orders.refetch}
      notice={<ReadNotice read={orders} failure={failure} />}
    />
  );
  const empty = search.trim() ? (
    <EmptyState icon="receipt-outline" title={copy.noSearchResults} description={copy.search} />
  ) : (
    <EmptyState icon="receipt-outline" title={copy.noOrders} description={copy.subtitle} />
  );
  const card = { isCompact: contentWidth / columns <= COMPACT_CARD, onStep: takeStep };
  const content = { paddingTop: top, paddingBottom: end, paddingHorizontal: spacing.lg };

  if (isLarge) {
    return (
      <View style={screen}>
        <InboxWithPreview
          orders={visible}
          header={header}
          empty={empty}
          card={card}
          onOpen={openDetails}
          refreshing={refreshing}
          onRefresh={onRefresh}
          contentStyle={content}
        />
      </View>
    );
  }

  return (
    <View style={screen}>
      <FlashList
        renderScrollComponent={SteadyScroll}
        key={columns}
        data={inRows(visible, columns)}
        keyExtractor={([first]) => first?.id ?? ''}
        renderItem={({ item }) => (
          <View style={styles.row}>
            {item.map((order) => (
              <MerchantOrderCard key={order.id} order={order} isShown={false} onOpen={openDetails} {...card} />
            ))}
            {item.length < columns && <View style={styles.free} />}
          </View>
        )}
        ListHeaderComponent={header}
        ListEmptyComponent={empty}
        refreshing={refreshing}
        onRefresh={onRefresh}
        keyboardShouldPersistTaps="handled"
        maintainVisibleContentPosition={{ disabled: true }}
        contentContainerStyle={content}
        showsVerticalScrollIndicator={false}
      />
    </View>
  );
}

/** Whoever comes from a figure of the dashboard sees the orders that it counts, whatever was looked for before. */
function useChoice() {
  const { queue: asked, askedAt } = useLocalSearchParams<{ queue?: string; askedAt?: string }>();
  const [queue, setQueue] = useState<MerchantOrderQueue>('new');
  const [search, setSearch] = useState('');
  const [answered, setAnswered] = useState<string>();
  const question = `${asked} ${askedAt}`;
  const wanted = merchantOrderQueues.find((one) => one === asked);
  if (question !== answered) {
    setAnswered(question);
    if (wanted) {
      setQueue(wanted);
      setSearch('');
    }
  }
  return { queue, setQueue, search, setSearch };
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  placeholder: { justifyContent: 'center', paddingHorizontal: spacing.lg },
  row: { flexDirection: 'row', gap: spacing.md, paddingBottom: spacing.md },
  free: { flex: 1 },
});
