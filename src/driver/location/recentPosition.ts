import { serverNow } from '@/core/serverClock';
import type { PositionFix } from '@/platform/positionFix';

/** Clocks differ by some seconds, so a position may seem to come from the future. */
const LONGEST_LEAD_MS = 30_000;

/** Maximum age of the position of a driver who waits for offers. */
export const OLDEST_FIX_FOR_OFFERS_MS = 90_000;

/**
 * When the position was read, by the server's clock. Its own time comes from the satellites or from the phone, whose
 * clock may be minutes off: a time nearer to the phone's clock than to the server's is moved by their difference.
 */
function readAt({ timestamp }: PositionFix): number {
  const [phone, server] = [Date.now(), serverNow()];
  const isPhoneTime = Math.abs(timestamp - phone) < Math.abs(timestamp - server);
  return isPhoneTime ? timestamp + server - phone : timestamp;
}

/**
 * The time of a position as the server expects it. It is never in the future, because the server refuses the positions
 * after it until that time has come.
 */
export function timeForServer(fix: PositionFix): string {
  return new Date(Math.min(readAt(fix), serverNow())).toISOString();
}

/** Whether the position is a place on earth and was read recently. */
export function isRecentFix(fix: PositionFix, oldestMs: number): boolean {
  const age = serverNow() - readAt(fix);
  return age <= oldestMs && age >= -LONGEST_LEAD_MS && Math.abs(fix.lat) <= 90 && Math.abs(fix.lng) <= 180;
}

export function newestFix(fixes: PositionFix[]): PositionFix | undefined {
  return [...fixes].sort((one, other) => other.timestamp - one.timestamp)[0];
}
