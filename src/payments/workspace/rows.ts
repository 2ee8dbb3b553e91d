import { toLatinDigits } from '@/ui/input/digits';
import type { Collection, Payout } from '../centralGateway';

export const ROWS_A_PAGE = 10;

/** The rows of one page. A page beyond the end of the list gives the last one. */
export function pageOf<Row>(rows: readonly Row[], wanted: number): { page: number; shown: Row[] } {
  const page = Math.min(wanted, Math.max(1, Math.ceil(rows.length / ROWS_A_PAGE)));
  return { page, shown: rows.slice((page - 1) * ROWS_A_PAGE, page * ROWS_A_PAGE) };
}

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
  const wanted = toLatinDigits(search).trim().toLowerCase();
  return rows.filter(
    (row) =>
      (status === '' || row.status === status) &&
      (wanted === '' || textsOf(row).some((text) => toLatinDigits(text).toLowerCase().includes(wanted))),
  );
}
