/*
 * Takes an operator's dashboard offline for an hour while the orders change on the server, and
 * checks that it keeps its old count until a refresh succeeds.
 */
import assert from 'node:assert/strict';
import { statusOf } from '../sandbox/orders/orders.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'an operator without a network for an hour then sees the orders that have become ready': async (phone) => {
    const { world } = phone.server;
    const ready = () =>
      world.orders.filter((order) => order.tenantId === 'tenant-damascus' && statusOf(order) === 'READY');
    await phone.startSignedIn('tenant');
    const known = ready().length;
    const row = (count: number) => phone.control(`Ready: ${count}`);
    await row(known).waitFor();

    await phone.loseNetwork();
    await phone.letPass(3600);
    const order = world.orders.find((one) => statusOf(one) === 'COMPLETED');
    assert(order);
    // Written straight into the server's data, with the time reached after that hour, while the
    // phone can't hear of it.
    order.steps.push({ status: 'READY', at: world.clock.text(), by: 'MERCHANT' });
    order.steps[0].at = world.clock.text();
    await phone.press('Refresh');
    await phone.sees('Unable to load the dashboard. Please try again.');
    // The failed refresh leaves the last known count on screen.
    await row(known).waitFor();

    await phone.findNetwork();
    await phone.control('Refresh').first().click();
    // Counted again rather than taken as `known + 1`, as the hour may have made other orders ready
    // too.
    const found = ready().length;
    await row(found).click();
    await phone.sees(`${found} orders shown`);
  },
};
