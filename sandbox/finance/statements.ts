import type { ManualSettlementMethod } from '../../src/finance/manualSettlements/manualSettlements.ts';
import { type DriverRate, deliveredAt, type Order, shares } from '../orders/orders.ts';
import { DAY, dayText, MARKET_AHEAD, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

export const WEEK = 7 * DAY;
/** Weeks begin on Saturday; the first one of all did not. */
export const FIRST_SATURDAY = 2 * DAY - MARKET_AHEAD;

/** How far a statement has come: its week is not over, it is to be paid, all of it has been sent, all has arrived. */
export type StatementStage = 'OPEN' | 'ISSUED' | 'PAID' | 'CONFIRMED';

/** Money that the operator says it has sent for a statement. */
export type Transfer = {
  id: string;
  amountMinor: number;
  method: ManualSettlementMethod;
  receivingAccountId: string | null;
  /** Where the account led at the time. */
  receivingAddress?: string | undefined;
  reference: string;
  occurredAt?: string | undefined;
  handoverLocation?: string | undefined;
  proofReference?: string | undefined;
  createdAt: string;
  /** Of who should have got it. */
  answer?: { eventType: 'RECIPIENT_CONFIRMED' | 'RECIPIENT_REJECTED' | 'DISPUTED'; createdAt: string; reason: string };
};

export type Plan = {
  id: string;
  scheduledAt: string;
  amountMinor: number;
  method: ManualSettlementMethod;
  frequency: string;
  status: 'SCHEDULED' | 'CANCELLED' | 'CLOSED';
  reason: string;
};

/** What both sides have done about a statement. */
export type Settlement = {
  /** The store or the driver who gets the money. */
  party: string;
  /** The operator has made it ready to be paid by hand. */
  isPrepared: boolean;
  transfers: Transfer[];
  plans: Plan[];
};

/** A salary, or what the operator has put right. */
export type Extra = { kind: 'SALARY' | 'CORRECTION'; amountMinor: number; reason: string };

/** For a driver, over the days that his operator has chosen. Its orders are on no weekly statement. */
export type MadeStatement = {
  id: string;
  tenantId: string;
  driverId: string;
  start: string;
  end: string;
  orderIds: string[];
  extras: Extra[];
  /** Its rate is that of its orders once it is issued. */
  isDraft: boolean;
  rate: DriverRate | undefined;
  createdAt: string;
};

/** What an operator has written down on a statement. One that it has taken back is open again. */
export type StatementNote = { notes: string; at: string; isTakenBack?: boolean };

/** One week of deliveries for one party, or what an operator has made for a driver. It holds orders and transfers; its sums are made from them. */
export type Statement = Settlement & {
  id: string;
  start: string;
  end: string;
  orders: Order[];
  /** What the statement pays beside its orders, where it was made by hand. */
  extras?: Extra[];
  /** What the party has earned, what of it has arrived, and what is said to be on its way. */
  due: number;
  confirmed: number;
  reported: number;
  stage: StatementStage;
  /** When it came to its stage. */
  stageAt: string;
};

/**
 * The statements of a store or a driver, newest first: those made by hand, and one for each week. Drafts are for their
 * operator alone: to everybody else their orders are on no such statement yet.
 */
export function statementsOf(world: World, party: string, withDrafts = false): Statement[] {
  const { orders, clock, settlements, statementNotes } = world;
  const made = madeStatementsOf(world, party, withDrafts);
  const paidThere = new Set(made.flatMap((statement) => statement.orders.map(({ id }) => id)));
  const weeks = new Map<number, Order[]>();
  for (const order of orders) {
    const time = deliveredAt(order);
    if (!time || (order.storeId !== party && order.driverId !== party) || paidThere.has(order.id)) continue;
    const week = Math.floor((Date.parse(time) - FIRST_SATURDAY) / WEEK);
    weeks.set(week, [...(weeks.get(week) ?? []), order]);
  }
  const now = clock.now();
  const thisWeek = Math.floor((now - FIRST_SATURDAY) / WEEK);
  const weekly = [...weeks]
    .sort(([one], [other]) => other - one)
    .map(([week, delivered]) => {
      const start = FIRST_SATURDAY + week * WEEK;
      const end = start + WEEK;
      const id = `${party}-${dayText(start)}`;
      const due = sumOf(delivered, shareOf(party));
      const isOpen = week === thisWeek || statementNotes.get(id)?.isTakenBack === true;
      const settlement = settlements.get(id) ?? usualSettlement(party, id, delivered, end, thisWeek - week);
      return {
        id,
        start: timeText(start),
        end: timeText(end - 1),
        orders: delivered,
        due,
        ...settlement,
        ...progressOf(settlement, due, timeText(Math.min(now, end)), isOpen),
      };
    });
  return [...made, ...weekly];
}

function madeStatementsOf(
  { madeStatements, settlements, orders }: World,
  party: string,
  withDrafts: boolean,
): Statement[] {
  const own = madeStatements.filter(({ driverId, isDraft }) => driverId === party && (withDrafts || !isDraft));
  return own.toReversed().map(({ id, start, end, orderIds, extras, isDraft, rate, createdAt }) => {
    const delivered = orders
      .filter((order) => orderIds.includes(order.id))
      .map((order) => (isDraft ? { ...order, driverRate: rate } : order));
    const beside = extras.reduce((sum, { amountMinor }) => sum + amountMinor, 0);
    const due = sumOf(delivered, (order) => shares(order).driver) + beside;
    const settlement = settlements.get(id) ?? { party, isPrepared: !isDraft, transfers: [], plans: [] };
    return {
      id,
      start,
      end,
      orders: delivered,
      extras,
      due,
      ...settlement,
      ...progressOf(settlement, due, createdAt, isDraft),
    };
  });
}

/** A week later the operator has handed the money over, and another week later the party has said that it has come. */
function usualSettlement(party: string, id: string, orders: Order[], end: number, age: number): Settlement {
  if (age < 2) return { party, isPrepared: false, transfers: [], plans: [] };
  const byWallet = walletShare(party, orders);
  const createdAt = timeText(end + 2 * DAY);
  const handover: Transfer = {
    id: `${id}-transfer-1`,
    amountMinor: sumOf(orders, shareOf(party)) - byWallet,
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    reference: `CASH-${id.slice(-5)}`,
    handoverLocation: 'مكتب المزة',
    createdAt,
  };
  const transfers = [handover, walletPayout(id, byWallet, createdAt)].filter(({ amountMinor }) => amountMinor > 0);
  if (age > 2) {
    for (const transfer of transfers) {
      answer(transfer, 'RECIPIENT_CONFIRMED', timeText(end + 3 * DAY), 'استلمت المبلغ كاملًا');
    }
  }
  return { party, isPrepared: true, transfers, plans: [] };
}

/** Of an order's money, what belongs to a store or a driver. */
function shareOf(party: string) {
  return (order: Order) => (order.storeId === party ? shares(order).store : shares(order).driver);
}

/** For orders that customers have paid by wallet, the platform has the money and sends it itself. */
export function walletShare(party: string, orders: Order[]): number {
  return sumOf(
    orders.filter(({ paymentMethod }) => paymentMethod === 'SHAM_CASH'),
    shareOf(party),
  );
}

export function walletPayout(statementId: string, amountMinor: number, createdAt: string): Transfer {
  const id = `payout-${statementId}`;
  return {
    id,
    amountMinor,
    method: 'SHAM_CASH',
    receivingAccountId: null,
    reference: `WALLET-${statementId.slice(-5)}`,
    createdAt,
  };
}

function progressOf({ transfers }: Settlement, due: number, issuedAt: string, isRunning: boolean) {
  const sum = (some: Transfer[]) => some.reduce((total, { amountMinor }) => total + amountMinor, 0);
  const waiting = transfers.filter((one) => !one.answer);
  const arrived = transfers.filter((one) => one.answer?.eventType === 'RECIPIENT_CONFIRMED');
  const [confirmed, reported] = [sum(arrived), sum(waiting)];
  const [lastSent, lastArrived] = [waiting.at(-1)?.createdAt, arrived.at(-1)?.answer?.createdAt];
  const at = (stage: StatementStage, stageAt: string) => ({ confirmed, reported, stage, stageAt });
  if (confirmed + reported >= due) {
    if (lastSent) return at('PAID', lastSent);
    if (lastArrived) return at('CONFIRMED', lastArrived);
  }
  return at(isRunning ? 'OPEN' : 'ISSUED', issuedAt);
}

/** What nobody says to have sent yet. */
export const unreported = ({ due, confirmed, reported }: Statement) => due - confirmed - reported;

/** From now on the statement is as people have left it, and no longer as most are at its age. */
export function settlementOf(
  { settlements }: World,
  { id, party, isPrepared, transfers, plans }: Statement,
): Settlement {
  const known = settlements.get(id);
  if (known) return known;
  const own = { party, isPrepared, transfers, plans };
  settlements.set(id, own);
  return own;
}

export type Answer = NonNullable<Transfer['answer']>['eventType'];

export function answer(transfer: Transfer, eventType: Answer, createdAt: string, reason: string): void {
  transfer.answer = { eventType, createdAt, reason };
}

/** Says that all which was sent has arrived. */
export function confirmAll(world: World, statement: Statement): void {
  for (const transfer of settlementOf(world, statement).transfers) {
    if (!transfer.answer) answer(transfer, 'RECIPIENT_CONFIRMED', world.clock.text(), 'تم تأكيد الاستلام');
  }
}

export function sumOf(orders: Order[], amount: (order: Order) => number): number {
  return orders.reduce((sum, order) => sum + amount(order), 0);
}
