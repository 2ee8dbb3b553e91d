import {
  customerCheckoutAmountLabel,
  describeCustomerOrderStatus,
  describeCustomerPaymentStatus,
  formatCustomerCurrency,
} from './orderLabels';

test.each([
  ['COMPLETED', 'en', 'Delivered'],
  ['EXPIRED', 'en', 'Order timed out'],
  ['constructor', 'en', 'Order created'],
  ['READY', 'fr', 'جاهز للاستلام'],
  ['READY', undefined, 'جاهز للاستلام'],
])('an order that is %s reads in "%s" as "%s"', (status, language, label) => {
  expect(describeCustomerOrderStatus(status, language)).toBe(label);
});

test.each([
  ['UNPAID', 'SHAM_CASH', 'Awaiting payment confirmation'],
  ['UNPAID', 'COD', 'Unpaid - cash on delivery'],
  ['PENDING', 'CARD', 'Payment pending'],
  ['REFUNDING', 'SHAM_CASH', 'Refund pending. The provider and your bank may need time to complete it.'],
  [undefined, 'COD', ''],
])('a payment that is %s by %s reads "%s"', (status, method, label) => {
  expect(describeCustomerPaymentStatus(status, 'en', method)).toBe(label);
});

const visible = (text: string) => text.replace(/[\u200e\u200f\u2066-\u2069]/g, '').replace(/\u00a0/g, ' ');

test.each([
  [12500.4, '', 'en', '12,500 SYP'],
  [12500.4, 'syp', 'ar', '12,500 ل.س'],
  [12500.4, 'USD', 'en', '$12,500.40'],
  [3, 'ل.س', 'en', '3.00 ل.س'],
  [3, 'SYP ', 'ar', '3.00 SYP '],
  [0, 'SYP', 'en', '0 SYP'],
  [undefined, 'SYP', 'ar', 'الإجمالي غير متاح'],
  [Number.NaN, 'SYP', 'en', 'Total unavailable'],
])('%s of "%s" in "%s" reads "%s"', (amount, currency, language, text) => {
  expect(visible(customerCheckoutAmountLabel(amount, currency, language))).toBe(text);
});

test('a language that the app does not have counts in Latin digits', () => {
  expect(formatCustomerCurrency(25, 'SYP', 'fr')).toBe(formatCustomerCurrency(25, 'SYP', 'ar'));
});
