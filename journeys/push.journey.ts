/*
 * Sends push messages to a phone whose app is open, closed or in the background, and checks that a
 * tap leads to the right screen, once and only for the addressee. Each journey signs a user in,
 * waits until a device is registered, and then causes the event directly in the sandbox world
 * behind the phone. That order matters: an event that comes before the registration has no device
 * to reach. The result is read from the screen and from the same world, which both sides share.
 */
import assert from 'node:assert/strict';
import { quarters } from '../sandbox/accounts/places.ts';
import { offer, openMissions } from '../sandbox/driver/missions.ts';
import { take } from '../sandbox/driver/rides.ts';
import { move } from '../sandbox/orders/steps.ts';
import { newOrderOf } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const details = 'Notification details';

/** Waits until the phone is registered for push messages. */
async function hearing({ page, server }: Phone): Promise<void> {
  // The loop has no limit of its own: without a registration it runs on until something else ends
  // it, such as the closing of the page.
  while (server.world.devices.size === 0) await page.waitForTimeout(50);
}

/**
 * Signs in a customer whose latest order waits for the store. Returns a function with which the store accepts the
 * order.
 */
async function waitForStore(phone: Phone): Promise<() => void> {
  const { world } = phone.server;
  const order = newOrderOf(phone, 'customer-layla');
  await phone.startSignedIn('customer');
  await hearing(phone);
  // The step is handed back instead of taken, so that each journey chooses what the phone is doing
  // when the message arrives: open, closed or looked away from.
  return () => move(world, order, 'ACCEPTED', 'MERCHANT');
}

/** The notification that the phone shows above the app. */
const message = (phone: Phone) => phone.control(/^The store has accepted your order/);

export const journeys: Journeys = {
  'a customer taps a message about an order, and a restart does not open it again': async (phone) => {
    const accept = await waitForStore(phone);
    accept();
    await message(phone).click();
    await phone.sees(details);
    await phone.start();
    await phone.seesWorkspace('customer');
    // An absence can only be checked after a while. Directly after the workspace appears, a
    // details dialog that opens late would still be missed.
    await phone.letPass(10);
    assert.equal(await phone.page.getByText(details).count(), 0);
  },

  'a message opens the closed app without a network, and leads to its order once there is one': async (phone) => {
    const accept = await waitForStore(phone);
    // The page is gone before the store accepts, so the message cannot be handled by an open app.
    // The tap later meets an app that can't verify its session, and the details have to follow
    // without a second tap.
    await phone.page.close();
    accept();
    await phone.loseNetwork();
    await phone.start();
    await message(phone).click();
    await phone.sees('Session verification unavailable');
    await phone.findNetwork();
    await phone.sees(details);
  },

  'a notification opens only for the user it was sent to': async (phone) => {
    const { world } = phone.server;
    const accept = await waitForStore(phone);
    await phone.lookAway(async () => {
      accept();
      await message(phone).waitFor();
      // The session ends while the message is already on the phone, so the tap comes when nobody
      // is signed in. The app has to keep it for its addressee.
      world.sessions = [];
      await message(phone).click();
    });
    await phone.signIn('customer', { account: 'customer2' });
    await phone.seesWorkspace('customer');
    await phone.letPass(10);
    assert.equal(await phone.page.getByText(details).count(), 0);

    // The first customer returns after the other one. The details open without another tap, so the
    // tap must outlast the session of customer2.
    world.sessions = [];
    await phone.lookAway();
    await phone.signIn('customer');
    await phone.sees(details);
  },

  'a driver opens an offer from its notification, but another driver accepts it first': async (phone) => {
    const { world } = phone.server;
    const [load] = openMissions(world);
    const [driver, other] = world.drivers;
    assert(load && driver && other);
    // Without a position, the driver's app ends the shift.
    await phone.setPosition(quarters.mazraa);
    await phone.startSignedIn('driver');
    await hearing(phone);
    Object.assign(driver, { isOnline: true, position: quarters.mazraa });

    offer(world, load.orders);
    await phone.press(/^A delivery is offered to you/);
    await phone.press('View delivery task');
    // Another driver takes the order while the acceptance is on its way. If that happened earlier, the next read of the
    // offer would remove the button.
    await phone.page.route('**/accept', (acceptance) => {
      // The handler takes the orders before it lets the request continue, so the server already
      // sees them as taken when the acceptance arrives.
      take(world, load.orders, other);
      return acceptance.continue();
    });
    await phone.press('Accept Order');
    await phone.sees('Unable to accept order');
    await phone.press('OK');
    await phone.page.getByText(/^This task is no longer available/).waitFor();
  },

  'a store with two operators is closed when the new one sends an order, and its message opens it': async (phone) => {
    const { world } = phone.server;
    const order = world.orders.findLast(({ storeId }) => storeId === 'store-yasmin');
    assert(order);
    // The order leaves the world before the merchant signs in and is put back later with a single
    // fresh step. Otherwise the app would know it from its first read.
    world.orders = world.orders.filter((one) => one !== order);
    order.tenantId = 'tenant-homs';
    world.relationships.push({ id: 'homs', storeId: 'store-yasmin', tenantId: order.tenantId, status: 'ACTIVE' });
    await phone.startSignedIn('merchant');
    await hearing(phone);

    await phone.lookAway(async () => {
      order.steps = [{ status: 'PENDING_STORE_CONFIRMATION', at: world.clock.text(), by: 'CUSTOMER' }];
      world.orders.push(order);
      await phone.control(/^New order/).waitFor();
      await phone.start();
    });
    await phone.press(/^New order/);
    await phone.sees(details);
    await phone.press('View order');
    await phone.page.waitForURL(`**/orders/${order.id}`);
    await phone.page.getByText(details).waitFor({ state: 'hidden' });
    await phone.page.getByText(order.id).filter({ visible: true }).first().waitFor();
    // The order belongs to the second operator, so opening it has to move the merchant's session
    // to that tenant.
    assert.equal(world.sessions.find(({ accountId }) => accountId === 'merchant')?.tenantId, order.tenantId);
    await phone.lookAway();
    await phone.letPass(10);
    assert(phone.page.url().endsWith(order.id));
  },
};
