/*
 * Takes a driver through a shift: going online, accepting part of a mission and going offline,
 * with a missing position, a lost answer and a lost network on the way. The world is first reduced
 * to two orders, so that the offer and the driver's state depend on nothing else. After each
 * disturbance the screen is compared with what the server holds.
 */
import assert from 'node:assert/strict';
import { quarters } from '../sandbox/accounts/places.ts';
import { offer, openMissions } from '../sandbox/driver/missions.ts';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a driver goes online, accepts one store of a mission, and goes offline without a network': async (phone) => {
    const { world } = phone.server;
    const driver = world.drivers.find(({ id }) => id === 'driver-yousef');
    const [first, second, ...others] = openMissions(world).flatMap(({ orders }) => orders);
    assert(driver && first && second);
    // Removes the orders this driver already has and the other open ones. A leftover order of the
    // driver could make the state "Busy" instead of "Available".
    world.orders = world.orders.filter((order) => order.driverId !== driver.id && !others.includes(order));

    await phone.startSignedIn('driver');
    await phone.press('Go online');
    await phone.press('Continue');
    await phone.sees('Location permission was denied.');
    await phone.press('OK');
    await phone.setPosition(quarters.mazraa);
    await phone.press('Go online');
    await phone.press('Continue');
    await phone.sees('Connected - Available');
    assert.equal(driver.isOnline, true);

    offer(world, [first, second]);
    await phone.letPass(15);
    await phone.sees('2 pickup stops');
    await phone.press('Accept Order');
    // The last of the stores is chosen, which is why the second order gets the driver and the
    // first one keeps null.
    await phone.page.getByRole('radio').last().click();
    planFault(world, { path: '/api/driver/missions', method: 'POST', kind: 'dropAnswer' });
    await phone.control('Accept Order').last().dblclick();
    await phone.page.waitForURL(`**/missions/${second.id}`);
    assert.deepEqual([first.driverId, second.driverId], [null, driver.id]);

    await phone.start();
    await phone.sees('Connected - Busy');
    await phone.loseNetwork();
    await phone.press('Go offline');
    await phone.sees(
      'You will stop receiving new offers. Your active mission will remain available until it is completed.',
    );
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Go offline' }).click();
    await phone.page.getByText(/^Not confirmed/).waitFor();
    await phone.press('OK');
    // The server never heard of the request, so the app has to show the driver as online again.
    await phone.sees('You’re online');
    await phone.findNetwork();
    await phone.press('Go offline');
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Go offline' }).click();
    await phone.sees('Ready to deliver?');
    assert.equal(driver.isOnline, false);
    // Going offline must not end the accepted mission.
    await phone.control('Continue Mission').waitFor();
  },
};
