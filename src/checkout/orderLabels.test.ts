/*
 * Checks the texts for order statuses, payment statuses and totals, mostly in tables of input and
 * expected label.
 */
import { pounds } from '@/testing/amounts';
import { plain } from '@/testing/plain';
import { customerCheckoutAmountLabel, describeCustomerOrderStatus, describeCustomerPaymentStatus } from './orderLabels';

// The word `constructor` is a name that ordinary objects inherit, so it has to end at the fallback
// label and not at an inherited value. French and a missing language both get Arabic.
test.each([
  ['COMPLETED', 'en', 'Delivered'],
  ['EXPIRED', 'en', 'Order timed out'],
  ['constructor', 'en', 'Order created'],
  ['READY', 'fr', 'جاهز وبانتظار سائق'],
  ['READY', undefined, 'جاهز وبانتظار سائق'],
])('an order that is %s reads in "%s" as "%s"', (status, language, label) => {
  expect(describeCustomerOrderStatus(status, language)).toBe(label);
});

// One status can read differently by method: UNPAID waits for confirmation with the wallet, but
// means cash at the door with COD.
test.each([
  ['UNPAID', 'SHAM_CASH', 'Awaiting payment confirmation'],
  ['PAID', 'SHAM_CASH', 'Paid through Sham Cash'],
  ['CANCELED', 'SHAM_CASH', 'Not paid'],
  ['UNPAID', 'COD', 'Unpaid - cash on delivery'],
  ['PENDING', 'CARD', 'Payment pending'],
  ['REFUNDING', 'SHAM_CASH', 'Refund pending. The provider and your bank may need time to complete it.'],
  [undefined, 'COD', ''],
])('a payment that is %s by %s reads "%s"', (status, method, label) => {
  expect(describeCustomerPaymentStatus(status, 'en', method)).toBe(label);
});

test('a total that is missing is said in words', () => {
  expect(plain(customerCheckoutAmountLabel(pounds(12500.4), 'en'))).toBe('12,500 SYP');
  expect(customerCheckoutAmountLabel(undefined, 'ar')).toBe('الإجمالي غير متاح');
});
