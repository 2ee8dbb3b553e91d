/*
 * Tests how a driver proves a delivery by photo or signature, against a sandbox server with a
 * replaced camera, file system and drawing capture. Before each test one order is taken by the
 * driver and put on the way. The screen sends the proof first and the delivery second, and most
 * tests break one of these steps to see what is kept, repeated or reported. The order here is the
 * object the sandbox itself holds, so tests change it directly and read the result from it.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { captureDrawing } from '@/platform/drawing';
import { files } from '@/platform/files';
import { camera, writeJpeg } from '@/platform/images';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { offer } from '../../../sandbox/driver/missions';
import { take } from '../../../sandbox/driver/rides';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { DeliveryProofScreen } from './DeliveryProofScreen';

// Jest lifts these mocks above the imports, so the screen under test receives them too. No photo
// is waiting after a restart of the app, and each picture that is rewritten gets the address
// `small.jpg`, which tells it apart from the camera's `photo.jpg`.
jest.mock('@/platform/images', () => ({
  camera: {
    willAsk: jest.fn(),
    requestPermission: jest.fn(),
    openSettings: jest.fn(),
    takePhoto: jest.fn(),
    photoAfterRestart: jest.fn(async () => undefined),
  },
  writeJpeg: jest.fn(async () => ({ uri: 'file:///small.jpg' })),
}));
// The size has no value of its own here; it is set before each test.
jest.mock('@/platform/files', () => ({ files: { size: jest.fn() } }));
jest.mock('@/platform/drawing', () => ({ drawingGround: {}, captureDrawing: jest.fn() }));
// Puts a few bytes under the right name and type into the form, because the addresses of the test
// photos point to no real file.
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: File) =>
    form.append(field, new File(['picture'], name, { type })),
}));

/**
 * A delivery ends for the driver with this status, in which the customer has yet to confirm.
 */
const DELIVERED = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';

let world: World;
let order: Order;

/**
 * Signing in is kept apart from `start`, so that a test can render the screen again for the same
 * or another driver.
 */
async function open() {
  await signIn('driver');
  await start();
}

/**
 * The default is evaluated at each call, so leaving out the argument, or passing undefined, means
 * the order of the current test.
 */
async function start({ id } = order) {
  const screens = {
    '(driver)/delivery-proof': DeliveryProofScreen,
    '(driver)/missions/index': place('missions'),
    '(driver)/missions/[id]': place('the mission'),
  };
  await renderRoutes(screens, { initialUrl: `/delivery-proof?orderId=${id}` });
}

async function press(name: string) {
  // A dialog's button comes after the button of the same name below it.
  const button = screen.getAllByRole('button', { name }).at(-1);
  // `getAllByRole` already throws if no button matches; the condition merely satisfies the type of
  // `at`.
  if (button) await fireEvent.press(button);
  await settle();
  // A dialog takes a moment to open and to close.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await settle();
}

async function submit() {
  // The first press opens a dialog whose button has the same name, and the second one presses that
  // button.
  await press('Submit proof');
  await press('Submit proof');
}

/** An order of another store that no driver has taken. */
function another(): Order {
  // The test's own order is on the way by now, so the first one still `READY` is a different
  // order.
  const other = world.orders.find((one) => statusOf(one) === 'READY');
  if (!other) throw new Error('The market has no second order.');
  return other;
}

/**
 * Requests to one endpoint of the order. One that was dropped on the way counts too, so the length
 * is the number of attempts.
 */
const sent = (end: string) => world.received.filter(({ path }) => path === `/api/driver/orders/${order.id}/${end}`);

beforeEach(async () => {
  // Unsent photos are meant to outlast a restart, so whatever an earlier test has stored must go
  // first.
  await AsyncStorage.clear();
  ({ world } = connectSandbox());
  const driver = world.drivers.find(({ id }) => id === 'driver-yousef');
  const ready = world.orders.find((one) => statusOf(one) === 'READY');
  if (!driver || !ready) throw new Error('The market has no such order.');
  order = ready;
  // The order has to pass through these steps in turn before it can be delivered.
  take(world, [order], driver);
  move(world, order, 'PICKED_UP', 'DRIVER');
  move(world, order, 'ON_THE_WAY', 'DRIVER');
  // Tests override these values, and an override would last into the next test if it were not set
  // again here. A size above zero stands for a photo file that still exists.
  jest.mocked(files.size).mockResolvedValue(1000);
  jest.mocked(camera.willAsk).mockResolvedValue(false);
  jest.mocked(camera.requestPermission).mockResolvedValue(true);
  jest.mocked(camera.takePhoto).mockResolvedValue({ uri: 'file:///photo.jpg', width: 3, height: 4 });
});

test('whoever finds the door closed is led to support, also with a photo of it, and not once the order is handed over', async () => {
  await open();
  // A function, so that each check queries the screen as it is at that moment.
  const help = () => screen.queryByRole('button', { name: 'Nobody opens? Contact support' });
  await press('Take a photo');
  expect(help()).toBeTruthy();
  await submit();
  expect(screen.getByText('missions')).toBeTruthy();
  await screen.unmount();
  await start();
  expect(help()).toBeNull();
});

test('a photo outlasts a lost connection, and the order is delivered once it has arrived', async () => {
  await open();
  await press('Take a photo');
  // The proof itself gets lost, so the photo stays ready and no delivery may be attempted.
  planFault(world, { path: `/api/driver/orders/${order.id}/proof`, kind: 'drop' });
  await submit();
  await press('OK');
  expect(screen.getByText('Proof is ready to review and submit.')).toBeTruthy();
  expect([statusOf(order), sent('deliver')]).toEqual(['ON_THE_WAY', []]);

  // Now the proof arrives and the delivery gets lost. The order stays on the way, but the photo is
  // already stored.
  planFault(world, { path: `/api/driver/orders/${order.id}/deliver`, kind: 'drop' });
  await submit();
  await press('OK');
  expect(screen.getByText('Proof of delivery was stored securely.')).toBeTruthy();
  expect(statusOf(order)).toBe('ON_THE_WAY');

  await submit();
  expect(screen.getByText('missions')).toBeTruthy();
  expect(screen.getByText('Proof of delivery was stored securely.')).toBeTruthy();
  expect(statusOf(order)).toBe(DELIVERED);
  expect(order.photoUrl).toMatch(/upload/);
  // One lost attempt and one that arrived: the third submission sent the delivery alone.
  expect(sent('proof')).toHaveLength(2);
});

test('a photo that is not sent yet outlasts the end of the app, for its order and its driver', async () => {
  const isReady = () => screen.queryByText('Proof is ready to review and submit.') !== null;
  // Rendering the screen anew stands for the app being closed and opened again; what is in storage
  // remains.
  const restart = async (one?: Order) => {
    await screen.unmount();
    await start(one);
  };
  const other = another();
  // Both orders belong to the same driver, so the order alone decides whose photo is found.
  other.driverId = order.driverId;
  await open();
  await press('Take a photo');
  await restart(other);
  expect(isReady()).toBe(false);
  await press('Take a photo');
  await restart();
  expect(isReady()).toBe(true);
  await press('Cancel');
  await restart();
  expect(isReady()).toBe(false);

  // Cancelling the photo of the first order has left this one in place.
  await restart(other);
  expect(isReady()).toBe(true);
  // A size of zero stands for a file that is gone or empty, and its photo must not be offered.
  jest.mocked(files.size).mockResolvedValue(0);
  await restart(other);
  expect(isReady()).toBe(false);

  jest.mocked(files.size).mockResolvedValue(1000);
  await press('Take a photo');
  // The order passes to a colleague on the same phone, who must not see the photo of the driver
  // before him.
  const colleague = await signIn('driver', { account: 'driver2' });
  other.driverId = colleague.driverId ?? null;
  await restart(other);
  expect(isReady()).toBe(false);
  expect(screen.getByRole('button', { name: 'Take a photo' })).toBeTruthy();
  await press('Take a photo');
  other.driverId = (await signIn('driver')).driverId ?? null;
  await restart(other);
  expect(isReady()).toBe(true);
  // One cancellation leaves nothing behind for this driver, so the colleague's photo does not turn
  // up in its place.
  await press('Cancel');
  await restart(other);
  expect(isReady()).toBe(false);
});

test('what the server has done although its answer was lost is not done again', async () => {
  await open();
  await press('Take a photo');
  // The path without its end covers both the proof and the delivery, and `next: 2` loses the
  // answer to each of them. Both must still be sent just once.
  planFault(world, { path: `/api/driver/orders/${order.id}`, method: 'POST', kind: 'dropAnswer', next: 2 });
  await submit();
  expect(screen.getByText('missions')).toBeTruthy();
  expect([sent('proof').length, sent('deliver').length, statusOf(order)]).toEqual([1, 1, DELIVERED]);
});

test('a photo too large for the signal gets smaller each time until it arrives', async () => {
  await open();
  await press('Take a photo');
  const answers: (() => void)[] = [];
  // Each attempt that gets no answer within the 20 seconds makes the next photo smaller: first
  // 1280 wide, then 768.
  for (const width of [1280, 768]) {
    answers.push(holdBack(world, `/api/driver/orders/${order.id}/proof`));
    await submit();
    await act(() => jest.advanceTimersByTimeAsync(20_000));
    await settle();
    await press('OK');
    expect(writeJpeg).toHaveBeenLastCalledWith(expect.any(String), expect.objectContaining({ size: { width } }));
  }
  // The answers held back arrive late, when the app has already given up on those attempts.
  for (const answer of answers) answer();

  // Once it has arrived, a slow answer to the next step says nothing about its size.
  jest.mocked(writeJpeg).mockClear();
  // The proof gets through this time and the delivery is held back, so shrinking the photo again
  // would not help.
  const deliver = holdBack(world, `/api/driver/orders/${order.id}/deliver`);
  await submit();
  await act(() => jest.advanceTimersByTimeAsync(20_000));
  await settle();
  await press('OK');
  expect(writeJpeg).not.toHaveBeenCalled();
  deliver();
  await submit();
  expect(statusOf(order)).toBe(DELIVERED);
});

test('a photo that the server finds too large goes out smaller at once', async () => {
  await open();
  await press('Take a photo');
  planFault(world, { path: `/api/driver/orders/${order.id}/proof`, kind: 'refuse', status: 413 });
  await submit();
  // Two proofs after a single submission: the smaller photo went out without the driver pressing
  // again.
  expect([sent('proof').length, statusOf(order)]).toEqual([2, DELIVERED]);
});

test.each([
  ['cancelled', /^This order was cancelled/],
  ['given to somebody else', /no longer assigned to you/],
])('at the door, an order that was %s says so, and asks for no proof', async (what, notice) => {
  await open();
  await press('Take a photo');
  // The change comes after the photo was taken, so the screen learns of it only while submitting.
  if (what === 'cancelled') order.steps.push({ status: 'CANCELLED', at: world.clock.text(), by: 'OPERATOR' });
  else order.driverId = 'driver-omar';
  await submit();
  await press('OK');
  expect(screen.getByText(notice)).toBeTruthy();
  // The pattern covers the buttons for taking a photo as well as the one for submitting.
  expect(screen.queryByRole('button', { name: /photo|Submit/ })).toBeNull();
  expect(statusOf(order)).not.toBe(DELIVERED);
  await press('Missions');
  expect(screen.getByText('missions')).toBeTruthy();
});

test('a proof that the server did not keep delivers nothing', async () => {
  await open();
  await press('Take a photo');
  // The answer reports success but contains no stored proof, so the status alone must not count.
  planFault(world, { path: `/api/driver/orders/${order.id}/proof`, kind: 'refuse', status: 200, body: {} });
  await submit();
  expect(screen.getByText('Failed to submit proof')).toBeTruthy();
  expect(sent('deliver')).toEqual([]);
});

test('a photo taken where the order could not be read can be sent once it is', async () => {
  // The reads of the order fail, not the camera: a photo can be taken, but submitting has to wait
  // until the order is known.
  planFault(world, { path: `/api/driver/orders/${order.id}`, kind: 'drop', next: 2 });
  await open();
  await press('Take a photo');
  expect(screen.queryByRole('button', { name: 'Submit proof' })).toBeNull();
  await press('Retry');
  await submit();
  expect(statusOf(order)).toBe(DELIVERED);
});

test('once a photo was too large, the next one is made smaller before it appears', async () => {
  const other = another();
  other.driverId = order.driverId;
  await open();
  await press('Take a photo');
  planFault(world, { path: `/api/driver/orders/${order.id}/proof`, kind: 'refuse', status: 413 });
  await submit();
  await screen.unmount();
  await start(other);
  // Forgets the shrinking that the refusal caused, so that the check below sees just the new
  // photo, which belongs to another order.
  jest.mocked(writeJpeg).mockClear();
  await press('Take a photo');
  expect(writeJpeg).toHaveBeenCalledWith('file:///photo.jpg', expect.objectContaining({ size: expect.anything() }));
  expect(screen.getByLabelText('Proof of delivery').props.source).toMatchObject([{ uri: 'file:///small.jpg' }]);
});

test('at a door with the orders of two stores, the driver returns to the mission until both are handed over', async () => {
  const other = another();
  const driver = world.drivers.find(({ id }) => id === order.driverId);
  if (!driver) throw new Error('Nobody brings the order.');
  // The two orders are offered together, and the same driver takes the second one, so they form
  // one mission.
  offer(world, [order, other]);
  take(world, [other], driver);
  for (const status of ['PICKED_UP', 'ON_THE_WAY'] as const) move(world, other, status, 'DRIVER');
  await open();
  // After the first handover the other order is still open, so the mission comes back; after the
  // second one nothing is left in it and the list appears.
  for (const [one, next] of [
    [order, 'the mission'],
    [other, 'missions'],
  ] as const) {
    await screen.unmount();
    await start(one);
    await press('Take a photo');
    await submit();
    expect(screen.getByText(next)).toBeTruthy();
  }
});

/**
 * Draws a line that falls one unit for every two across. `points` is the number of places that
 * leave ink, since the release adds none: `draw(201, 450)` runs from 450 to 650 across and from 20
 * to 120 down.
 */
async function draw(points: number, from = 0) {
  const paper = screen.getByTestId('signature');
  const at = (x: number) => ({ nativeEvent: { locationX: from + x, locationY: 20 + x / 2 } });
  await fireEvent(paper, 'responderGrant', at(0));
  for (let x = 1; x < points; x += 1) await fireEvent(paper, 'responderMove', at(x));
  await fireEvent(paper, 'responderRelease', at(points));
}

test('a signature stays whole when the phone is turned, as large as it fits', async () => {
  const turn = (width: number, height: number) =>
    fireEvent(screen.getByTestId('signature'), 'layout', { nativeEvent: { layout: { x: 16, y: 80, width, height } } });
  /** From where to where the ink goes, across and down. */
  const ink = () => {
    // The numbers in the path data alternate between across and down, so even places belong to one
    // axis and odd places to the other.
    const paths = screen.container.queryAll(({ props }) => 'd' in props).map(({ props }) => String(props.d));
    const places =
      paths
        .join(' ')
        .match(/[\d.-]+/g)
        ?.map(Number) ?? [];
    const along = (axis: number) => places.filter((_, index) => index % 2 === axis);
    return [along(0), along(1)].map((all) => `${Math.min(...all)}-${Math.max(...all)}`).join(', ');
  };
  await open();
  await press('Customer signature');
  await turn(700, 130);
  await draw(201, 450);
  expect(ink()).toBe('450-650, 20-120');
  // The ink is 200 wide and fits into 326, so it is moved to the left and keeps its size.
  await turn(326, 240);
  expect(ink()).toBe('118-318, 20-120');
  // At 108 it no longer fits and is halved, from 200 by 100 to 100 by 50.
  await turn(108, 240);
  expect(ink()).toBe('4-104, 16-66');
  // Back at the first width the first numbers return exactly, so turning must not overwrite the
  // strokes with their shrunken form.
  await turn(700, 130);
  expect(ink()).toBe('450-650, 20-120');

  // What is added on the turned paper lies where the finger is.
  await turn(326, 240);
  // Three points from 10 to 12 across stretch the range to the left, while their height lies
  // within that of the first stroke.
  await draw(3, 10);
  expect(ink()).toBe('10-318, 20-120');
});

test('the customer signs: a slip of the finger is no signature', async () => {
  jest.mocked(captureDrawing).mockResolvedValue('file:///signature.png');
  await open();
  await press('Customer signature');
  // Seven points are still a slip, and the eight below are accepted, which fixes the limit between
  // them.
  await draw(7);
  await press('Confirm signature');
  expect(screen.getByText('Add a clear signature stroke before confirming.')).toBeTruthy();
  await press('OK');
  await press('Clear');
  await draw(8);
  await press('Confirm signature');
  await submit();
  expect(order.signatureUrl).toMatch(/upload/);
  expect(statusOf(order)).toBe(DELIVERED);
});

test('the phone asks for the camera once the driver has read what it is for, and whoever refuses is led to the settings', async () => {
  // The phone would still ask, so the app has to explain itself first and may call for the
  // permission only after "Continue".
  jest.mocked(camera.willAsk).mockResolvedValue(true);
  jest.mocked(camera.requestPermission).mockClear().mockResolvedValue(false);
  await open();
  await press('Take a photo');
  expect(screen.getByText('Allow camera access')).toBeTruthy();
  expect(camera.requestPermission).not.toHaveBeenCalled();
  await press('Continue');
  expect(screen.getByText('Camera permission was denied.')).toBeTruthy();
  await press('Cancel');

  // Android reads "back" as "never again", and asks once more all the same.
  jest.mocked(camera.willAsk).mockResolvedValue(false);
  await press('Take a photo');
  // One call came after the explanation and one directly, because this time `willAsk` was false.
  expect(camera.requestPermission).toHaveBeenCalledTimes(2);
  await press('Open settings');
  expect(camera.openSettings).toHaveBeenCalledTimes(1);

  // With the permission granted, a camera that fails gets a message of its own, not the one about
  // a refusal.
  jest.mocked(camera.requestPermission).mockResolvedValue(true);
  jest.mocked(camera.takePhoto).mockRejectedValue(new Error('busy'));
  await press('Take a photo');
  expect(screen.getByText('Unable to open the camera right now.')).toBeTruthy();
});
