/*
 * Fades and moves a dialog in once it is mounted, and gives its owner the styles and two ways to
 * animate it out. Both ways change the same three values that the styles read, and call back at
 * the end.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { nativeDriver } from '@/platform/nativeDriver';

/** Motion of a dialog: the card slides up as it appears, and card and backdrop fade together. */
export function useDialogMotion(reduceMotion: boolean, onEntered: () => void) {
  const [opacity] = useState(() => new Animated.Value(0));
  const [scale] = useState(() => new Animated.Value(reduceMotion ? 1 : 0.96));
  const [translateY] = useState(() => new Animated.Value(reduceMotion ? 0 : 14));

  function move(value: Animated.Value, toValue: number, duration: number) {
    const easing = Easing.out(Easing.cubic);
    // Reduced motion still runs for 1 ms instead of skipping the animation, so the callbacks
    // arrive in the usual way.
    return Animated.timing(value, {
      toValue,
      duration: reduceMotion ? 1 : duration,
      easing,
      useNativeDriver: nativeDriver,
    });
  }

  const enter = useEffectEvent(() => {
    const entry = Animated.parallel([move(opacity, 1, 180), move(scale, 1, 210), move(translateY, 0, 210)]);
    // A dialog closed during its entry stops this animation, which then reports `finished` as
    // false, so `onEntered` is not called.
    entry.start(({ finished }) => finished && onEntered());
  });
  useEffect(() => enter(), []);

  return {
    fade: { opacity },
    place: { transform: [{ translateY }, { scale }] },
    afterAnswer(onEnd: () => void): void {
      move(opacity, 0, 120).start(onEnd);
    },
    afterDismissal(onEnd: () => void): void {
      const exit = [move(opacity, 0, 140)];
      // With reduced motion, scale and position have stood at 1 and 0 from the start, so only the
      // fade is left.
      if (!reduceMotion) exit.push(move(scale, 0.98, 140), move(translateY, 8, 140));
      Animated.parallel(exit).start(onEnd);
    },
  };
}
