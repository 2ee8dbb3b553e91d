/*
 * Follows a new delivery price from the tenant's draft to a customer's order. The tenant previews
 * and saves it while a colleague's version gets in between, then a second phone on the same server
 * orders and has to pay that price.
 */
import assert from 'node:assert/strict';
import { versionsOf } from '../sandbox/checkout/deliveryPolicies.ts';
import { fillBasket, openCheckout } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const choose = 'Choose an assigned record';

async function openPrices(phone: Phone): Promise<void> {
  await phone.startSignedIn('tenant');
  await phone.start({ link: '/pricing' });
  await phone.field('Base fee (SYP)').waitFor();
}

/** Shows the price of a delivery from the store to the customer's home, by the rules of the draft. */
async function previewWayHome(phone: Phone, price: string): Promise<void> {
  const [home] = phone.server.world.addresses;
  assert(home);
  await phone.press(`Preview destination area: ${choose}`);
  await phone.press('Mezzeh');
  await phone.press(`Add merchant to route: ${choose}`);
  await phone.press('Yasmin al-Sham');
  await phone.field('Destination latitude').fill(String(home.latitude));
  await phone.field('Destination longitude').fill(String(home.longitude));
  await phone.press('Calculate actual road route');
  // Looks within the block of the trip, because the same amount is already shown elsewhere on the
  // page.
  const trip = phone.page.getByText('Delivery trip 1').locator('..');
  await trip.getByText(price).waitFor();
}

/**
 * The invisible marks keep amount and currency in left-to-right order within Arabic text. They
 * belong to the text on screen, so an exact search needs them.
 */
const amount = (pounds: string) => `\u2066${pounds} SYP\u2069`;

export const journeys: Journeys = {
  'a new price for deliveries is the same in both previews and for the customer, although a colleague was faster':
    async (phone) => {
      const { world } = phone.server;
      const place = { tenantId: 'tenant-damascus', scope: 'TENANT', scopeId: null } as const;
      await openPrices(phone);
      // 9500 in Arabic digits, which the field has to understand.
      await phone.field('Base fee (SYP)').fill('٩٥٠٠');
      await phone.field('Distance (meters)').fill('900');
      await phone.letPass(1);
      await phone.sees(amount('9,500'));
      await previewWayHome(phone, amount('9,500'));

      const [latest] = versionsOf(world, place);
      assert(latest);
      // Added behind the app's back, so the draft still rests on the older version. The first save
      // meets this one, and the second follows a refresh.
      world.deliveryPolicies.push({ ...latest, id: 'theirs', version: latest.version + 1 });
      await phone.press('Review changes');
      await phone.press('Save new version');
      await phone.press('Refresh');
      await phone.press('Review changes');
      await phone.press('Save new version');
      await phone.sees('A new version was saved for future quotes.');
      await phone.control(/^Version 9 · /).waitFor();

      const customer = await phone.another();
      await customer.startSignedIn('customer');
      fillBasket(customer);
      await openCheckout(customer);
      await customer.sees(amount('9,500'));
      await customer.press('Place cash-on-delivery order');
      await customer.page.waitForURL('**/order-tracking/*');
      // The order holds hundredths of a pound: 9,500 pounds are 950,000.
      assert.equal(world.orders.at(-1)?.deliveryFeeMinor, 9_500_00);
    },
};
