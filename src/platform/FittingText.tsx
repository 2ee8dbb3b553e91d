import type { ComponentProps } from 'react';
import { Text } from 'react-native';

export type FittingTextProps = Omit<ComponentProps<typeof Text>, 'numberOfLines' | 'adjustsFontSizeToFit'>;

/** One line that is written smaller where it would not fit. Amounts and titles are never cut off. */
export function FittingText(props: FittingTextProps) {
  return <Text {...props} numberOfLines={1} adjustsFontSizeToFit />;
}
