import assert from 'node:assert/strict';
import { quarters } from '../sandbox/accounts/places.ts';
import { type Order, statusOf } from '../sandbox/orders/orders.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { displayFinancialReference } from '../src/finance/financialReference.ts';
import { fillBasket, openCheckout, placedNow } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const place = 'Place cash-on-delivery order';

/** Starts the phones of a customer and of the store, with the store's list of orders open. */
async function meet(customer: Phone): Promise<{ store: Phone; order: () => Promise<Order> }> {
  const { world } = customer.server;
  const store = await customer.another();
  await store.startSignedIn('merchant');
  await store.openTab(/^Orders/);
  await store.sees('Order inbox');
  await customer.startSignedIn('customer');

  const before = new Set(world.orders);
  const order = async () => {
    fillBasket(customer);
    await openCheckout(customer);
    await customer.press(place);
    await customer.page.waitForURL('**/order-tracking/*');
    const placed = world.orders.find((one) => !before.has(one));
    assert(placed);
    await store.letPass(5);
    await store.press('New: 1');
    return placed;
  };
  return { store, order };
}

/** The name of a button on the card of an order. */
const buttonFor = (order: Order, name: string) => new RegExp(`^${name} .*${order.id.slice(-5)}`);

const steps = (order: Order) => order.steps.map(({ status }) => status);

export const journeys: Journeys = {
  'a store accepts an order without a network; customer, driver and operator are told when it is ready': async (
    phone,
  ) => {
    const [operator, driver] = [await phone.another(), await phone.another()];
    // Without a position, the driver's app ends the shift.
    await driver.setPosition(quarters.mazraa);
    await Promise.all([operator.startSignedIn('tenant'), driver.startSignedIn('driver', 'en', 'driver2')]);
    for (const one of phone.server.world.drivers) one.isOnline = one.id === 'driver-omar';
    const { store, order: placeOrder } = await meet(phone);
    const order = await placeOrder();

    planFault(phone.server.world, { path: `/api/orders/${order.id}/transition`, kind: 'dropAnswer' });
    await store.control(buttonFor(order, 'Accept')).dblclick();
    await store.press(/^Preparing, /);
    await store.control(buttonFor(order, 'Start preparation')).waitFor();
    await phone.letPass(5);
    await phone.sees('Accepted by the merchant');
    assert.equal(await store.control('OK').count(), 0);

    await store.press(buttonFor(order, 'Start preparation'));
    await store.press(buttonFor(order, 'Ready for pickup'));
    // The notification disappears by itself after a few seconds.
    await driver.control(/^A delivery is offered to you/).waitFor();
    await store.press(/^Ready, /);
    await store.sees('Waiting for driver');
    await phone.letPass(5);
    await phone.sees('Ready, waiting for a driver');
    assert.deepEqual(steps(order), ['PENDING_STORE_CONFIRMATION', 'ACCEPTED', 'PREPARING', 'READY']);

    await operator.start({ link: '/(tenant)/orders' });
    await operator.control(`Dispatch ${displayFinancialReference(order.id, 'ORD')}`).waitFor();
  },

  'a store accepts an order that was cancelled a moment before, and does not start to cook': async (phone) => {
    const { store, order: placeOrder } = await meet(phone);
    const order = await placeOrder();
    await store.press(buttonFor(order, 'Open details'));
    await store.sees('Order details');

    const path = `/api/orders/${order.id}/transition`;
    const cancelled = Promise.withResolvers<void>();
    planFault(phone.server.world, { path, kind: 'slow', until: cancelled.promise });
    await Promise.all([store.page.waitForRequest(`**${path}`), store.press('Accept')]);
    await Promise.all([phone.page.waitForResponse('**/cancel'), phone.press('Cancel order')]);
    cancelled.resolve();
    await store.page.getByText(/^Status not changed: order/).waitFor();
    await store.press('OK');
    await store.sees('Rejected or cancelled orders cannot be updated from merchant mobile.');
    assert.equal(statusOf(order), 'CANCELLED');
  },

  'on a low tablet, a new order can be accepted without scrolling, whether the sidebar is open or not': async (
    store,
  ) => {
    await store.startSignedIn('merchant');
    await store.openTab(/^Orders/);
    // 1024 × 600 points, without the two bars of Android.
    await store.page.setViewportSize({ width: 1024, height: 528 });
    for (const sidebar of [/^Open menu/, /^Hide menu/]) {
      await store.control(sidebar).waitFor();
      await store.page.waitForFunction(() => {
        const accept = document.querySelector('[aria-label^="Accept "]')?.getBoundingClientRect();
        return accept && accept.top > 0 && accept.bottom <= window.innerHeight;
      });
      await store.press(sidebar);
    }
  },

  'on a tablet, the press after "Accept" decides the order beside it, and a second tap opens nothing': async (
    store,
  ) => {
    const orders = store.server.world.orders.filter(({ storeId }) => storeId === 'store-yasmin').slice(0, 2);
    for (const order of orders) placedNow(store, order);
    await store.startSignedIn('merchant');
    await store.openTab(/^Orders/);
    await store.page.setViewportSize({ width: 1024, height: 528 });
    const [accept, reject] = [store.control(/^Accept /).first(), store.control(/^Reject /).nth(1)];
    // Until it can be pressed, the cards may still move into their columns.
    await accept.click({ trial: true });
    const name = await reject.getAttribute('aria-label');
    const box = await reject.boundingBox();
    const beside = orders.find(({ id }) => name?.includes(id.slice(-5)));
    assert(box && beside);
    await accept.dblclick();
    await Promise.all([
      store.page.waitForResponse(`**/api/orders/${beside.id}/transition`),
      store.page.mouse.click(box.x + box.width / 2, box.y + box.height / 2),
    ]);
    assert.equal(statusOf(beside), 'REJECTED');
  },
};
