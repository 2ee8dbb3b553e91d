import { useEffect, useState } from 'react';

/** A value that depends on the time, such as the seconds left, read again at this interval. Null stops it. */
export function useClock<Reading extends number | string>(read: () => Reading, everyMs: number | null): Reading {
  const [now, setNow] = useState(read);
  const [pace, setPace] = useState(everyMs);
  // When the clock starts again, the first frame must not show the time at which it was stopped.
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
