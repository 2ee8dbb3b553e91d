import assert from 'node:assert/strict';
import { quarters } from '../sandbox/accounts/places.ts';
import { offer, openMissions } from '../sandbox/driver/missions.ts';
import { statusOf } from '../sandbox/orders/orders.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { sign, submit } from './deliveryProof.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a store takes on a driver, who brings its order, and the operator reads who gets the fee': async (phone) => {
    const { world } = phone.server;
    const order = openMissions(world)
      .flatMap(({ orders }) => orders)
      .find(({ storeId }) => storeId === 'store-yasmin');
    assert(order);
    world.orders = world.orders.filter((other) => other === order || statusOf(other) !== 'READY');
    // No other driver may accept the order.
    for (const driver of world.drivers) driver.isOnline = false;

    await phone.startSignedIn('merchant');
    await phone.start({ link: '/own-drivers' });
    await phone.press('Add new driver');
    await phone.field('Full name').fill('Omar Jaber');
    await phone.field('Phone').fill('0944000009');
    await phone.field('Email').fill('driver2@devid.example ');
    await phone.press('Managed by merchant');
    planFault(world, { path: '/api/merchant/own-drivers', method: 'POST', kind: 'refuse', status: 503 });
    await phone.press('Send invitation');
    await phone.control('Send invitation').dblclick();
    await phone.sees('Invitation sent');
    await phone.press('OK');
    assert.equal(world.memberships.filter(({ email }) => email === 'driver2@devid.example').length, 1);

    const bike = await phone.another();
    await bike.startSignedIn('driver', 'en', 'driver2');
    await bike.start({ link: '/stores' });
    await bike.press('Yasmin al-Sham');
    await bike.press('Accept invitation');
    await bike.sees('Invitation accepted. You are now connected to the store.');
    await phone.lookAway();
    await phone.sees('3 active relationships');

    await bike.setPosition(quarters.mezzeh);
    await bike.start();
    await bike.press('Go online');
    await bike.press('Continue');
    await bike.sees('Connected - Available');
    offer(world, [order]);
    await bike.letPass(15);
    await bike.press('Accept Order');
    await bike.page.waitForURL(`**/missions/${order.id}`);
    await bike.press('Confirm pickup');
    await bike.press(/^Start delivery/);
    await bike.press(/^Confirm delivery/);
    await sign(bike);
    await submit(bike);
    await bike.openTab('Picked Up, 1');

    const operator = await phone.another();
    await operator.startSignedIn('tenant');
    const link = '/store-driver-reports?merchantId=store-yasmin';
    await operator.start({ link });
    const fee = `${(order.deliveryFeeMinor / 100).toLocaleString('en')}\u00a0SYP`;
    const entitlement = operator.page.getByText('Merchant delivery fee entitlement').locator('..');
    await entitlement.filter({ hasText: fee }).waitFor();

    // The driver's deliveries stay listed after the membership has ended.
    await phone.press(/^Omar Jaber/);
    await phone.press('End membership');
    await phone.page.getByRole('dialog').getByRole('button', { name: 'End membership' }).dblclick();
    await phone.sees('Saved');
    await operator.start({ link });
    await operator.press(/^Yasmin al-Sham · Omar Jaber/);
    await operator.sees('Delivery settlement details');
  },
};
