import { useEffect, useState } from 'react';
import { AccessibilityInfo } from 'react-native';

/** Follows the device's setting while the app runs. `untilKnown` holds for the moment before the device has answered. */
export function useReduceMotion(untilKnown = false): boolean {
  const [isReduced, setIsReduced] = useState(untilKnown);

  useEffect(() => {
    AccessibilityInfo.isReduceMotionEnabled().then(setIsReduced, () => undefined);
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setIsReduced);
    return () => subscription.remove();
  }, []);

  return isReduced;
}
