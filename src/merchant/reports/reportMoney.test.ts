/*
 * Checks that amounts in two currencies come out on separate lines in the given order, and that no
 * amounts give a dash.
 */
import { money } from '@/core/money';
import { pounds } from '@/testing/amounts';
import { plain } from '@/testing/plain';
import { formatMerchantReportAmounts } from './reportMoney';

test('currencies stand below each other and are never added up', () => {
  expect(plain(formatMerchantReportAmounts([pounds(2500), money(1999n, 'USD')], 'ar'))).toBe('2,500 ل.س\n19.99 USD');
  expect(formatMerchantReportAmounts([], 'ar')).toBe('-');
});
