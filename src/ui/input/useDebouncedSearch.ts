import { useEffect, useEffectEvent } from 'react';

/**
 * Calls `search` once the user stops typing, unless the text, without spaces around it, is the one already searched
 * for.
 */
export function useDebouncedSearch(
  typed: string,
  searched: string,
  search: (words: string) => void,
  pauseMs = 300,
): void {
  const words = typed.trim();
  const begin = useEffectEvent(() => search(words));
  useEffect(() => {
    if (words === searched) return;
    const pause = setTimeout(() => begin(), pauseMs);
    return () => clearTimeout(pause);
  }, [words, searched, pauseMs]);
}
