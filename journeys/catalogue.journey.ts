/*
 * Lets a store edit its products on a tablet and checks what the server keeps and what a customer
 * then sees and pays. Screen texts are compared with `amount`, and stored prices with numbers in
 * hundredths of a pound. `productsNamed` reads the products straight from the server, which gives
 * the id to compare with a basket and reveals a product that was stored twice.
 */
import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import { basketOf, openCheckout } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const PRODUCTS = '/api/merchant/products';
/**
 * The characters U+2066 and U+2069 isolate the amount as left-to-right text, also inside Arabic.
 * They are part of the text on screen, so the expected text needs them too.
 */
const amount = (pounds: string) => `\u2066${pounds} SYP\u2069`;

async function openCatalogue(tablet: Phone): Promise<void> {
  await tablet.startSignedIn('merchant');
  await tablet.page.setViewportSize({ width: 1024, height: 768 });
  await tablet.press('Manage products');
  await tablet.control('Add product').waitFor();
}

/**
 * Searches all stores and returns every match, so that duplicates show up.
 */
const productsNamed = ({ server }: Phone, name: string) =>
  server.world.stores.flatMap(({ products }) => products.filter((product) => product.name.en === name));

export const journeys: Journeys = {
  'a store changes the price of one dish and marks another as sold out, and its customer sees and pays that': async (
    tablet,
  ) => {
    const customer = await tablet.another();
    await customer.startSignedIn('customer');
    await openCatalogue(tablet);

    await tablet.press('Edit product: Aleppo kebab');
    const price = tablet.field('Merchant base price');
    await price.fill('15,000');
    await tablet.press('Save product');
    await tablet.sees('Write the price without a comma for thousands, such as 15000 or 15.5');
    // The same price in Arabic digits is accepted, while the comma for thousands was refused.
    await price.fill('١٥٠٠٠');
    await tablet.press('Save product');
    await tablet.sees('Product updated');
    await tablet.sees(amount('15,000'));
    await tablet.page.getByRole('switch', { name: 'Deactivate product: Beef skewers' }).click();
    // The switch is named after what it does next, so the new name shows that the product is now
    // off.
    await tablet.page.getByRole('switch', { name: 'Activate product: Beef skewers' }).waitFor();

    await customer.start({ link: '/store/store-yasmin' });
    await customer.sees('Unavailable');
    // The store's offer takes 20 % off.
    await customer.sees(amount('15,000'));
    await customer.sees(amount('12,000'));
    await customer.press('Aleppo kebab');
    await customer.press(/^Mild/);
    await customer.page.getByRole('checkbox', { name: /^Hummus/ }).click();
    await customer.press('Add product');
    await customer.sees('Added to cart');
    assert.equal(basketOf(customer)[0]?.productId, productsNamed(tablet, 'Aleppo kebab')[0]?.id);
    await openCheckout(customer);
    await customer.press('Place cash-on-delivery order');
    await customer.page.waitForURL('**/order-tracking/*');
    const [line] = customer.server.world.orders.at(-1)?.lines ?? [];
    // The dish costs 12,000 after the offer and the choices made above add 7,000. That is 19,000
    // pounds, stored as 1900000.
    assert.equal(line?.unitMinor, 12_000_00 + 7_000_00);
  },
  'a new product is stored once, although its photo and the answer are lost and the app is closed': async (tablet) => {
    const { world } = tablet.server;
    await openCatalogue(tablet);
    await tablet.press('Add product');
    // One upload is refused. Retry has to make up for it, since two images are expected at the
    // end.
    planFault(world, { path: '/api/merchant/uploads/product-image', kind: 'refuse', status: 500 });
    await tablet.attachPictures('Add images', ['front.jpg', 'side.jpg']);
    await tablet.sees('Primary image');
    await tablet.press('Retry');
    await tablet.sees('Product image');

    await tablet.field('Product name').fill('Fattet hummus');
    await tablet.press(/^Category: /);
    await tablet.press('Starters');
    // A comma with one digit after it is read as a decimal point. The screen rounds 25.5 to 26,
    // but 2550 hundredths are stored.
    await tablet.field('Merchant base price').fill('25,5');
    await tablet.sees(amount('26'));
    // The app is opened again before anything is saved, so the amount seen afterwards comes from
    // the draft it kept.
    await tablet.start();
    await tablet.openTab('Catalog');
    await tablet.sees(amount('26'));

    // The server stores the product, but its answer gets lost.
    planFault(world, { path: PRODUCTS, method: 'POST', kind: 'dropAnswer' });
    await tablet.lookAway();
    await tablet.press('Save product');
    await tablet.sees('Product created');
    // Saving again as a separate product would leave a second one of this name in `others`.
    const [product, ...others] = productsNamed(tablet, 'Fattet hummus');
    assert.deepEqual(others, []);
    assert.equal(product?.priceMinor, 25_50);
    assert.equal(product.images.length, 2);
  },
};
