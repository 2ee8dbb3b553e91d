import { ORDER_STATUSES } from '@/business/orders/orderStatus';
import { localizeTenantStatusLabel } from './tenantStatus.copy';

test.each([
  [' picked-up ', 'Picked up', 'تم الاستلام'],
  ['Paid - Confirmed', 'Paid confirmed', 'مدفوع'],
  ['cod', 'Cash on delivery', 'الدفع عند التسليم'],
  ['teleported', 'Unknown status', 'حالة غير معروفة'],
  ['constructor', 'Unknown status', 'حالة غير معروفة'],
  ['  ', '-', '-'],
  [undefined, '-', '-'],
])('the status "%s" is called %s', (code, en, ar) => {
  expect([localizeTenantStatusLabel(code, 'en'), localizeTenantStatusLabel(code, 'ar')]).toEqual([en, ar]);
});

test('no status of an order is unknown', () => {
  const labels = ORDER_STATUSES.map((status) => localizeTenantStatusLabel(status, 'en'));
  expect(labels).not.toContain('Unknown status');
});
