import { BlurView } from 'expo-blur';
import { StyleSheet } from 'react-native';

/** Blurs what lies behind, from edge to edge of its parent. Android draws a light tint in its place. */
export function Blur({ intensity, isDark }: { intensity: number; isDark: boolean }) {
  return <BlurView intensity={intensity} tint={isDark ? 'dark' : 'light'} style={StyleSheet.absoluteFill} />;
}
