import type { CustomerOrder } from '@/business/orders/customerOrders';
import { isFinished } from '@/business/orders/orderStatus';

export type OrderSection = 'active' | 'past';

/** One row of the list: the title of a section, its order cards side by side, or the text for an empty section. */
export type OrderRow =
  | { kind: 'title'; section: OrderSection }
  | { kind: 'none'; section: OrderSection }
  | { kind: 'cards'; section: OrderSection; orders: CustomerOrder[] };

/** Active orders first. Both sections keep the order in which the server sends them. */
export function orderRows(orders: readonly CustomerOrder[], columns: number): OrderRow[] {
  const active = orders.filter(({ status }) => !isFinished(status));
  const past = orders.filter(({ status }) => isFinished(status));
  return [...sectionRows('active', active, columns), ...sectionRows('past', past, columns)];
}

function sectionRows(section: OrderSection, orders: CustomerOrder[], columns: number): OrderRow[] {
  const rows = Array.from({ length: Math.ceil(orders.length / columns) }, (_, row): OrderRow => {
    return { kind: 'cards', section, orders: orders.slice(row * columns, (row + 1) * columns) };
  });
  return [{ kind: 'title', section }, ...(rows.length > 0 ? rows : [{ kind: 'none', section } as const])];
}

export function rowKey(row: OrderRow): string {
  const ids = row.kind === 'cards' ? row.orders.map(({ id }) => id) : [];
  return [row.section, row.kind, ...ids].join(' ');
}
