import { BottomTabBarHeightContext } from 'expo-router/js-tabs';
import { use } from 'react';
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

const GAP = 24;

/** How much of a screen's bottom is covered: by the tab bar of its workspace, or by the device's own edge. */
export function useBottomInset(): number {
  const { bottom } = useSafeAreaInsets();
  const tabBarHeight = use(BottomTabBarHeightContext) ?? 0;
  return Math.max(tabBarHeight, bottom);
}

/** The free space at the end of a screen's content, so that the last line can scroll clear of what covers it. */
export function useBottomPadding(): number {
  return useBottomInset() + GAP;
}

const ENOUGH_HEIGHT = 480;

/** On a phone on its side, a fixed button would leave no room for the page. There it stands at its end. */
export function useIsLowWindow(): boolean {
  return useWindowDimensions().height < ENOUGH_HEIGHT;
}
