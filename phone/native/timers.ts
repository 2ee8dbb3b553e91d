type Timer = { at: number; act: () => void; every?: number };

/** The clock and the timers of an app. The clock only moves when `next` is called, so no run waits in real time. */
export class Timers {
  private readonly startedAt: number;
  private time: number;
  private count = 0;
  private readonly waiting = new Map<number, Timer>();
  private hasEnded = false;

  constructor(startedAt: number) {
    this.startedAt = startedAt;
    this.time = startedAt;
  }

  now(): number {
    return this.time;
  }

  sinceStart(): number {
    return this.time - this.startedAt;
  }

  add(act: () => void, delay = 0, isRepeated = false): number {
    // An interval of 0 ms would run for ever at the same moment.
    const pause = Math.max(1, Number(delay) || 0);
    this.count += 1;
    if (!this.hasEnded)
      this.waiting.set(this.count, { at: this.time + pause, act, every: isRepeated ? pause : undefined });
    return this.count;
  }

  remove(id: number): void {
    this.waiting.delete(id);
  }

  /** Moves the clock to the next timer and runs it, or to `until` and returns false when none is due by then. */
  next(until: number): boolean {
    let next: [number, Timer] | undefined;
    for (const entry of this.waiting) if (entry[1].at <= until && (!next || entry[1].at < next[1].at)) next = entry;
    this.time = next ? Math.max(this.time, next[1].at) : until;
    if (!next) return false;
    const [id, { act, every }] = next;
    if (every) this.waiting.set(id, { at: this.time + every, act, every });
    else this.waiting.delete(id);
    act();
    return true;
  }

  /** Drops all timers, also those that the closed app may still set. */
  end(): void {
    this.hasEnded = true;
    this.waiting.clear();
  }
}
