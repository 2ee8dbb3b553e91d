import { StyleSheet, View } from 'react-native';
import type { FadeInProps } from './FadeIn';

// A CSS animation, whose names are missing from the types of React Native's styles.
const fade = { opacity: 1, animationKeyframes: { from: { opacity: 0 } } };

export function FadeIn({ duration, children }: FadeInProps) {
  const pace = { opacity: 1, animationDuration: `${duration}ms` };
  return <View style={[StyleSheet.absoluteFill, styles.fade, pace]}>{children}</View>;
}

const styles = StyleSheet.create({ fade });
