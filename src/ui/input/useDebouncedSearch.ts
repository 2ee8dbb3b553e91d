import { useEffect, useEffectEvent } from 'react';

/** Searches once the person pauses, and leaves blanks around the words away. What is taken back in time asks nothing. */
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
