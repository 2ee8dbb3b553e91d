import { useIsFocused } from 'expo-router';
import { View } from 'react-native';
import type { TabSceneProps } from './TabScene';

/** In a browser the navigator leaves it drawn below the others, where the Tab key and screen readers still find it. */
export function TabScene({ children }: TabSceneProps) {
  // Not taken off the page, so that it keeps its size and its place in every list.
  const look = { flex: 1, visibility: useIsFocused() ? 'visible' : 'hidden' };
  return <View style={look}>{children}</View>;
}
