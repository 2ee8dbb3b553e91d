import { useEffect, useState } from 'react';

/** What a clock says, read again as often as it matters to what is on view. */
export function useClock(read: () => number, everyMs: number): number {
  const [now, setNow] = useState(read);

  useEffect(() => {
    const timer = setInterval(() => setNow(read()), everyMs);
    return () => clearInterval(timer);
  }, [read, everyMs]);

  return now;
}
