/*
 * The rail shows its cards in several copies side by side, and stays in the middle ones: when it has drifted or been
 * pulled too far to either side, it goes back by one cycle, where the same cards stand. All of this runs beside the
 * scrolling, on the UI thread.
 */

export const CARD_GAP = 12;

/** Distance from the rail's edge to a card that was selected. */
const CHOSEN_INSET = 14;
const PIXELS_PER_SECOND = 28;
/** Longest frame that counts for the drift, so that the rail does not leap after a late frame. */
const MAX_FRAME_MS = 40;

/** Number of copies of the cards: three, or more where a few cards stand in a wide rail. */
export function railCopies(cycle: number, width: number): number {
  return Math.max(3, 2 + Math.ceil(width / cycle));
}

export function offsetOfCard(index: number, stride: number, cycle: number): number {
  'worklet';
  return cycle + index * stride - CHOSEN_INSET;
}

export function drifted(offset: number, frameMs: number, rtl: boolean): number {
  'worklet';
  const way = (PIXELS_PER_SECOND * Math.min(frameMs, MAX_FRAME_MS)) / 1000;
  return rtl ? offset - way : offset + way;
}

export function wrapped(offset: number, cycle: number): number {
  'worklet';
  if (offset < cycle / 2) return offset + cycle;
  return offset >= 2 * cycle ? offset - cycle : offset;
}

/** Index of the card that begins nearest to the rail's edge. */
export function cardAt(offset: number, stride: number, count: number): number {
  'worklet';
  const slot = Math.round(offset / stride);
  return ((slot % count) + count) % count;
}
