import { useEffect, useState } from 'react';
import { Animated, type DimensionValue, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { nativeDriver } from '@/platform/nativeDriver';
import { borderRadius, spacing } from '../theme/baseTokens';
import { baseColors } from '../theme/palettes';
import { useCommercePresentation } from './commercePresentation';

type SkeletonProps = {
  width?: DimensionValue;
  height?: number;
  radius?: number;
  style?: StyleProp<ViewStyle>;
};

/** A grey shape in the place of content that is loading. */
export function Skeleton({ width = '100%', height = 16, radius = borderRadius.md, style }: SkeletonProps) {
  const { theme, commerce, isDark } = useCommercePresentation();
  const backgroundColor = commerce || isDark ? theme.surfaceSecondary : baseColors.gray200;
  return (
    <Animated.View style={[{ width, height, borderRadius: radius, backgroundColor, opacity: usePulse() }, style]} />
  );
}

const PULSE_MS = 2400;

/**
 * Fades in and out within one animation, which the phone can repeat without JavaScript. Each shape computes all its
 * frames at its start, so the curve has to be cheap: `Easing` takes many steps for each frame.
 */
const upAndDown = (time: number) => (1 - Math.cos(2 * Math.PI * time)) / 2;

function usePulse() {
  const [progress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const pulse = Animated.timing(progress, {
      toValue: 1,
      duration: PULSE_MS,
      easing: upAndDown,
      useNativeDriver: nativeDriver,
      isInteraction: false,
    });
    const loop = Animated.loop(pulse);
    loop.start();
    return () => loop.stop();
  }, [progress]);

  return progress.interpolate({ inputRange: [0, 1], outputRange: [0.3, 0.7] });
}

export function SkeletonCard() {
  return (
    <View style={styles.card}>
      <Skeleton height={140} radius={borderRadius.lg} />
      <View style={styles.lines}>
        <Skeleton width="70%" height={18} />
        <Skeleton width="40%" height={14} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: spacing.lg, borderRadius: borderRadius.lg, overflow: 'hidden' },
  lines: { gap: spacing.sm, padding: spacing.md },
});
