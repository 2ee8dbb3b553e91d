/*
 * Checks how a customer's request to renew a payment is kept on the phone and who may ask for one.
 * Storage key and parser are tested as plain functions, while the calls to the server run against
 * a mocked `fetch`, which must stay untouched when the role is wrong.
 */
import { testSession } from '@/testing/testSession';
import { quoteCentralRetry, readOwnedCollection, resolveCentralAttempt } from '../ownedCollection.api';
import { ownedShamCashRetryKey, parsePendingRetry } from './centralRetry';

test('a renewal is stored for one customer and one payment, whatever account signs in meanwhile', () => {
  const key = (changes: object, payment = 'c1') => ownedShamCashRetryKey(testSession(changes), payment);
  // The owner is JSON inside JSON, hence the escaped quotes. A request that is already stored is
  // found only under this exact text.
  expect(key({ sessionId: 'monday' })).toBe(
    'central-retry-attempt:v2:["[\\"user-1\\",\\"user-1\\",\\"customer\\"]","c1"]',
  );
  expect(key({ sessionId: 'friday' })).toBe(key({ sessionId: 'monday' }));
  expect(key({ id: 'user-2' })).not.toBe(key({}));
  expect(key({}, 'c2')).not.toBe(key({}));
  expect(key({ role: 'driver' })).toBeUndefined();
});

const request = { action: 'RETRY', collectionId: 'c1', retryQuoteToken: 't', idempotencyKey: 'central-retry:123456' };

// The key's pattern asks for 16 to 120 characters, so 15 is just too short.
test.each([
  ['is no JSON', 'RETRY'],
  ['belongs to another payment', JSON.stringify({ ...request, collectionId: 'c2' })],
  ['has a key that is too short', JSON.stringify({ ...request, idempotencyKey: 'k'.repeat(15) })],
])('a stored renewal that %s does not stand in the way of the next', (_, stored) => {
  expect(parsePendingRetry(JSON.stringify(request), 'c1')).toEqual(request);
  expect(parsePendingRetry(stored, 'c1')).toBeNull();
});

test('only a customer has payments of their own', async () => {
  globalThis.fetch = jest.fn();
  const driver = testSession({ role: 'driver' });
  for (const send of [readOwnedCollection, quoteCentralRetry, resolveCentralAttempt]) {
    await expect(send(driver, 'c1')).rejects.toThrow('CUSTOMER_REQUIRED');
  }
  expect(fetch).not.toHaveBeenCalled();
});
