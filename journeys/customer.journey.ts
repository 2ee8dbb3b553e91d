/*
 * Follows customers through the life of an order and through a change of account on one phone.
 * Progress comes from letting time pass or from moving the order on the server, and the screens
 * have to catch up by themselves. The last journey looks for traces of the previous user on the
 * page and in its storage.
 */
import assert from 'node:assert/strict';
import { statusOf } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { newOrderOf } from './arrange.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a customer follows an order from the home to the door, for a while without a connection': async (phone) => {
    const { world } = phone.server;
    const order = newOrderOf(phone, 'customer-adam');
    await phone.startSignedIn('customer', 'en', 'customer2');
    const card = (status: string) => phone.control(new RegExp(`^Track your order: ${status}`)).waitFor();
    await card('Awaiting merchant review');
    // Nobody acts for the merchant here: two minutes lead to the acceptance and one more to the
    // preparation.
    await phone.letPass(2 * 60);
    await card('Accepted by the merchant');
    await phone.letPass(60);
    await card('Preparing');

    await phone.loseNetwork();
    await phone.letPass(22 * 60);
    // Without a connection the card keeps the last known status, although 22 minutes have passed.
    // Five seconds after the return it shows the driver.
    await card('Preparing');
    await phone.findNetwork();
    await phone.letPass(5);
    await card('Driver assigned');

    await phone.letPass(30 * 60);
    await card('Awaiting your confirmation');
    // The receipt is confirmed on the server and not on this phone, which has to learn of it.
    move(world, order, 'DELIVERED', 'CUSTOMER');
    await phone.letPass(5);
    await phone.control('Qasioun Bakery, Delivered').waitFor();
  },

  'a couple watches one order on two phones, and the answer to "Confirm receipt" is lost': async (phone) => {
    const { world } = phone.server;
    const order = world.orders.find((one) => one.customerId === 'customer-layla' && statusOf(one) === 'ON_THE_WAY');
    assert(order);
    const other = await phone.another();
    for (const one of [phone, other]) {
      await one.startSignedIn('customer');
      await one.start({ link: `/order-tracking/${order.id}` });
      await one.sees('The driver location is available');
    }
    await phone.letPass(10 * 60);
    for (const one of [phone, other]) await one.control('Confirm receipt').waitFor();

    planFault(world, { path: `/api/orders/${order.id}/confirm-received`, kind: 'dropAnswer' });
    await phone.press('Confirm receipt');
    await phone.sees('Delivered');
    // Nothing is pressed on the other phone, so the new status must reach it without help.
    await other.letPass(5);
    await other.sees('Delivered');
    // The step is recorded once, even if the confirmation was sent again after its answer got
    // lost.
    assert.equal(order.steps.filter(({ status }) => status === 'DELIVERED').length, 1);
  },

  'a customer switches to English and signs out, and the next user sees nothing of that account': async (phone) => {
    await phone.startSignedIn('customer', 'ar');
    await phone.openTab('الملف الشخصي');
    await phone.press('EN');
    // The tab is now found by its English name, while the customer's own name stays in Arabic.
    await phone.openTab('Profile');
    await phone.sees('ليلى حداد');
    await phone.press('Dark');

    await phone.signOutWithoutNetwork();

    // Runs inside the page and checks it after each change, so a name that appears for just a
    // moment is caught too. The title keeps the result until it is read below. Loading the page
    // again would end this watch.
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
    // The stored data must be free of the name as well, not just the screen.
    assert.doesNotMatch(await phone.page.evaluate(() => JSON.stringify(localStorage)), /ليلى|layla/i);
  },
};
