export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export function timeText(time: number): string {
  return new Date(time).toISOString();
}

/** The market's local time is three hours ahead of UTC. Business days and weeks begin at local midnight. */
export const MARKET_AHEAD = 3 * HOUR;

/** The date in the market, such as "2026-08-02". */
export function dayText(time: number): string {
  return timeText(time + MARKET_AHEAD).slice(0, 10);
}

/** Day and time in the market as documents name them, such as "2026-08-02 14:30". */
export function localTime(time: string | null): string {
  if (!time) return '';
  const local = timeText(Date.parse(time) + MARKET_AHEAD);
  return `${local.slice(0, 10)} ${local.slice(11, 16)}`;
}

/** Something that the sandbox does by itself at a given time. */
export type Due = { at: number; act: () => void };

/** The time in the sandbox. A test can move it forward, and everything that falls due on the way happens. */
export class Clock {
  /** Gives the real time, to which `moveBy` adds. `Date.now` is looked up with each call, because tests replace it. */
  source: () => number = () => Date.now();
  private ahead = 0;
  private passed = Date.now();
  private moment: number | null = null;

  now(): number {
    return this.moment ?? this.source() + this.ahead;
  }

  /** The current time as an ISO text, as records and answers hold it. */
  text(): string {
    return timeText(this.now());
  }

  moveBy(milliseconds: number): void {
    this.ahead += milliseconds;
  }

  /**
   * A new version for a record that changes now. It is always later than the previous one, also within the same
   * millisecond.
   */
  version(previous: string | null): string {
    return timeText(Math.max(this.now(), previous ? Date.parse(previous) + 1 : 0));
  }

  /** Runs everything that has fallen due, in order, each with the clock at the time at which it was due. */
  catchUp(next: () => Due | undefined): void {
    const until = this.now();
    for (let due = next(); due && due.at <= until; due = next()) {
      // An event can become due late, for example because a user has just signed out. It must not happen before the
      // last event.
      this.passed = Math.max(due.at, this.passed);
      this.moment = this.passed;
      due.act();
    }
    this.moment = null;
    this.passed = until;
  }
}
