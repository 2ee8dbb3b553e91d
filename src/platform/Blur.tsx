import { BlurView } from 'expo-blur';
import { StyleSheet } from 'react-native';

/** Blurs everything behind it and fills its parent. Android shows a light tint instead. */
export function Blur({ intensity, isDark }: { intensity: number; isDark: boolean }) {
  return <BlurView intensity={intensity} tint={isDark ? 'dark' : 'light'} style={StyleSheet.absoluteFill} />;
}
