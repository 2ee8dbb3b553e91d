import assert from 'node:assert/strict';
import { move } from '../sandbox/orders/steps.ts';
import type { Journeys, Phone } from './phone.ts';

const details = 'Notification details';

/** Signs a customer in whose last order waits for its store. Returns what lets the store accept it. */
async function waitForStore(phone: Phone): Promise<() => void> {
  const { world } = phone.server;
  const order = world.orders.findLast(({ customerId }) => customerId === 'customer-layla');
  assert(order);
  order.steps = [{ ...order.steps[0], at: world.clock.text() }];
  await phone.startSignedIn('customer');
  while (world.devices.size === 0) await phone.page.waitForTimeout(50);
  return () => move(world, order, 'ACCEPTED', 'MERCHANT');
}

/** The phone's own message, which lies over the app. */
const message = (phone: Phone) => phone.control(/^The store has accepted your order/);

export const journeys: Journeys = {
  'a customer taps a message about an order, and a restart does not open it again': async (phone) => {
    const accept = await waitForStore(phone);
    accept();
    await message(phone).click();
    await phone.sees(details);
    await phone.start();
    await phone.seesWorkspace('customer');
    await phone.letPass(10);
    assert.equal(await phone.page.getByText(details).count(), 0);
  },

  'a message opens the closed app without a network, and leads to its order once there is one': async (phone) => {
    const accept = await waitForStore(phone);
    accept();
    await phone.loseNetwork();
    await phone.start();
    await message(phone).click();
    await phone.sees('Session verification unavailable');
    await phone.findNetwork();
    await phone.sees(details);
  },

  'a message waits for its person to sign in, and shows nothing to somebody else': async (phone) => {
    const { world } = phone.server;
    const accept = await waitForStore(phone);
    await phone.lookAway(async () => {
      accept();
      await message(phone).waitFor();
      world.sessions = [];
      await message(phone).click();
    });
    await phone.signIn('customer', { account: 'customer2' });
    await phone.seesWorkspace('customer');
    await phone.letPass(10);
    assert.equal(await phone.page.getByText(details).count(), 0);

    world.sessions = [];
    await phone.lookAway();
    await phone.signIn('customer');
    await phone.sees(details);
  },
};
