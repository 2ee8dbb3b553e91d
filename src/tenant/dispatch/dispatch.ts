import { z } from 'zod';
import { listOf } from '@/core/listOf';

/** A driver who can take an order. The server lists the nearest one first. */
const dispatchCandidate = z.object({
  id: z.string().min(1),
  name: z.string().catch(''),
  vehicleType: z.string().optional().catch(undefined),
  employmentType: z.string().optional().catch(undefined),
});
export type DispatchCandidate = z.infer<typeof dispatchCandidate>;

export const eligibleDriversSchema = z.object({ drivers: listOf(dispatchCandidate) });

export type DispatchAssignment = {
  orderId: string;
  driverId: string;
  /** The order's `updatedAt` as it was shown to the user. */
  expectedUpdatedAt: string | undefined;
};

const VERSION = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}:\d{2}(\.\d+)?Z$/;

/**
 * Whether the text can serve as the order's version. Without a version, a colleague's assignment made meanwhile would
 * be overwritten.
 */
export function isTenantDispatchVersion(value: unknown): value is string {
  if (typeof value !== 'string' || !VERSION.test(value)) return false;
  const seconds = value.slice(0, 19);
  const time = new Date(`${seconds}Z`);
  // An impossible date, such as February 30, turns into another day or is invalid.
  return !Number.isNaN(time.getTime()) && time.toISOString().startsWith(seconds);
}
