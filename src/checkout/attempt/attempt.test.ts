/*
 * Starts from one sound stored record, changes parts of it, and checks what the parser keeps,
 * drops or refuses; a freshly made attempt is checked in the same way. Extra fields of the record
 * are dropped, while an unknown field inside the request makes the whole record unusable. No
 * storage takes part: the parser gets plain objects.
 */
import { CheckoutAttemptStorageError, newCustomerCheckoutAttempt, parseCheckoutAttempt } from './attempt';

const owner = { userId: 'u1', tenantId: null };
/**
 * The key has 8 characters and is accepted; the row with 'k-12345' has 7 and is refused.
 */
const request = { methodId: 'COD', idempotencyKey: 'k-123456', deliveryAddress: { street: '' } };
const wallet = { ...request, methodId: 'SHAM_CASH', shamCashQuoteToken: 'offer' };
/**
 * `createdAt` only has to be filled text, so 'yesterday' passes.
 */
const stored = {
  version: 1,
  owner,
  request,
  cartId: 'c1',
  cartUpdatedAt: 'v1',
  quoteFingerprint: 'f1',
  deliveryAddressFingerprint: 'a1',
  createdAt: 'yesterday',
  state: 'pending',
};
/**
 * Replaces whole top-level fields, so a row that changes one part of the request must spread
 * `request` itself.
 */
const parse = (changes: object) => parseCheckoutAttempt({ ...stored, ...changes }, owner);

test('a stored attempt comes back as it was sent, without what does not belong to it', () => {
  const shuffled = { deliveryAddress: {}, idempotencyKey: 'k-123456', methodId: 'COD' };
  const attempt = parse({ request: shuffled, orderId: 'o1', shamCashOrderId: 'o1', stage: null, extra: true });
  // Compared as text, because `toEqual` would not notice fields in another order.
  expect(JSON.stringify(attempt.request)).toBe(JSON.stringify(shuffled));
  // Both order ids go: the record is pending, and it names no wallet payment.
  expect(attempt).toEqual({ ...stored, request: shuffled, stage: 'confirm', orderId: null });
  expect(Object.isFrozen(attempt.request.deliveryAddress)).toBe(true);
});

test.each([
  ['another version', { version: 2 }],
  ['another customer', { owner: { userId: 'u1', tenantId: '' } }],
  ['an unknown state', { state: 'lost' }],
  ['an end without a reason', { state: 'closed' }],
  ['a confirmation without an order', { state: 'confirmed', orderId: ' ' }],
  ['a payment step for cash', { stage: 'payment' }],
  ['a payment without its order', { request: wallet, shamCashCollectionId: 'w1' }],
  ['a payment that is nothing', { request: wallet, shamCashCollectionId: null, shamCashOrderId: 'o1' }],
  ['an unknown field', { request: { ...request, role: 'admin' } }],
  ['an unknown part of the address', { request: { ...request, deliveryAddress: { floor: '3' } } }],
  ['half a position', { request: { ...request, deliveryAddress: { coordinates: { lat: 33 } } } }],
  ['an offer of the wallet for cash', { request: { ...request, shamCashQuoteToken: 'offer' } }],
  ['an online payment for the wallet', { request: { ...wallet, paymentId: 'p1' } }],
  ['a card without a payment', { request: { ...request, methodId: 'CARD' } }],
  ['a short key', { request: { ...request, idempotencyKey: 'k-12345' } }],
  ['a key that begins with a sign', { request: { ...request, idempotencyKey: '-k123456' } }],
])('a stored attempt with %s is not trusted', (_, changes) => {
  expect(() => parse(changes)).toThrow(CheckoutAttemptStorageError);
});

test('a new attempt leaves out what is not there', () => {
  const { cartId, cartUpdatedAt, quoteFingerprint, deliveryAddressFingerprint } = stored;
  const versions = { cartId, cartUpdatedAt, quoteFingerprint, deliveryAddressFingerprint };
  // The undefined field is lost when the new attempt passes through JSON, so the keys equal those
  // of `wallet`.
  const sent = { ...wallet, methodId: 'SHAM_CASH' as const, deliveryAddressId: undefined };
  const attempt = newCustomerCheckoutAttempt({ ...versions, owner, request: sent, shamCashRequestBinding: 'b1' });
  expect(attempt).toMatchObject({ state: 'pending', stage: 'confirm', shamCashRequestBinding: 'b1' });
  expect(Object.keys(attempt.request)).toEqual(Object.keys(wallet));
});
