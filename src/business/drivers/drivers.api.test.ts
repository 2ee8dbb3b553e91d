/*
 * Plays a driver's work against the sandbox server and checks how the calls cope with lost,
 * refused and incomplete answers. Most tests plan a fault in the shared world, send a command and
 * compare the result with what the server holds or lists. One session serves all tests, while
 * faults, spies and unanswered commands are cleared after each. The last two tables check the
 * requests that are sent and the reading of a presence.
 */
import { forgetUnansweredCommands } from '@/core/runCommand';
import type { MobileSession } from '@/core/session/record';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';
import type { MissionOffer } from './mission';
import { mapPresence } from './presence';

// The photo's uri points to no real file, so a small file made in memory is put into the form
// under the same name and type.
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: File) =>
    form.append(field, new File(['photo'], name, { type })),
}));

const { world } = connectSandbox();
const { drivers, orders } = api();

let driver: MobileSession;
beforeAll(async () => {
  driver = await signIn('driver', { locale: 'en' });
});
// What one test leaves behind would change the next: a command still held as unanswered, a fault
// not yet used up, or a replaced fetch. splice empties the list of faults in place, so the world
// keeps the same array.
afterEach(() => {
  forgetUnansweredCommands();
  world.faults.splice(0);
  jest.restoreAllMocks();
});

const damascus = { lat: 33.5138, lng: 36.2765, accuracy: 12 };
const photo = { kind: 'delivery-photo', uri: 'file:///photo.jpg' };

/**
 * To be called just before a command that has to succeed although its answer gets lost.
 */
const loseAnswer = () => planFault(world, { path: '/api/driver', method: 'POST', kind: 'dropAnswer' });

test('an order that the dispatcher gives is accepted once or handed back', async () => {
  const given = (await orders.list(driver)).find(({ status }) => status === 'ASSIGNED');
  const order = world.orders.find(({ id }) => id === given?.id);
  if (!order) throw new Error('The driver has been given no order.');
  loseAnswer();
  // Two accepts at the same moment, one of them with a lost answer, must both end well. `order` is
  // the sandbox's own object, so its acceptance time is read after the answers are in.
  const answers = await Promise.all([orders.driverAccept(driver, order.id), orders.driverAccept(driver, order.id)]);
  expect(answers).toMatchObject([{ driverAcceptedAt: order.driverAcceptedAt }, { id: order.id }]);
  expect(order.driverAcceptedAt).not.toBeNull();

  // Puts the order back to not yet accepted, directly in the world, so that the same order can now
  // be handed back.
  order.driverAcceptedAt = null;
  loseAnswer();
  await orders.driverReject(driver, order.id);
  expect((await orders.list(driver)).map(({ id }) => id)).not.toContain(order.id);
});

test('a day at work: online, an offer, the way to the customer, the money', async () => {
  expect(await drivers.goOnline(driver, damascus)).toMatchObject({ isOnline: true, dispatchEligible: true });

  const [offered] = (await drivers.missions(driver)).availableOffers;
  if (!offered?.offer) throw new Error('Nothing is offered to the driver.');
  const { offer, id } = offered;
  // A version that does not match is refused with 409 and must leave the offer open, because the
  // real one is accepted right after it.
  const outdated: MissionOffer = { ...offer, expectedOfferVersion: 'before' };
  await expect(drivers.acceptGroupMission(driver, outdated)).rejects.toMatchObject({ status: 409 });
  loseAnswer();
  expect(await drivers.acceptGroupMission(driver, offer)).toMatchObject({ id, driverId: driver.driverId });
  expect((await orders.list(driver)).map((order) => order.id)).toContain(id);

  expect(await orders.updateStatus(driver, id, 'PICKED_UP')).toMatchObject({ id, status: 'PICKED_UP' });
  expect(await orders.updateStatus(driver, id, 'ON_THE_WAY')).toMatchObject({ id, status: 'ON_THE_WAY' });
  // The proof is uploaded before the delivery is reported, and the delivered order then has to
  // show a photo address. The pattern /./ asks for a text that is not empty.
  expect(await drivers.uploadDeliveryProof(driver, id, photo)).toMatchObject({ url: expect.stringMatching(/./) });
  loseAnswer();
  const delivered = await orders.updateStatus(driver, id, 'DELIVERED');
  expect(delivered).toMatchObject({ id, deliveryPhotoUrl: expect.stringMatching(/./) });

  loseAnswer();
  expect(await drivers.goOffline(driver)).toMatchObject({ isOnline: false, availabilityState: 'OFFLINE' });

  // The driver has just gone offline, so without this step the end of the shift would have nothing
  // to change.
  await drivers.goOnline(driver, damascus);
  await drivers.endShift(driver);
  expect(world.drivers.find(({ id }) => id === driver.driverId)).toMatchObject({ isOnline: false });
});

// A refusal still counts as an answer when it says isOnline false or 0 with one of these statuses:
// the heartbeat resolves to an offline presence and does not reject.
test.each([
  [200, false],
  [200, 0],
  [409, false],
])('a heartbeat that is refused with %i and isOnline %j says that the driver is offline', async (status, isOnline) => {
  const body = { success: false, message: 'You are offline.', isOnline };
  planFault(world, { path: '/api/driver/presence/heartbeat', kind: 'refuse', status, body });
  expect(await drivers.heartbeat(driver)).toMatchObject({ isOnline: false, availabilityState: 'OFFLINE' });
});

// The counterpart: with 200 the body does not mention isOnline, and with 401 or 500 its isOnline
// false is not believed. The heartbeat rejects and keeps the body as details.
test.each([
  [200, { success: false, message: ['Too many requests.'] }],
  [401, { success: false, isOnline: false }],
  [500, { success: false, isOnline: false }],
])('a heartbeat that is refused with %i for another reason takes no driver offline', async (status, body) => {
  planFault(world, { path: '/api/driver/presence/heartbeat', kind: 'refuse', status, body });
  await expect(drivers.heartbeat(driver)).rejects.toMatchObject({ details: body });
});

/**
 * A complete answer to an accept. Each case below spoils one field of it: the order's id, the
 * idempotent flag, or success, where 1 does not pass for true.
 */
const accepted = { success: true, idempotent: false, order: { id: 'o1', status: 'ACCEPTED' } };

test.each([
  ['of another order', { ...accepted, order: { id: 'o2' } }],
  ['that does not say whether it was the first', { ...accepted, idempotent: undefined }],
  ['without success', { ...accepted, success: 1 }],
])('an accept with an answer %s is not taken for done', async (_, body) => {
  const accept = () => orders.driverAccept(driver, 'o1');
  // Despite its name, 'refuse' with status 200 simply answers with the given body.
  planFault(world, { path: '/api/driver/orders', kind: 'refuse', status: 200, body });
  await expect(accept()).rejects.toMatchObject({
    code: 'UNKNOWN',
    message: 'The accepted order response could not be verified.',
  });
  // Clears what is remembered of the unverified accept, so that the second one is judged by its
  // own, complete answer.
  forgetUnansweredCommands();
  planFault(world, { path: '/api/driver/orders', kind: 'refuse', status: 200, body: accepted });
  expect(await accept()).toMatchObject({ id: 'o1', status: 'ACCEPTED' });
});

/**
 * The slash in the mission id is there for the path test below, which expects it encoded as m%2F1.
 */
const offer = { missionId: 'm/1', orderIds: ['o1', 'o2'], expiresAt: '' } as const;

test.each([
  ['handing an order back', () => orders.driverReject(driver, 'o1')],
  [
    'accepting an offer',
    () => drivers.acceptGroupMission(driver, { ...offer, orderIds: ['o1'], expectedOfferVersion: 3 }),
  ],
])('%s has not failed because the look after it has', async (_, send) => {
  // The command itself gets a 200 with an empty body, and the read that follows fails. The command
  // was carried out, so the promise resolves, with undefined in place of an order.
  planFault(world, { path: '/api/driver', method: 'POST', kind: 'refuse', status: 200, body: {} });
  planFault(world, { path: '/api/driver', method: 'GET', kind: 'drop' });
  await expect(send()).resolves.toBeUndefined();
});

test('after a lost answer, a server that lists only missions still tells what became of it', async () => {
  // Only o2 is marked as accepted. driverConfirmed on the mission must not be enough, or the
  // accept of o3 would pass as well.
  const stops = [{ id: 'o1' }, { id: 'o2', accepted: true }, { id: 'o3' }];
  const mission = { id: 'o1', status: 'ASSIGNED', driverConfirmed: true, navigation: { missionId: 'm1', stops } };
  // The other list does not say when an order was accepted.
  const body = { assignedOrders: [{ id: 'o2', status: 'ASSIGNED' }], deliveryMissions: [mission] };
  // Three POSTs are lost and three reads get this body, one of each for the three commands below.
  planFault(world, { path: '/api/driver', method: 'POST', kind: 'drop', next: 3 });
  planFault(world, { path: '/api/driver', method: 'GET', kind: 'refuse', status: 200, body, next: 3 });
  const accept = (orderId: string) =>
    drivers.acceptGroupMission(driver, { ...offer, orderIds: [orderId], expectedOfferVersion: 3 });
  // The mission that contains o2 is returned, and it goes by the id o1. For o3 nothing proves the
  // accept, and o1 is still assigned after it was to be handed back, so both keep their network
  // error.
  await expect(accept('o2')).resolves.toMatchObject({ id: 'o1' });
  await expect(accept('o3')).rejects.toMatchObject({ code: 'NETWORK' });
  await expect(orders.driverReject(driver, 'o1')).rejects.toMatchObject({ code: 'NETWORK' });
});

test.each([
  ['still has the second order of a mission that is assigned there', 'ASSIGNED', 'rejected'],
  ['has handed it back once it is on offer again', 'READY', 'fulfilled'],
])('after a lost answer, a driver %s', async (_, status, outcome) => {
  // The mission bears the id of its first order, so o2 can be found only among the stops. Its
  // status there decides: ASSIGNED means that the driver still has it, READY that it has been
  // handed back.
  const stops = [
    { id: 'o1', status: 'ASSIGNED' },
    { id: 'o2', status },
  ];
  const body = { deliveryMissions: [{ id: 'o1', status: 'ASSIGNED', navigation: { missionId: 'm1', stops } }] };
  planFault(world, { path: '/api/driver', method: 'POST', kind: 'drop' });
  planFault(world, { path: '/api/driver', method: 'GET', kind: 'refuse', status: 200, body });
  // allSettled turns success and failure into a status, which lets one table cover both outcomes.
  expect(await Promise.allSettled([orders.driverReject(driver, 'o2')])).toMatchObject([{ status: outcome }]);
});

test('once a driver has accepted a store, those that are still offered are not on the way, but what was assigned is', async () => {
  const stopsOf = async (stops: object[]) => {
    // The same mission is served as an assigned order, as a delivery mission and as the details. A
    // set with a single entry therefore proves that the three readings list the same stops.
    const mission = { id: 'o1', navigation: { missionId: 'm1', stops } };
    const body = { ...mission, assignedOrders: [mission], deliveryMissions: [mission] };
    planFault(world, { path: '/api/driver/orders', kind: 'refuse', status: 200, body, next: 2 });
    const { assignedOrders, deliveryMissions = [] } = await drivers.missions(driver);
    const read = [...assignedOrders, ...deliveryMissions, await drivers.missionDetails(driver, 'o1')];
    return new Set(read.map(({ navigation }) => navigation?.stops.map(({ id }) => id).join(' ')));
  };
  const open = [
    { id: 'offered', status: 'READY' },
    { id: 'given', status: 'ASSIGNED' },
  ];
  // While no stop is accepted, both stay. Once o1 is accepted, the READY stop 'offered' drops out
  // and the ASSIGNED stop 'given' remains.
  expect(await stopsOf(open)).toEqual(new Set(['offered given']));
  expect(await stopsOf([{ id: 'o1', status: 'READY', accepted: true }, ...open])).toEqual(new Set(['o1 given']));
});

// The last column is the body: undefined stands for none at all, {} for an empty object. The { a:
// 1 } that some steps pass along must not turn up in what is sent.
test.each<[string, () => Promise<unknown>, string, unknown]>([
  ['picking up', () => orders.updateStatus(driver, 'o/1', 'PICKED_UP', { a: 1 }), 'orders/o%2F1/picked-up', undefined],
  ['leaving', () => orders.updateStatus(driver, 'o1', 'ON_THE_WAY', { a: 1 }), 'orders/o1/out-for-delivery', undefined],
  ['delivering', () => orders.updateStatus(driver, 'o1', 'DELIVERED'), 'orders/o1/deliver', {}],
  [
    'another step',
    () => orders.updateStatus(driver, 'o1', 'READY', { a: 1 }),
    'orders/o1/transition',
    { status: 'READY' },
  ],
  [
    'declining an order',
    () => drivers.declineAvailableMission(driver, { id: 'o1', offer: undefined }),
    'orders/o1/reject',
    undefined,
  ],
  [
    'declining an offer',
    () =>
      drivers.declineAvailableMission(driver, {
        id: 'o1',
        offer: { ...offer, orderIds: ['o1'], expectedOfferVersion: 3 },
      }),
    'missions/m%2F1/reject',
    { expectedOfferVersion: 3 },
  ],
])('%s sends what the server expects', async (_, send, path, body) => {
  // A new Response is made for every call, since the body of a Response can be read only once. The
  // first call is the command; reads may follow it.
  const fetch = jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ order: { id: 'o1' } }));
  await send();
  const [url, request] = fetch.mock.calls[0] ?? [];
  expect(String(url)).toMatch(new RegExp(`/api/driver/${path}$`));
  expect(request).toMatchObject({ method: 'POST', body: body && JSON.stringify(body) });
});

// 'TRUE' and 1 count as online, 'yes' does not, and being offline overrules a state of BUSY. A
// numeric driver id becomes text, a latitude given as text is dropped, and so is an empty merchant
// id. With no payload at all, the ids come from the session.
test.each([
  [{ isOnline: 'TRUE' }, { isOnline: true, availabilityState: 'AVAILABLE', dispatchEligible: true }],
  [
    { isOnline: 1, dispatchEligible: false },
    { isOnline: true, dispatchEligible: false },
  ],
  [
    { isOnline: true, availabilityState: 'busy' },
    { availabilityState: 'BUSY', dispatchEligible: false },
  ],
  [
    { isOnline: false, availabilityState: 'BUSY' },
    { isOnline: false, availabilityState: 'OFFLINE' },
  ],
  [
    { isOnline: 'yes', availabilityState: 'ASLEEP' },
    { isOnline: false, availabilityState: 'OFFLINE' },
  ],
  [
    { driverId: 42, lastLat: '33', merchantIds: ['s1', ''] },
    { driverId: '42', lastLat: undefined, merchantIds: ['s1'] },
  ],
  [null, { driverId: 'driver', tenantId: 'tenant-damascus', isOnline: false, merchantIds: [], serviceContext: {} }],
])('a presence of %j', (payload, expected) => {
  expect(mapPresence(payload, driver)).toMatchObject(expected);
});
