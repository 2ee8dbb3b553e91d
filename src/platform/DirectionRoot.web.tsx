import { View } from 'react-native';
import type { DirectionRootProps } from './DirectionRoot';

/** In a browser, start and end follow the `dir` property of a view above; the style alone would turn only the rows. */
export function DirectionRoot({ rightToLeft, children }: DirectionRootProps) {
  const direction = { dir: rightToLeft ? 'rtl' : 'ltr' };
  return (
    <View {...direction} style={{ flex: 1 }}>
      {children}
    </View>
  );
}
