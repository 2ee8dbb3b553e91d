/*
 * Checks how an order and its tracking become the steps on the screen and the note about money
 * after a missed store decision. Plain objects pass through the real mappers and `trackOrder`
 * first, so the tests cover the merge as well as `buildTrackingSteps` and `timeoutPaymentNote`.
 * `track` sets the times of the two answers, which decide whose status counts, and `shown` turns
 * each step into one line of text.
 */
import { mapCustomerOrder } from '@/business/orders/customerOrders';
import { mapCustomerOrderTracking } from '@/business/orders/orderTracking';
import { trackOrder } from './trackedOrder';
import { buildTrackingSteps, timeoutPaymentNote } from './trackingSteps';

/**
 * The assertions look at labels, marks and statuses but at no timestamp, so `createdAt` need not
 * be a real date.
 */
const event = (toStatus: string | null, eventType = 'STATUS_CHANGED') => ({ toStatus, eventType, createdAt: 'soon' });

/** By default the tracking was answered a second after the order. A negative `trackedAfter` means before it. */
const track = (order: object, tracking?: object, trackedAfter = 1) =>
  trackOrder(
    { data: mapCustomerOrder(order), dataUpdatedAt: 10 },
    { data: tracking && mapCustomerOrderTracking(tracking, 'order-1'), dataUpdatedAt: 10 + trackedAfter },
  );

/** Each step as the screen shows it: done, current or ahead. */
const shown = (order: object) =>
  buildTrackingSteps(track(order), 'en').map(
    ({ label, done, current }) => `${done ? '✓' : current ? '●' : '○'} ${label}`,
  );

// The first event has no status and counts as the creation. The last one has none either, and
// takes the order's own status, PREPARING.
test('the steps are what has happened, and what is to come while nothing is known', () => {
  expect(shown({ status: 'PREPARING', timeline: [event(null), event('ACCEPTED'), event(null)] })).toEqual([
    '✓ Order created',
    '✓ Accepted by the merchant',
    '● Preparing',
  ]);
  // The note in the middle repeats the step before it, "Order created", and is therefore left out.
  const noted = [event('CREATED'), event(null, 'NOTE_ADDED'), event('ACCEPTED'), event('DELIVERED')];
  expect(shown({ status: 'DELIVERED', timeline: noted })).toEqual([
    '✓ Order created',
    '✓ Accepted by the merchant',
    '● Delivered',
  ]);
  // The type MERCHANT_REJECTED outweighs the status ACCEPTED of the same event.
  expect(shown({ timeline: [event('CREATED'), event('ACCEPTED', 'MERCHANT_REJECTED')] }).at(-1)).toBe('● Rejected');
  // All three events end up with the label "Delivered", so a single step remains, and it is the
  // current one.
  const closed = { status: 'COMPLETED', timeline: [event('DELIVERED'), event(null), event('COMPLETED')] };
  expect(shown(closed)).toEqual(['● Delivered']);

  // Without a timeline the default steps are used. READY has position 3 among them: positions 0 to
  // 2 are done, and the rest lies ahead.
  expect(shown({ status: 'READY' })).toEqual([
    '✓ Order created',
    '✓ Accepted by the merchant',
    '✓ Preparing',
    '● Ready, waiting for a driver',
    '○ Driver assigned',
    '○ Picked up',
    '○ On the way',
    '○ Awaiting your confirmation',
    '○ Delivered',
  ]);
  // COMPLETED is no default step and takes the place of DELIVERED, the last one.
  expect(shown({ status: 'COMPLETED' }).at(-1)).toBe('● Delivered');
  // A lost order has rank -1, which no position equals or lies below, so no step is done or
  // current.
  expect(shown({ status: 'CANCELLED' }).every((step) => step.startsWith('○'))).toBe(true);
});

// The third column is the mark of the payment step, the last one the start of the note. 'cod' in
// lower case has to count as 'COD', and `/^$/` demands an empty note: an unpaid wallet order has
// nothing to give back.
test.each([
  ['CARD', 'CAPTURED', '✓', /^Refund pending/],
  ['CARD', 'AUTHORIZED', '✓', /^Your card was not captured/],
  ['cod', undefined, '○', /^No electronic payment/],
  ['SHAM_CASH', 'UNPAID', '○', /^$/],
  ['SHAM_CASH', 'PAID', '✓', /^Refund pending/],
  ['SHAM_CASH', 'REFUNDED', '✓', /^Your payment has been refunded/],
])('after a missed decision, %s and %s', (paymentMethod, paymentStatus, authorized, note) => {
  // The timeline given here must not show: after a timeout, four fixed steps replace it.
  const order = { status: 'PENDING_STORE_CONFIRMATION', storeDecisionState: 'timeout', paymentMethod, paymentStatus };
  expect(shown({ ...order, timeline: [event('CREATED')] })).toEqual([
    `${authorized} Payment authorized`,
    '● Store decision timed out',
    '○ Logistics not started',
    '○ Final handover not started',
  ]);
  expect(timeoutPaymentNote(track(order), 'en')).toMatch(note);
});

test('the newer of the two answers tells how the order stands, and the other one what it leaves out', () => {
  const order = {
    id: 'order-1',
    status: 'READY',
    storeDecisionState: 'PENDING',
    paymentStatus: 'PAID',
    timeline: [event('READY')],
  };
  // The tracking has no payment status, so PAID has to come from the order although the tracking
  // is newer.
  const tracking = { status: 'ASSIGNED', storeDecisionState: 'ACCEPTED', timeline: [event('ASSIGNED')] };
  expect(track(order, tracking)).toMatchObject({
    id: 'order-1',
    status: 'ASSIGNED',
    storeDecisionState: 'ACCEPTED',
    paymentStatus: 'PAID',
    timeline: [{ toStatus: 'ASSIGNED' }],
  });
  // Now the tracking was answered at 9 and the order at 10, so the order's status and timeline
  // win.
  expect(track(order, tracking, -1)).toMatchObject({ status: 'READY', timeline: [{ toStatus: 'READY' }] });

  // The reason comes from the tracking alone. The status shown has to be worked out after the
  // merge, or the timeout would go unnoticed.
  const missed = { status: 'PENDING_STORE_CONFIRMATION', storeDecisionReason: 'MERCHANT_ACCEPTANCE_TIMEOUT' };
  expect(track(order, missed).status).toBe('EXPIRED');
});
