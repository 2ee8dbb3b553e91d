import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

type Refetch = (options: { cancelRefetch: boolean }) => unknown;

/** Reads again each time the screen comes to the front, unless an answer is on its way already. */
export function useReadOnFocus(refetch: Refetch): void {
  useFocusEffect(useCallback(() => void refetch({ cancelRefetch: false }), [refetch]));
}
