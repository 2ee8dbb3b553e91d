import assert from 'node:assert/strict';
import type { Locator } from 'playwright-core';
import { type Order, statusOf } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { displayFinancialReference } from '../src/finance/financialReference.ts';
import { newOrderOf } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

async function openOrders(phone: Phone, account?: string): Promise<void> {
  await phone.startSignedIn('tenant', 'en', account);
  await phone.openTab('Settings');
  await phone.press('Merchant Orders');
}

/** Opens the list of drivers for the first order that is ready for pickup. */
async function chooseReadyOrder(phone: Phone, account?: string) {
  await openOrders(phone, account);
  await phone.press('Ready');
  const dispatch = phone.control(/^Dispatch ORD-/).first();
  const label = await dispatch.getAttribute('aria-label');
  await dispatch.click();
  await phone.press('Load eligible drivers');

  const order = phone.server.world.orders.find(
    ({ id }) => label === `Dispatch ${displayFinancialReference(id, 'ORD')}`,
  );
  assert(order);
  const choose = async (which: number) => {
    const driver = phone.page.getByRole('radio').nth(which);
    await driver.click();
    const name = (await driver.getAttribute('aria-label')) ?? '';
    return phone.server.world.drivers.find((one) => one.name === name);
  };
  return { order, choose };
}

function haveManyDrivers({ server: { world } }: Phone): void {
  const [known] = world.drivers.filter(({ isOnline }) => isOnline);
  assert(known);
  for (let at = 0; at < 20; at += 1) world.drivers.push({ ...structuredClone(known), id: `driver-${at}` });
}

const headingOf = (phone: Phone, order: Order) =>
  phone.page.getByRole('heading', { name: displayFinancialReference(order.id, 'ORD') });

async function isInView(part: Locator): Promise<boolean> {
  const place = await part.boundingBox();
  return place !== null && place.y + place.height > 0 && place.y < 844;
}

export const journeys: Journeys = {
  'an operator enters a phone order without a network, and assigns a driver to it': async (phone) => {
    const { world } = phone.server;
    const before = world.orders.length;
    await openOrders(phone);
    await phone.press('Create order');
    await phone.press(/^Store:/);
    await phone.press('Al-Hara Shawarma');
    await phone.field('Recipient name').fill('أبو أحمد');
    await phone.field('Delivery address').fill('شارع الجلاء');
    await phone.press(/^Store product:/);
    await phone.press(/^Chicken shawarma/);
    planFault(world, { path: '/api/tenant/orders', method: 'POST', kind: 'dropAnswer' });
    await phone.control('Save').dblclick();

    await phone.press('Dispatch');
    await phone.press('Load eligible drivers');
    await phone.press('Assign selected driver');
    await phone.sees('Driver assigned successfully.');
    assert.equal(world.orders.length, before + 1);
    assert.equal(world.orders.at(-1)?.customerName, 'أبو أحمد');
    assert.equal(world.orders.at(-1)?.steps.at(-1)?.status, 'ASSIGNED');
  },

  'a half written phone order is kept while the operator opens a notification': async (phone) => {
    const { world } = phone.server;
    await openOrders(phone);
    await phone.press('Create order');
    await phone.field('Recipient name').fill('أبو أحمد');
    while (world.devices.size === 0) await phone.page.waitForTimeout(50);
    move(world, newOrderOf(phone, 'customer-layla'), 'MISSED', 'SYSTEM');
    await phone.press(/^A store missed an order/);
    await phone.press('View order');
    await phone.sees('Missed order');

    await phone.press('Close');
    await phone.press('Back');
    assert.equal(await phone.field('Recipient name').inputValue(), 'أبو أحمد');
  },

  'an operator sends a driver to a ready order once, although the answer is lost': async (phone) => {
    const { order, choose } = await chooseReadyOrder(phone);
    const driver = await choose(1);
    planFault(phone.server.world, { path: `/api/tenant/orders/${order.id}/assign-driver`, kind: 'dropAnswer' });
    await phone.control('Assign selected driver').dblclick();
    await phone.sees('Driver assigned successfully.');
    await phone.press('OK');
    await phone.sees('Driver assigned');
    assert.equal(order.driverId, driver?.id);
    assert.equal(order.steps.filter(({ status }) => status === 'ASSIGNED').length, 1);
  },

  'whoever has assigned one of many drivers is led back to the order, and after a failure stays where she was': async (
    phone,
  ) => {
    const { world } = phone.server;
    haveManyDrivers(phone);
    const { order } = await chooseReadyOrder(phone);
    const assign = phone.control('Assign selected driver');
    planFault(world, { path: `/api/tenant/orders/${order.id}/assign-driver`, kind: 'refuse', status: 503 });
    await assign.click();
    await phone.press('OK');
    assert(await isInView(assign));
    await assign.click();
    await phone.sees('Driver assigned successfully.');
    await phone.press('OK');
    assert(await isInView(headingOf(phone, order)));
  },

  'whoever reads a long list of drivers while a colleague assigns one is led back to the order': async (phone) => {
    haveManyDrivers(phone);
    const { order } = await chooseReadyOrder(phone);
    await phone.control('Assign selected driver').scrollIntoViewIfNeeded();
    const colleague = await phone.another();
    await chooseReadyOrder(colleague, 'tenant2');
    await colleague.press('Assign selected driver');
    await colleague.sees('Driver assigned successfully.');
    await phone.lookAway();
    await phone.sees(/has not accepted it yet/);
    assert(await isInView(headingOf(phone, order)));
  },

  'two operators assign drivers to one order, and the slower one sees the assigned driver and changes nothing': async (
    phone,
  ) => {
    const { order, choose } = await chooseReadyOrder(phone);
    await choose(0);
    const colleague = await phone.another();
    const theirs = await chooseReadyOrder(colleague, 'tenant2');
    assert.equal(theirs.order, order);
    const driver = await theirs.choose(1);
    await colleague.press('Assign selected driver');
    await colleague.sees('Driver assigned successfully.');

    await phone.press('Assign selected driver');
    await phone.page
      .getByRole('dialog')
      .getByText(/has not accepted it yet/)
      .waitFor();
    await phone.press('OK');
    await phone.sees(driver?.name ?? '');
    assert.equal(statusOf(order), 'ASSIGNED');
    assert.equal(order.driverId, driver?.id);
  },
};
