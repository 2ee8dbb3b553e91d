import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { noteVisit } from '@/core/polling';

/**
 * The open section of a screen, as `useState` gives it. Opening a section is a visit, too: what is on view is read again,
 * unless that was done a moment ago.
 */
export function useSection<Section>(first: Section) {
  const [section, setSection] = useState(first);
  const cache = useQueryClient();

  function open(next: Section) {
    setSection(next);
    noteVisit();
    void cache.refetchQueries({ type: 'active', stale: true }, { cancelRefetch: false });
  }

  return [section, open] as const;
}
