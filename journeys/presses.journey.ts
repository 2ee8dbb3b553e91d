/*
 * Plays users who press twice, tap on, or press just as the screen changes under the finger, and
 * checks that nothing they did not mean is pressed or decided. The pattern is to measure the place
 * of a button, stop the phone's clock, and press that place with the mouse, whatever lies there by
 * then. The clock is then moved by hand, either at once or in small steps with real pauses in
 * which the server can answer. Results are read from the screen or from the orders and requests in
 * the server's world. The last journey presses no such places, but measures the gaps between
 * buttons.
 */
import assert from 'node:assert/strict';
import { setTimeout } from 'node:timers/promises';
import type { Locator } from 'playwright-core';
import { quarters } from '../sandbox/accounts/places.ts';
import { offer } from '../sandbox/driver/missions.ts';
import { take } from '../sandbox/driver/rides.ts';
import { type Order, statusOf } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { fillBasket, newOrderOf } from './arrange.ts';
import type { Journeys, Phone, Portal } from './phone.ts';

/**
 * Pauses between two presses, in milliseconds of the phone's clock. The clock is stopped while
 * they are used, so 50 means exactly 50, even on a slow machine.
 */
const IMPATIENT_MS = [50, 150, 250, 350];

/**
 * The trial click presses nothing, but scrolls the control into view and waits until it could be
 * pressed, so the box is not measured during a movement. A box at x 20 with a width of 100 gives x
 * 70. The place is not updated if the control moves later, which is what the journeys need.
 */
async function middleOf(control: Locator): Promise<[x: number, y: number]> {
  await control.click({ trial: true });
  const box = await control.boundingBox();
  assert(box);
  return [box.x + box.width / 2, box.y + box.height / 2];
}

/** Moves the phone's clock in small steps until the condition holds. The server can answer between the steps. */
async function passUntil({ page }: Phone, isSo: () => Promise<boolean>): Promise<void> {
  // The condition is checked before the first step, so no time passes if it holds already. After
  // 1000 turns, which is 20 seconds on the phone, the assertion fails instead of looping for ever.
  for (let turn = 0; !(await isSo()); turn += 1) {
    assert(turn < 1000);
    await setTimeout(20);
    await page.clock.runFor(20);
  }
}

/**
 * Needs a stopped clock to be exact, and rounds up to whole steps of 20 ms: 500 ms take 25 steps,
 * but 50 ms would take three and last 60 ms.
 */
async function passFor(phone: Phone, ms: number): Promise<void> {
  const now = () => phone.page.evaluate(() => Date.now());
  const endsAt = (await now()) + ms;
  await passUntil(phone, async () => (await now()) >= endsAt);
}

/** Taps the same place several times, and lets the server answer meanwhile. */
async function tapOn(phone: Phone, control: Locator, { taps, pause }: { taps: number; pause: number }): Promise<void> {
  const { page } = phone;
  await control.waitFor();
  await phone.letPass(2);
  const place = await middleOf(control);
  // The clock still runs between reading the time and stopping it, and it cannot be stopped at a
  // time that has passed. The extra second leaves room for that.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
  for (let tap = 0; tap < taps; tap += 1) {
    // Presses the place and not the control. A locator would look for the button again and wait
    // for it, and so never hit what has taken its place.
    await page.mouse.click(...place);
    // Time passes after the last tap too, so the caller sees what that tap has done.
    await passFor(phone, pause);
  }
  await page.clock.resume();
}

/** Signs a driver in, who is then offered a single mission of so many stores. */
async function openOffer(phone: Phone, stores: number): Promise<Order[]> {
  const { world } = phone.server;
  // Without a position, the driver's app ends the shift.
  await phone.setPosition(quarters.mazraa);
  // Leaves one driver online. A journey that needs a rival can therefore take any driver who is
  // offline.
  for (const driver of world.drivers) driver.isOnline = driver.id === 'driver-yousef';
  const ready = world.orders.filter((order) => statusOf(order) === 'READY');
  const offered = ready.slice(0, stores);
  // Takes away the orders that the driver has already and all that are ready, so that the offer
  // stands alone. The chosen ones come back only after the sign-in. The list is replaced, so a
  // reference to the earlier array would be out of date.
  world.orders = world.orders.filter((order) => order.driverId !== 'driver-yousef' && !ready.includes(order));
  await phone.startSignedIn('driver');
  world.orders.push(...offered);
  offer(world, offered);
  await phone.letPass(15);
  return offered;
}

export const journeys: Journeys = {
  'a double press on "Log Out" neither signs out nor presses what lies below the dialog': async (phone) => {
    await phone.startSignedIn('customer');
    // With animations, a dialog takes longer to appear and disappear, which makes wrong presses more likely.
    await phone.page.emulateMedia({ reducedMotion: 'no-preference' });
    await phone.openTab('Profile');
    const { clock, mouse } = phone.page;
    const dialog = phone.page.getByRole('dialog');
    // A first round at normal speed finds the three places. The dialog has to be open to measure
    // its buttons, and the trial click then waits until it no longer covers "Log Out".
    const logOut = await middleOf(phone.control('Log Out'));
    await mouse.click(...logOut);
    const signOut = await middleOf(dialog.getByRole('button', { name: 'Sign out' }));
    const cancel = await middleOf(dialog.getByRole('button', { name: 'Cancel' }).last());
    await mouse.click(...cancel);
    await phone.control('Log Out').click({ trial: true });
    const below = phone.page.url();

    // The phone's clock is stopped, so that the time between two presses does not depend on how busy the machine is.
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    for (const pause of IMPATIENT_MS) {
      await mouse.click(...logOut);
      await clock.runFor(pause);
      // The dialog has only just been asked for. This press must not count as an answer, so the
      // dialog still has to be there a second later.
      await mouse.click(...signOut);
      await clock.runFor(1000);
      assert(await dialog.isVisible(), `the question was answered after ${pause} ms`);

      await mouse.click(...cancel);
      await clock.runFor(pause);
      // The same in the other direction: the dialog is closing, and a press that got through to
      // "Log Out" would open it again.
      await mouse.click(...logOut);
      await clock.runFor(1000);
      assert.equal(await dialog.count(), 0, `the screen below was pressed after ${pause} ms`);
      assert.equal(phone.page.url(), below);
    }
  },

  'a question stays open while somebody taps on for the button that asks it': async (phone) => {
    await phone.startSignedIn('customer');
    await phone.openTab('Profile');
    await tapOn(phone, phone.control('Log Out'), { taps: 4, pause: 500 });
    assert(await phone.page.getByRole('dialog').isVisible());
  },

  'a double press that opens a province does not open its city too': async (phone) => {
    await phone.startSignedIn('tenant');
    await phone.openTab('Zones');
    await phone.press('Syrian place directory');
    await phone.control(/^Damascus · Governorate/).waitFor();
    await phone.letPass(1);
    const { clock, mouse } = phone.page;
    const browse = await middleOf(phone.control('Browse places within').first());
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    // Waiting for the response starts together with the press, so that a fast answer is not
    // missed.
    await Promise.all([phone.page.waitForResponse(/parentId=gov-damascus/), mouse.click(...browse)]);
    await clock.runFor(100);
    await phone.control(/^Damascus · City/).waitFor();
    // The list of cities has replaced the provinces, so the same place may now belong to a city.
    // If the press counted, the city would be opened and its entry would leave the screen.
    await mouse.click(...browse);
    await clock.runFor(1000);
    assert(await phone.control(/^Damascus · City/).isVisible());
  },

  'a double press on "Next" turns one page, leads to the top of its list and unfolds nothing there': async (phone) => {
    await phone.startSignedIn('tenant');
    await phone.openTab('Finance');
    const { clock, mouse } = phone.page;
    const next = await middleOf(phone.control('Next'));
    await phone.letPass(1);
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    await mouse.click(...next);
    await clock.runFor(100);
    await mouse.click(...next);
    await passUntil(phone, () => phone.page.getByText(/^Page 2/).isVisible());
    await clock.runFor(1000);
    await phone.sees(/^Page 2/);
    assert.equal(await phone.page.getByRole('button', { expanded: true }).count(), 0);
    // The search field stands for the top of the list. It has to lie within the first 100 pixels
    // of the screen, so a page that stayed scrolled down fails here.
    const top = await phone.field('Search transactions').boundingBox();
    assert(top && top.y >= 0 && top.y < 100);
  },

  'a notice disappears just before a press on the dishes, and no order is accepted by mistake': async (phone) => {
    await phone.startSignedIn('merchant');
    await phone.openTab(/^Orders/);
    const { page } = phone;
    const notice = page.getByRole('alert').filter({ hasText: 'Unable to load merchant orders.', visible: true });
    const accept = phone.control(/^Accept/).first();
    await accept.waitFor();
    await phone.letPass(1);
    // The notice moves the dishes to this place.
    const place = await middleOf(accept);
    await phone.loseNetwork();
    await notice.waitFor();
    await phone.letPass(1);

    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
    await phone.findNetwork();
    await passUntil(phone, () => notice.isHidden());
    const isDecided = () =>
      phone.server.world.received.some(({ method, path }) => method === 'POST' && path.startsWith('/api/orders'));
    await page.mouse.click(...place);
    await page.clock.runFor(1000);
    assert(!isDecided());
    // The same place works a second later. This shows that the first press was ignored for its
    // timing, and did not simply miss the button.
    await page.mouse.click(...place);
    await passUntil(phone, async () => isDecided());
  },

  'a new order appears just before a press on "Accept", and only the order that was read is accepted': async (
    phone,
  ) => {
    const { world } = phone.server;
    await phone.startSignedIn('merchant');
    await phone.openTab(/^Orders/);
    const accept = phone.control(/^Accept/);
    await accept.first().waitFor();
    await phone.letPass(1);
    const [place, name] = [await middleOf(accept.first()), await accept.first().getAttribute('aria-label')];
    // The label of the button contains the number without its prefix, as 26019999 for
    // ORD-26019999. This finds the order that the user has read.
    const known = world.orders.find(({ id }) => name?.includes(id.replace('ORD-', '')));
    assert(known);

    const { clock, mouse } = phone.page;
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    // The copy gets the server's present time on each step, so that it counts as an order that has
    // just come in.
    const steps = known.steps.map((step) => ({ ...step, at: world.clock.text() })) as typeof known.steps;
    world.orders.push({ ...structuredClone(known), id: 'ORD-26019999', steps });
    await passUntil(phone, () => phone.control('New: 1').isVisible());
    await mouse.click(...place);
    // Waits for the order that was read. If the press had reached the new one instead, this would
    // run into the limit of passUntil.
    await passUntil(phone, async () => statusOf(known) === 'ACCEPTED');
  },

  'a driver who taps on after "Accept Order" and "Confirm pickup" takes no further step': async (phone) => {
    const [order] = await openOffer(phone, 1);
    assert(order);
    // The mission is then short enough for its steps to lie where the finger is.
    order.lines.length = 1;
    await phone.start({ link: '/missions' });
    await phone.page.setViewportSize({ width: 412, height: 915 });
    await tapOn(phone, phone.control('Accept Order'), { taps: 4, pause: 500 });
    assert.equal(statusOf(order), 'ASSIGNED');
    await tapOn(phone, phone.control('Confirm pickup'), { taps: 4, pause: 700 });
    assert.equal(statusOf(order), 'PICKED_UP');
  },

  'an impatient driver who is back at the offers and taps "Accept Order" without a pause gets one': async (phone) => {
    const [order] = await openOffer(phone, 1);
    assert(order);
    // High enough to show the button without scrolling.
    await phone.page.setViewportSize({ width: 412, height: 1400 });
    const accept = await middleOf(phone.control('Accept Order'));
    const offers = await middleOf(phone.page.getByRole('tab', { name: 'Dashboard' }));
    await phone.openTab('Earnings');
    await phone.sees('Delivery earnings');
    const { clock, mouse } = phone.page;
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    await mouse.click(...offers);
    // Eight taps, 500 ms apart, last four seconds. Ignoring early taps must not go so far that
    // somebody who never pauses is never heard.
    for (let tap = 0; tap < 8; tap += 1) {
      await mouse.click(...accept);
      await clock.runFor(500);
    }
    await passUntil(phone, async () => statusOf(order) === 'ASSIGNED');
  },

  'a mission that has moved up behind a dialog is not accepted by a tap right after "OK"': async (phone) => {
    const { world } = phone.server;
    const offered = await openOffer(phone, 3);
    const [gone, next] = offered;
    const other = world.drivers.find(({ isOnline }) => !isOnline);
    assert(gone && next && other);
    // Offers each order by itself as well, so that one can be taken away while the next remains.
    for (const order of offered) offer(world, [order]);
    await phone.start({ link: '/missions' });
    // The locator is resolved anew at each use: it means the first offer now, and the one that has
    // moved up after that is gone.
    const accept = phone.control('Accept Order').first();
    await accept.click({ trial: true });
    // Another driver is faster while the button is still on view, so the next press asks for a
    // mission that is no longer free.
    take(world, [gone], other);
    await accept.click();
    await phone.control('OK').waitFor();
    await phone.page.getByText(gone.id).waitFor({ state: 'detached' });
    const { clock } = phone.page;
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    await passFor(phone, 1000);
    await phone.control('OK').click();
    await passFor(phone, 600);
    // Forced, because an ordinary click would first wait until the button can be pressed, and the
    // tap would no longer come right after "OK".
    await accept.click({ force: true });
    await passFor(phone, 1000);
    assert.equal(statusOf(next), 'READY');
    await accept.click();
    await passUntil(phone, async () => statusOf(next) === 'ASSIGNED');
  },

  'a second tap on "Accept Order" does not choose one of the stores in the sheet that has opened': async (phone) => {
    await openOffer(phone, 2);
    await phone.page.setViewportSize({ width: 360, height: 780 });
    await tapOn(phone, phone.control('Accept Order'), { taps: 2, pause: 500 });
    const all = phone.control('Full mission · all stores');
    assert(await all.isChecked());
    // Choosing a single store by hand shows that the selection can change, so the check above
    // means something.
    await phone
      .control(/ only$/)
      .first()
      .click();
    assert(!(await all.isChecked()));
  },

  'a customer taps "Review" again, a little later each time, and orders nothing unread': async (phone) => {
    await phone.startSignedIn('customer');
    fillBasket(phone);
    const wasOrdered = () => phone.server.world.received.some(({ path }) => path.endsWith('/checkout/confirm'));
    for (const pause of [450, 700, 950]) {
      await phone.start({ link: '/payment' });
      const { clock, mouse } = phone.page;
      const review = await middleOf(phone.control(/^Review/));
      await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
      await mouse.click(...review);
      await passUntil(phone, () => phone.control(/^Place cash/).isVisible());
      await clock.runFor(pause);
      await mouse.click(...review);
      await clock.runFor(500);
      assert(!wasOrdered(), `the order was placed after ${pause} ms`);

      // The next start and the final order need a clock that runs by itself.
      await clock.resume();
    }
    await phone.press(/^Place cash/);
    await phone.sees('Track Order');
  },

  'a thumb that misses a button on a small phone does not decide for good by the next one': async (phone) => {
    const { world } = phone.server;
    const fresh = newOrderOf(phone, 'customer-layla');
    const arrived = world.orders.find((one) => one.customerId === 'customer-layla' && statusOf(one) === 'ON_THE_WAY');
    const received = world.orders.find(
      (one) => one.storeId === 'store-yasmin' && statusOf(one) === 'PENDING_STORE_CONFIRMATION',
    );
    assert(arrived && received);
    move(world, arrived, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DRIVER');
    const screens: [Portal, link: string, button: string | RegExp, others: (string | RegExp)[]][] = [
      ['customer', `/order-tracking/${fresh.id}`, 'Cancel order', ['Modify delivery']],
      ['customer', `/order-tracking/${arrived.id}`, 'Confirm receipt', [/^Not received/]],
      ['customer', '/direct-requests/request-3', 'Approve quote', ['Reject quote']],
      ['merchant', '/(merchant)/orders', /^Reject/, [/^Accept/, /^Open details/]],
      ['merchant', `/(merchant)/orders/${received.id}`, 'Reject', ['Accept']],
      ['driver', '/missions', 'Accept Order', ['Decline', 'View Details']],
    ];
    const phones = { customer: phone, merchant: await phone.another(), driver: await phone.another() };
    await openOffer(phones.driver, 1);
    await phones.customer.startSignedIn('customer');
    await phones.merchant.startSignedIn('merchant');
    for (const [portal, link, button, others] of screens) {
      const user = phones[portal as keyof typeof phones];
      await user.start({ link });
      // Each start opens a new page in the default size, so the small screen has to be set again
      // every time.
      await user.page.setViewportSize({ width: 360, height: 780 });
      const boxOf = async (name: string | RegExp) => {
        const box = await user.control(name).first().boundingBox();
        assert(box);
        return box;
      };
      await user.control(button).first().click({ trial: true });
      const one = await boxOf(button);
      for (const name of others) {
        const other = await boxOf(name);
        // The free space between the boxes, negative where they overlap. A button from x 16 with a
        // width of 150 and another from x 190 are 24 apart, which is enough, while 23 is not. On
        // the same row, the vertical value is negative, so the larger of the two counts.
        const aside = Math.max(other.x - one.x - one.width, one.x - other.x - other.width);
        const below = Math.max(other.y - one.y - one.height, one.y - other.y - other.height);
        assert(Math.max(aside, below) > 23, `${name} is too close to ${button}`);
        if (name === 'Decline') assert(aside > 0, 'the answers to an offer are not side by side');
      }
    }
  },
};
