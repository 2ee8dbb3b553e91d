import { asRecord } from '@/core/coercion';
import type { Language } from '@/core/market';
import { currencyFractionDigits, type Money, minorUnits, moneyOfMajor, sumsByCurrency } from '@/core/money';
import { sameText } from '@/core/sameText';
import { displayFinancialReference } from '@/finance/financialReference';
import { finds } from '@/ui/input/finds';
import { formatDate } from '@/ui/locale/formatDate';
import type { InvoiceLine, TenantInvoice } from './invoices';

export type InvoiceBucket = 'paid' | 'pending' | 'unpaid' | 'cancelled';

const paidStatuses = ['PAID_CONFIRMED_BY_SUPERADMIN', 'PAID', 'SETTLED', 'COMPLETED'];
const pendingStatuses = [
  'PAYMENT_SUBMITTED_BY_TENANT',
  'PENDING',
  'WAITING_APPROVAL',
  'WAITING_CONFIRMATION',
  'AWAITING_VERIFICATION',
  'PROCESSING',
  'ISSUED',
  'DRAFT',
];
const cancelledStatuses = ['CANCELLED', 'CANCELED', 'VOIDED', 'VOID'];

/** Whether an invoice is paid, pending, unpaid or cancelled. An unknown status counts as unpaid. */
export function getStatusBucket(status = ''): InvoiceBucket {
  const code = status.toUpperCase();
  if (paidStatuses.includes(code)) return 'paid';
  if (cancelledStatuses.includes(code)) return 'cancelled';
  return pendingStatuses.includes(code) ? 'pending' : 'unpaid';
}

/** Whether the platform still waits for the money. */
export const isOwed = ({ status }: TenantInvoice) => ['pending', 'unpaid'].includes(getStatusBucket(status));

/** The total of an invoice, or why it has none: its amounts contradict each other, or one of them cannot be read. */
export type TenantInvoiceDisplayState = { state: 'consistent'; total: Money } | { state: 'mismatch' | 'unavailable' };

type Unit = 'major' | 'minor' | 'hundredths';

/** Compares all amounts that an invoice states as its total. */
export function inspectTenantInvoiceDisplay(invoice: Partial<TenantInvoice>): TenantInvoiceDisplayState {
  const { detailModel: printed } = invoice;
  const summary = asRecord(printed?.summary);
  const currencies = [invoice.currency, printed?.currency].filter((currency) => currency != null);
  const [currency] = currencies;
  if (typeof currency !== 'string' || !currencies.every(isCurrency)) return { state: 'unavailable' };
  if (currencies.some((other) => other !== currency)) return { state: 'mismatch' };

  const digits = currencyFractionDigits(currency);
  const scale: Record<Unit, number> = { major: 1, minor: 10 ** digits, hundredths: 100 };
  let isWhole = true;
  const read = (unit: Unit, ...amounts: unknown[]) =>
    amounts.flatMap((stated) => {
      // Some servers write pounds as text, beside the same amount in another field, which then counts.
      if (stated == null || (unit === 'major' && typeof stated === 'string')) return [];
      if (unit === 'hundredths' && digits !== 2) isWhole = false;
      const amount = unit === 'major' ? stated : Number(minorUnits.safeParse(stated).data);
      if (isAmount(amount)) return amount / scale[unit];
      isWhole = false;
      return [];
    });

  const totals = [
    ...read('major', invoice.totalAmount, invoice.total, invoice.totalInclVat, summary.totalInclVat),
    ...read('minor', invoice.totalMinor),
    ...read('hundredths', invoice.totalAmountCents, invoice.totalInclVatCents, invoice.grandTotalCents),
  ];
  const finals = [
    ...read('major', printed?.totalAmount, summary.finalTotal, invoice.finalSettlement),
    ...read('hundredths', invoice.finalSettlementCents),
  ];
  // A final settlement may differ from the billed total, so these two are not compared.
  const isSettled = invoice.finalSettlement != null || invoice.finalSettlementCents != null;
  const agreeing = isSettled ? [totals, finals] : [[...totals, ...finals]];
  // 4 decimals, because 0.1 and 0.2 are not quite 0.3, and a sum of hundreds of amounts is off by more.
  if (agreeing.some((amounts) => new Set(amounts.map((amount) => amount.toFixed(4))).size > 1))
    return { state: 'mismatch' };

  const [amount] = isSettled ? finals : [...finals, ...totals];
  const total = moneyOfMajor(amount, currency);
  return isWhole && total ? { state: 'consistent', total } : { state: 'unavailable' };
}

const isCurrency = (code: unknown) => typeof code === 'string' && /^[A-Z]{3}$/.test(code);

const isAmount = (value: unknown): value is number =>
  typeof value === 'number' && Math.abs(value) <= Number.MAX_SAFE_INTEGER;

/** Undefined if the amounts of the invoice contradict each other or cannot be read. */
export function getInvoiceTotal(invoice: TenantInvoice): Money | undefined {
  const amount = inspectTenantInvoiceDisplay(invoice);
  return amount.state === 'consistent' ? amount.total : undefined;
}

export function tenantInvoiceLineAmount(line: InvoiceLine, currency: string): Money | undefined {
  const { amount: totalAmount, totalMinor, amountCents: totalAmountCents } = line;
  const amount = inspectTenantInvoiceDisplay({ currency, totalAmount, totalMinor, totalAmountCents });
  return amount.state === 'consistent' ? amount.total : undefined;
}

/** The total of an invoice, or 0 if nothing is owed any more. */
export function getOutstandingAmount(invoice: TenantInvoice): Money | undefined {
  const total = getInvoiceTotal(invoice);
  return isOwed(invoice) ? total : total && { ...total, minor: 0n };
}

/** One sum per currency. Undefined if any amount is unknown, because the sum of the others would be too low. */
export function outstandingSums(invoices: TenantInvoice[]): Money[] | undefined {
  const owed = invoices.filter(isOwed).map(getInvoiceTotal);
  const known = owed.filter((amount) => amount !== undefined);
  return known.length === owed.length ? sumsByCurrency(known) : undefined;
}

export const invoiceReference = ({ invoiceNumber, id }: TenantInvoice) =>
  displayFinancialReference(invoiceNumber || id, 'INV');

const DAYS_TO_PAY = 14;

/** The due date of the invoice, or two weeks after its date of issue. */
export function getDueDate({ detailModel, dueDate, createdAt }: TenantInvoice): string | undefined {
  const named = detailModel?.dueDateISO || dueDate;
  if (named || !createdAt) return named;
  const due = new Date(createdAt);
  due.setDate(due.getDate() + DAYS_TO_PAY);
  return Number.isNaN(due.getTime()) ? undefined : due.toISOString();
}

const timeOf = (date: string | undefined, unknown: number) => Date.parse(date ?? '') || unknown;

export function newestFirst(invoices: TenantInvoice[]): TenantInvoice[] {
  return [...invoices].sort((one, other) => timeOf(other.createdAt, 0) - timeOf(one.createdAt, 0));
}

/** The unpaid invoice with the earliest due date. */
export function nextPayable(invoices: TenantInvoice[]): TenantInvoice | undefined {
  const due = (invoice: TenantInvoice) => timeOf(getDueDate(invoice), Number.MAX_SAFE_INTEGER);
  return invoices
    .filter(({ status }) => getStatusBucket(status) === 'unpaid')
    .sort((one, other) => due(one) - due(other))[0];
}

const MONTH = /^(\d{4})-(\d{2})$/;

/** A period such as "2026-05" as the name of the month. Any other text stays as it is. */
export function formatPeriod(period: string | undefined, language: Language): string {
  const [, year, month] = MONTH.exec(period ?? '') ?? [];
  return (month && formatDate(new Date(Number(year), Number(month) - 1), 'month', language)) || period || '-';
}

type DateRange = { start?: Date; end?: Date };

/** Whether an invoice belongs to a date range. One for a month belongs to every range that overlaps the month. */
export function matchesRange({ period, createdAt }: TenantInvoice, { start, end }: DateRange): boolean {
  const [, year, month] = MONTH.exec((period ?? '').trim()) ?? [];
  const issued = Date.parse(createdAt ?? '');
  const first = month ? Date.UTC(Number(year), Number(month) - 1) : issued;
  const last = month ? Date.UTC(Number(year), Number(month)) - 1 : issued;
  return !(start && !(last >= start.getTime())) && !(end && !(first <= end.getTime()));
}

/** Whether the number or period of an invoice contains the search text. */
export function matchesSearch(invoice: TenantInvoice, search: string): boolean {
  return finds(search, [invoice.invoiceNumber, invoiceReference(invoice), invoice.period, invoice.id]);
}

/** The operator's payment reference and note on an invoice. */
export type InvoiceNotes = { paymentReference: string; tenantNote: string };

export const sameNotes = (one: InvoiceNotes, other: InvoiceNotes) =>
  one.paymentReference === other.paymentReference && sameText(one.tenantNote, other.tenantNote);

/** The stored notes. What the operator has never written is taken from the printed invoice. */
export const storedNotes = ({ paymentReference, tenantNote, detailModel }: TenantInvoice): InvoiceNotes => ({
  paymentReference: paymentReference ?? detailModel?.paymentReference ?? '',
  tenantNote: tenantNote ?? detailModel?.note ?? '',
});
