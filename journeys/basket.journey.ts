/*
 * Checks what a customer's cart holds after lost connections, hasty double presses, and an order
 * from another store. The steps go through the screen, while the outcome is mostly read from the
 * sandbox with `basketOf`, so a doubled product is found even if the screen looks right. Faults
 * are planned right before the press that should meet them, and emptying `world.faults` ends those
 * that are left.
 */
import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import { basketOf } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

/** Opens the store that sells pizza, and selects the size and the dough of one. */
async function choosePizza(phone: Phone) {
  // Finds everything by Arabic labels, so the customer must be signed in with `ar` and be on the
  // start screen. It ends with the product open and nothing added yet.
  await phone.control('عرض كل المتاجر').last().click();
  await phone.field('ابحث داخل هذه المجموعة').fill('بيتزا الحطب');
  await phone.press(/^بيتزا الحطب/);
  await phone.press('الصفحة التالية');
  // Shows that the next page of products has come before the tab is changed.
  await phone.sees('سلطة جرجير');
  await phone.openTab('بيتزا');
  await phone.press('بيتزا مارغريتا');
  await phone.press(/^كبير/);
  await phone.press(/^رقيقة/);
}

export const journeys: Journeys = {
  'a customer chooses a pizza, and the connection is lost on "Add product"': async (phone) => {
    await phone.startSignedIn('customer', 'ar');
    await choosePizza(phone);
    for (const extra of [/^جبنة إضافية/, /^زيتون/]) await phone.page.getByRole('checkbox', { name: extra }).click();
    await phone.press('زيادة الكمية');

    // The first attempt fails before it can reach the server, the second one after the server has
    // done its work. The customer's choices have to survive the first, as they are not made again.
    await phone.loseNetwork();
    await phone.press('إضافة المنتج');
    await phone.page.getByText(/^لم يتأكد التنفيذ/).waitFor();
    await phone.press('حسنًا');
    await phone.findNetwork();

    // The server adds the product, but its answer gets lost.
    planFault(phone.server.world, { path: '/api/customer/cart/items', kind: 'dropAnswer' });
    await phone.press('إضافة المنتج');
    await phone.sees('تمت الإضافة إلى السلة');
    const [line, ...others] = basketOf(phone);
    assert.deepEqual(others, []);
    // One press on the plus button makes two pieces. A second adding of the same pizza would show
    // as a quantity of 4 or as another line.
    assert.equal(line?.quantity, 2);
    assert.equal(line.variantId, 'large');
    assert.deepEqual(
      line.selections.map(({ id }) => id),
      ['dough-thin', 'toppings-cheese', 'toppings-olives'],
    );
  },

  'a customer presses "Add product" repeatedly without a network, and gets one pizza': async (phone) => {
    await phone.startSignedIn('customer', 'ar');
    await choosePizza(phone);
    // One press that must end in the "not confirmed" notice. Closing the notice makes the button
    // reachable for the next attempt.
    const addInVain = async () => {
      await phone.press('إضافة المنتج');
      await phone.page.getByText(/^لم يتأكد التنفيذ/).waitFor();
      await phone.press('حسنًا');
    };

    // The server adds the pizza, but its answer gets lost, and reading the cart fails as well.
    const { world } = phone.server;
    planFault(world, { path: '/api/customer/cart/items', kind: 'dropAnswer' });
    // Without this the app could read the cart and discover that the pizza is already in it.
    planFault(world, { path: '/api/customer/cart', method: 'GET', kind: 'drop', next: 99 });
    await addInVain();
    // The first press did reach the server, so the later ones are true repetitions.
    assert.equal(basketOf(phone).length, 1);
    await phone.loseNetwork();
    await addInVain();

    await phone.findNetwork();
    world.faults.length = 0;
    await phone.press('إضافة المنتج');
    await phone.sees('تمت الإضافة إلى السلة');
    // Compares the number of lines and their quantities in one go: `[2]` or `[1, 1]` would mean
    // that a repetition was added.
    assert.deepEqual(
      basketOf(phone).map(({ quantity }) => quantity),
      [1],
    );
  },

  'an impatient customer presses "Reorder" twice, and gets the products once': async (phone) => {
    await phone.startSignedIn('customer');
    await phone.control('Reorder').first().dblclick();
    await phone.page.waitForURL('**/cart');
    const { received, orders } = phone.server.world;
    const [reorder, ...others] = received.filter(({ path }) => path.endsWith('/reorder'));
    assert.deepEqual(others, []);
    // The request's path contains the order's id, which tells which order the pressed button
    // belonged to.
    const order = orders.find(({ id }) => reorder?.path.includes(id));
    const whatAndHowMany = ({ productId, quantity }: { productId: string; quantity: number }) => [productId, quantity];
    assert.deepEqual(basketOf(phone).map(whatAndHowMany), order?.lines.map(whatAndHowMany));
  },

  'a customer who orders again from far down her list finds the new order in sight': async (phone) => {
    const { world } = phone.server;
    const order = 'Place cash-on-delivery order';
    await phone.startSignedIn('customer');
    await phone.openTab('Orders');
    await phone.control('Reorder').first().hover();
    await phone.page.mouse.wheel(0, 5000);
    await phone.control('Reorder').last().click();
    await phone.press(/^Continue to delivery/);
    await phone.press('Continue to payment');
    await phone.press('Review cash-on-delivery order');

    // The refused attempt leaves the customer on the checkout, so that she can look at her orders
    // before she tries again.
    planFault(world, { path: '/api/customer/checkout/confirm', kind: 'refuse', status: 422, next: 2 });
    await phone.press(order);
    await phone.press('OK');
    await phone.openTab('Orders');
    // Only the rows around the visible part of the list are drawn, and those on top can be tracked.
    await phone.control('Reorder').first().waitFor();
    // No trackable row is drawn, so the list still stands far down where she left it. Only from
    // there does the last step prove that a new order brings the top of the list back into view.
    assert.equal(await phone.control('Track order').count(), 0);
    await phone.page.goBack();
    await phone.press(order);
    await phone.page.waitForURL('**/order-tracking/*');
    await phone.openTab('Orders');
    // New orders are appended, so the last one is hers. An id such as `ORD-123` is looked for as
    // `#123`.
    await phone.sees(new RegExp(`#${world.orders.at(-1)?.id.replace('ORD-', '')}`));
  },

  'a customer keeps the basket of another store': async (phone) => {
    await phone.startSignedIn('customer');
    await phone.control('Reorder').nth(1).click();
    await phone.page.waitForURL('**/cart');
    // `basketOf` returns the cart's own lines. Without a copy, the comparison at the end would
    // hold the list against itself and pass whatever happened.
    const basket = structuredClone(basketOf(phone));

    await phone.start();
    await phone.control('Reorder').first().click();
    await phone.sees('Replace your current cart?');
    const dialog = phone.page.getByRole('dialog');
    await dialog.getByText('Cancel').click();
    // The cart is compared only after the dialog has closed, when the answer "Cancel" has taken
    // effect.
    await dialog.waitFor({ state: 'hidden' });
    assert.deepEqual(basketOf(phone), basket);
  },
};
