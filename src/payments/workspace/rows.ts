import { finds } from '@/ui/input/finds';
import type { Collection, Payout } from '../centralGateway';

export const isCollection = (row: Collection | Payout): row is Collection => 'cashDueMinor' in row;

/** Key of the payee's role in `shamCashCopy`. */
export function beneficiaryOf({ beneficiaryType }: Payout) {
  const known = { MERCHANT: 'merchant', TENANT: 'tenant', DRIVER: 'driver' } as const;
  return known[beneficiaryType as keyof typeof known] ?? 'authorizedRecipient';
}

/** The texts in which a search looks for a payment or payout. */
export function searchTexts(row: Collection | Payout): string[] {
  const own = isCollection(row) ? [row.reference, ...row.orders.map(({ orderId }) => orderId)] : [row.beneficiaryType];
  return [row.id, row.status, ...own];
}

export type Filter = { search: string; status: string };

export function matching<Row extends { status: string }>(
  rows: readonly Row[],
  { search, status }: Filter,
  textsOf: (row: Row) => string[],
): Row[] {
  return rows.filter((row) => (status === '' || row.status === status) && finds(search, textsOf(row)));
}
