import assert from 'node:assert/strict';
import { move } from '../sandbox/orders/steps.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a customer follows an order from the home to the door, for a while without a connection': async (phone) => {
    const { world } = phone.server;
    const order = world.orders.findLast(({ customerId }) => customerId === 'customer-adam');
    assert(order);
    order.steps = [{ ...order.steps[0], at: world.clock.text() }];
    await phone.startSignedIn('customer', 'en', 'customer2');
    const card = (status: string) => phone.control(`Track your order: ${status}`).waitFor();
    await card('Awaiting merchant review');
    await phone.letPass(2 * 60);
    await card('Accepted by the merchant');
    await phone.letPass(60);
    await card('Preparing');

    await phone.loseNetwork();
    await phone.letPass(22 * 60);
    await card('Preparing');
    await phone.findNetwork();
    await phone.letPass(5);
    await card('Driver assigned');

    await phone.letPass(30 * 60);
    await card('Awaiting your confirmation');
    move(world, order, 'DELIVERED', 'CUSTOMER');
    await phone.letPass(5);
    await phone.control('Qasioun Bakery, Delivered').waitFor();
  },

  'a customer turns to English and leaves, and nothing of her remains for the next one': async (phone) => {
    await phone.startSignedIn('customer', 'ar');
    await phone.openTab('الملف الشخصي');
    await phone.press('EN');
    await phone.openTab('Profile');
    await phone.sees('ليلى حداد');
    await phone.press('Dark');

    await phone.signOutWithoutNetwork('Log Out');

    await phone.page.evaluate(() => {
      const look = () => {
        if (/ليلى|layla/i.test(document.body.innerHTML)) document.title = 'Layla was seen';
      };
      new MutationObserver(look).observe(document.body, { subtree: true, childList: true, characterData: true });
    });
    await phone.signIn('customer', { account: 'customer2' });
    await phone.sees('Welcome back, Adam');
    await phone
      .control(/^Qasioun Bakery/)
      .first()
      .waitFor();
    assert.notEqual(await phone.page.title(), 'Layla was seen');
    assert.doesNotMatch(await phone.page.evaluate(() => JSON.stringify(localStorage)), /ليلى|layla/i);
  },
};
