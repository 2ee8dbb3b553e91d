import { useRef, useState } from 'react';

/**
 * One press, one run: presses while the action runs are ignored. The lock is set in the press itself, since a second
 * tap can arrive before the screen has drawn `busy`. An action that ends at once, such as a step up or down, never
 * makes the control busy.
 *
 * The action tells the person about its own failures. One that it lets through is a fault in the program: it is
 * reported to the console, and the button works again.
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
