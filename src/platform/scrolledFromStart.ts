import { I18nManager, type NativeScrollEvent } from 'react-native';

/** How far a horizontal list was scrolled from its first item. Android counts from the left, also in Arabic. */
export function scrolledFromStart({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent): number {
  return I18nManager.isRTL ? contentSize.width - layoutMeasurement.width - contentOffset.x : contentOffset.x;
}
