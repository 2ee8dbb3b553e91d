import { useIsFocused } from 'expo-router';
import { type PropsWithChildren, useLayoutEffect } from 'react';
import { IsSeenContext } from '@/core/isSeen';
import { noteVisit } from '@/core/polling';

/**
 * Wraps each screen of a workspace. A screen that the user has left stays mounted, but reads nothing until it comes
 * into view again.
 */
export function ReadsWhileSeen({ children }: PropsWithChildren) {
  const isSeen = useIsFocused();
  // Before the effects in which the screen's reads decide whether they are due.
  useLayoutEffect(() => {
    if (isSeen) noteVisit();
  }, [isSeen]);
  return <IsSeenContext value={isSeen}>{children}</IsSeenContext>;
}
