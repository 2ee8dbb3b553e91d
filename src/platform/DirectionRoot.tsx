import type { ReactNode } from 'react';
import { View } from 'react-native';

export type DirectionRootProps = { rightToLeft: boolean; children: ReactNode };

/** Fills its place and lays out everything inside it in one direction. The app has one around all, a modal one of its own. */
export function DirectionRoot({ rightToLeft, children }: DirectionRootProps) {
  return <View style={{ flex: 1, direction: rightToLeft ? 'rtl' : 'ltr' }}>{children}</View>;
}
