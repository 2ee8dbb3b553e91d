import assert from 'node:assert/strict';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a direct request is sent, priced, accepted, delivered and paid in cash': async (phone) => {
    const { world } = phone.server;
    const customer = phone;
    await customer.startSignedIn('customer');
    await customer.openTab('Live Orders');
    await customer.press('New request');
    await customer.field('Title').fill('Aleppo soap');
    await customer.field('Description').fill('From the old market');
    await customer.field('Quantity details').fill('10 bars');
    await customer.control('Submit request').dblclick();
    await customer.sees('Request snapshot');
    const asked = world.directRequests.filter(({ title }) => title === 'Aleppo soap');
    assert.equal(asked.length, 1);

    const operator = await phone.another();
    await operator.startSignedIn('tenant');
    await operator.openTab('Requests');
    await operator.control(/^Aleppo soap/).click();
    await operator.sees('10 bars');
    await operator.press('Start review');
    await operator.control('Start review').waitFor({ state: 'detached' });
    await operator.field('Base quote').fill('50000');
    await operator.press('Send quote');
    await operator.control('Send quote').waitFor({ state: 'detached' });

    await phone.letPass(15);
    await customer.press('Approve quote');
    await customer.sees('Approved by customer');

    await phone.letPass(15);
    for (const step of ['Sourcing', 'In progress', 'Delivered']) {
      await operator.press(step);
      await operator.press('Apply status');
      await operator.sees(step);
    }
    await operator.field('Collected COD').fill('62000');
    await operator.press('Collect COD');
    await operator.control('Collect COD').waitFor({ state: 'detached' });
    assert.equal(asked[0]?.collectedMinor, 62_000_00);

    await phone.letPass(15);
    await customer.sees('Collected');
    await customer.openTab('Live Orders');
    await customer.press('New request');
    await customer.field('Title').and(customer.page.locator('[value=""]')).waitFor();
  },
};
