/*
 * Pins down the rules for invoice amounts, statuses, due dates, periods and notes. Invoices are
 * built by the real schemas, so each case passes through parsing before it reaches a rule, as a
 * server's answer would. The tables pair an input with its outcome and are compared as whole
 * lists, which shows every deviation in one run.
 */
import { money } from '@/core/money';
import { plain } from '@/testing/plain';
import { invoiceStatusLabel } from './InvoiceParts';
import {
  formatPeriod,
  getDueDate,
  getInvoiceTotal,
  getStatusBucket,
  inspectTenantInvoiceDisplay,
  matchesRange,
  nextPayable,
  outstandingSums,
  sameNotes,
  storedNotes,
  tenantInvoiceLineAmount,
} from './invoiceRules';
import { currentInvoiceSchema, tenantInvoiceSchema, tenantInvoicesSchema } from './invoices';

/**
 * Pounds are the default, and `fields` comes last so that a case can name another currency.
 */
const invoice = (fields: object) => tenantInvoiceSchema.parse({ id: 'one', currency: 'SYP', ...fields });

test('an invoice has an amount only when all that it says of its total agrees and can be read', () => {
  const cases: [fields: object, expected: string | number][] = [
    [{ totalAmount: 15, totalAmountCents: 1500 }, 1500],
    [{ totalAmount: 15, totalMinor: 1501 }, 'mismatch'],
    [{ currency: 'USD', totalMinor: 1999, totalAmount: 19.99 }, 1999],
    [{ totalAmount: 30.000000000000163, totalMinor: 3000 }, 3000],
    [{ totalAmount: '15' }, 'unavailable'],
    [{ totalAmount: '15.00', totalAmountCents: 1500, detailModel: { totalAmount: '15.00' } }, 1500],
    [{ totalAmount: '15', totalMinor: 1500, totalAmountCents: 1501 }, 'mismatch'],
    [{ totalAmount: '15.00', totalAmountCents: '1500.00' }, 1500],
    [{ totalAmount: 15, detailModel: { summary: { finalTotal: '15.00' } } }, 1500],
    [{ totalAmount: 1500, finalSettlement: '1200.00' }, 'unavailable'],
    [{ totalAmount: 1500, detailModel: { summary: { finalTotal: 1200 } } }, 'mismatch'],
    [{ totalAmount: 1500, finalSettlement: 1200, detailModel: { summary: { finalTotal: 1200 } } }, 120_000],
    [{ totalAmount: 1500, finalSettlement: 1200 }, 120_000],
    [{ totalAmount: 1500, finalSettlementCents: 120_000 }, 120_000],
    [{ currency: 'JPY', totalAmount: 15, totalAmountCents: 1500 }, 'unavailable'],
    [{ totalMinor: 1234.5 }, 'unavailable'],
    [{ currency: 'syp', totalAmount: 15 }, 'unavailable'],
    [{ totalAmount: 15, detailModel: { currency: 'USD' } }, 'mismatch'],
    [{ detailModel: { totalAmount: 15 } }, 1500],
    [{}, 'unavailable'],
  ];
  // The minor amount is a bigint, so it becomes a number to match the table; any other outcome is
  // represented by its state. As an example, 1500 with a final settlement of 1200 gives 120,000,
  // because the settlement replaces the total. If the settlement is the text `1200.00`, it is
  // skipped, no final amount remains and the outcome is `unavailable`.
  const found = cases.map(([fields]) => {
    const amount = inspectTenantInvoiceDisplay(invoice(fields));
    return amount.state === 'consistent' ? Number(amount.total.minor) : amount.state;
  });
  expect(found).toEqual(cases.map(([, expected]) => expected));

  // The text `25.00` is skipped and 2500 hundredths count, which makes 25 pounds.
  const [line] = invoice({ lines: [{ amount: '25.00', amountCents: 2500 }] }).lines;
  expect(line && tenantInvoiceLineAmount(line, 'SYP')).toEqual(money(2500n, 'SYP'));
});

test('a listed invoice without a currency is in pounds, and a single one has to name it', () => {
  const unnamed = { id: 'one', totalAmount: 15 };
  const [listed] = tenantInvoicesSchema.parse([unnamed]);
  expect(listed && getInvoiceTotal(listed)).toEqual(money(1500n, 'SYP'));
  expect(getInvoiceTotal(tenantInvoiceSchema.parse(unnamed))).toBeUndefined();
});

test('without a current invoice, a server may answer with nothing at all', () => {
  expect([undefined, null, ''].map((answer) => currentInvoiceSchema.parse(answer))).toEqual([null, null, null]);
});

test('only the platform says that an invoice is paid, and one that the operator has paid does not look untouched', () => {
  // `OVERDUE` is in none of the status lists and a missing status becomes an empty text, so both
  // end as unpaid. The lower-case entry checks that case is ignored.
  const statuses = ['paid', 'ISSUED', 'payment_submitted_by_tenant', 'OVERDUE', undefined, 'VOIDED'];
  expect(statuses.map(getStatusBucket)).toEqual(['paid', 'pending', 'pending', 'unpaid', 'unpaid', 'cancelled']);
  const labels = ['Paid', 'Pending', 'Payment sent, awaiting confirmation', 'Unpaid', 'Unpaid', 'Cancelled'];
  expect(statuses.map((status) => invoiceStatusLabel(status, 'en'))).toEqual(labels);
});

test('what is owed is summed by currency, without paid and cancelled invoices, and never in part', () => {
  const owed = [
    invoice({ totalAmount: 100, currency: 'USD' }),
    invoice({ totalAmount: 5000, status: 'ISSUED' }),
    invoice({ totalAmount: 70, status: 'PAID' }),
    invoice({ totalAmount: 70, status: 'CANCELLED' }),
  ];
  expect(outstandingSums(owed)).toEqual([money(10_000n, 'USD'), money(500_000n, 'SYP')]);
  // The added invoice has no status, so it is owed, and no amount. With two known amounts out of
  // three, there is no sum.
  expect(outstandingSums([...owed, invoice({})])).toBeUndefined();
});

test('the next invoice to pay is the one that is due first, by the date that the platform names', () => {
  const late = invoice({ id: 'late', createdAt: '2026-03-01T10:00:00Z' });
  const soon = invoice({ id: 'soon', createdAt: '2026-03-05T10:00:00Z', dueDate: '2026-03-12' });
  // These are due before the other two, so the test passes only if they are filtered out.
  const others = ['PAID', 'CANCELED', 'VOID'].map((status) => invoice({ id: status, status, dueDate: '2026-01-01' }));
  // No due date is named, so 14 days are added to 1 March. That is later than 12 March, although
  // `soon` was issued later.
  expect(getDueDate(late)).toMatch(/^2026-03-15/);
  expect(nextPayable([...others, late, soon])?.id).toBe('soon');
});

test('a reference that was taken away does not come back from the printed invoice', () => {
  const detailModel = { paymentReference: 'TRX-1', note: 'Printed' };
  // An empty reference is a stored value and is kept. The note is absent, so the printed one fills
  // in.
  expect(storedNotes(invoice({ detailModel, paymentReference: '' }))).toEqual({
    paymentReference: '',
    tenantNote: 'Printed',
  });
});

test('an invoice belongs to every range that touches its month', () => {
  const january = invoice({ period: '2026-01', createdAt: '2026-02-01T00:00:00Z' });
  const ranges = [
    {},
    { start: new Date('2026-01-30') },
    { start: new Date('2026-02-02') },
    { end: new Date('2025-12-30') },
  ];
  // January counts from its first to its last millisecond in UTC. A range from 30 January still
  // overlaps it, while one from 2 February or one that ends in December does not.
  expect(ranges.map((range) => matchesRange(january, range))).toEqual([true, true, false, false]);
  // `Q1` is not a year and month, so it stays as it is, and a missing period becomes a dash.
  const periods = ['2026-01', 'Q1', undefined].map((period) => plain(formatPeriod(period, 'en')));
  expect(periods).toEqual(['January 2026', 'Q1', '-']);
});

test('notes are the same if the server has tidied the blanks of the text, but not those of the reference', () => {
  const notes = { paymentReference: 'TRX-7', tenantNote: 'Paid\nby Rana' };
  // Only the note is compared with tolerance for blanks. A reference has to match character by
  // character.
  expect(sameNotes(notes, { ...notes, tenantNote: 'Paid by Rana' })).toBe(true);
  expect(sameNotes(notes, { ...notes, paymentReference: 'TRX- 7' })).toBe(false);
});
