import { useEffect, useLayoutEffect, useState } from 'react';
import { noteVisit } from '@/core/polling';
import { queryClient } from '@/core/queryCache';

/**
 * The open section of a screen, as `useState` gives it. Opening a section is a visit, too: what it shows is read again,
 * unless that was done a moment ago.
 */
export function useSection<Section>(first: Section) {
  const [section, open] = useState(first);

  // Before the effects in which the section's reads decide whether they are due.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each section is a visit.
  useLayoutEffect(noteVisit, [section]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each section is a reason to read again.
  useEffect(() => {
    void queryClient.refetchQueries({ type: 'active', stale: true }, { cancelRefetch: false });
  }, [section]);

  return [section, open] as const;
}
