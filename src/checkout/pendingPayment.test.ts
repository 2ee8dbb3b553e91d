/*
 * Checks the single payment session that the module holds, and which provider state counts as
 * confirmed for a method. The session outlives a test, so the first test clears it at its end.
 */
import {
  clearPendingCustomerPaymentSession,
  getPendingCustomerPaymentSession,
  isCustomerPaymentProviderConfirmed,
  markPendingCustomerPaymentConfirmed,
  setPendingCustomerPaymentSession,
} from './pendingPayment';

test('a prepared payment is kept as it was when it was set', () => {
  // Marking with nothing prepared must not bring a session into being.
  markPendingCustomerPaymentConfirmed();
  expect(getPendingCustomerPaymentSession()).toBeUndefined();

  const prepared = {
    methodId: 'CARD',
    paymentId: 'p1',
    clientSecret: 's',
    publishableKey: 'k',
    merchantCountryCode: 'SY',
    environment: 'test' as const,
    currency: 'USD',
    amountMinor: 100,
    quoteFingerprint: 'q',
    deliveryAddressId: null,
    deliveryAddressFingerprint: 'a',
    providerConfirmed: false,
    preparedAt: '2024-05-01T10:00:00Z',
  };
  setPendingCustomerPaymentSession(prepared);
  // The stored session is a copy, so this late change does not reach it and the amount stays 100.
  prepared.amountMinor = 1;
  markPendingCustomerPaymentConfirmed();
  expect(getPendingCustomerPaymentSession()).toMatchObject({ amountMinor: 100, providerConfirmed: true });

  clearPendingCustomerPaymentSession();
  expect(getPendingCustomerPaymentSession()).toBeUndefined();
});

// Spaces and case are ignored, but PAID does not confirm a card, which needs AUTHORIZED.
test.each([
  ['BANCONTACT', ' paid ', true],
  ['CARD', 'PAID', false],
  ['GOOGLE_PAY', 'authorized', true],
  ['CARD', undefined, false],
])('the provider of %s says "%s"', (method, state, isConfirmed) => {
  expect(isCustomerPaymentProviderConfirmed(method, state)).toBe(isConfirmed);
});
