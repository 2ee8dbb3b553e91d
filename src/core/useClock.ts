import { useEffect, useState } from 'react';

/** What a clock says, read again as often as it matters to what is on view. Without an interval it stands still. */
export function useClock<Reading extends number | string>(read: () => Reading, everyMs: number | null): Reading {
  const [now, setNow] = useState(read);

  useEffect(() => {
    if (everyMs === null) return;
    const tick = () => setNow(read());
    tick();
    const timer = setInterval(tick, everyMs);
    return () => clearInterval(timer);
  }, [read, everyMs]);

  return now;
}
