import type { ManualSettlementMethod } from '../../src/finance/manualSettlements/manualSettlements.ts';
import { type DriverRate, deliveredAt, type Order, shares } from '../orders/orders.ts';
import { DAY, dayText, HOUR, MARKET_AHEAD, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

export const WEEK = 7 * DAY;
/** The first Saturday of 1970 in the market's time zone. Weeks begin on Saturday and are counted from it. */
export const FIRST_SATURDAY = 2 * DAY - MARKET_AHEAD;

/**
 * OPEN: the week is not over. ISSUED: the operator has to pay. PAID: the whole amount is reported as sent. CONFIRMED:
 * the recipient has received it.
 */
export type StatementStage = 'OPEN' | 'ISSUED' | 'PAID' | 'CONFIRMED';

/** A payment for a statement, as the operator has reported it. */
export type Transfer = {
  id: string;
  amountMinor: number;
  method: ManualSettlementMethod;
  receivingAccountId: string | null;
  /** Address of the receiving account at the time of the transfer. */
  receivingAddress?: string | undefined;
  reference: string;
  occurredAt?: string | undefined;
  handoverLocation?: string | undefined;
  proofReference?: string | undefined;
  createdAt: string;
  /** The recipient's answer to the report. */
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

/** Payments for a statement, and the plans for further ones. */
export type Settlement = {
  /** Id of the store or the driver who is paid. */
  party: string;
  /** Id of the operator who pays. */
  tenantId: string;
  /** Whether the operator has prepared the statement for manual payment. */
  isPrepared: boolean;
  transfers: Transfer[];
  plans: Plan[];
};

/** A part of a driver's pay that belongs to no order: a salary or a correction. */
export type Extra = { kind: 'SALARY' | 'CORRECTION'; amountMinor: number; reason: string };

/** A driver's statement for a period that the operator has chosen. The weekly statements leave out its orders. */
export type MadeStatement = {
  id: string;
  tenantId: string;
  driverId: string;
  start: string;
  end: string;
  orderIds: string[];
  extras: Extra[];
  /** A draft is for its operator only. Its orders get its rate once it is issued. */
  isDraft: boolean;
  rate: DriverRate | undefined;
  createdAt: string;
};

/**
 * The operator's notes on a statement. `isTakenBack` marks a weekly statement that was deleted, so that its orders can
 * go on another one.
 */
export type StatementNote = { notes: string; at: string; isTakenBack?: boolean };

/**
 * A statement of one week for a store or a driver, or one that an operator has made for a driver. All sums are computed
 * from its orders, extras and transfers.
 */
export type Statement = Settlement & {
  id: string;
  start: string;
  end: string;
  orders: Order[];
  /** Only on statements that an operator has made. */
  extras?: Extra[];
  /** The amount earned, the part of it that the recipient has confirmed, and the part that is reported as sent. */
  due: number;
  confirmed: number;
  reported: number;
  stage: StatementStage;
  /** Time at which the statement reached its stage. */
  stageAt: string;
};

/**
 * Statements of a store or a driver: first those that an operator has made, then one for each week and operator, each
 * newest first. Drafts are for their operator only. For everyone else, the orders of a draft stay on the weekly statement.
 */
export function statementsOf(world: World, party: string, withDrafts = false): Statement[] {
  const { orders, clock, startedAt, settlements, statementNotes, stores, drivers } = world;
  const made = madeStatementsOf(world, party, withDrafts);
  const paidThere = new Set(made.flatMap((statement) => statement.orders.map(({ id }) => id)));
  const weekOf = (time: number) => Math.floor((time - FIRST_SATURDAY) / WEEK);
  const ownOperator = [...stores, ...drivers].find(({ id }) => id === party)?.tenantId;
  const weeks = new Map<string, { week: number; tenantId: string; delivered: Order[] }>();
  for (const order of orders) {
    const time = deliveredAt(order);
    if (!time || (order.storeId !== party && order.driverId !== party) || paidThere.has(order.id)) continue;
    const { tenantId } = order;
    const week = weekOf(Date.parse(time));
    const day = dayText(FIRST_SATURDAY + week * WEEK);
    const id = [party, ...(tenantId === ownOperator ? [] : [tenantId]), day].join('-');
    const known = weeks.get(id);
    if (known) known.delivered.push(order);
    else weeks.set(id, { week, tenantId, delivered: [order] });
  }
  const [thisWeek, firstWeek] = [weekOf(clock.now()), weekOf(startedAt)];
  const weekly = [...weeks]
    .sort(([, one], [, other]) => other.week - one.week)
    .map(([id, { week, tenantId, delivered }]) => {
      const start = FIRST_SATURDAY + week * WEEK;
      const end = start + WEEK;
      const due = sumOf(delivered, shareOf(party));
      const isOpen = week === thisWeek || statementNotes.get(id)?.isTakenBack === true;
      const settlement =
        settlements.get(id) ?? usualSettlement({ party, tenantId }, id, delivered, end, firstWeek - week);
      return {
        id,
        start: timeText(start),
        end: timeText(end - 1),
        orders: delivered,
        due,
        ...settlement,
        ...progressOf(settlement, due, timeText(isOpen ? start : end), isOpen),
      };
    });
  return [...made, ...weekly];
}

/** The statements that an operator pays. */
export function statementsFrom(world: World, payerId: string | undefined, kind: 'stores' | 'drivers'): Statement[] {
  return world[kind].flatMap(({ id }) => statementsOf(world, id).filter(({ tenantId }) => tenantId === payerId));
}

function madeStatementsOf(
  { madeStatements, settlements, orders }: World,
  party: string,
  withDrafts: boolean,
): Statement[] {
  const own = madeStatements.filter(({ driverId, isDraft }) => driverId === party && (withDrafts || !isDraft));
  return own.toReversed().map(({ id, tenantId, start, end, orderIds, extras, isDraft, rate, createdAt }) => {
    const delivered = orders
      .filter((order) => orderIds.includes(order.id))
      .map((order) => (isDraft ? { ...order, driverRate: rate } : order));
    const beside = extras.reduce((sum, { amountMinor }) => sum + amountMinor, 0);
    const due = sumOf(delivered, (order) => shares(order).driver) + beside;
    const settlement = settlements.get(id) ?? { party, tenantId, isPrepared: !isDraft, transfers: [], plans: [] };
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

/**
 * Payments of a weekly statement that has not been changed. When the sandbox starts, last week's is unpaid, the one
 * before is reported as paid, and the recipient has confirmed all older ones. `age` is in weeks at that time. Drivers
 * get last week's money on the coming Saturday.
 */
function usualSettlement(
  between: Pick<Settlement, 'party' | 'tenantId'>,
  id: string,
  orders: Order[],
  end: number,
  age: number,
): Settlement {
  const { party } = between;
  const due = sumOf(orders, shareOf(party));
  if (age < 2) {
    const isPlanned = age === 1 && due > 0 && orders[0]?.driverId === party;
    const plan: Plan = {
      id: `${id}-plan`,
      scheduledAt: timeText(end + WEEK + 18 * HOUR),
      amountMinor: due,
      method: 'CASH_HANDOVER',
      frequency: 'WEEKLY',
      status: 'SCHEDULED',
      reason: 'أجور الأسبوع الماضي',
    };
    return { ...between, isPrepared: false, transfers: [], plans: isPlanned ? [plan] : [] };
  }
  const byWallet = walletShare(party, orders);
  const createdAt = timeText(end + 2 * DAY);
  const handover: Transfer = {
    id: `${id}-transfer-1`,
    amountMinor: due - byWallet,
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    reference: `CASH-${id.slice(-5)}`,
    handoverLocation: 'مكتب المزة',
    createdAt,
  };
  const payout = walletPayout({ id, transfers: [] }, byWallet, createdAt);
  const transfers = [handover, payout].filter(({ amountMinor }) => amountMinor > 0);
  if (age > 2) {
    for (const transfer of transfers) {
      answer(transfer, 'RECIPIENT_CONFIRMED', timeText(end + 3 * DAY), 'استلمت المبلغ كاملًا');
    }
  }
  return { ...between, isPrepared: true, transfers, plans: [] };
}

/** Gives the amount that a store or a driver earns with an order. */
function shareOf(party: string) {
  return (order: Order) => (order.storeId === party ? shares(order).store : shares(order).driver);
}

/** Whether the platform has sent this transfer, and not the operator. */
export const isPayout = ({ id }: Transfer) => id.startsWith('payout-');

/** The platform's next payout for a statement. Each has an id of its own, as the recipient may not get the first one. */
export function walletPayout(
  { id, transfers }: Pick<Statement, 'id' | 'transfers'>,
  amountMinor: number,
  createdAt: string,
): Transfer {
  const earlier = transfers.filter(isPayout).length;
  const number = earlier > 0 ? `-${earlier + 1}` : '';
  return {
    id: `payout-${id}${number}`,
    amountMinor,
    method: 'SHAM_CASH',
    receivingAccountId: null,
    reference: `WALLET-${id.slice(-5)}${number}`,
    createdAt,
  };
}

/** The party's earnings from orders that were paid by wallet. The platform holds this money. */
function walletShare(party: string, orders: Order[]): number {
  return sumOf(
    orders.filter(({ paymentMethod }) => paymentMethod === 'SHAM_CASH'),
    shareOf(party),
  );
}

/**
 * The money for a statement that the platform has received and not sent, and what becomes of it: the operator gets back
 * what it has paid by hand beyond its own debt, and the rest pays what is still open.
 */
export function walletMoneyOf(statement: Statement) {
  const { party, orders, transfers, due } = statement;
  const share = walletShare(party, orders);
  const payouts = transfers.filter(isPayout);
  const held = share - amountOf(payouts.filter(({ answer }) => answer?.eventType !== 'RECIPIENT_REJECTED'));
  const paidByHand = amountOf(transfers.filter((transfer) => !isPayout(transfer) && isConfirmed(transfer)));
  const dueToOperator = Math.max(0, Math.min(held, paidByHand - (due - share)));
  const toPayOut = Math.max(0, Math.min(held - dueToOperator, unreported(statement)));
  return { payouts, held, dueToOperator, toPayOut };
}

const amountOf = (transfers: Transfer[]) => transfers.reduce((sum, { amountMinor }) => sum + amountMinor, 0);
const isConfirmed = ({ answer }: Transfer) => answer?.eventType === 'RECIPIENT_CONFIRMED';

function progressOf({ transfers }: Settlement, due: number, issuedAt: string, isRunning: boolean) {
  const waiting = transfers.filter(({ answer }) => !answer);
  const arrived = transfers.filter(isConfirmed);
  const [confirmed, reported] = [amountOf(arrived), amountOf(waiting)];
  const [lastSent, lastArrived] = [waiting.at(-1)?.createdAt, arrived.at(-1)?.answer?.createdAt];
  const at = (stage: StatementStage, stageAt: string) => ({ confirmed, reported, stage, stageAt });
  if (confirmed + reported >= due) {
    if (lastSent) return at('PAID', lastSent);
    if (lastArrived) return at('CONFIRMED', lastArrived);
  }
  const lastRefused = transfers.findLast((transfer) => transfer.answer && !isConfirmed(transfer))?.answer?.createdAt;
  return at(isRunning ? 'OPEN' : 'ISSUED', lastRefused ?? issuedAt);
}

/** The part of a statement that is neither confirmed nor reported as sent. */
export const unreported = ({ due, confirmed, reported }: Statement) => due - confirmed - reported;

/** The payments of a statement, ready to be changed. They are stored from now on, and no longer follow from its age. */
export function settlementOf(
  { settlements }: World,
  { id, party, tenantId, isPrepared, transfers, plans }: Statement,
): Settlement {
  const known = settlements.get(id);
  if (known) return known;
  const own = { party, tenantId, isPrepared, transfers, plans };
  settlements.set(id, own);
  return own;
}

export type Answer = NonNullable<Transfer['answer']>['eventType'];

export function answer(transfer: Transfer, eventType: Answer, createdAt: string, reason: string): void {
  transfer.answer = { eventType, createdAt, reason };
}

/** Confirms all transfers of a statement as received. */
export function confirmAll(world: World, statement: Statement): void {
  for (const transfer of settlementOf(world, statement).transfers) {
    if (!transfer.answer) answer(transfer, 'RECIPIENT_CONFIRMED', world.clock.text(), 'تم تأكيد الاستلام');
  }
}

export function sumOf(orders: Order[], amount: (order: Order) => number): number {
  return orders.reduce((sum, order) => sum + amount(order), 0);
}
