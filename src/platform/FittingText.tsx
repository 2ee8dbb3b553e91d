import type { ComponentProps } from 'react';
import { Text } from 'react-native';

export type FittingTextProps = Omit<ComponentProps<typeof Text>, 'numberOfLines' | 'adjustsFontSizeToFit'>;

/** A single line whose letters shrink until it fits, for amounts and titles that must not be cut off. */
export function FittingText(props: FittingTextProps) {
  return <Text {...props} numberOfLines={1} adjustsFontSizeToFit />;
}
