import { asString } from '@/core/coercion';

/** Status of a statement in the app. The server's own status is kept beside it as `rawStatus`. */
type FinanceStatus = 'SETTLED' | 'PAID' | 'PUBLISHED' | 'PENDING';

const payoutStatuses = {
  ISSUED: 'PUBLISHED',
  WAITING_APPROVAL: 'PENDING',
  PAID_BY_TENANT: 'PAID',
  PAID_CONFIRMED: 'SETTLED',
} as const satisfies Record<string, FinanceStatus>;
/** Status of an operator's payment to a driver. */
export type PayoutStatus = keyof typeof payoutStatuses;

/** The status in which the driver is asked to confirm the payment. */
export const AWAITS_DRIVER: PayoutStatus = 'WAITING_APPROVAL';

/**
 * Keeps an unknown status as it is. If it were replaced by "WAITING_APPROVAL", the driver could confirm the receipt of
 * a cancelled payout.
 */
export function normalizePayoutStatus(value: unknown): string {
  const status = asString(value).toUpperCase();
  // For the operator, the same statement is "AWAITING_DRIVER_APPROVAL".
  return status === '' || status === 'AWAITING_DRIVER_APPROVAL' ? AWAITS_DRIVER : status;
}

export function mapStatementStatusToFinanceStatus(status: string): FinanceStatus {
  return isPayoutStatus(status) ? payoutStatuses[status] : 'PENDING';
}

function isPayoutStatus(text: string): text is PayoutStatus {
  return Object.hasOwn(payoutStatuses, text);
}

/** The status of a store's statement, from the server's code. */
export function mapFinanceStatus(status: string): FinanceStatus {
  const text = status.toUpperCase();
  if (text.includes('CONFIRMED') || text === 'SETTLED') return 'SETTLED';
  if (text === 'PAID' || text === 'PAID_BY_TENANT') return 'PAID';
  if (text === 'ISSUED' || text === 'PUBLISHED') return 'PUBLISHED';
  return 'PENDING';
}
