/** @jest-environment node */
import { customerCheckoutDeliveryAddressPayload } from '../../src/checkout/addresses.ts';
import { distanceKm } from '../accounts/places.ts';
import { HOUR, MINUTE } from '../server/clock.ts';
import { type Json, person } from '../server/inTests.ts';
import { createSandbox, type Sandbox } from '../server/sandbox.ts';

/**
 * The function that `person` resolves to: it sends a request as that account, given the method and
 * path in one string and an optional body.
 */
type Person = Awaited<ReturnType<typeof person>>;

/** Orders one product of each of these stores, in one basket. */
async function order(customer: Person, ...stores: string[]): Promise<Json> {
  // One store after the other, not in parallel: adding a product changes the cart, and the next
  // request must carry the new `updatedAt`.
  for (const store of stores) {
    const { body: menu } = await customer(`GET /api/customer/merchants/${store}/products`);
    const { body: cart } = await customer('GET /api/customer/cart');
    // The request below names a product and a quantity but no choices, so products with variants
    // or option groups are passed over. A product without `isAvailable` counts as available.
    const product = menu.find(
      (one: Json) => one.isAvailable !== false && !one.variants?.length && !one.optionGroups?.length,
    );
    await customer('POST /api/customer/cart/items', {
      productId: product.id,
      quantity: 1,
      expectedCartUpdatedAt: cart.updatedAt,
    });
  }
  // The three calls build on each other: the saved address is needed for the quote, and the token
  // of the quote for the confirmation.
  const { body: place } = await customer('GET /api/customer/location');
  const { body: quote } = await customer('POST /api/customer/checkout/quote', { addressId: place.savedAddressId });
  const { body } = await customer('POST /api/customer/checkout/confirm', {
    methodId: 'COD',
    idempotencyKey: crypto.randomUUID(),
    deliveryQuoteToken: quote.deliveryQuoteToken,
    deliveryAddress: customerCheckoutDeliveryAddressPayload(place),
  });
  return body;
}

/**
 * Returns a function instead of a record, so that a test can read the same order again after
 * moving the clock.
 */
function tracking(customer: Person, id: string) {
  return async () => (await customer(`GET /api/customer/orders/${id}/tracking`)).body;
}

// Only the customer signs in here. The sandbox plays the store and the driver, and moving the
// clock is enough to bring the order forward.
test('an order reaches the door by itself, and the customer sees the driver come', async () => {
  const sandbox = createSandbox();
  const { clock } = sandbox.world;
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  const { orderId } = await order(customer, 'store-hara');
  const read = tracking(customer, orderId);
  expect(await read()).toMatchObject({ status: 'PENDING_STORE_CONFIRMATION', driver: null });

  const distances: number[] = [];
  // Stops after 120 minutes, so an order that does not get under way fails the test instead of
  // hanging it.
  for (let minute = 0; minute < 120 && (await read()).status !== 'ON_THE_WAY'; minute += 1) clock.moveBy(MINUTE);
  // Takes one sample per minute until the status changes. The distances are measured to the
  // dropoff, not to the pickup.
  while ((await read()).status === 'ON_THE_WAY') {
    const { body: live } = await customer(`GET /api/customer/orders/${orderId}/live-location`);
    expect(live).toMatchObject({ orderId, trackingState: 'ACTIVE', driver: { id: (await read()).driver.id } });
    const { latitude: lat, longitude: lng } = live.location;
    distances.push(distanceKm({ lat, lng }, (await read()).route.dropoff));
    clock.moveBy(MINUTE);
  }
  expect(distances.length).toBeGreaterThan(3);
  // Compares the samples with a copy sorted from far to near, so the driver may stand still but
  // not move away: 3, 2, 2, 1 passes and 3, 1, 2 does not.
  expect(distances).toEqual(distances.toSorted((one, other) => other - one));

  const { status, timeline } = await read();
  expect(status).toBe('DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION');
  const times = timeline.map(({ createdAt }: Json) => createdAt);
  // Proves two things at once: the steps are in order of time, and no two share a moment. A
  // repeated time would make the right side shorter.
  expect(times).toEqual([...new Set(times)].sort());
  // The customer is signed in, so the sandbox does not confirm in her place.
  clock.moveBy(HOUR);
  expect(await read()).toMatchObject({ status });
  // A delivered order shows neither driver nor position, even though the customer has yet to
  // confirm it.
  expect(await customer(`GET /api/customer/orders/${orderId}/live-location`)).toMatchObject({
    body: { trackingState: 'ENDED', driver: null, location: null },
  });
});

test('a driver who is signed in has the first offer, and shares his own position', async () => {
  const sandbox = createSandbox();
  const { clock } = sandbox.world;
  const [customer, driver] = [await person(sandbox, 'customer', 'CUSTOMER'), await person(sandbox, 'driver', 'DRIVER')];
  // He must be online before the order is placed, or he could not be the first to be offered it.
  await driver('POST /api/driver/presence/online', { lat: 33.51, lng: 36.27 });
  const { orderId } = await order(customer, 'store-hara');
  const offered = async () =>
    (await driver('GET /api/driver/orders')).body.availableOffers.find((one: Json) => one.id === orderId)?.offer;
  // Waits up to an hour for the order to be ready for a driver. `offered` gives undefined until an
  // offer contains this order.
  for (let minute = 0; minute < 60 && !(await offered()); minute += 1) clock.moveBy(MINUTE);
  const offer = await offered();
  // The offer goes back with all its fields, and `acceptedOrderIds` says which of its orders the
  // driver takes; here it is all of them.
  await driver(`POST /api/driver/missions/${offer.missionId}/accept`, { ...offer, acceptedOrderIds: offer.orderIds });

  const live = async () => (await customer(`GET /api/customer/orders/${orderId}/live-location`)).body;
  // He has accepted and is named, but since he is signed in the sandbox does not invent a position
  // for him.
  expect(await live()).toMatchObject({ trackingState: 'WAITING_FOR_LOCATION', driver: { id: 'driver-yousef' } });
  const share = () =>
    driver(`POST /api/driver/orders/${orderId}/location`, {
      latitude: 33.5,
      longitude: 36.25,
      recordedAt: clock.text(),
    });
  const { location } = (await share()).body;
  expect(await live()).toMatchObject({ trackingState: 'ACTIVE', location });
  // The clock has not moved since the first position, and a second one at the same moment is
  // turned away.
  expect(await share()).toMatchObject({ status: 429 });
  // Two minutes are beyond the one minute after which a position counts as stale.
  clock.moveBy(2 * MINUTE);
  expect(await live()).toMatchObject({ trackingState: 'STALE', isStale: true });
});

// The first two columns fill the title, and the third is sent as the position. Berlin is accepted
// and the much nearer Homs is not, so distance alone does not decide the coverage.
test.each([
  ['Berlin', 'AVAILABLE', { lat: 52.52, lng: 13.405 }],
  ['Homs', 'OUTSIDE_COVERAGE', { lat: 34.73, lng: 36.71 }],
])('whoever tries the driver in %s is %s', async (_, availabilityState, at) => {
  const driver = await person(createSandbox(), 'driver', 'DRIVER');
  expect(await driver('POST /api/driver/presence/online', at)).toMatchObject({ body: { availabilityState } });
});

test('a store that lets its time run out has lost the order, and everybody is told', async () => {
  // The merchant is signed in but does nothing, so the time of the store really runs out.
  const sandbox = createSandbox();
  const [merchant, customer] = [
    await person(sandbox, 'merchant', 'MERCHANT'),
    await person(sandbox, 'customer', 'CUSTOMER'),
  ];
  const { orderId } = await order(customer, 'store-yasmin');
  // The limit is 15 minutes: after 14 the store can still decide, and one minute later the order
  // is lost with 0 seconds remaining.
  sandbox.world.clock.moveBy(14 * MINUTE);
  expect(await tracking(customer, orderId)()).toMatchObject({ storeDecisionState: 'PENDING' });
  sandbox.world.clock.moveBy(MINUTE);
  expect(await tracking(customer, orderId)()).toMatchObject({
    status: 'MISSED',
    storeDecisionState: 'TIMEOUT',
    storeDecisionRemainingSeconds: 0,
  });
  // Accepting too late does not bring the order back.
  expect(await merchant(`POST /api/orders/${orderId}/transition`, { status: 'ACCEPTED' })).toMatchObject({
    status: 409,
  });
  // The names of the two variables double as the part of the path that differs, `customer` or
  // `merchant`.
  for (const [reader, ask] of Object.entries({ customer, merchant })) {
    const { body } = await ask(`GET /api/${reader}/notifications`);
    expect(body[0]).toMatchObject({ type: 'ORDER_MISSED', data: { orderId } });
  }
  // The operator signs in after the order was lost and still finds the message, so it does not
  // depend on who was there at the time.
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const [told] = (await operator('GET /api/tenant/notifications')).body;
  expect(told.body).toMatch(/مطعم ياسمين الشام$/);
});

test('a new order reaches the phone of its store once, in the language of that phone', async () => {
  const sandbox = createSandbox();
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  // Each merchant registers a device whose token is his own name, which makes the pushes easy to
  // ask for below.
  for (const [name, locale] of Object.entries({ merchant: 'ar', merchant2: 'en' })) {
    const merchant = await person(sandbox, name, 'MERCHANT');
    await merchant('POST /api/notifications/device-tokens', { token: name, locale });
  }
  // Reading takes the messages away, as the last expectation shows: the Arabic phone was read once
  // and is then empty. Another read in between would change what the test sees.
  const news = async (token: string) => (await customer(`GET /__sandbox/pushes/${token}`)).body;
  expect(await news('merchant')).toEqual([]);
  await order(customer, 'store-yasmin');
  expect(await news('merchant')).toMatchObject([{ title: 'طلب جديد' }]);
  // An order for the other store must reach its own phone in English and leave the first phone
  // alone.
  await order(customer, 'store-qasioun');
  expect(await news('merchant2')).toMatchObject([{ title: 'New order' }]);
  expect(await news('merchant')).toEqual([]);
});

describe('a basket of two stores, of which one does not take its part', () => {
  // Places one order in two stores and lets the first store reject its part. The tests then begin
  // with a group that has lost one order, and with the means to read it and decide on it.
  async function start(sandbox: Sandbox) {
    const merchant = await person(sandbox, 'merchant', 'MERCHANT');
    const customer = await person(sandbox, 'customer', 'CUSTOMER');
    const { orderGroup } = await order(customer, 'store-yasmin', 'store-hara');
    const desk = (await merchant('GET /api/orders?merchantId=store-yasmin')).body;
    // The desk of the store may list orders from elsewhere, so the lost one is found through the
    // ids of the group. It is read before the rejection and keeps the total it had then.
    const lost = desk.find((one: Json) => orderGroup.orderIds.includes(one.id));
    const [other] = orderGroup.orderIds.filter((id: string) => id !== lost.id);
    const path = `/api/customer/order-groups/${orderGroup.id}`;
    const read = async () => (await customer(`GET ${path}`)).body.orderGroup;
    const decide = (decision: string, expectedRevision: number) =>
      customer(`POST ${path}/decision`, { decision, expectedRevision, idempotencyKey: crypto.randomUUID() });

    // Read before the rejection, to show that it is the rejection that makes the group wait.
    expect(await read()).toMatchObject({ status: 'ACTIVE', decision: null });
    await merchant(`POST /api/orders/${lost.id}/transition`, { status: 'REJECTED' });
    return { read, decide, other: tracking(customer, other), lost };
  }

  test('waits for the customer, and the rest goes on without it', async () => {
    const sandbox = createSandbox();
    const { read, decide, other, lost } = await start(sandbox);
    const group = await read();
    expect(group).toMatchObject({ status: 'WAITING_CUSTOMER_DECISION' });
    expect(group.decision.uncoveredMerchants).toMatchObject([{ merchantId: 'store-yasmin', orderId: lost.id }]);
    // Leaving out the lost order must lower the total by exactly what that order cost: a group of
    // 50_000 with a lost order of 20_000 has to come to 30_000.
    expect(group.currentTotalMinor - group.decision.continueWithoutUncovered.revisedTotalMinor).toBe(lost.totalCents);
    // The outdated revision changes nothing, so the same decision with the right revision still
    // succeeds on the next line and raises it by one.
    expect(await decide('CONTINUE_WITHOUT_UNCOVERED', group.revision - 1)).toMatchObject({ status: 409 });
    expect(await decide('CONTINUE_WITHOUT_UNCOVERED', group.revision)).toMatchObject({ status: 200 });
    expect(await read()).toMatchObject({ status: 'ACTIVE', revision: group.revision + 1 });
    // Two hours are enough for the remaining order to be delivered, which shows that the group no
    // longer holds it back.
    sandbox.world.clock.moveBy(2 * HOUR);
    expect(await other()).toMatchObject({ status: 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION' });
  });

  test('is cancelled as a whole', async () => {
    const { read, decide, other } = await start(createSandbox());
    // The revision is read after the rejection, because a number from before it could be out of
    // date.
    await decide('CANCEL_ENTIRE_GROUP', (await read()).revision);
    expect(await read()).toMatchObject({ status: 'CANCELLED' });
    expect(await other()).toMatchObject({ status: 'CANCELLED' });
  });
});

describe('offers to drivers', () => {
  // Two drivers go online at the same place. No customer orders anything, so the offers come from
  // orders that the sandbox already has when it starts.
  async function start() {
    const sandbox = createSandbox();
    const [one, other] = [await person(sandbox, 'driver', 'DRIVER'), await person(sandbox, 'driver2', 'DRIVER')];
    const feed = async (driver: Person) => (await driver('GET /api/driver/orders')).body;
    // Takes the whole offer unless a test names fewer orders.
    const accept = (driver: Person, { offer }: Json, acceptedOrderIds = offer.orderIds) =>
      driver(`POST /api/driver/missions/${offer.missionId}/accept`, { ...offer, acceptedOrderIds });
    for (const driver of [one, other]) await driver('POST /api/driver/presence/online', { lat: 33.51, lng: 36.27 });
    return { one, other, feed, accept, clock: sandbox.world.clock, orders: sandbox.world.orders };
  }

  test('half of a grouped offer is taken, and the other half is offered on', async () => {
    const { one, other, feed, accept } = await start();
    const group = (await feed(one)).availableOffers.find(({ offer }: Json) => offer.orderIds.length === 2);
    const [first, second] = group.offer.orderIds;
    const accepted = await accept(one, group, [first]);
    expect(accepted).toMatchObject({ status: 200 });
    // Sending the same acceptance again gives the same answer, so a driver's phone may repeat a
    // request whose reply was lost.
    expect(await accept(one, group, [first])).toEqual(accepted);
    // The other driver holds an offer for both orders, and one of them is gone. He has to fetch a
    // new offer, which contains the second order alone.
    expect(await accept(other, group)).toMatchObject({ status: 409 });

    const left = (await feed(other)).availableOffers.find(({ offer }: Json) => offer.orderIds.includes(second));
    expect(left.offer.orderIds).toEqual([second]);
    expect(await accept(other, left)).toMatchObject({ status: 200 });
  });

  test('a driver takes one mission at a time, while he is online and the offer lasts', async () => {
    const { one, other, feed, accept, clock } = await start();
    // Both offers are kept from a single reading, so the later refusals concern the state of the
    // driver or of the offer and not a wrong id.
    const [first, second] = (await feed(one)).availableOffers;
    await one('POST /api/driver/presence/offline');
    expect(await accept(one, first)).toMatchObject({ status: 409 });
    await one('POST /api/driver/presence/online', { lat: 33.51, lng: 36.27 });
    // Being refused while offline does not use up the offer: the same one is accepted once he is
    // back.
    expect(await accept(one, first)).toMatchObject({ status: 200 });
    expect(await accept(one, second)).toMatchObject({ status: 409, body: { code: 'DRIVER_ASSIGNMENT_CONFLICT' } });

    // Moves the clock exactly to the end of the offer. With 90 seconds left it moves by 90
    // seconds, and at that very moment the offer no longer holds.
    clock.moveBy(Date.parse(second.offer.expiresAt) - clock.now());
    expect(await accept(other, second)).toMatchObject({ status: 409 });
    // The orders are not lost with the old offer. They come back under a new one, which can be
    // accepted.
    const [renewed] = (await feed(other)).availableOffers;
    expect(await accept(other, renewed)).toMatchObject({ status: 200 });
  });

  test('a driver is offered no order of another operator, who would not pay for it', async () => {
    const { one, feed, orders } = await start();
    const offered = async () => (await feed(one)).availableOffers.flatMap(({ offer }: Json) => offer.orderIds);
    const [first, ...others] = await offered();
    // Changes the order in the world directly, so that nothing but its operator is different
    // between the two readings.
    Object.assign(orders.find(({ id }) => id === first) ?? {}, { tenantId: 'tenant-homs' });
    // Whatever is offered now must have been among the others before, so the first order may not
    // appear. The list may shrink, since orders offered together with the first can be affected
    // too.
    expect(others).toEqual(expect.arrayContaining(await offered()));
  });

  test('free drivers are told about a mission that is offered again', async () => {
    const { one, other, feed, accept } = await start();
    const group = (await feed(one)).availableOffers.find(({ offer }: Json) => offer.orderIds.length === 2);
    // Taking half of the offer puts the other half up again, and that is what the second driver is
    // told about.
    await accept(one, group, [group.offer.orderIds[0]]);
    const [message] = (await other('GET /api/driver/notifications')).body;
    expect(message).toMatchObject({ type: 'MISSION_OFFERED', recipientType: 'DRIVER', readAt: null });
    // The message leads to the order that was left over, under the mission id that the message
    // itself carries.
    expect(await other(`GET /api/driver/notifications/${message.id}/context`)).toMatchObject({
      body: { mission: { id: group.offer.orderIds[1], navigation: { missionId: message.data.missionId } } },
    });
  });

  test('accepting what the dispatcher has given does not change when it was given', async () => {
    const { one, feed } = await start();
    // Looks for a task that was given to the driver but not yet accepted. An accepted one would
    // answer `idempotent: true` at the first call.
    const { id, assignedAt } = (await feed(one)).assignedOrders.find(
      (task: Json) => task.status === 'ASSIGNED' && !task.driverAcceptedAt,
    );
    // The answer must repeat the `assignedAt` read before, while the driver is now confirmed. A
    // second call reports that there was nothing left to do.
    expect(await one(`POST /api/driver/orders/${id}/accept`)).toMatchObject({
      body: { idempotent: false, order: { assignedAt, driverConfirmed: true } },
    });
    expect(await one(`POST /api/driver/orders/${id}/accept`)).toMatchObject({ body: { idempotent: true } });
  });
});
