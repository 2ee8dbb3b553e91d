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
