import type { NativeScrollEvent } from 'react-native';

/** A browser counts from the first item, and below zero from right to left. */
export function scrolledFromStart({ contentOffset }: NativeScrollEvent): number {
  return Math.abs(contentOffset.x);
}
