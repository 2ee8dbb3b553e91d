import { StyleSheet, View } from 'react-native';
import type { FadeInProps } from './FadeIn';

// The names of the browser's own animation, which the types of the phone's styles do not know.
const fade = { opacity: 1, animationKeyframes: { from: { opacity: 0 } } };

export function FadeIn({ duration, children }: FadeInProps) {
  const pace = { opacity: 1, animationDuration: `${duration}ms` };
  return <View style={[StyleSheet.absoluteFill, styles.fade, pace]}>{children}</View>;
}

const styles = StyleSheet.create({ fade });
