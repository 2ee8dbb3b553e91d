import { deliveredAt, type Order } from '../orders/orders.ts';
import { DAY, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

export const WEEK = 7 * DAY;
/** Weeks begin on Saturday; the first one of all did not. */
export const FIRST_SATURDAY = 2 * DAY;

/** How far a statement has come. The first two come by themselves, with time. */
const STAGES = ['OPEN', 'ISSUED', 'PAID', 'CONFIRMED'] as const;
export type StatementStage = (typeof STAGES)[number];

/** One week of deliveries for one party. It holds orders, never amounts, so that its sums cannot be wrong. */
export type Statement = {
  id: string;
  start: string;
  end: string;
  orders: Order[];
  stage: StatementStage;
  /** When it came to its stage. */
  stageAt: string;
};

/** The weekly statements of a store or a driver, newest first. */
export function statementsOf({ orders, clock, statementStages: changed }: World, party: string): Statement[] {
  const weeks = new Map<number, Order[]>();
  for (const order of orders) {
    const time = deliveredAt(order);
    if (!time || (order.storeId !== party && order.driverId !== party)) continue;
    const week = Math.floor((Date.parse(time) - FIRST_SATURDAY) / WEEK);
    weeks.set(week, [...(weeks.get(week) ?? []), order]);
  }
  const now = clock.now();
  const thisWeek = Math.floor((now - FIRST_SATURDAY) / WEEK);
  return [...weeks]
    .sort(([one], [other]) => other - one)
    .map(([week, delivered]) => {
      const start = FIRST_SATURDAY + week * WEEK;
      const id = `${party}-${timeText(start).slice(0, 10)}`;
      const age = Math.min(thisWeek - week, STAGES.length - 1);
      const stageAt = timeText(Math.min(now, start + WEEK + age * DAY));
      const usual = { stage: STAGES[age] ?? 'OPEN', stageAt };
      return {
        id,
        start: timeText(start),
        end: timeText(start + WEEK - 1),
        orders: delivered,
        ...usual,
        ...changed.get(id),
      };
    });
}

export function sumOf(orders: Order[], amount: (order: Order) => number): number {
  return orders.reduce((sum, order) => sum + amount(order), 0);
}
