/*
 * Checks how a raw order becomes a row: which of several amounts is its total, and how the
 * spelling of its status is evened out for the dispatch and the labels.
 */
import { pounds } from '@/testing/amounts';
import { dispatchStatusOf } from '../dispatch/dispatchOrders';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { normalizeTenantOrderListRow } from './tenantOrders';

// Whole cents win over a decimal total, so 250 cents give 2.5 although `total` says 3. An amount
// that is missing or unreadable stays undefined, as 0 would look like a free order.
test.each([
  [{ total: '12.5' }, pounds(12.5)],
  [{ totalAmount: 20 }, pounds(20)],
  [{ totalMinor: '1500' }, pounds(15)],
  [{ total: 3, totalCents: 250 }, pounds(2.5)],
  [{}, undefined],
  [{ total: 'abc' }, undefined],
])('an order with %j costs what is stated exactly', (amounts, total) => {
  expect(normalizeTenantOrderListRow({ id: 'order-1', ...amounts })).toMatchObject({ total });
});

// The normalizer puts the status in capitals before it looks it up, so mixed case must not matter
// either.
test('an order can get a driver, whichever of its names for "ready" the server uses', () => {
  const { status } = normalizeTenantOrderListRow({ id: 'order-1', status: 'Ready_For_Dispatch' });
  expect([dispatchStatusOf({ status }), localizeTenantStatusLabel(status, 'en')]).toEqual(['READY', 'Ready']);
});
