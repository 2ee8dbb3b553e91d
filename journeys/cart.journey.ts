/*
 * Plays customers changing their baskets on screen and checks the outcome both there and in the
 * server's own data. Each value of the exported object gets one phone, and a second device comes
 * from that phone through `another`, so both work on the same server. Steps wait for a text, a
 * control or an address before the server's data is read, because a press alone doesn't show that
 * its request has been handled. Faults are planned before the press whose request they should hit.
 */
import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import { basketOf, fillBasket, newOrderOf, openCheckout } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

/** Orders the products of an earlier order again, which opens the cart. */
async function orderAgain(phone: Phone) {
  await phone.control('Reorder').first().click();
  await phone.page.waitForURL('**/cart');
  // The address can change before the cart has its contents, so this also waits for the button
  // whose label carries an amount.
  await phone.control(/^Continue to delivery · .*SYP/).waitFor();
}

export const journeys: Journeys = {
  'a customer changes the same basket on two phones': async (phone) => {
    await phone.startSignedIn('customer');
    await orderAgain(phone);
    const tablet = await phone.another();
    await tablet.startSignedIn('customer');
    // The tablet loads the cart before the phone changes it, which leaves it with an outdated
    // quantity later on.
    await tablet.start({ link: '/cart' });
    const more = /^Increase quantity/;
    await tablet.control(more).first().waitFor();
    // This is a live object from the server's basket, so later checks read the current quantity
    // from it, while `before` keeps the number from the start.
    const [line] = basketOf(phone);
    assert(line);
    const before = line.quantity;

    await phone.control(more).first().click();
    await phone.control(more).first().click();
    await phone.control(/^Continue to delivery · .*SYP/).waitFor();
    assert.equal(line.quantity, before + 2);

    // With `before` = 1, the server now holds 3 while the tablet still assumes 1. Its change is
    // turned down, the server stays at 3, and after OK the tablet shows 3 and can go on to 4.
    await tablet.control(more).first().click();
    await tablet.sees(
      'The basket changed or the update could not be saved. Review the refreshed basket, then try again.',
    );
    assert.equal(line.quantity, before + 2);
    await tablet.press('OK');
    await tablet.sees(String(before + 2));
    await tablet.control(more).first().click();
    await tablet.sees(String(before + 3));

    const fewer = tablet.control(/^Decrease quantity/).first();
    // One press for each unit down to zero, which removes the line: with `before` = 1 that is four
    // presses.
    for (let left = before + 3; left > 0; left -= 1) await fewer.click();
    await tablet.press('Undo');
    await tablet.control('Undo').waitFor({ state: 'hidden' });
    // Looks the product up again rather than relying on `line` still being part of the basket.
    // Undo takes back the last press alone, so the quantity is 1 and not `before + 3`.
    const back = basketOf(phone).find(({ productId }) => productId === line.productId);
    assert.equal(back?.quantity, 1);
    assert.deepEqual(back.selections, line.selections);
  },

  'a customer goes from the store to the order, although the network fails and the price runs out': async (phone) => {
    const { world } = phone.server;
    await phone.startSignedIn('customer', 'ar');
    // Holds the order objects themselves, so that the filter further down finds new orders by
    // identity.
    const before = new Set(world.orders);
    await phone.control('عرض كل المتاجر').last().click();
    await phone.field('ابحث داخل هذه المجموعة').fill('بيتزا الحطب');
    await phone.press(/^بيتزا الحطب/);
    await phone.press('الصفحة التالية');
    await phone.press(/^سلطة جرجير/);
    await phone.press('إضافة المنتج');
    await phone.sees('تمت الإضافة إلى السلة');
    await phone.press('حسنًا');
    await phone.control('عرض السلة').last().click();
    await phone.page.waitForURL('**/cart');

    // The server changes the quantity, but its answer gets lost, and reading the cart fails as well.
    planFault(world, { path: '/api/customer/cart/items', kind: 'dropAnswer' });
    planFault(world, { path: '/api/customer/cart', method: 'GET', kind: 'drop', next: 2 });
    await phone.press(/^زيادة الكمية/);
    await phone.sees(/^لم يتأكد التنفيذ/);
    await phone.press('حسنًا');
    await phone.press(/^المتابعة إلى التوصيل/);
    await phone.press('المتابعة إلى الدفع');
    await phone.press('مراجعة طلب الدفع عند التسليم');

    await phone.press('تغيير: الدفع');
    await phone.press('مراجعة طلب الدفع عند التسليم');
    await phone.control('تأكيد الطلب').waitFor();
    // The time is given in seconds: eleven minutes pass on the review before the customer
    // confirms.
    await phone.letPass(11 * 60);
    await phone.press('تأكيد الطلب');
    await phone.page.waitForURL('**/order-tracking/*');
    const [order, ...others] = world.orders.filter((candidate) => !before.has(candidate));
    assert.deepEqual(others, []);
    // One unit was added and one increase was made, whose answer got lost. A repeated increase
    // would give 3, and a missing order would fail here too.
    assert.deepEqual(
      order?.lines.map(({ quantity }) => quantity),
      [2],
    );

    await phone.page.goBack();
    await phone.seesWorkspace('customer');
    assert.deepEqual(basketOf(phone), []);
  },

  'a long name of a store or dish hides neither the time nor what tells two dishes apart': async (phone) => {
    const long = 'The old house of grilled meat, pastries and fresh juices behind the great market of Damascus,';
    // The names are changed before signing in, so the app never loads the short ones. The words
    // that matter stand at the end, where a shortened text would lose them.
    for (const { name, products } of phone.server.world.stores) {
      name.en = `${long} second branch`;
      for (const dish of products) dish.name.en = `${long} for two`;
    }
    const isWhole = async (text: RegExp) => {
      const shown = phone.page.getByText(text).filter({ visible: true }).last();
      await shown.waitFor();
      // Text that is cut off is taller than its box. One pixel is allowed for rounding: 41 in a
      // box of 40 passes, 60 doesn't.
      assert(await shown.evaluate(({ scrollHeight, clientHeight }) => scrollHeight <= clientHeight + 1), `${text}`);
    };
    newOrderOf(phone, 'customer-layla');
    await phone.startSignedIn('customer');
    await isWhole(/second branch - Expected/);
    fillBasket(phone);
    await phone.start({ link: '/cart' });
    await isWhole(/for two$/);
    await openCheckout(phone);
    await isWhole(/for two$/);
  },
};
