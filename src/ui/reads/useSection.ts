import { useEffect, useState } from 'react';
import { noteVisit } from '@/core/polling';
import { queryClient } from '@/core/queryCache';

/**
 * The open section of a screen, as `useState` gives it. Opening a section is a visit, too: what it shows is read again,
 * unless that was done a moment ago.
 */
export function useSection<Section>(first: Section) {
  const [section, setSection] = useState(first);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each section is a reason to read again.
  useEffect(() => {
    void queryClient.refetchQueries({ type: 'active', stale: true }, { cancelRefetch: false });
  }, [section]);

  function open(next: Section) {
    noteVisit();
    setSection(next);
  }

  return [section, open] as const;
}
