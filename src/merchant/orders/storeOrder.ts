import type { Order, OrderItem } from '@/business/orders/order';
import { isWaitingFor } from '@/business/orders/orderStatus';
import { splitIntoRows } from '../splitIntoRows';

/** What the store has to prepare. */
type OrderContents = Pick<Order, 'items' | 'notes'>;

/** What the first card of the inbox has room for while its buttons stay in view. */
const ROOM_ON_CARD = {
  // `others` is the height of everything else on the screen, a notice under the operator's name included.
  phone: { others: 635, letters: 40, dishesInLine: 1 },
  tablet: { others: 645, letters: 55, dishesInLine: 2 },
};
export const LINE_HEIGHT = 20;

const lettersOf = ({ name, choices, quantity }: OrderItem) => [quantity, name, ...choices].join(', ').length;

/** The dishes that a card of the inbox shows in a window of this height. The rest stands behind a line that counts it. */
export function dishesOnCard({ items, notes = '' }: OrderContents, isTablet: boolean, height: number): OrderItem[] {
  const { others, letters, dishesInLine } = ROOM_ON_CARD[isTablet ? 'tablet' : 'phone'];
  const lines = Math.floor((height - others) / LINE_HEIGHT);
  const ofNote = notes.split('\n').reduce((sum, line) => sum + Math.ceil(line.length / letters), 0);
  let left = lines - 1 - ofNote;
  const rows = splitIntoRows(items, dishesInLine).filter((row, place) => {
    left -= isTablet && row.some((dish) => lettersOf(dish) > letters / row.length) ? 2 : 1;
    return left >= 0 || (place + 1) * dishesInLine <= 2;
  });
  const shown = rows.flat();
  return shown.length < items.length ? shown.slice(0, -1) : items;
}

export type StoreOrder = Order & {
  /** Contents before the customer changed the order. Undefined if this phone has not seen a change. */
  contentsBefore?: OrderContents;
};

/** Key that is equal for two versions of an order with the same contents, whatever their language and sequence. */
export function contentsKey({ items, notes = '' }: OrderContents): string {
  return JSON.stringify([items.map(({ kind, quantity }) => `${kind} ${quantity}`).sort(), notes]);
}

/**
 * Adds `contentsBefore` to each order whose contents have changed since `lastRead`, while the store still has to act on
 * it. After several changes these are the contents before the first one, so that no change goes unmentioned.
 */
export function withContentsBefore(orders: Order[], lastRead: StoreOrder[] = []): StoreOrder[] {
  const known = new Map(lastRead.flatMap((order) => (isWaitingFor(order.status, 'store') ? [[order.id, order]] : [])));
  return orders.map((order) => {
    const before = known.get(order.id);
    const contentsBefore = before && contentsToCompare(order, before);
    return contentsBefore ? { ...order, contentsBefore } : order;
  });
}

function contentsToCompare(order: Order, before: StoreOrder): OrderContents | undefined {
  if (contentsKey(order) === contentsKey(before)) return before.contentsBefore;
  const latest = { items: before.items, notes: before.notes };
  const first = before.contentsBefore ?? latest;
  // When the customer takes a change back, whoever has read it still has to hear of that.
  return contentsKey(order) === contentsKey(first) ? latest : first;
}

type ChangedLine = { item: OrderItem; now: number; before: number };

/** The items whose quantity has changed, with both quantities. */
export function changedLines({ items, contentsBefore }: StoreOrder): ChangedLine[] {
  const lines = new Map<string, ChangedLine>();
  const count = (item: OrderItem, moment: 'now' | 'before') => {
    const line = lines.get(item.kind) ?? { item, now: 0, before: 0 };
    lines.set(item.kind, { ...line, [moment]: line[moment] + item.quantity });
  };
  for (const item of items) count(item, 'now');
  for (const item of contentsBefore?.items ?? []) count(item, 'before');
  return [...lines.values()].filter(({ now, before }) => now !== before);
}
