import type { screenReader as onDevice } from './screenReader';

/** Browsers read out a dialog when it opens, and move the focus into it. */
export const screenReader: typeof onDevice = {
  announce: () => undefined,
  focus: () => undefined,
};
