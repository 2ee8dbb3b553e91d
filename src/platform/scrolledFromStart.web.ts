import type { NativeScrollEvent } from 'react-native';

/** Browsers count from the first item, with negative values in right-to-left layouts. */
export function scrolledFromStart({ contentOffset }: NativeScrollEvent): number {
  return Math.abs(contentOffset.x);
}
