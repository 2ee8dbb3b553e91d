/*
 * Checks the lookup from raw code to label in both languages, first with odd spellings and absent
 * values, then over the whole list of order statuses.
 */
import { ORDER_STATUSES } from '@/business/orders/orderStatus';
import { localizeTenantStatusLabel } from './tenantStatus.copy';

test.each([
  [' picked-up ', 'Picked up', 'تم الاستلام'],
  ['Paid - Confirmed', 'Paid confirmed', 'مدفوع'],
  ['cod', 'Cash on delivery', 'الدفع عند التسليم'],
  ['PAID_CONFIRMED_BY_SUPERADMIN', 'Paid', 'مدفوع'],
  ['teleported', 'Unknown status', 'حالة غير معروفة'],
  ['constructor', 'Unknown status', 'حالة غير معروفة'],
  ['  ', '-', '-'],
  [undefined, '-', '-'],
])('the status "%s" is called %s', (code, en, ar) => {
  expect([localizeTenantStatusLabel(code, 'en'), localizeTenantStatusLabel(code, 'ar')]).toEqual([en, ar]);
});

// "teleported" adds the text for unknown codes to the list. An order status without a label would
// repeat that text, and the set would come out smaller than the list.
test.each(['ar', 'en'] as const)('each status of an order has a label of its own (%s)', (language) => {
  const labels = ['teleported', ...ORDER_STATUSES].map((status) => localizeTenantStatusLabel(status, language));
  expect(new Set(labels).size).toBe(labels.length);
});
