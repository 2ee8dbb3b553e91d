import assert from 'node:assert/strict';
import { statusOf } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { newOrderOf, placedNow } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

function sent({ server }: Phone, end: string): number {
  return server.world.received.filter(({ method, path }) => method === 'POST' && path.endsWith(end)).length;
}

/** The different distances between the driver's pin and the delivery address in the next 200 frames, in tenths of a pixel. */
function watchRide({ page }: Phone, driver: string): Promise<number[]> {
  return page.evaluate(
    (names) =>
      new Promise<number[]>((done) => {
        const seen = new Set<number>();
        let pictures = 0;
        const look = () => {
          const [here, door] = names.map((name) =>
            document.querySelector(`[role=button][aria-label="${name}"]`)?.getBoundingClientRect(),
          );
          if (here && door) seen.add(Math.round(10 * Math.hypot(here.x - door.x, here.y - door.y)));
          pictures += 1;
          if (pictures < 200) requestAnimationFrame(look);
          else done([...seen]);
        };
        look();
      }),
    [driver, 'Delivery location'],
  );
}

export const journeys: Journeys = {
  'a customer follows a delivery, and rates the driver although the network fails': async (phone) => {
    const { world } = phone.server;
    const order = newOrderOf(phone, 'customer-adam');
    await phone.startSignedIn('customer', 'en', 'customer2');
    await phone.press(/^Track your order: Awaiting merchant review/);
    await phone.page
      .getByRole('timer')
      .getByText(/^1[45]:\d\d$/)
      .waitFor();
    await phone.letPass(2 * 60);
    await phone.sees('Accepted by the merchant');
    for (let minute = 0; minute < 90 && statusOf(order) !== 'ON_THE_WAY'; minute += 1) await phone.letPass(60);
    await phone.sees('On the way');
    await phone.sees('The driver location is available');
    // The ground below the pins.
    await phone.page.locator('.leaflet-tile-loaded').first().waitFor();

    const driver = world.drivers.find(({ id }) => id === order.driverId)?.name ?? '';
    const located = phone.page.waitForResponse('**/live-location');
    await phone.letPass(5);
    await located;
    await phone.page.waitForTimeout(1000);
    const [distances] = await Promise.all([watchRide(phone, driver), phone.letPass(20)]);
    assert(Number(distances.at(-1)) < Number(distances[0]), `The driver comes nearer: ${distances}`);
    assert(distances.length > 6, `The driver glides and does not jump: ${distances}`);

    for (let minute = 0; minute < 60 && statusOf(order) === 'ON_THE_WAY'; minute += 1) await phone.letPass(60);
    await phone.control('Delivery photo · View full screen').first().click();
    await phone.press('Close');
    await phone.control('Confirm receipt').dblclick();
    await phone.sees('Rate your experience');
    assert.equal(sent(phone, '/confirm-received'), 1);

    await phone.press('Rate the driver: 5 / 5');
    const comment = phone.field('Rate the driver: Add a comment');
    await comment.fill('Friendly');
    await phone.loseNetwork();
    await phone.letPass(20);
    await comment.press('End');
    await comment.pressSequentially(' and fast');
    await phone.findNetwork();
    await phone.letPass(10);
    await phone.press(/^Submit rating: Rate the driver/);
    await phone.sees('Your rating was submitted');
    assert.equal(world.reviews.find(({ orderId }) => orderId === order.id)?.comment, 'Friendly and fast');
  },

  'an order is cancelled once although the answer is lost, and the app still knows it after a restart': async (
    phone,
  ) => {
    const order = newOrderOf(phone, 'customer-adam');
    await phone.startSignedIn('customer', 'ar', 'customer2');
    await phone.press(/^تتبع طلبك|بانتظار مراجعة التاجر$/);
    const path = `/api/customer/orders/${order.id}`;
    await phone.control('إلغاء الطلب').waitFor();
    planFault(phone.server.world, { path: `${path}/cancel`, kind: 'dropAnswer' });
    planFault(phone.server.world, { path, method: 'GET', kind: 'drop', next: 2 });
    await phone.press('إلغاء الطلب');
    await phone.press('حسنًا');
    await phone.letPass(10);
    await phone.sees('ملغي');

    await phone.start({ link: `/order-tracking/${order.id}` });
    await phone.sees('ملغي');
    assert.equal(await phone.control('إلغاء الطلب').count(), 0);
    assert.equal(sent(phone, '/cancel'), 1);
  },

  'a customer has to confirm again when another store rejects its part of the order meanwhile': async (phone) => {
    const { world } = phone.server;
    const basket = world.orders.filter(({ groupId }) => groupId === 'group-layla');
    const [first, second] = basket.map((order) => placedNow(phone, order));
    assert(first && second);
    const third = { ...structuredClone(second), id: 'order-third' };
    world.orders.push(third);
    move(world, first, 'REJECTED', 'MERCHANT');

    await phone.startSignedIn('customer', 'ar');
    await phone.start({ link: `/order-tracking/${second.id}` });
    await phone.press('المتابعة دون المتاجر غير المغطاة');
    move(world, third, 'REJECTED', 'MERCHANT');
    const answer = phone.page.getByRole('dialog').getByRole('button', { name: 'تأكيد' });
    await answer.click({ delay: 500 });
    await phone.page.waitForTimeout(1500);
    assert.equal(sent(phone, '/decision'), 0);
    await answer.click();
    await phone.page.getByText('تغطية المتاجر تحتاج قرارك').waitFor({ state: 'hidden' });
    assert.equal(sent(phone, '/decision'), 1);
    assert.equal(statusOf(second), 'PENDING_STORE_CONFIRMATION');
  },
};
