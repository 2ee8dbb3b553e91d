import { z } from 'zod';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { PositionFix } from '@/platform/positionFix';
import { isRecentFix, timeForServer } from './recentPosition';

const OLDEST_FIX_MS = 120_000;

/** Position in degrees, metres and metres per second. Values that are unknown or impossible are null. */
export type DriverLocationPoint = {
  latitude: number;
  longitude: number;
  accuracyMeters: number | null;
  headingDegrees: number | null;
  speedMetersPerSecond: number | null;
  recordedAt: string;
};

/** The position as the server expects it, or undefined when it no longer says where the driver is. */
export function locationPoint(fix: PositionFix): DriverLocationPoint | undefined {
  if (!isRecentFix(fix, OLDEST_FIX_MS)) return undefined;
  return {
    latitude: fix.lat,
    longitude: fix.lng,
    accuracyMeters: upTo(5000, fix.accuracy),
    headingDegrees: upTo(359.999, fix.heading),
    speedMetersPerSecond: upTo(100, fix.speed),
    recordedAt: timeForServer(fix),
  };
}

function upTo(most: number, value: number | null): number | null {
  return value !== null && value >= 0 && value <= most ? value : null;
}

const acceptedPoint = z.object({ location: z.object({ recordedAt: z.string() }) });

/** Sends the driver's position for an order. Resolves to the time of the position that the server has accepted. */
export async function publishDriverOrderLocation(
  session: MobileSession,
  orderId: string,
  point: DriverLocationPoint,
): Promise<string> {
  const { location } = await http({
    method: 'POST',
    path: '/api/driver/orders/{orderId}/location',
    values: { orderId },
    session,
    body: point,
    answer: acceptedPoint,
  });
  return location.recordedAt;
}
