import assert from 'node:assert/strict';
import { statusOf } from '../sandbox/orders/orders.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'an operator without a network for an hour then sees the orders that have become ready': async (phone) => {
    const { world } = phone.server;
    const ownOrders = world.orders.filter(({ tenantId }) => tenantId === 'tenant-damascus');
    const countReady = () => ownOrders.filter((order) => statusOf(order) === 'READY').length;
    await phone.startSignedIn('tenant');
    const known = countReady();
    const row = (count: number) => phone.control(`Ready: ${count}`);
    await row(known).waitFor();

    await phone.loseNetwork();
    await phone.letPass(3600);
    const order = ownOrders.find((one) => statusOf(one) === 'COMPLETED');
    assert(order);
    order.steps.push({ status: 'READY', at: world.clock.text(), by: 'MERCHANT' });
    order.steps[0].at = world.clock.text();
    await phone.press('Refresh');
    await phone.sees('Unable to load the dashboard. Please try again.');
    await row(known).waitFor();

    await phone.findNetwork();
    await phone.control('Refresh').first().click();
    const found = countReady();
    await row(found).click();
    await phone.sees(`${found} orders shown`);
  },
};
