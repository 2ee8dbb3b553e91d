import { useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';

/**
 * Returns a function that tells whether the user is still on the screen that started a slow action. The focused route
 * says too little: it may show the next record by then.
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
