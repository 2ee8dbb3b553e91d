import { isAnswering } from '../../sandbox/server/inTests';

// The sandbox answers in real time, whatever the tests make of the phone's clock.
const nextTurn = setImmediate;

/** The app needs a few turns to send a request, and to draw what came back. A busy machine takes longer for each. */
const QUIET_TURNS = 10;

/** Lets everything happen that is due now, with all answers but those that a test holds back. */
export async function answers(): Promise<void> {
  for (let quiet = 0; quiet < QUIET_TURNS; quiet = isAnswering() ? 0 : quiet + 1) {
    await jest.advanceTimersByTimeAsync(0);
    await new Promise((resolve) => nextTurn(resolve));
  }
  // What is due at once while the clock is being moved stands one millisecond ahead.
  await jest.advanceTimersByTimeAsync(1);
}
