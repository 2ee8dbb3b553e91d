/*
 * Takes drivers through accepting, picking up and handing over orders, and checks the status and
 * the proof that the server stores. The orders are brought into position on the server first, and
 * the app then opens on the mission. The proof is made and sent with helpers from another module,
 * and must be complete before it is submitted. A handover ends in `HANDED_OVER`, which still waits
 * for the customer.
 */
import assert from 'node:assert/strict';
import { offer } from '../sandbox/driver/missions.ts';
import { take } from '../sandbox/driver/rides.ts';
import { type Order, statusOf } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { sign, submit, takePhoto } from './deliveryProof.ts';
import type { Journeys, Phone } from './phone.ts';

const HANDED_OVER = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';

function yousef({ server }: Phone) {
  const driver = server.world.drivers.find(({ id }) => id === 'driver-yousef');
  assert(driver);
  return driver;
}

/**
 * Lists what reached the server for one order, so repeated requests count separately.
 */
const posts = ({ server }: Phone, { id }: Order, end: string) =>
  server.world.received.filter(({ method, path }) => method === 'POST' && path === `/api/driver/orders/${id}/${end}`);

export const journeys: Journeys = {
  'a driver delivers a cash order, and the photo is kept while the connection is lost': async (phone) => {
    const { world } = phone.server;
    const order = world.orders.findLast(({ customerId }) => customerId === 'customer-adam');
    assert(order);
    // The order takes these steps one after the other before it gets its driver, so the app finds
    // a mission that is assigned but not yet accepted.
    move(world, order, 'READY', 'MERCHANT');
    move(world, order, 'ASSIGNED', 'OPERATOR');
    order.driverId = 'driver-yousef';
    const customer = await phone.another();
    await customer.startSignedIn('customer', 'en', 'customer2');

    await phone.startSignedIn('driver');
    await phone.start({ link: `/missions/${order.id}` });
    // A trial click waits until the button can be pressed but doesn't press it, so its place is
    // measured once it has settled.
    await phone.control('Accept mission').click({ trial: true });
    const accept = await phone.control('Accept mission').boundingBox();
    assert(accept);
    await phone.press('Accept mission');
    const pickup = phone.control('Confirm pickup');
    await pickup.waitFor();
    // An impatient user presses again in the same place, where the button for the next step has appeared.
    await phone.page.mouse.click(accept.x + accept.width / 2, accept.y + accept.height / 2);
    await pickup.click({ trial: true });
    // The stray press must not have confirmed the pickup. The trial click above first waits until
    // the button is usable.
    assert.equal(statusOf(order), 'ASSIGNED');
    // The second click of each pair must not set off the step that follows.
    await pickup.dblclick();
    await phone.control(/^Start delivery/).dblclick();
    await phone.press(/^Confirm delivery/);
    await takePhoto(phone);
    // Leaving the mission and coming back must not lose the photo.
    await phone.openTab('Dashboard');
    await phone.press('Continue Mission');
    await phone.press(/^Confirm delivery/);
    await phone.sees('Proof is ready to review and submit.');
    // The connection goes while the app is in the background, so the session can't be verified on
    // the return. The photo has to outlast that as well.
    await phone.lookAway(() => phone.loseNetwork());
    await phone.sees('Session verification unavailable');
    await phone.findNetwork();
    await phone.press('Verify again');
    planFault(world, { path: `/api/driver/orders/${order.id}/proof`, kind: 'drop' });
    await submit(phone);
    await phone.press('OK');
    // The proof never arrived, so the order must not count as handed over. The next attempt uses
    // the same photo.
    assert.equal(statusOf(order), 'ON_THE_WAY');

    planFault(world, { path: `/api/driver/orders/${order.id}/deliver`, kind: 'dropAnswer' });
    await submit(phone);
    await phone.openTab('Picked Up, 1');
    await phone.sees('Awaiting customer confirmation');
    assert.equal(statusOf(order), HANDED_OVER);
    // One request is enough although its answer was lost: the app must find out what happened
    // without delivering again.
    assert.equal(posts(phone, order, 'deliver').length, 1);
    await customer.start({ link: `/order-tracking/${order.id}` });
    await customer.control('Confirm receipt').waitFor();
  },

  'three stores, one customer: one cancels on the way, and each of the others has a proof of its own': async (
    phone,
  ) => {
    const { world } = phone.server;
    const stores = ['store-ghouta', 'store-shifa', 'store-hara'];
    const [first, lost, last] = world.orders.filter(
      (order) => stores.includes(order.storeId) && statusOf(order) === 'READY',
    );
    assert(first && lost && last);
    for (const order of [first, lost, last]) order.paymentMethod = 'COD';
    // The three orders are offered together and then taken by one driver, which makes them stops
    // of a single mission.
    offer(world, [first, lost, last]);
    take(world, [first, lost, last], yousef(phone));
    await phone.startSignedIn('driver');
    await phone.start({ link: `/missions/${first.id}` });
    // The next stop's step stands at the end of the page.
    await phone
      .control(/^Confirm pickup/)
      .last()
      .click();
    await phone.press('Confirm pickup');
    await phone.page.getByText(/1 \/ 3/).waitFor();
    // Cancelled after the first pickup and before its own, so the driver must be led on to the
    // remaining stop.
    move(world, lost, 'CANCELLED', 'MERCHANT');
    await phone.letPass(15);
    await phone.sees('Cancelled');

    await phone.press(/^Confirm pickup/);
    await phone.press('Confirm pickup');
    await phone
      .control(/^Start delivery/)
      .last()
      .click();
    await phone.control(/^Confirm delivery/).waitFor();
    await phone.press(/^Start delivery/);
    // Counted from zero, this is the second button: both remaining orders must be on their way
    // before a proof is made.
    await phone
      .control(/^Confirm delivery/)
      .nth(1)
      .waitFor();
    // The last button belongs to the order in `first`, which is where the signature is found at
    // the end.
    await phone
      .control(/^Confirm delivery/)
      .last()
      .click();
    await sign(phone);
    await submit(phone);

    await phone.press(/^Confirm delivery/);
    await phone.sees('Customer signature');
    // `count` doesn't wait, so the form must be on screen first. The proof of the other order must
    // not show up in this one.
    assert.equal(await phone.page.getByText('Proof is ready to review and submit.').count(), 0);
    await takePhoto(phone);
    await submit(phone);
    await phone.openTab('Picked Up, 1');
    await phone.sees('Awaiting customer confirmation');
    assert.deepEqual([first, lost, last].map(statusOf), [HANDED_OVER, 'CANCELLED', HANDED_OVER]);
    // One order has just a signature and the other just a photo, so neither proof has spilled
    // over.
    assert(first.signatureUrl && !first.photoUrl && last.photoUrl && !last.signatureUrl);
  },
};
