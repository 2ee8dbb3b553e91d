/*
 * Pins down two rules of a revision: which address fields an order needs, and which errors leave
 * open whether the change was made.
 */
import { mapCustomerOrder } from '@/business/orders/customerOrders';
import { ApiError } from '@/core/apiError';
import { editOrder, isAddressComplete, pendingRequestNeedsReplay } from './revision';

test('an order whose server leaves out the country can be changed', () => {
  // Without a house number and a postal code in the order, only street, city and the country
  // filled in by `editOrder` count.
  const order = mapCustomerOrder({ id: 'o1', address: 'Main street', addressCity: 'Homs' });
  expect(isAddressComplete(editOrder(order).address, order)).toBe(true);
});

test.each([
  [undefined, undefined, true, true],
  [408, undefined, true, true],
  [503, { error: 'Down' }, true, true],
  [409, { revision: {} }, true, false],
  [409, { code: 'PAYMENT_PROVIDER_PENDING' }, true, true],
  [402, { code: 'ADDITIONAL_PAYMENT_REQUIRED' }, true, false],
  [409, { code: 'ORDER_REVISION_CONFLICT' }, false, false],
  [422, 'Unreadable', false, false],
])('status %s with %j leaves open what became of the change: %j, and at the second try: %j', (...expected) => {
  const [status, details, ...isOpen] = expected;
  const error = new ApiError('Failed.', 'UNKNOWN', status, details);
  // Judges the same error as a first and as a second try: 409 with a `revision` gives true, then
  // false.
  expect([true, false].map((isFirst) => pendingRequestNeedsReplay(error, isFirst))).toEqual(isOpen);
});
