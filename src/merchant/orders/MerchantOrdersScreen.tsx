import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { screenReader } from '@/platform/screenReader';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { spacing } from '@/ui/theme/commerceTokens';
import { useHasBeenInView } from '@/ui/widgets/ActionPressable';
import { splitIntoRows } from '../splitIntoRows';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { ArrivedOrders } from './ArrivedOrders';
import { EmptyQueue } from './EmptyQueue';
import { InboxHead, InboxHeading } from './InboxHeader';
import { InboxWithPreview } from './InboxWithPreview';
import { MerchantOrderCard } from './MerchantOrderCard';
import { classifyMerchantOrderQueue, type MerchantOrderQueue, merchantOrderQueues } from './merchantOrders';
import { localizeMerchantOrderStatus, merchantOrdersCopy } from './merchantOrders.copy';
import { useMerchantOrders } from './merchantOrders.queries';
import { displayOrderReference, orderQueues, searchOrders } from './orderInbox';
import type { StoreOrder } from './storeOrder';
import { useOrderStep } from './useOrderStep';
import { useSteadyInbox } from './useSteadyInbox';

const openDetails = ({ id }: Order) => openScreen({ pathname: '/(merchant)/orders/[id]', params: { id } });

/** Width of a list column up to which cards use their compact layout. */
const COMPACT_CARD = 390;

/** The store's orders, grouped into queues by what has to be done about them. */
export function MerchantOrdersScreen() {
  const { language } = useI18n();
  const { isLarge, isTablet, isLandscape, contentWidth } = useMerchantResponsive();
  const columns = isTablet && isLandscape && !isLarge ? 2 : 1;
  const copy = merchantOrdersCopy(language);

  const orders = useMerchantOrders();
  const takeStep = useOrderStep();
  const { queue, setQueue, search, setSearch } = useQueueAndSearch();

  const queues = orders.data && orderQueues(orders.data);
  const visible = queues ? searchOrders(queues[queue], search, language) : [];
  const inbox = useSteadyInbox(orders.data ?? [], visible, `${queue} ${search}`, columns);
  const isWhole = queue === 'new' && search.trim() === '';
  const hidden = useHiddenArrivals(queues?.new, visible, inbox.arrived, isWhole);
  // Next to new orders, what has come into another queue is not counted: the button leads away from it.
  const arrived = hidden > 0 && queue !== 'new' ? hidden : inbox.arrived.length + hidden;
  const [nextId, setNextId] = useState<string>();

  async function step(order: StoreOrder, status: OrderStatus) {
    if (classifyMerchantOrderQueue(status) === queue) return takeStep(order, status);
    // The card loses its buttons, so the focus of a screen reader is moved to the next one that has some.
    const open = inbox.rows.filter(({ isGone }) => !isGone);
    const place = open.findIndex((row) => row.order.id === order.id);
    screenReader.announce(`${displayOrderReference(order.id)}: ${localizeMerchantOrderStatus(status, language)}`);
    setNextId((open[place + 1] ?? open[place - 1])?.order.id);
    await inbox.takeOut(order.id, () => takeStep(order, status));
  }

  async function refresh() {
    await orders.refetch();
    inbox.showLatest();
  }

  function openQueue(chosen: MerchantOrderQueue) {
    setQueue(chosen);
    inbox.showLatest();
  }

  function showLatest() {
    if (hidden > 0) {
      setSearch('');
      setQueue('new');
    }
    inbox.showLatest(true);
  }

  const card = {
    isCompact: contentWidth / columns <= COMPACT_CARD,
    onStep: step,
    onReached: () => setNextId(undefined),
  };

  const page = {
    heading: <InboxHeading queues={queues} onRefresh={refresh} />,
    read: orders,
    onRefresh: refresh,
    failure: { title: copy.loadError, body: errorText(orders.error, language), retry: copy.retry },
    empty: queues && <EmptyQueue queues={queues} search={search} onQueue={openQueue} />,
    // Before the first answer there are no totals, instead of zeros.
    head: queues && (
      <InboxHead
        queues={queues}
        queue={queue}
        onQueue={openQueue}
        search={search}
        onSearch={setSearch}
        shown={visible.length}
      />
    ),
    over: <ArrivedOrders count={arrived} isOutdated={inbox.isOutdated} onShowLatest={showLatest} />,
  };

  if (isLarge && queues)
    return (
      <InboxWithPreview
        {...page}
        rows={inbox.rows}
        revision={inbox.revision}
        nextId={nextId}
        card={card}
        onOpen={openDetails}
      />
    );
  return (
    <ListPage
      {...page}
      key={`${columns} ${inbox.revision}`}
      width="wide"
      rows={splitIntoRows(inbox.rows, columns)}
      keyOf={([first]) => first?.order.id ?? ''}
      renderRow={(row) => (
        <View style={styles.row}>
          {row.map((shown) => (
            <MerchantOrderCard
              key={shown.order.id}
              order={shown.order}
              isGone={shown.isGone}
              isNext={shown.order.id === nextId}
              isShown={false}
              position={inbox.rows.indexOf(shown)}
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

/**
 * The chosen queue and search. A link from a figure of the dashboard opens that figure's queue and clears the search.
 */
function useQueueAndSearch() {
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

/**
 * How many new orders are out of view because of a search or another queue. `isWhole` says that neither is chosen: the
 * orders that are in the list then are known, and count no more.
 */
function useHiddenArrivals(all: Order[] = [], visible: Order[], arrived: Order[], isWhole: boolean): number {
  const isRead = useHasBeenInView(String(isWhole));
  const [known, setKnown] = useState<string[]>([]);
  // On the way from the dashboard to another queue, the new orders are in the list for an instant only.
  const isSeen = isWhole && (isRead || known.length === 0);
  if (!isSeen) return all.filter((order) => !known.includes(order.id) && !visible.includes(order)).length;
  const seen = all.filter((order) => !arrived.includes(order)).map(({ id }) => id);
  if (seen.join() !== known.join()) setKnown(seen);
  return 0;
}

const styles = StyleSheet.create({
  // A long order must not push the buttons of its neighbour down.
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  free: { flex: 1 },
});
