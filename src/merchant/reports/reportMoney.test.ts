import { plain } from '@/testing/amounts';
import { formatMerchantMinor, formatMerchantReportAmounts } from './reportMoney';

test.each([
  ['149', 'SYP', '1 SYP'],
  ['150', 'SYP', '2 SYP'],
  ['5', 'USD', 'USD 0.05'],
  ['123456', 'USD', 'USD 1,234.56'],
  ['1234567', 'JPY', 'JPY 1,234,567'],
  ['1234567890123456789012345678901234567891', 'USD', 'USD 12,345,678,901,234,567,890,123,456,789,012,345,678.91'],
])('%s hundredths in %s are written as "%s"', (amount, currency, text) => {
  expect(plain(formatMerchantMinor(amount, currency, 'en'))).toBe(text);
});

test('currencies stand below each other and are never added up', () => {
  const currencies = [
    { currencyCode: 'SYP', net: '250000' },
    { currencyCode: 'USD', net: '1999' },
  ];
  expect(plain(formatMerchantReportAmounts(currencies, 'net', 'ar'))).toBe('2,500 ل.س\n19.99 USD');
  expect(formatMerchantReportAmounts<'net'>([], 'net', 'ar')).toBe('-');
});
