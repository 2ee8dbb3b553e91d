import { assertDevidPaymentRequest, DEVID, resolveDevidApiUrl } from './market';

const OFF = 'DEVID_ONLINE_PAYMENTS_DISABLED';
const CASH = 'DEVID_COD_REQUIRED';
const CONFIRM = '/api/customer/checkout/confirm';

test.each([
  ['GET', '/api/customer/payments/intent', undefined, undefined],
  ['POST', '/api/customer/payments/intent', undefined, OFF],
  ['POST', '/api/customer/payments/intent/one', undefined, OFF],
  ['POST', '/api/customer/payments/intent?x=1', undefined, OFF],
  ['POST', '/api/customer/payments/intents', undefined, undefined],
  ['POST', '/api/finance/v2/payouts', undefined, OFF],
  ['POST', '/api/finance/v2/payouts/7/cancel', undefined, undefined],
  ['POST', '/api/finance/v2/payout-account/onboarding', undefined, OFF],
  ['PATCH', '/api/any/Stripe/thing', undefined, OFF],
  ['PATCH', '/api/any/paypal', undefined, OFF],
  ['POST', CONFIRM, { methodId: 'COD' }, undefined],
  ['POST', CONFIRM, { methodId: 'CARD' }, CASH],
  ['POST', CONFIRM, undefined, CASH],
  ['POST', CONFIRM, { methodId: 'SHAM_CASH', shamCashQuoteToken: '' }, CASH],
  ['POST', CONFIRM, { methodId: 'SHAM_CASH', shamCashQuoteToken: 'quote' }, undefined],
])('%s %s with %j is refused with %s', (method, path, body, refusal) => {
  const send = () => assertDevidPaymentRequest(path, method, body);
  if (refusal) expect(send).toThrow(refusal);
  else expect(send).not.toThrow();
});

test.each([
  [DEVID.apiOrigin, 'production', true],
  [`${DEVID.apiOrigin}/`, 'production', true],
  [`${DEVID.apiOrigin}/v2`, 'production', false],
  ['https://api.elsewhere.example', 'production', false],
  ['http://localhost:4180', 'production', false],
  ['http://localhost:4180', 'test', false],
  ['http://localhost:4180', 'development', true],
  ['http://127.0.0.1:4180', 'development', true],
  ['http://merchant.localhost:4180', 'development', true],
  ['http://driver2.localhost:4180', 'development', true],
  ['http://localhost.elsewhere.example', 'development', false],
  ['http://192.168.1.20:4180', 'development', false],
  ['http://me:secret@localhost:4180', 'development', false],
  ['', 'production', false],
])('the server address %s in a build for %s is accepted: %s', (address, environment, accepted) => {
  const resolve = () => resolveDevidApiUrl(address, environment);
  if (accepted) expect(resolve()).toBe(new URL(address).origin);
  else expect(resolve).toThrow();
});
