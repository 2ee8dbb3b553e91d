import { serverNow } from '@/core/serverClock';
import type { PositionFix } from '@/platform/positionFix';

/** Clocks differ by some seconds, so a position may seem to come from the future. */
const LONGEST_LEAD_MS = 30_000;

/** Maximum age of the position of a driver who waits for offers. */
export const OLDEST_FIX_FOR_OFFERS_MS = 90_000;

/**
 * Whether the position is a place on earth and was read recently. Its time comes from the satellites or from the phone,
 * whose clock may be minutes off, so it may be recent by the phone's clock or by the server's.
 */
export function isRecentFix({ lat, lng, timestamp }: PositionFix, oldestMs: number): boolean {
  const isRecentBy = (now: number) => now - timestamp <= oldestMs && now - timestamp >= -LONGEST_LEAD_MS;
  return [Date.now(), serverNow()].some(isRecentBy) && Math.abs(lat) <= 90 && Math.abs(lng) <= 180;
}

export function newestFix(fixes: PositionFix[]): PositionFix | undefined {
  return [...fixes].sort((one, other) => other.timestamp - one.timestamp)[0];
}
