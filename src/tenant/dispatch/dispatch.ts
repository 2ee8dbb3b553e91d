import { z } from 'zod';
import { listOf } from '@/core/listOf';

/** A driver whom the server offers for one order. The nearest comes first. */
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
  /** The order's `updatedAt` as the person saw it. */
  expectedUpdatedAt: string | undefined;
};

const VERSION = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}:\d{2}(\.\d+)?Z$/;

/** Only an order that names its version can be assigned: otherwise nobody would notice that somebody else was faster. */
export function isTenantDispatchVersion(value: unknown): value is string {
  if (typeof value !== 'string' || !VERSION.test(value)) return false;
  const seconds = value.slice(0, 19);
  const time = new Date(`${seconds}Z`);
  // The 30th of February is read as the 1st of March, or not at all.
  return !Number.isNaN(time.getTime()) && time.toISOString().startsWith(seconds);
}
