/*
 * Checks the countdown by passing in clock readings instead of waiting, so each case is a plain
 * calculation. One test goes through mapCustomerOrder with fake timers to show that the clock
 * starts when the answer is mapped, not when it is displayed.
 */
import {
  createMerchantAcceptanceClockAnchor,
  deriveMerchantAcceptanceCountdown,
  formatMerchantAcceptanceCountdown,
  monotonicNow,
} from './acceptanceCountdown';
import { mapCustomerOrder } from './customerOrders';

/**
 * The server's time 10:00:00 belongs to the reading 5000, and the deadline is 120 seconds later.
 * The time is therefore over at the reading 125000, from which the cases below are counted.
 */
const order = {
  status: 'PENDING_STORE_CONFIRMATION',
  storeDecisionState: 'PENDING',
  storeDecisionDeadlineAt: '2026-05-01T10:02:00Z',
  acceptanceClock: createMerchantAcceptanceClockAnchor('2026-05-01T10:00:00Z', 5_000),
} as const;

const inTime = { visible: true, urgent: false, finalizing: false, canDecide: true };
const over = { visible: true, urgent: false, finalizing: true, canDecide: false };
const hidden = { visible: false, canDecide: false };

// At 95000, 90 seconds have passed and 30 are left, the first value that is urgent. At 124999 one
// millisecond is left and is rounded up to a second. A reading of 0 lies before the anchor, so no
// time counts as passed and the full two minutes show.
test.each([
  ['a minute is left', {}, 65_000, { ...inTime, formatted: '01:00' }],
  ['31 seconds are left', {}, 94_000, { ...inTime, formatted: '00:31' }],
  ['30 seconds are left', {}, 95_000, { ...inTime, urgent: true }],
  ['a part of a second counts as one', {}, 124_999, { ...inTime, urgent: true, remainingSeconds: 1 }],
  ['the time is over', {}, 125_000, { ...over, formatted: '00:00' }],
  ['a reading from before the answer', {}, 0, { ...inTime, formatted: '02:00' }],
  [
    'the server closes the window early',
    { storeDecisionState: 'TIMING_OUT' },
    80_000,
    { ...over, remainingSeconds: 45 },
  ],
  ['in small letters', { storeDecisionState: 'pending' }, 65_000, inTime],
  ['the store has accepted', { storeDecisionState: 'ACCEPTED' }, 65_000, { ...hidden, formatted: '01:00' }],
  ['the order has moved on', { status: 'PREPARING' as const }, 65_000, { ...hidden, formatted: null }],
  ['an order of the old kind', { storeDecisionLegacy: true }, 65_000, { ...hidden, remainingSeconds: null }],
  ['no deadline', { storeDecisionDeadlineAt: undefined }, 65_000, hidden],
  ['no clock of the server', { acceptanceClock: null }, 65_000, hidden],
])('%s', (_, changes, now, expected) => {
  expect(deriveMerchantAcceptanceCountdown({ ...order, ...changes }, now)).toMatchObject(expected);
});

test('an answer that is shown again later has lost the seconds in between', () => {
  // Has to come before the mapping, so that the anchor and the later reading are both taken from
  // the fake clock. After 40 of the 120 seconds, 80 are left.
  jest.useFakeTimers();
  const shown = mapCustomerOrder({
    id: 'order-1',
    status: 'CREATED',
    storeDecisionState: 'PENDING',
    serverNow: '2026-05-01T10:00:00Z',
    storeDecisionDeadlineAt: '2026-05-01T10:02:00Z',
  });
  jest.advanceTimersByTime(40_000);
  expect(deriveMerchantAcceptanceCountdown(shown, monotonicNow()).formatted).toBe('01:20');
  jest.useRealTimers();
});

// Hours appear only from 3600 seconds on, and padding to two digits does not cut off a third:
// 360000 seconds are 100 hours.
test.each([
  [59, '00:59'],
  [61, '01:01'],
  [3599, '59:59'],
  [3661, '01:01:01'],
  [360_000, '100:00:00'],
])('%i seconds read %s', (seconds, text) => {
  expect(formatMerchantAcceptanceCountdown(seconds)).toBe(text);
});
