import { orderNumbers } from '@/finance/financialReference';
import type { FinanceStatement, MerchantSettlementOrder } from '@/finance/statements/merchantSettlements';
import type { SettlementQuery } from '@/finance/statements/settlementAnswer';
import { toLatinDigits } from '@/ui/input/digits';
import { finds } from '@/ui/input/finds';
import { customDashboardPeriod, wholeDays } from '../dashboard/periods';

export const billingRanges = ['24h', '7d', '30d', 'month', 'custom'] as const;
export type BillingRange = (typeof billingRanges)[number];
/** Statements are weekly. In a shorter period, one that waits for the store's confirmation would be missing. */
export const FIRST_RANGE = '30d';
export const billingChannels = ['ALL', 'ONLINE', 'COD'] as const;
export type BillingChannel = (typeof billingChannels)[number];
export const billingStatusFilters = ['ALL', 'PENDING', 'PAID', 'SETTLED'] as const;
export type BillingStatus = (typeof billingStatusFilters)[number];

export type BillingFilter = { channel: BillingChannel; status: BillingStatus; search: string };

/** The chosen period. "This month" is one day longer each day, so only `settlementQuery` works out its days. */
export type BillingPeriod = SettlementQuery | { range: 'month' };

/** Null if the custom days are not a valid period. */
export function periodOf(range: BillingRange, days: { from: string; to: string }): BillingPeriod | null {
  return range === 'custom' ? customDashboardPeriod(dayText(days.from), dayText(days.to)) : { range };
}

/** The period as requests name it. */
export function settlementQuery(period: BillingPeriod, today: string): SettlementQuery {
  if (period.range !== 'month') return period;
  return { range: 'custom', ...wholeDays(`${today.slice(0, 8)}01`, today) };
}

const dayText = (typed: string) => toLatinDigits(typed).trim();

type Progress = { filter: Exclude<BillingStatus, 'ALL'>; badge: 'warning' | 'info' | 'success' };

/** Filter and badge colour for each status of a statement. */
export const statementProgress: Record<FinanceStatement['rawStatus'], Progress> = {
  OPEN: { filter: 'PENDING', badge: 'warning' },
  MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM: { filter: 'PAID', badge: 'info' },
  CONFIRMED_RECEIVED_BY_STORE: { filter: 'SETTLED', badge: 'success' },
};

export function visibleStatements(
  statements: FinanceStatement[],
  { status, search }: BillingFilter,
  names: SearchTexts,
) {
  return statements.filter(
    (statement) =>
      (status === 'ALL' || statementProgress[statement.rawStatus].filter === status) && finds(search, names(statement)),
  );
}

/** Texts by which a statement can be found: its displayed reference and period, and the server's id. */
type SearchTexts = (statement: FinanceStatement) => (string | undefined)[];

export const isCash = ({ paymentChannel }: MerchantSettlementOrder) => paymentChannel === 'CASH';

export function visibleOrders(
  orders: MerchantSettlementOrder[],
  statements: FinanceStatement[],
  { channel, status, search }: BillingFilter,
  customerOf: (orderId: string) => string | undefined,
) {
  // An order has the status of the statement in whose period it was delivered.
  const statusOf = ({ deliveredAt }: MerchantSettlementOrder) => {
    const own = statements.find(({ periodStart, periodEnd }) => periodStart <= deliveredAt && deliveredAt <= periodEnd);
    return own ? statementProgress[own.rawStatus].filter : 'PENDING';
  };
  return orders.filter(
    (order) =>
      (channel === 'ALL' || (channel === 'COD') === isCash(order)) &&
      (status === 'ALL' || statusOf(order) === status) &&
      // Mostly nothing is searched, and the numbers of a year's orders take a cheap phone a while.
      (search.trim() === '' ||
        finds(search, [
          ...orderNumbers(order.orderId, order.orderNumber),
          order.driverName,
          customerOf(order.orderId),
        ])),
  );
}
