/*
 * Takes one order from the basket to the door with five phones on one server: customer, store,
 * operator and two drivers. The world is arranged before anyone signs in, so that this order is
 * the one the two drivers can get. The first driver declines it and the second delivers it, and
 * each role must meet the same id on the way. The steps depend on each other, since each press
 * makes the next role's button appear.
 */
import assert from 'node:assert/strict';
import { quarters } from '../sandbox/accounts/places.ts';
import { type Order, statusOf } from '../sandbox/orders/orders.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { fillBasket, openCheckout } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

/** Assigns a driver to an order that appears on the operator's dispatch screen. */
async function sendDriver(operator: Phone, orderId: string, driver: string): Promise<void> {
  // The space after the id keeps a longer id with the same beginning from matching.
  await operator.press(new RegExp(`^${orderId} `));
  await operator.press('Load eligible drivers');
  await operator.page.getByRole('radio', { name: driver }).click();
  await operator.press('Assign selected driver');
  await operator.sees('Driver assigned successfully.');
  await operator.press('OK');
}

/** Waits until the order's id is on the screen. All roles see the same id. */
async function seesOrder({ page }: Phone, { id }: Order): Promise<void> {
  // A page may hold hidden copies of a text, so those are left out before the first match is
  // taken.
  await page.getByText(id).filter({ visible: true }).first().waitFor();
}

async function prove(driver: Phone): Promise<void> {
  await driver.attachPictures('Take a photo');
  await driver.press('Submit proof');
  // The dialog repeats the label of the button that opened it, so the search is limited to the
  // dialog.
  await driver.page.getByRole('dialog').getByRole('button', { name: 'Submit proof' }).click();
}

export const journeys: Journeys = {
  'all roles see an order under the same id, although its first driver returns it': async (customer) => {
    const { world } = customer.server;
    const [store, operator, first, second] = await Promise.all([1, 2, 3, 4].map(() => customer.another()));
    assert(store && operator && first && second);
    const drivers = ['driver-yousef', 'driver-omar'];
    // Sets all drivers, so these two are the only ones online.
    for (const driver of world.drivers) driver.isOnline = drivers.includes(driver.id);
    // No other order may be offered to these drivers.
    for (const order of world.orders) {
      if (statusOf(order) === 'READY') order.rejectedDriverIds = drivers;
      // Frees the first driver from orders he already has.
      if (order.driverId === 'driver-yousef') order.driverId = 'driver-rami';
    }
    await Promise.all([first, second].map((driver) => driver.setPosition(quarters.mazraa)));
    await Promise.all([
      store.startSignedIn('merchant'),
      operator.startSignedIn('tenant'),
      first.startSignedIn('driver'),
      second.startSignedIn('driver', 'en', 'driver2'),
      customer.startSignedIn('customer'),
    ]);
    // The dispatch screen is open before the order exists, and it isn't opened again, so the order
    // has to appear there by itself.
    await operator.start({ link: '/dispatch' });
    await operator.control('Load eligible drivers').waitFor();

    const before = new Set(world.orders);
    fillBasket(customer);
    await openCheckout(customer);
    await customer.press('Place cash-on-delivery order');
    await customer.page.waitForURL('**/order-tracking/*');
    const order = world.orders.find((one) => !before.has(one));
    assert(order);
    await seesOrder(customer, order);

    await store.start({ link: `/orders/${order.id}` });
    await store.press('Accept');
    await store.press('Start preparation');
    await store.press('Ready for pickup');
    await store.sees('Waiting for driver');

    await sendDriver(operator, order.id, 'يوسف درويش');
    await customer.letPass(15);
    // The first driver's app isn't opened again either: the offer must reach the screen that is
    // already showing.
    await seesOrder(first, order);
    await first.press('Decline');
    await first.page.getByRole('dialog').getByRole('button', { name: 'Decline' }).click();
    await first.sees('Waiting for dispatch assignments');
    // Declining puts the order back to ready, and the offer now names the second driver alone, so
    // it doesn't return to the one who declined.
    assert.equal(statusOf(order), 'READY');
    assert.deepEqual(order.mission?.offeredTo, ['driver-omar']);

    await sendDriver(operator, order.id, 'Omar Jaber');
    // The driver's screen still shows the earlier offer, so the app is opened again.
    await second.start();
    // The server accepts, but the app isn't told. It must still find out, or the button for the
    // pickup would not appear.
    planFault(world, { path: `/api/driver/orders/${order.id}/accept`, kind: 'dropAnswer' });
    await second.press('Accept Order');
    await second.press('Confirm pickup');
    await second.press(/^Start delivery/);
    await customer.letPass(5);
    await customer.sees('Omar Jaber');
    await second.press(/^Confirm delivery/);
    await prove(second);
    await second.openTab('Picked Up, 1');
    await customer.letPass(5);
    await customer.press('Confirm receipt');
    await customer.sees('Rate your experience');
    // Handing over the order isn't enough: it counts as delivered after the customer's
    // confirmation.
    assert.equal(statusOf(order), 'DELIVERED');

    await second.openTab('Earnings');
    await seesOrder(second, order);
    await customer.letPass(5);
    await store.sees('Delivered');
    // Waits until the row has left the page, as the order no longer needs a dispatcher.
    await operator.control(new RegExp(`^${order.id} `)).waitFor({ state: 'detached' });
  },
};
