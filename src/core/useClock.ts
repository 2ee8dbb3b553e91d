import { useEffect, useState } from 'react';

/** What a clock says, read again as often as it matters to what is on view. Without an interval it stands still. */
export function useClock<Reading extends number | string>(read: () => Reading, everyMs: number | null): Reading {
  const [now, setNow] = useState(read);
  const [pace, setPace] = useState(everyMs);
  // A clock that goes again must not show for a moment when it was stopped.
  if (pace !== everyMs) {
    setPace(everyMs);
    setNow(read());
  }

  useEffect(() => {
    if (everyMs === null) return;
    const tick = () => setNow(read());
    tick();
    const timer = setInterval(tick, everyMs);
    return () => clearInterval(timer);
  }, [read, everyMs]);

  return now;
}
