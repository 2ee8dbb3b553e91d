export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export function timeText(time: number): string {
  return new Date(time).toISOString();
}

/** Days and weeks of business begin at midnight in the market, three hours before UTC. */
export const MARKET_AHEAD = 3 * HOUR;

/** The day that it is in the market: "2026-08-02". */
export function dayText(time: number): string {
  return timeText(time + MARKET_AHEAD).slice(0, 10);
}

/** What happens by itself at its time. */
export type Due = { at: number; act: () => void };

/** What time it is in the sandbox. A journey moves it, and whatever waits for a deadline happens. */
export class Clock {
  /** The clock that this one follows. `Date.now` is looked up with each call, because tests replace it. */
  source: () => number = () => Date.now();
  private ahead = 0;
  private passed = Date.now();
  private moment: number | null = null;

  now(): number {
    return this.moment ?? this.source() + this.ahead;
  }

  /** The same as a text, as records and answers hold it. */
  text(): string {
    return timeText(this.now());
  }

  moveBy(milliseconds: number): void {
    this.ahead += milliseconds;
  }

  /** The version of a record that changes now. Two changes within one millisecond are still two versions. */
  version(previous: string | null): string {
    return timeText(Math.max(this.now(), previous ? Date.parse(previous) + 1 : 0));
  }

  /** Lets everything happen that has fallen due, one after the other, each at the time at which it was due. */
  catchUp(next: () => Due | undefined): void {
    const until = this.now();
    for (let due = next(); due && due.at <= until; due = next()) {
      // What became possible only now, because somebody signed out, does not happen in the past.
      this.passed = Math.max(due.at, this.passed);
      this.moment = this.passed;
      due.act();
    }
    this.moment = null;
    this.passed = until;
  }
}
