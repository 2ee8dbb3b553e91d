import assert from 'node:assert/strict';
import { goodsOf } from '../sandbox/checkout/checkout.ts';
import type { Order } from '../sandbox/orders/orders.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { fillBasket, openCheckout } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const PATH = '/api/merchant/promotions';

async function buy(customer: Phone): Promise<Order> {
  fillBasket(customer);
  await openCheckout(customer);
  await customer.press('Place cash-on-delivery order');
  await customer.page.waitForURL('**/order-tracking/*');
  const order = customer.server.world.orders.find(({ id }) => customer.page.url().endsWith(id));
  assert(order);
  return order;
}

export const journeys: Journeys = {
  'a store writes an offer, and its customer sees it, pays less, and loses it when it is switched off': async (
    store,
  ) => {
    const customer = await store.another();
    const { world } = store.server;
    await Promise.all([store.startSignedIn('merchant'), customer.startSignedIn('customer')]);

    await store.press('Promotions');
    await store.press('Create campaign');
    const editor = store.page.getByRole('dialog');
    await store.field('Campaign name').fill('Weekend feast');
    planFault(world, { path: '/api/merchant/uploads', kind: 'refuse', status: 500 });
    await store.attachPictures('Choose image');
    await store.press('Retry');
    await editor.getByRole('radio', { name: 'Coupon' }).click();
    await store.field('Coupon code').fill('feast25');
    await store.field('Percent discount').fill('٢٥');
    planFault(world, { path: PATH, method: 'POST', kind: 'dropAnswer' });
    await editor.getByRole('button', { name: 'Create campaign' }).click();
    await store.control('Disable: Weekend feast').waitFor();
    const [offer, ...others] = world.offers.filter(({ title }) => title.en === 'Weekend feast');
    assert(offer?.image && others.length === 0);

    await customer.openTab('Offers');
    await customer.press('Refresh offers');
    await customer.control(/^Early breakfast/).waitFor();
    // The featured offers stand first, and fill the screen.
    await customer.page.mouse.move(195, 600);
    await customer.page.mouse.wheel(0, 1600);
    await customer.control(/^Weekend feast/).waitFor();
    // The dish is reduced by a fifth already, and the campaign takes the place of that.
    const { lines, discountMinor, reductionMinor = 0 } = await buy(customer);
    assert.equal(discountMinor + reductionMinor, (goodsOf(lines) + reductionMinor) / 4);

    await store.press('Disable: Weekend feast');
    await store.control('Enable: Weekend feast').waitFor();
    await customer.start({ link: '/offers' });
    await customer.control(/^Damascus lunch/).waitFor();
    assert.equal(await customer.control(/^Weekend feast/).count(), 0);
    assert.equal((await buy(customer)).discountMinor, 0);
  },
};
