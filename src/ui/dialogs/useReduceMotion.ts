import { useEffect, useState } from 'react';
import { AccessibilityInfo } from 'react-native';

/**
 * Whether the user has turned animations off in the phone's settings. Returns `untilKnown` until the phone has
 * answered.
 */
export function useReduceMotion(untilKnown = false): boolean {
  const [isReduced, setIsReduced] = useState(untilKnown);

  useEffect(() => {
    AccessibilityInfo.isReduceMotionEnabled().then(setIsReduced, () => undefined);
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setIsReduced);
    return () => subscription.remove();
  }, []);

  return isReduced;
}
