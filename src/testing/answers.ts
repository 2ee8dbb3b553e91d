import { isAnswering } from '../../sandbox/server/inTests';

// The sandbox answers in real time, so this waits in real time too, even when a test uses fake timers.
const nextTurn = setImmediate;

/**
 * Number of turns of the event loop without a running request after which the app counts as idle. Sending a request and
 * drawing its answer takes a few turns, and more on a busy machine.
 */
const QUIET_TURNS = 10;

/**
 * Waits until the app is idle: all requests are answered, except those that a test holds back, and all timers that are
 * due have run.
 */
export async function answers(): Promise<void> {
  for (let quiet = 0; quiet < QUIET_TURNS; quiet = isAnswering() ? 0 : quiet + 1) {
    await jest.advanceTimersByTimeAsync(0);
    await new Promise((resolve) => nextTurn(resolve));
  }
  // A timer that was set for "at once" while the clock was moving is due one millisecond later.
  await jest.advanceTimersByTimeAsync(1);
}
