/*
 * Plays through whole stories on a simulated phone and checks what the app shows, what the phone
 * holds and what the server has stored. Each run gets a `phone`, acts as its owner by pressing,
 * typing and moving, and changes `phone.server.world` directly where a merchant, a driver or the
 * operator would act. Time passes in seconds through `letPass`, and push messages are delivered by
 * a step of their own, `receiveMessages`. The order of the steps is therefore part of each check.
 */
import assert from 'node:assert/strict';
import { placedNow } from '../journeys/arrange.ts';
import type { Portal } from '../journeys/phone.ts';
import { take } from '../sandbox/driver/rides.ts';
import { statusOf } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { publishRelease } from '../sandbox/server/releasePolicy.ts';
import type { Phone, Runs } from './phone.ts';

async function startSignedIn(phone: Phone, portal: Portal): Promise<void> {
  await phone.start();
  await phone.signIn(portal);
}

/** Language, links, notifications, positions and files: what the app exchanges with the phone. */
export const runs: Runs = {
  'the app starts in Arabic and can be used in English, whatever the language of the phone': async (phone) => {
    // Each pass ends in Arabic, so that the second starts as the first did even if the app
    // remembers the choice.
    for (const locale of ['en_GB', 'ar_SY']) {
      phone.device.locale = locale;
      await phone.start();
      phone.sees('اختر دورك');
      await phone.press('English');
      await phone.letPass(4);
      phone.sees('Choose Your Role');
      await phone.press('العربية');
      await phone.letPass(4);
    }
    await phone.signIn('customer');
  },

  'a session that has ended overnight keeps nobody from signing in again': async (phone) => {
    const { world } = phone.server;
    await phone.start();
    for (const portal of ['merchant', 'driver', 'customer'] as const) {
      await phone.signIn(portal);
      await phone.leave();
      await phone.letPass(9 * 60 * 60);
      // The sessions vanish while the app is in the background, so it can only find out after
      // `comeBack`. The next pass then signs in to another portal without signing out first.
      world.sessions = [];
      await phone.comeBack();
      await phone.letPass(5);
    }
  },

  'a link reaches the running app, and opens the closed one': async (phone) => {
    await startSignedIn(phone, 'customer');
    await phone.openLink('nolto-sy://order-tracking/ORD-26010369');
    phone.sees('تتبع الطلب');
    phone.close();
    await phone.start('nolto-sy://cart');
    phone.sees('سلة الطلبات');
  },

  'a link opens a place in the workspace of the user, also where others have the same': async (phone) => {
    await startSignedIn(phone, 'merchant');
    await phone.openLink('nolto-sy://reports');
    phone.sees('تقارير التاجر');
    await phone.openLink('nolto-sy://legal');
    // Nothing is checked after the link to `legal`. It moves the app away from the reports, so
    // that this link has to work from there.
    await phone.openLink('nolto-sy://store');
    phone.sees('إدارة المنتجات');
    phone.close();
    await phone.start('nolto-sy://reports');
    phone.sees('تقارير التاجر');
  },

  'notifications arrive at the open and at the closed app, and a tap opens their details': async (phone) => {
    const { world } = phone.server;
    const order = world.orders.findLast(({ customerId }) => customerId === 'customer-layla');
    assert(order);
    placedNow(phone, order);
    await startSignedIn(phone, 'customer');
    move(world, order, 'ACCEPTED', 'MERCHANT');
    await phone.receiveMessages();
    await phone.tapMessage('قبل المتجر طلبك');
    phone.sees('تفاصيل الإشعار');

    phone.close();
    // The order has to go through these statuses before a driver can be assigned. All of it
    // happens while the app is closed.
    for (const status of ['PREPARING', 'READY'] as const) move(world, order, status, 'MERCHANT');
    move(world, order, 'ASSIGNED', 'DRIVER');
    await phone.letPass(1);
    await phone.receiveMessages();
    // No `start` comes before this tap, so the tap itself has to open the app.
    await phone.tapMessage('سائق في طريقه لاستلام طلبك');
    phone.sees('تفاصيل الإشعار');
  },

  'at sign-up, Android asks for the position again after "back", and an address service without an answer holds up nobody':
    async (phone) => {
      await phone.start('nolto-sy:///(auth)/signup/customer');
      // Each row holds the owner's reply, the text expected and the button to press next. The
      // order matters, because `Permissions` remembers. "Back" counts as no refusal, and
      // "approximate" allows the coarse position but counts one refusal of the fine one. That is
      // below the limit of two, so "allow" can still grant it in the third round.
      for (const [reply, answer, button] of [
        ['back', /^لم يتم منح إذن الموقع/, 'فتح الإعدادات'],
        ['approximate', /^سمحت بالموقع التقريبي فقط/, 'فتح الإعدادات'],
        ['allow', /^لا نعرف اسم الشارع هنا/, 'نعم، إلى هنا'],
      ] as const) {
        phone.device.reply = reply;
        await phone.press('استخدام موقعي الحالي');
        await phone.letPass(8);
        phone.sees(answer);
        await phone.press(button);
      }
    },

  'an order rings once, whether its push message is late, is lost or early while the app starts, or came while it was closed':
    async (phone) => {
      const { world } = phone.server;
      const known = world.orders.findLast(({ storeId }) => storeId === 'store-yasmin');
      assert(known);
      const arrive = (id: string) => world.orders.push(placedNow(phone, { ...known, id }));
      // Counts all notices now on the phone, not the new ones, so the expected number grows from
      // step to step until the notices are cleared.
      const rings = (count: number) => assert.equal(phone.device.notices.size, count);
      phone.device.permissions.allowed.add('POST_NOTIFICATIONS');
      await phone.start();
      arrive('ORD-before-sign-in');
      await phone.letPass(10);
      await phone.signIn('merchant');
      rings(0);
      arrive('ORD-late');
      // No message has been delivered yet, so this ring has to come from the app itself. The late
      // message must then leave the count at 1.
      await phone.letPass(32);
      rings(1);
      await phone.receiveMessages();
      rings(1);

      // The message comes before the server has confirmed the session.
      phone.close();
      planFault(world, { path: '/api', kind: 'drop', next: 4 });
      await phone.start();
      arrive('ORD-early');
      await phone.receiveMessages();
      await phone.letPass(20);
      rings(2);

      phone.close();
      arrive('ORD-lost');
      await phone.start();
      await phone.letPass(5);
      // `receiveMessages` is left out on purpose: the third ring has to come without the push
      // message.
      rings(3);

      phone.device.notices.clear();
      phone.close();
      await phone.receiveMessages();
      await phone.letPass(60);
      arrive('ORD-closed');
      await phone.receiveMessages();
      // Counting began anew after `clear`. The message still outstanding for `ORD-lost` makes one
      // and `ORD-closed` the second. Opening the app afterwards must add none.
      rings(2);
      await phone.letPass(60);
      await phone.start();
      await phone.letPass(60);
      rings(2);

      // Android drops the notification after the fiftieth.
      for (let count = 2; count < 50; count += 1) phone.device.show({ title: 'Older', body: '', data: {} });
      // The loop starts at 2 for the notices already there, so 48 older ones bring the phone to
      // fifty.
      phone.close();
      await phone.start();
      await phone.letPass(5);
      arrive('ORD-late-again');
      await phone.letPass(32);
      rings(8);
      // `every` is also true for an empty list, so this fails both when no notice is left and when
      // only the older ones are.
      assert(![...phone.device.notices.values()].every(({ request }) => request.content.title === 'Older'));
    },

  'a driver is online, and the server gets new positions from his pocket and after Android has closed the app, except while it has to be updated':
    async (phone) => {
      const { world } = phone.server;
      await startSignedIn(phone, 'driver');
      // Allows the position while the app is in use, but not `ACCESS_BACKGROUND_LOCATION`.
      phone.device.reply = 'while in use';
      await phone.press('بدء استقبال المهام');
      await phone.press('متابعة');
      phone.sees('استقبال الطلبات في الخلفية');
      await phone.press('فتح الإعدادات');
      phone.sees('أنت متصل الآن');
      const driver = world.drivers.find(({ id }) => id === 'driver-yousef');
      await phone.leave();
      await phone.moveTo(33.51, 36.29);
      assert.deepEqual(driver?.position, { lat: 33.51, lng: 36.29 });
      // Leaving the app kept it running. Before it is closed, the owner allows the position "all
      // the time", as he would in the settings.
      phone.device.permissions.allowed.add('ACCESS_BACKGROUND_LOCATION');
      phone.close();
      await phone.moveTo(33.52, 36.29);
      assert.deepEqual(driver?.position, { lat: 33.52, lng: 36.29 });

      publishRelease(world, { latest: 99, minimum: 99 });
      // The app has to run once to learn that it must be updated. Only then does closing it show
      // that the move to 33.53 is not sent, and the server keeps 33.52.
      await phone.start();
      await phone.letPass(60);
      phone.close();
      await phone.moveTo(33.53, 36.29);
      assert.equal(driver?.position?.lat, 33.52);

      world.releasePolicy = null;
      // Here too a start is needed, so that the app learns that the update is no longer required.
      await phone.start();
      phone.close();
      await phone.moveTo(33.54, 36.29);
      assert.equal(driver?.position?.lat, 33.54);
    },

  'a driver who has to update during a delivery stays on the map, and goes on with it afterwards': async (phone) => {
    const { world } = phone.server;
    const order = world.orders.find((one) => statusOf(one) === 'READY');
    const driver = world.drivers.find(({ id }) => id === 'driver-yousef');
    assert(order && driver);
    // The driver takes the order before he signs in, so the app finds the delivery already under
    // way.
    take(world, [order], driver);
    await startSignedIn(phone, 'driver');
    await phone.press('بدء استقبال المهام');
    await phone.press('متابعة');
    await phone.openLink(`nolto-sy://missions/${order.id}`);
    await phone.letPass(5);
    await phone.press('بدء مشاركة الموقع');
    await phone.press('متابعة');

    publishRelease(world, { latest: 99, minimum: 99 });
    phone.close();
    await phone.start();
    phone.close();
    // Removes the position sent earlier, so that only one sent after the forced update can satisfy
    // the check below. Unlike a driver who is merely online, one with a delivery goes on sending.
    delete order.driverFix;
    await phone.moveTo(33.52, 36.29);
    assert(order.driverFix);

    world.releasePolicy = null;
    await phone.start(`nolto-sy://missions/${order.id}`);
    await phone.letPass(5);
    // The button to stop sharing is there although nobody has pressed start again, so sharing has
    // outlived the update.
    phone.sees('إيقاف المشاركة');
    await phone.press('تأكيد الاستلام');
    assert.equal(statusOf(order), 'PICKED_UP');
  },

  'a photo that proves a delivery is there after the app was closed, also behind the camera or a question': async (
    phone,
  ) => {
    const { world } = phone.server;
    const order = world.orders.find(({ id }) => id === 'ORD-26010381');
    assert(order);
    order.driverAcceptedAt = world.clock.text();
    for (const status of ['PICKED_UP', 'ON_THE_WAY'] as const) move(world, order, status, 'DRIVER');
    await startSignedIn(phone, 'driver');
    await phone.openLink(`nolto-sy://delivery-proof?orderId=${order.id}`);
    phone.device.reply = 'close';
    await phone.press('التقاط صورة');
    await phone.press('متابعة');
    await phone.loseScreen();
    await phone.openLink(`nolto-sy://delivery-proof?orderId=${order.id}`);
    phone.device.reply = 'back';
    await phone.press('التقاط صورة');
    await phone.press('متابعة');
    await phone.press('فتح الإعدادات');
    // Granted as if in the settings, so that the next press leads to the camera without a
    // question.
    phone.device.permissions.allowed.add('CAMERA');

    phone.device.endsAppBehindCamera = true;
    await phone.press('التقاط صورة');
    await phone.loseScreen();
    await phone.openLink(`nolto-sy://delivery-proof?orderId=${order.id}`);
    await phone.press('إلغاء');
    await phone.press('التقاط صورة');
    // Two starts, because a photo that is handed over once and then forgotten would pass the first
    // and fail the second.
    for (let starts = 0; starts < 2; starts += 1) {
      phone.close();
      await phone.start(`nolto-sy://delivery-proof?orderId=${order.id}`);
      phone.sees('الإثبات جاهز للمراجعة والإرسال.');
    }
    await phone.press('إرسال الإثبات');
    await phone.press('إرسال الإثبات');
    assert.equal(statusOf(order), 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION');
  },

  'a file arrives under its Arabic name': async (phone) => {
    await startSignedIn(phone, 'driver');
    await phone.openLink('nolto-sy:///(driver)/driver-support');
    // The file has to be chosen before the press that asks for it.
    phone.selectFile('هوية أحمد.pdf');
    await phone.press('إرفاق ملف');
    phone.sees(/هوية أحمد\.pdf/);
    await phone.type('أضف ردًا على التذكرة الحالية', 'هذه هويتي');
    await phone.press('إرسال رد');
    const ticket = phone.server.world.support.tickets.find(({ id }) => id === 'ticket-2002');
    // A missing ticket, note or attachment gives undefined here and fails the comparison.
    assert.equal(ticket?.notes.at(-1)?.attachments[0]?.name, 'هوية أحمد.pdf');
  },
};
