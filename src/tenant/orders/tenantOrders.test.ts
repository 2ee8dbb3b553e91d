import { normalizeTenantOrderListRow } from './tenantOrders';

test.each([
  [{ total: '12.5' }, 12.5],
  [{ totalAmount: 20 }, 20],
  [{ totalMinor: '1500', totalCents: 999 }, 15],
  [{ total: null, totalCents: 250 }, 2.5],
  [{ total: 0, totalCents: 250 }, 0],
  [{}, 0],
  [{ total: 'abc' }, 0],
])('an order with %j costs %d pounds', (amounts, total) => {
  expect(normalizeTenantOrderListRow({ id: 'order-1', ...amounts })).toMatchObject({ total });
});
