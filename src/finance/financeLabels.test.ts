/*
 * Checks the finance labels in English: periods, statuses and the choice of the next payout. The
 * payouts pass through the real schema first, so the function under test gets them in the form
 * that screens do.
 */
import { plain } from '@/testing/plain';
import { financialOverviewSchema } from './accounts/financialOverview';
import { displayFinancialPeriod, financeRecordStatus, nextScheduledFinancialPayout } from './financeLabels';

// "soon" is no date, so the period shrinks to its end. With neither date, the fallback is a dash.
test.each([
  ['2026-05-02T12:00:00Z', '2026-05-08T12:00:00Z', '2 May 2026 - 8 May 2026'],
  ['soon', '2026-05-08T12:00:00Z', '8 May 2026'],
  [undefined, null, '-'],
])('from %s to %s is written "%s"', (start, end, period) => {
  expect(plain(displayFinancialPeriod(start, end, 'en'))).toBe(period);
});

// Spaces and case do not matter, and both spellings of "canceled" share a label. An unknown status
// keeps its own case.
test.each([
  [' settled ', 'Settled'],
  ['cancelled', 'Canceled'],
  ['on_hold', 'on hold'],
  ['', '-'],
])('the status "%s" is called %s', (status, label) => {
  expect(financeRecordStatus(status, 'en')).toBe(label);
});

test('the next payout is the earliest scheduled one in the currency and for the type of beneficiary', () => {
  // By default a payout qualifies in every respect, so each case below differs only in what it
  // changes.
  const payout = (id: string, changes: object) => ({
    id,
    amountMinor: '100',
    currencyCode: 'USD',
    status: 'SCHEDULED',
    beneficiaryType: 'DRIVER',
    scheduledAt: '2026-05-08T00:00:00Z',
    ...changes,
  });
  // The wrong ones are dated before "next", so dropping a filter would let one of them win.
  // "later" comes first in the list, which shows that the dates decide.
  const payouts = [
    payout('later', {}),
    payout('next', { scheduledAt: '2026-05-01T00:00:00Z' }),
    payout('of a store', { scheduledAt: '2026-04-01T00:00:00Z', beneficiaryType: 'MERCHANT' }),
    payout('paid', { scheduledAt: '2026-04-01T00:00:00Z', status: 'PAID' }),
    payout('in pounds', { scheduledAt: '2026-04-01T00:00:00Z', currencyCode: 'SYP' }),
    payout('some day', { scheduledAt: 'soon' }),
  ];
  const { financialV2 } = financialOverviewSchema.parse({ financialV2: { balances: [], transactions: [], payouts } });
  // The currency is in lower case here and in upper case in the payouts.
  expect(nextScheduledFinancialPayout(financialV2.payouts, 'usd', 'DRIVER')?.id).toBe('next');
});
