import { View } from 'react-native';
import type { DirectionRootProps } from './DirectionRoot';

/** Browsers resolve start and end by the `dir` attribute. The style alone would only reverse rows. */
export function DirectionRoot({ rightToLeft, children }: DirectionRootProps) {
  const direction = { dir: rightToLeft ? 'rtl' : 'ltr' };
  return (
    <View {...direction} style={{ flex: 1 }}>
      {children}
    </View>
  );
}
