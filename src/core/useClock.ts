import { use, useEffect, useState } from 'react';
import { IsSeenContext } from './isSeen';

type Pace = { ticks: Set<() => void>; timer: ReturnType<typeof setInterval> };

/** The running clocks, by their interval. Those of one pace tick together, so that they are drawn together. */
const paces = new Map<number, Pace>();

function startPace(ms: number): Pace {
  const ticks = new Set<() => void>();
  const timer = setInterval(() => {
    for (const tick of ticks) tick();
  }, ms);
  const pace = { ticks, timer };
  paces.set(ms, pace);
  return pace;
}

/** Calls `tick` at this interval until the returned function is called. */
function tickEvery(ms: number, tick: () => void): () => void {
  const { ticks, timer } = paces.get(ms) ?? startPace(ms);
  ticks.add(tick);
  return () => {
    ticks.delete(tick);
    if (ticks.size > 0) return;
    clearInterval(timer);
    paces.delete(ms);
  };
}

/**
 * A value that depends on the time, such as the seconds left, read again at this interval. Null stops it. It also rests
 * while its screen is hidden, and is read anew before that comes into view.
 */
export function useClock<Reading extends number | string>(read: () => Reading, everyMs: number | null): Reading {
  const pace = use(IsSeenContext) ? everyMs : null;
  const [now, setNow] = useState(read);
  const [lastPace, setLastPace] = useState(pace);
  // When the clock starts again, the first frame must not show the time at which it was stopped.
  if (lastPace !== pace) {
    setLastPace(pace);
    setNow(read());
  }

  useEffect(() => {
    if (pace === null) return;
    const tick = () => setNow(read());
    tick();
    return tickEvery(pace, tick);
  }, [read, pace]);

  return now;
}
