import assert from 'node:assert/strict';
import { take } from '../sandbox/driver/rides.ts';
import type { Journeys, Phone } from './phone.ts';

/** An order of the customer that the driver is about to deliver. */
function orderOnItsWay({ server: { world } }: Phone) {
  const order = world.orders.findLast(({ driverId }) => driverId === 'driver-yousef');
  const driver = world.drivers.find(({ id }) => id === 'driver-yousef');
  assert(order && driver);
  order.customerId = 'customer-adam';
  take(world, [order], driver);
  return { order, driver };
}

/** Waits for the answer to a request that the app repeats every few seconds. */
async function letAnswerCome(phone: Phone, path: string): Promise<void> {
  const answer = phone.page.waitForResponse(`**/${path}`);
  await phone.letPass(10);
  await answer;
}

/** Distance on the customer's map between the driver's pin and the delivery address, in pixels. Runs in the page. */
function wayToTheDoor(names: string[]): number {
  const [from, to] = names.map((name) =>
    document.querySelector(`[role=button][aria-label="${name}"]`)?.getBoundingClientRect(),
  );
  return from && to ? Math.hypot(from.x - to.x, from.y - to.y) : 0;
}

export const journeys: Journeys = {
  "a customer sees the driver move, also after the driver's app was closed, until the driver stops sharing": async (
    phone,
  ) => {
    const { order, driver } = orderOnItsWay(phone);
    const carried = await phone.another();
    await carried.setPosition({ lat: 33.5, lng: 36.29 });
    await carried.startSignedIn('driver');
    await carried.start({ link: `/missions/${order.id}` });

    await phone.startSignedIn('customer', 'en', 'customer2');
    await phone.start({ link: `/order-tracking/${order.id}` });
    const pin = phone.page.getByRole('button', { name: driver.name, exact: true });
    await phone.sees('Waiting for the first driver location');
    assert.equal(await pin.count(), 0);

    await carried.press('Start location sharing');
    await carried.press('Continue');
    await carried.sees('Location is sharing in foreground and background');
    await phone.letPass(10);
    await phone.sees('The driver location is available');
    await pin.waitFor();

    const pins = [driver.name, 'Delivery location'];
    const seesDriverComeTo = async (lat: number) => {
      const before = await phone.page.evaluate(wayToTheDoor, pins);
      await carried.setPosition({ lat, lng: 36.29 });
      const isTold = () => order.driverFix?.latitude === lat;
      for (let tries = 0; tries < 5 && !isTold(); tries += 1) await letAnswerCome(carried, 'location');
      assert(isTold());
      await letAnswerCome(phone, 'live-location');
      const isNearer = async () => (await phone.page.evaluate(wayToTheDoor, pins)) < before - 5;
      for (let tries = 0; tries < 50 && !(await isNearer()); tries += 1) await phone.page.waitForTimeout(100);
      assert(await isNearer());
    };
    await seesDriverComeTo(33.51);
    // Opening the app is enough to share the driver's position again, without a press.
    await carried.start();
    await carried.seesWorkspace('driver');
    await seesDriverComeTo(33.52);

    await carried.start({ link: `/missions/${order.id}` });
    await carried.press('Stop sharing');
    await carried.sees('Location sharing is off');
    await carried.setPosition({ lat: 33.53, lng: 36.29 });
    await phone.letPass(70);
    await phone.sees('The location is stale and the driver may be offline');
    assert.equal(order.driverFix?.latitude, 33.52);
    assert.equal(await pin.count(), 0);
  },
};
