import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

type Refetch = (options: { cancelRefetch: boolean }) => unknown;

/**
 * Reads again each time the screen comes to the front, unless an answer is on its way already. `isNeeded` is false while
 * nobody has chosen what is to be read.
 */
export function useReadOnFocus(refetch: Refetch, isNeeded = true): void {
  useFocusEffect(
    useCallback(() => {
      if (isNeeded) void refetch({ cancelRefetch: false });
    }, [refetch, isNeeded]),
  );
}
