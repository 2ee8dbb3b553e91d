import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { spacing } from '@/ui/theme/commerceTokens';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { inRows } from '../inRows';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { InboxHead, InboxHeading } from './InboxHeader';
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
  const { isLarge, isTablet, isLandscape, contentWidth } = useMerchantResponsive();
  const columns = isTablet && isLandscape && !isLarge ? 2 : 1;
  const copy = merchantOrdersCopy(language);

  const orders = useMerchantOrders();
  const takeStep = useOrderStep();
  const { queue, setQueue, search, setSearch } = useChoice();

  const queues = orders.data && orderQueues(orders.data);
  const visible = queues && searchOrders(queues[queue], search, language);
  const card = { isCompact: contentWidth / columns <= COMPACT_CARD, onStep: takeStep };

  const page = {
    heading: <InboxHeading onRefresh={orders.refetch} />,
    read: orders,
    failure: { title: copy.loadError, body: orders.error?.message, retry: copy.retry },
    empty: search.trim() ? (
      <EmptyState icon="receipt-outline" title={copy.noSearchResults} description={copy.search} />
    ) : (
      <EmptyState icon="receipt-outline" title={copy.noOrders} description={copy.subtitle} />
    ),
    // Without an answer there are no numbers, rather than none of each.
    head: queues && visible && (
      <InboxHead
        queues={queues}
        queue={queue}
        onQueue={setQueue}
        search={search}
        onSearch={setSearch}
        shown={visible.length}
      />
    ),
  };

  if (isLarge && visible) return <InboxWithPreview {...page} orders={visible} card={card} onOpen={openDetails} />;
  return (
    <ListPage
      {...page}
      key={columns}
      width="wide"
      rows={visible && inRows(visible, columns)}
      keyOf={([first]) => first?.id ?? ''}
      renderRow={(row) => (
        <View style={styles.row}>
          {row.map((order) => (
            <MerchantOrderCard
              key={order.id}
              order={order}
              isShown={false}
              position={visible?.indexOf(order) ?? 0}
              onOpen={openDetails}
              {...card}
            />
          ))}
          {row.length < columns && <View style={styles.free} />}
        </View>
      )}
    />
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
  row: { flexDirection: 'row', gap: spacing.md },
  free: { flex: 1 },
});
