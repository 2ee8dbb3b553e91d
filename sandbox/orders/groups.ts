import { MINUTE } from '../server/clock.ts';
import type { Viewer } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { isHandedOver, isLost, isOver, isWithDriver, type Order, reachedAt, shares } from './orders.ts';

/**
 * Time for the customer to decide about a basket that some stores cannot deliver. After that, the other orders go on.
 */
const CHOICE_TIME = 10 * MINUTE;

/** The orders of one basket, one for each store. */
export type OrderGroup = { id: string; orders: Order[] };

export function groupOf({ orders, payments }: World, id: string): OrderGroup {
  return { id, orders: [...orders, ...payments.unpaidOrders].filter(({ groupId }) => groupId === id) };
}

/** Orders that their stores did not accept and about which the customer has not decided yet. */
export function uncoveredOf({ orders }: OrderGroup): Order[] {
  const isRunning = orders.some((order) => !isOver(order));
  return isRunning ? orders.filter((order) => missedAt(order) !== null && !order.isGivenUp) : [];
}

export function choiceEndsAt(group: OrderGroup): number {
  return Math.max(...uncoveredOf(group).map((order) => Date.parse(missedAt(order) ?? ''))) + CHOICE_TIME;
}

export function goOnWithoutUncovered(group: OrderGroup): void {
  for (const order of uncoveredOf(group)) order.isGivenUp = true;
}

export function groupRecord(group: OrderGroup, { stores }: World, { language }: Viewer) {
  const { id, orders } = group;
  const uncovered = uncoveredOf(group);
  const isWaiting = uncovered.length > 0;
  const sum = (some: Order[]) => some.reduce((total, order) => total + shares(order).total, 0);
  return {
    id,
    status: isWaiting ? 'WAITING_CUSTOMER_DECISION' : orders.every(isLost) ? 'CANCELLED' : 'ACTIVE',
    revision: 1 + orders.filter((order) => missedAt(order)).length + orders.filter((order) => order.isGivenUp).length,
    currency: 'SYP',
    currentTotalMinor: sum(orders.filter((order) => !isLost(order) || uncovered.includes(order))),
    decision: isWaiting
      ? {
          required: true,
          uncoveredMerchants: uncovered.map((order) => ({
            merchantId: order.storeId,
            merchantName: stores.find((store) => store.id === order.storeId)?.name[language] ?? '',
            orderId: order.id,
            products: order.lines.map(({ name, quantity }) => ({ name: name[language], quantity })),
          })),
          continueWithoutUncovered: {
            available: true,
            revisedTotalMinor: sum(orders.filter((order) => !isLost(order))),
          },
          // Not possible once a driver has one of the orders.
          cancelEntireGroup: { available: !orders.some((order) => isWithDriver(order) || isHandedOver(order)) },
        }
      : null,
  };
}

function missedAt(order: Order): string | null {
  return reachedAt(order, 'REJECTED', 'MISSED');
}
