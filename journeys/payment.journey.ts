import assert from 'node:assert/strict';
import type { Collection } from '../sandbox/payments/payments.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { fillBasket } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const CENTRAL = '/api/customer/checkout/central';
const sentTransfer = 'I sent the transfer';

/** Places an order at one store, and opens the payment for it. */
async function openPayment(phone: Phone): Promise<Collection> {
  const { payments } = phone.server.world;
  fillBasket(phone);
  const known = new Set(payments.collections);
  await phone.start({ link: '/checkout?paymentMethod=SHAM_CASH&shamCashMode=FULL_SHAM_CASH' });
  await phone.press('Review Sham Cash payment');
  await phone.press('View payment');
  await phone.sees('Payment details');
  const payment = payments.collections.find((collection) => !known.has(collection));
  assert(payment);
  return payment;
}

const commands = ({ server }: Phone, path: string) =>
  server.world.received.filter((request) => request.method === 'POST' && request.path === path).length;

async function cancel(phone: Phone, reason: string): Promise<void> {
  await phone.press('Request cancellation / refund review');
  await phone.field('Reason · at least 8 characters').fill(reason);
  await phone.press('Submit cancellation request');
  await phone.sees('Cancelled');
}

export const journeys: Journeys = {
  'a customer copies the account, pays in the wallet, and reports it once': async (phone) => {
    await phone.startSignedIn('customer');
    const payment = await openPayment(phone);
    await phone.page.getByRole('img', { name: 'Recipient public receiving QR' }).waitFor();
    await phone.page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
    await phone.press(/^Copy account number/);
    await phone.sees('Copied');
    const { receivingIdentifier } = phone.server.world.gateway.wallet;
    assert.equal(await phone.page.evaluate(() => navigator.clipboard.readText()), receivingIdentifier);

    await phone.openTab('Home');
    await phone.control(/^Active basket/).waitFor();
    await phone.page.goBack();

    await phone.lookAway();
    planFault(phone.server.world, { path: `${CENTRAL}/${payment.id}`, method: 'POST', kind: 'dropAnswer' });
    await phone.control(sentTransfer).dblclick();
    await phone.sees('Transfer reported');
    assert.equal(commands(phone, `${CENTRAL}/${payment.id}`), 1);

    await phone.letPass(10);
    await phone.sees('Payment confirmed');
    await phone.page.getByText(/Remaining electronic amount[\s\u200e-\u2069]*0\sSYP/).waitFor();
    await phone.openTab('Home');
    await phone.seesWorkspace('customer');
    await phone.control(/^Active basket/).waitFor({ state: 'hidden' });
  },

  'the app is closed while a payment is renewed, and leads to the one new payment': async (phone) => {
    const { world } = phone.server;
    await phone.startSignedIn('customer');
    const payment = await openPayment(phone);
    await phone.letPass(31 * 60);
    await phone.sees('Payment time expired');
    await phone.press('Review payment again');
    await phone.control('Continue to payment').waitFor();
    // All further requests fail, so the app cannot learn of the new payment before it is closed.
    planFault(world, { path: CENTRAL, method: 'POST', kind: 'dropAnswer' });
    planFault(world, { path: CENTRAL, method: 'POST', kind: 'drop', next: 99 });
    await Promise.all([phone.page.waitForRequest(`**${CENTRAL}`), phone.press('Continue to payment')]);

    await phone.start({ link: `/central-payment/${payment.id}` });
    world.faults.length = 0;
    await phone.sees('Check your previous payment');
    await phone.press('Check payment status');
    await phone.control(sentTransfer).waitFor();
    const renewed = world.payments.collections.filter(({ renews }) => renews === payment.id);
    assert.equal(renewed.length, 1);
    assert(phone.page.url().endsWith(String(renewed[0]?.id)));

    await phone.start({ link: '/checkout?paymentMethod=SHAM_CASH' });
    await phone.press(sentTransfer);
    await phone.sees('Transfer reported');
    await phone.letPass(10);
    await phone.page.waitForURL('**/order-tracking/*');
  },

  'a customer cancels one payment and then another': async (phone) => {
    await phone.startSignedIn('customer');
    const first = await openPayment(phone);
    await cancel(phone, 'Ordered by mistake');
    const second = await openPayment(phone);
    await cancel(phone, 'Found it closer to home');
    assert.deepEqual(
      [first, second].map(({ status, cancellation }) => [status, cancellation?.reason]),
      [
        ['CANCELLED', 'Ordered by mistake'],
        ['CANCELLED', 'Found it closer to home'],
      ],
    );
  },
};
