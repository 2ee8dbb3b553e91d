import assert from 'node:assert/strict';
import { defaultTerms } from '../sandbox/accounts/network.routes.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { fillBasket, openCheckout } from './arrange.ts';
import type { Journeys } from './phone.ts';

const amount = (pounds: string) => `\u2066${pounds} SYP\u2069`;

export const journeys: Journeys = {
  'the fee that is saved for a store is what its next customer pays, although a colleague has saved another': async (
    phone,
  ) => {
    const { world } = phone.server;
    const store = world.stores.find(({ id }) => id === 'store-yasmin');
    assert(store);
    await phone.startSignedIn('tenant');
    await phone.press(/^Merchants/);
    // The dashboard below this screen also names the store, so the hidden text has to be excluded.
    await phone.page.getByText('merchant@devid.example', { exact: true }).filter({ visible: true }).first().click();
    await phone.press('Edit merchant');
    await phone.field('Delivery fee value').fill('2,500');
    await phone.press('Override for this merchant');
    await phone.field('Merchant revenue share').fill('٨٥');
    await phone.press('Save changes');
    await phone.sees('Nothing was saved: one of the numbers is missing or cannot be read.');
    await phone.field('Delivery fee value').fill('2500');

    store.delivery = { type: 'FIXED', feeMinor: 9_000_00 };
    store.hasOwnFee = true;
    store.codEnabled = false;
    store.terms = { ...defaultTerms, version: world.clock.version(null) };
    await phone.press('Save changes');
    await phone.sees('This has changed meanwhile. Look at it, then try again.');
    await phone.page.getByText(/^Delivery fee value: .*9,000.*2,500/).waitFor();
    // A field that only the colleague has changed keeps the colleague's value.
    await phone.page.getByRole('switch', { name: 'Accept cash on delivery', checked: false }).click();

    planFault(world, { path: '/api/tenant/merchants/store-yasmin', method: 'PATCH', kind: 'dropAnswer' });
    await phone.press('Save changes');
    await phone.sees('Merchant data was saved.');

    const customer = await phone.another();
    await customer.startSignedIn('customer');
    fillBasket(customer);
    await openCheckout(customer);
    await customer.sees(amount('2,500'));
    await customer.press('Place cash-on-delivery order');
    await customer.page.waitForURL('**/order-tracking/*');
    const order = world.orders.at(-1);
    assert.deepEqual([order?.deliveryFeeMinor, order?.storePercent], [2_500_00, 85]);
  },

  'a new store is created once, however often its button is pressed while no answer comes, and its owner signs in':
    async (phone) => {
      const { world } = phone.server;
      const { length } = world.stores;
      await phone.startSignedIn('tenant');
      await phone.press('Create merchant');
      await phone.press('Tenant default');
      await phone.field('Store name').fill('Nofara Tea');
      await phone.press('Coffee');
      await phone.press('Create merchant and send invitation');
      await phone.page.getByText(/^The store was not created\. It needs a name and a category/).waitFor();
      await phone.field('Owner name').fill('Rim Haddad');
      await phone.field('Owner email').fill('rim@devid.example ');
      await phone.field('Store phone').fill('011 222 3344');
      await phone.field('Owner phone').fill('0944 300 200');

      planFault(world, { path: '/api/tenant/merchants', method: 'POST', kind: 'dropAnswer' });
      planFault(world, { path: '/api/tenant/merchants', method: 'GET', kind: 'drop', next: 3 });
      await phone.press('Create merchant and send invitation');
      await phone.page.getByText(/^Not confirmed/).waitFor();
      world.faults.length = 0;
      await phone.press('Create merchant and send invitation');
      await phone.page.waitForURL('**/merchants/store-*');
      await phone.sees('Nofara Tea');
      // Whoever calls the owner must not reach the counter.
      await phone.control(/^Call: .*0944 300 200/).waitFor();
      assert.equal(world.stores.length, length + 1);

      const owner = await phone.another();
      await owner.start({ language: 'en' });
      await owner.signIn('merchant', { account: 'rim' });
      await owner.seesWorkspace('merchant');
    },
};
