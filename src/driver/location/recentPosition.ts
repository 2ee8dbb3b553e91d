import { serverNow } from '@/core/serverClock';
import type { PositionFix } from '@/platform/positionFix';

/** Clocks differ by some seconds, so a position may seem to come from the future. */
const LONGEST_LEAD_MS = 30_000;

/** The age up to which a position says where a driver is who waits for offers. */
export const OLDEST_FIX_FOR_OFFERS_MS = 90_000;

/**
 * Whether it is a place on earth, where the device was a short while ago. A position carries the time of the satellites
 * or that of the phone, whose clock may be minutes off. So it is recent by the phone's time or by the server's.
 */
export function isRecentFix({ lat, lng, timestamp }: PositionFix, oldestMs: number): boolean {
  const isRecentBy = (now: number) => now - timestamp <= oldestMs && now - timestamp >= -LONGEST_LEAD_MS;
  return [Date.now(), serverNow()].some(isRecentBy) && Math.abs(lat) <= 90 && Math.abs(lng) <= 180;
}

/** Only the latest counts: an earlier one says where the device no longer is. */
export function newestFix(fixes: PositionFix[]): PositionFix | undefined {
  return [...fixes].sort((one, other) => other.timestamp - one.timestamp)[0];
}
