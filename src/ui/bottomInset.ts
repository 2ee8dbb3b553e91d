import { BottomTabBarHeightContext } from 'expo-router/js-tabs';
import { use } from 'react';
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

const GAP = 24;

/** Height at the bottom of a screen that is covered by the tab bar of the workspace or by the phone's system bar. */
export function useBottomInset(): number {
  const { bottom } = useSafeAreaInsets();
  const tabBarHeight = use(BottomTabBarHeightContext) ?? 0;
  return Math.max(tabBarHeight, bottom);
}

/** Padding below the content of a screen, so that its last line can be scrolled clear of the tab bar. */
export function useBottomPadding(): number {
  return useBottomInset() + GAP;
}

const ENOUGH_HEIGHT = 480;

/**
 * Whether the window is low, as on a phone held sideways. A button fixed to the bottom would leave no room for the page
 * there, so the screen puts it at the end of its content.
 */
export function useIsLowWindow(): boolean {
  return useWindowDimensions().height < ENOUGH_HEIGHT;
}
