import { useIsFocused } from 'expo-router';
import { View } from 'react-native';
import type { TabSceneProps } from './TabScene';

/**
 * In a browser the navigator leaves hidden tabs in the page, where the Tab key and screen readers would still find
 * them.
 */
export function TabScene({ children }: TabSceneProps) {
  // Hidden by visibility and not removed, so that it keeps its size and scroll positions.
  const look = { flex: 1, visibility: useIsFocused() ? 'visible' : 'hidden' };
  return <View style={look}>{children}</View>;
}
