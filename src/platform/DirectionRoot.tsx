import type { ReactNode } from 'react';
import { View } from 'react-native';

export type DirectionRootProps = { rightToLeft: boolean; children: ReactNode };

/**
 * Fills its parent and lays out its content from right to left or from left to right. The app has one around
 * everything, and each modal one of its own.
 */
export function DirectionRoot({ rightToLeft, children }: DirectionRootProps) {
  return <View style={{ flex: 1, direction: rightToLeft ? 'rtl' : 'ltr' }}>{children}</View>;
}
