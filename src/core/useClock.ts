import { useEffect, useState } from 'react';
import { marketDay } from './marketDay';
import { serverNow } from './serverClock';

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

/** The clock of a phone that sleeps stands still. In the morning, the new day must be there before the first press. */
const A_SECOND = 1_000;
const today = () => marketDay(serverNow());

/** Today's date in the market, such as "2026-08-02". A screen may stay open for days, so it never keeps the date. */
export const useToday = () => useClock(today, A_SECOND);
