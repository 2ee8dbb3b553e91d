type Timer = { at: number; act: () => void; every?: number };

/** The time of a running app. It passes only as far as it is let, so that nobody waits for an animation or a poll. */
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
    // Without any pause, what repeats itself would keep the time from passing.
    const pause = Math.max(1, Number(delay) || 0);
    this.count += 1;
    if (!this.hasEnded)
      this.waiting.set(this.count, { at: this.time + pause, act, every: isRepeated ? pause : undefined });
    return this.count;
  }

  remove(id: number): void {
    this.waiting.delete(id);
  }

  /** Goes on to what is due next, and does it. When nothing is due until then, the time is over and the answer is no. */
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

  /** The app has been closed. Whatever it still waits for never comes. */
  end(): void {
    this.hasEnded = true;
    this.waiting.clear();
  }
}
