import { useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';

/**
 * For what comes late: whether the person is still on the screen that asked for it. That its route is in front says too
 * little, as the next record opens under the same one.
 */
export function useIsStillHere(): () => boolean {
  const navigation = useNavigation();
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return () => isMounted.current && navigation.isFocused();
}
