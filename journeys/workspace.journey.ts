import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

const workspace = '/api/merchant/tenant-relationships/workspace';
const openOrders = 'Open this tenant’s orders and settlements';

export const journeys: Journeys = {
  'a merchant switches between the workspaces of two tenants, once with a lost answer': async (phone) => {
    const { world } = phone.server;
    world.relationships.push({ id: 'homs', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' });
    await phone.startSignedIn('merchant');
    await phone.press('Current tenant workspace: Damascus Delivery');
    planFault(world, { path: workspace, method: 'POST', kind: 'dropAnswer' });
    await phone.control(openOrders).last().click();
    await phone.control('Current tenant workspace: Homs Express').waitFor();
    await phone.press('Reports');
    await phone.sees('No report data is available yet.');

    await phone.start();
    await phone.press('Completed: 0');
    await phone.press('Current tenant workspace: Homs Express');
    planFault(world, { path: workspace, method: 'POST', kind: 'refuse', status: 500 });
    await phone.control(openOrders).first().click();
    await phone.press('OK');
    await phone.control(openOrders).first().click();
    await phone.control('Current tenant workspace: Damascus Delivery').waitFor();
    await phone.press('Reports');
    await phone.sees('Total orders');
  },

  'what a merchant types stays when the session names the operator to which the store has switched': async (phone) => {
    const { world } = phone.server;
    world.relationships.push({ id: 'homs', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' });
    await phone.startSignedIn('merchant');
    await phone.press('Current tenant workspace: Damascus Delivery');
    await phone.control(openOrders).last().click();
    await phone.control('Current tenant workspace: Homs Express').waitFor();
    await phone.openTab('Catalog');
    await phone.press('Add product');
    await phone.field('Product name').fill('Mint lemonade');
    const renewal = phone.page.waitForResponse((response) => response.url().endsWith('/api/auth/refresh'));
    await phone.lookAway();
    await renewal;
    await phone.control('Current tenant workspace: Homs Express').waitFor();
    assert.equal(await phone.field('Product name').inputValue(), 'Mint lemonade');
  },

  'the icons of the tab bar stand in line, though some of the labels take two lines': async (phone) => {
    await phone.startSignedIn('customer', 'ar');
    await phone.page.waitForFunction(() => {
      const tabs = [...document.querySelectorAll('[role=tab]')];
      const tops = tabs.map(({ firstElementChild }) => firstElementChild?.getBoundingClientRect().top);
      return tabs.length === 5 && new Set(tops).size === 1;
    });
  },
};
