/*
 * Covers how payment answers are normalized and that requesting a payment fails before any network
 * call.
 */
import { testSession } from '@/testing/testSession';
import { normalizePaymentIntent, normalizePaymentLookup } from './onlinePayment';
import { requestCustomerPaymentIntent } from './onlinePayment.api';

test('a payment form opens only with everything that it needs', () => {
  const stripeClient = { publishableKey: 'pk_test_1', merchantCountryCode: 'be', mode: 'TEST' };
  // The environment, method and country arrive in the other letter case and must still be
  // recognized.
  expect(normalizePaymentIntent({ environment: 'LIVE', methodId: 'card', stripeClient })).toMatchObject({
    environment: 'live',
    methodId: 'CARD',
    stripeClient: { merchantCountryCode: 'BE', mode: 'test' },
  });
  // A country code of three letters makes the whole client unusable, so it becomes null instead of
  // being kept in part.
  const unusable = { ...stripeClient, merchantCountryCode: 'BEL' };
  expect(normalizePaymentIntent({ environment: 'staging', stripeClient: unusable })).toMatchObject({
    environment: 'offline',
    methodId: null,
    stripeClient: null,
  });
  // An answer that does not mention `paymentFound` counts as found.
  expect(normalizePaymentLookup({ success: true }).paymentFound).toBe(true);
});

test('no online payment leaves the device in this market', async () => {
  // The mock stands in for the network, so the last expectation can show that the request was
  // refused on the device.
  globalThis.fetch = jest.fn();
  await expect(requestCustomerPaymentIntent(testSession(), 'CARD', undefined)).rejects.toMatchObject({
    code: 'CONFIGURATION',
    message: 'DEVID_ONLINE_PAYMENTS_DISABLED',
  });
  expect(fetch).not.toHaveBeenCalled();
});
