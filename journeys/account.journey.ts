/*
 * Plays a driver who looks for one delivery in the wallet's search and again in the list of recent
 * deliveries, and expects the same amount in both. The expected amount is computed from the
 * sandbox's data before the app starts.
 */
import assert from 'node:assert/strict';
import { statementsOf } from '../sandbox/finance/statements.ts';
import { shares } from '../sandbox/orders/orders.ts';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a driver traces a balance to one delivery, and the statement shows the same amount': async (phone) => {
    const { world } = phone.server;
    const order = statementsOf(world, 'driver-yousef').find(({ stage }) => stage === 'ISSUED')?.orders[0];
    assert(order);
    // The share is divided by 100 and grouped, so 1250000 becomes `12,500`. The text is a piece of
    // a pattern, in which `\s` also accepts a non-breaking space.
    const amount = `${(shares(order).driver / 100).toLocaleString('en-US')}\\sSYP`;

    await phone.startSignedIn('driver');
    await phone.openTab('Earnings');
    await phone.press('Full financial details');
    await phone.sees('Earnings wallet');
    // Planned once the wallet is on view, so that the search meets it and `Retry` is needed.
    planFault(world, { path: '/api/finance/v2/overview', kind: 'drop' });
    await phone.field('Search transactions').fill(order.id);
    await phone.press('Search');
    await phone.control('Retry').last().click();
    await phone.press(new RegExp(`${order.id}, .*${amount}`));
    await phone.sees('Posted allocations');

    await phone.press('Back');
    await phone.sees('Ready to transfer');
    await phone.press('View all: Recent deliveries');
    // `..` steps up to the parent element, so the amount must stand beside this very order.
    const line = phone.page.getByText(order.id, { exact: true }).filter({ visible: true }).locator('..');
    // The list draws only the rows near the screen, and below a week of newer deliveries this one is far away.
    await phone.page.setViewportSize({ width: 390, height: 6000 });
    await line.getByText(new RegExp(`^\\W*${amount}\\W*$`)).waitFor();
  },
};
