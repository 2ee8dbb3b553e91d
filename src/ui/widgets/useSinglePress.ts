import { useRef, useState } from 'react';

/**
 * Runs an action once for each press, and ignores presses while it runs. The lock is a ref, since a second tap can
 * arrive before React has drawn `busy`. Only an action that returns a promise makes the control busy. The action has to
 * report its own failures to the user. An error that it throws is a bug: it is logged, and the button works again.
 */
export function useSinglePress<Args extends unknown[]>(action: (...args: Args) => unknown) {
  const running = useRef(false);
  const [busy, setBusy] = useState(false);

  async function onPress(...args: Args): Promise<void> {
    if (running.current) return;
    running.current = true;
    try {
      const outcome = action(...args);
      if (outcome instanceof Promise) {
        setBusy(true);
        await outcome;
      }
    } catch (fault) {
      console.error(fault);
    }
    running.current = false;
    setBusy(false);
  }

  return { onPress, busy };
}
