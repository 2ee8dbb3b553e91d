import { asString } from '@/core/coercion';

/** How far a statement has come, as it is shown. The server's own status is kept beside it. */
type FinanceStatus = 'SETTLED' | 'PAID' | 'PUBLISHED' | 'PENDING';

const payoutStatuses = {
  ISSUED: 'PUBLISHED',
  WAITING_APPROVAL: 'PENDING',
  PAID_BY_TENANT: 'PAID',
  PAID_CONFIRMED: 'SETTLED',
} as const satisfies Record<string, FinanceStatus>;
/** How far the tenant's payment to a driver has come. */
export type PayoutStatus = keyof typeof payoutStatuses;

/**
 * A status that the app does not know keeps its own name: read as one that waits for the driver, a cancelled payout
 * could be confirmed as received.
 */
export function normalizePayoutStatus(value: unknown): string {
  return asString(value).toUpperCase() || ('WAITING_APPROVAL' satisfies PayoutStatus);
}

export function mapStatementStatusToFinanceStatus(status: string): FinanceStatus {
  return isPayoutStatus(status) ? payoutStatuses[status] : 'PENDING';
}

function isPayoutStatus(text: string): text is PayoutStatus {
  return Object.hasOwn(payoutStatuses, text);
}

/** The same for what the tenant owes a store. */
export function mapFinanceStatus(status: string): FinanceStatus {
  const text = status.toUpperCase();
  if (text.includes('CONFIRMED') || text === 'SETTLED') return 'SETTLED';
  if (text === 'PAID' || text === 'PAID_BY_TENANT') return 'PAID';
  if (text === 'ISSUED' || text === 'PUBLISHED') return 'PUBLISHED';
  return 'PENDING';
}
