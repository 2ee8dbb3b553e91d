/*
 * Places orders while presses are repeated, answers get lost, the app is closed or the price
 * changes, and checks that the customer ends up with the intended number of orders. `goShopping`
 * must run first: it notes the existing orders, fills the basket and returns `newOrders`, which
 * later tells what has been added. `seesItsOrder` then ties the tracking screen to the server's
 * data. Faults are planned after the checkout is open and before the press that sends the order.
 */
import assert from 'node:assert/strict';
import { shares } from '../sandbox/orders/orders.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { fillBasket, openCheckout } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const CONFIRM = '/api/customer/checkout/confirm';
const place = 'Place cash-on-delivery order';

async function goShopping(phone: Phone) {
  await phone.startSignedIn('customer');
  const before = new Set(phone.server.world.orders);
  const product = fillBasket(phone);
  // Filters anew on each call, so it also finds orders placed after `goShopping` has returned.
  const newOrders = () => phone.server.world.orders.filter((order) => !before.has(order));
  return { product, newOrders };
}

/** Waits for the tracking screen, and checks that exactly one order was placed. */
async function seesItsOrder(phone: Phone, newOrders: () => { id: string }[]) {
  await phone.page.waitForURL('**/order-tracking/*');
  const [order, ...others] = newOrders();
  assert.deepEqual(others, []);
  // The address must end with the id of the new order, so the tracking screen of an earlier order
  // doesn't pass.
  assert(order && phone.page.url().endsWith(order.id));
}

export const journeys: Journeys = {
  'an impatient customer presses twice, and orders once': async (phone) => {
    const { newOrders } = await goShopping(phone);
    await openCheckout(phone);
    await phone.control(place).dblclick();
    await seesItsOrder(phone, newOrders);
    // Counts requests as well as orders: the second click must not even reach the server.
    assert.equal(phone.server.world.received.filter(({ path }) => path === CONFIRM).length, 1);
  },

  'the answer to an order is lost, and the customer sees the order all the same': async (phone) => {
    const { newOrders } = await goShopping(phone);
    await openCheckout(phone);
    planFault(phone.server.world, { path: CONFIRM, kind: 'dropAnswer' });
    await phone.press(place);
    await seesItsOrder(phone, newOrders);
  },

  'the app is closed while an order is on its way, and finds it when it is opened again': async (phone) => {
    const { newOrders } = await goShopping(phone);
    await openCheckout(phone);
    planFault(phone.server.world, { path: CONFIRM, kind: 'slow', delayMs: 500 });
    // Waiting starts together with the press, because a request sent before the wait began would
    // be missed. The app is then opened again during the 500 ms in which the answer is held back.
    await Promise.all([phone.page.waitForRequest(`**${CONFIRM}`), phone.press(place)]);
    await phone.start();
    await phone.seesWorkspace('customer');

    // A filled basket makes a new checkout possible while the outcome of the first order is still
    // unknown to the app.
    fillBasket(phone);
    await openCheckout(phone);
    await phone.sees('Confirmation not received');
    assert(await phone.control(place).isDisabled());
    await phone.press('Check it, and place it if it is missing');
    await seesItsOrder(phone, newOrders);

    await openCheckout(phone);
    await phone.press(place);
    await phone.page.waitForURL('**/order-tracking/*');
    // Two in all: the one found again after the restart and the one just placed on purpose.
    assert.equal(newOrders().length, 2);
  },

  'the price changes while the customer reads it, and nothing is ordered before it has been seen': async (phone) => {
    const { product, newOrders } = await goShopping(phone);
    await openCheckout(phone);
    // The button appears before the price has loaded.
    await phone.sees('Order total');
    // This is the server's own product, raised by 5,000 pounds in hundredths, so the total on
    // screen is now outdated.
    product.priceMinor += 5_000_00;
    await phone.press(place);
    await phone.sees(/^The delivery quote changed or expired.+\s+Total now: /);
    assert.deepEqual(newOrders(), []);
    await phone.press('OK');
    // The text is taken before the order is placed, so the comparison below shows that the
    // customer had read the final total. A total of 1234500 is looked for as 12,345.
    const review = await phone.page.locator('body').innerText();
    await phone.press(place);
    await seesItsOrder(phone, newOrders);
    const [order] = newOrders();
    assert(order && review.includes((shares(order).total / 100).toLocaleString('en-US')));
  },

  'the customer looks at another app while an order is on its way': async (phone) => {
    const { newOrders } = await goShopping(phone);
    await openCheckout(phone);
    // The delay leaves time for the app to be left and the session to be renewed before the order
    // is answered.
    planFault(phone.server.world, { path: CONFIRM, kind: 'slow', delayMs: 1000 });
    await Promise.all([phone.page.waitForRequest(`**${CONFIRM}`), phone.press(place)]);
    // Returning to the app renews the session, here while the order is being placed.
    await Promise.all([phone.page.waitForResponse('**/api/auth/refresh'), phone.lookAway()]);
    await seesItsOrder(phone, newOrders);
  },

  'a transfer is verified while the customer looks elsewhere, and the order opens on the way back': async (phone) => {
    const { world } = phone.server;
    const { newOrders } = await goShopping(phone);
    await openCheckout(phone, 'paymentMethod=SHAM_CASH&shamCashMode=FULL_SHAM_CASH');
    planFault(world, { path: CONFIRM, kind: 'dropAnswer' });
    await phone.press('Review Sham Cash payment');
    await phone.press('I sent the transfer');
    await phone.sees('Transfer reported');
    // Reporting the transfer places no order yet.
    assert.deepEqual(newOrders(), []);

    await phone.openTab('Home');
    await phone.letPass(10);
    await phone.page.goBack();
    await phone.letPass(10);
    await seesItsOrder(phone, newOrders);
    // The lost answer must not lead to a second collection of the same payment.
    assert.equal(world.payments.collections.length, 1);
  },
};
