/*
 * Feeds one body with `success: false` to five customer calls and expects each to return a value
 * its screen can use instead of throwing. The same `order` goes to every call.
 */
import { testSession } from '@/testing/testSession';
import { fetchCustomerAddressBook, fetchCustomerSavedLocation } from './addresses.api';
import { fetchCustomerBackendCart } from './cart.api';
import { confirmCustomerCheckout } from './confirmation.api';
import { fetchCustomerCheckoutQuote } from './quote.api';

const order = { methodId: 'COD', idempotencyKey: 'key-1234', deliveryAddress: {} } as const;

test.each([
  ['no basket yet', fetchCustomerBackendCart, { supported: true, items: [] }],
  ['no address yet', fetchCustomerSavedLocation, { address: null }],
  ['no address book yet', fetchCustomerAddressBook, { addresses: [] }],
  ['no price', fetchCustomerCheckoutQuote, { success: false, reason: 'Not today.' }],
  ['no order', confirmCustomerCheckout, { isRefusal: true, reason: 'Not today.' }],
])('what a server words as a refusal is an answer: %s', async (_, ask, read) => {
  // `Response.json` answers with status 200 here, so only the body tells that the server refuses.
  globalThis.fetch = async () => Response.json({ success: false, reason: 'Not today.', addresses: null });
  expect(await ask(testSession(), order)).toMatchObject(read);
});
