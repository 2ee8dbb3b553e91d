import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

type Refetch = (options: { cancelRefetch: boolean }) => unknown;

/**
 * Reads again each time the user comes to the screen, unless a read is already running. `isNeeded` is false while the
 * user has not chosen what to read.
 */
export function useReadOnFocus(refetch: Refetch, isNeeded = true): void {
  useFocusEffect(
    useCallback(() => {
      if (isNeeded) void refetch({ cancelRefetch: false });
    }, [refetch, isNeeded]),
  );
}
