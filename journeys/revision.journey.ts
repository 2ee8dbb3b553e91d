/*
 * Lets a customer change an order that was already sent, while answers get lost, the store accepts
 * it, or another phone changes it first. The journeys share a start that opens the change screen
 * and returns the live order of the sandbox, so later reads of that object show what the server
 * holds. Against this they compare the number of PATCH requests received, which tells a repeated
 * request from a repeated change.
 */
import assert from 'node:assert/strict';
import type { Order } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { newOrderOf } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

/** Opens the screen on which a customer changes an order that the store has just received. */
async function changeOrder(phone: Phone): Promise<Order> {
  const order = newOrderOf(phone, 'customer-layla');
  await phone.startSignedIn('customer');
  await phone.start({ link: `/order-tracking/${order.id}` });
  await phone.press('Modify delivery');
  await phone.sees('Order items');
  return order;
}

/**
 * Counts the PATCH requests of all paths since the list was last emptied. A request whose answer
 * was dropped counts too, as the server did receive it.
 */
function changesSent({ server }: Phone): number {
  return server.world.received.filter(({ method }) => method === 'PATCH').length;
}

const more = (phone: Phone) => phone.control('Increase quantity').first();

export const journeys: Journeys = {
  'an order is changed once, although the answer is lost and the app is closed': async (phone) => {
    const order = await changeOrder(phone);
    // The clone keeps the quantity from before the change, because order.lines is read again later
    // from the live object.
    const [first] = structuredClone(order.lines);
    const productsBefore = order.lines.length;
    assert(first);
    await more(phone).click();
    await phone.press('Add product');
    await phone.press('Add product: Butter biscuits');
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Add product' }).click();
    await phone.sees('Order items');

    // The server carries out the change and only its answer is lost, as the raised quantity shows.
    // The double click must not send a second request.
    planFault(phone.server.world, { path: `/api/customer/orders/${order.id}`, method: 'PATCH', kind: 'dropAnswer' });
    await phone.control('Save changes').dblclick();
    await phone.press('OK');
    const changedAt = order.updatedAt;
    assert.equal(order.lines[0]?.quantity, first.quantity + 1);

    await phone.start({ link: `/order-revision/${order.id}` });
    await phone.control('Retry the same request').dblclick();
    await phone.sees('Order updated');
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Back' }).click();
    await phone.sees('Timeline');
    // The retry reaches the server but must not apply the change again, so the time of the last
    // update stays. The two requests are one save and one retry, each from a double click.
    assert.equal(order.updatedAt, changedAt);
    assert.equal(order.lines.length, productsBefore + 1);
    assert.equal(changesSent(phone), 2);
  },

  'an order that the store accepts meanwhile is no longer changed': async (phone) => {
    const order = await changeOrder(phone);
    await more(phone).click();
    await phone.field('Delivery instructions').fill('Ring tw');
    // The store accepts while the customer is in the middle of a word, so the open form has to
    // notice it without being saved.
    move(phone.server.world, order, 'ACCEPTED', 'MERCHANT');
    await phone.letPass(5);
    const reason = phone.page.getByText('This order can no longer be modified after merchant acceptance.');
    await reason.waitFor();
    // The page scrolls to the reason, as the text has gone.
    await phone.page.waitForFunction(
      (element) => element && element.getBoundingClientRect().top > 0,
      await reason.elementHandle(),
    );
    assert(await phone.control('Save changes').isDisabled());
    assert.equal(changesSent(phone), 0);
  },

  'an order is changed on two phones at once, and the second one looks before it saves': async (phone) => {
    const { world } = phone.server;
    const order = await changeOrder(phone);
    const path = `/api/customer/orders/${order.id}`;
    const before = order.lines[0]?.quantity ?? 0;
    const save = async () => {
      planFault(world, { path, method: 'PATCH', kind: 'slow', delayMs: 500 });
      // The wait starts before the press, since a request that left earlier would be missed. The
      // delay of 500 ms leaves time to act while the change is under way.
      const sent = phone.page.waitForRequest((request) => request.method() === 'PATCH');
      await Promise.all([sent, phone.press('Save changes')]);
    };
    await more(phone).click();
    await save();
    // This plays the second phone: it writes to the order directly and gives it a newer version
    // while the first save is still delayed. That save must then leave the quantity as it was.
    Object.assign(order, { notes: 'Ring twice', updatedAt: world.clock.version(order.updatedAt) });
    await phone.sees('The order has been refreshed. Review your changes before saving again.');
    assert.equal(order.lines[0]?.quantity, before);
    await phone.press('OK');

    // Returning to the app renews the session, here while the change is being saved.
    await save();
    await Promise.all([phone.page.waitForResponse('**/api/auth/refresh'), phone.lookAway()]);
    await phone.sees('Order updated');
    assert.equal(order.lines[0]?.quantity, before + 1);
    assert.equal(changesSent(phone), 2);
  },
};
