export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export function timeText(time: number): string {
  return new Date(time).toISOString();
}

/** The version of a record that changes now. Two changes within one millisecond are still two versions. */
export function nextVersion(previous: string | null): string {
  return timeText(Math.max(Date.now(), previous ? Date.parse(previous) + 1 : 0));
}

/** What time it is in the sandbox. A journey moves it, and whatever waits for a deadline happens. */
export class Clock {
  private ahead = 0;

  now(): number {
    return Date.now() + this.ahead;
  }

  moveBy(milliseconds: number): void {
    this.ahead += milliseconds;
  }
}
