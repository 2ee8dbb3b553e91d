import type { screenReader as onDevice } from './screenReader';

/** A browser reads out a dialog when it opens, and moves the focus into it. */
export const screenReader: typeof onDevice = {
  announce: () => undefined,
  focus: () => undefined,
};
