import type { PositionFix } from '@/platform/positionFix';

/** A fix carries the time of the satellites, and the clock of a phone may be slow. */
const LONGEST_LEAD_MS = 30_000;

/** The age up to which a position says where a driver is who waits for offers. */
export const OLDEST_FIX_FOR_OFFERS_MS = 90_000;

/** Whether it is a place on earth, where the device was a short while ago. */
export function isRecentFix({ lat, lng, timestamp }: PositionFix, oldestMs: number): boolean {
  const age = Date.now() - timestamp;
  return age <= oldestMs && age >= -LONGEST_LEAD_MS && Math.abs(lat) <= 90 && Math.abs(lng) <= 180;
}

/** Only the latest counts: an earlier one says where the device no longer is. */
export function newestFix(fixes: PositionFix[]): PositionFix | undefined {
  return [...fixes].sort((one, other) => other.timestamp - one.timestamp)[0];
}
