import { z } from 'zod';
import { asNumber } from '@/core/coercion';

const counter = z
  .unknown()
  .optional()
  .transform((value) => asNumber(value));
const tickets = z.object({
  total: counter,
  new: counter,
  underReview: counter,
  inProgress: counter,
  resolved: counter,
});
const NONE = { total: 0, new: 0, underReview: 0, inProgress: 0, resolved: 0 };

/** How many tickets have come to the operator, and how many it has passed on to the platform. */
export const supportStatsSchema = z.object({ incoming: tickets.catch(NONE), escalation: tickets.catch(NONE) });
type TenantSupportStats = z.infer<typeof supportStatsSchema>;

/** Tickets that still need somebody. */
export function supportBacklog({ incoming }: TenantSupportStats): number {
  return incoming.new + incoming.underReview + incoming.inProgress;
}

/** The periods that the server can count; the two moments belong to "custom". */
export type SupportPeriod =
  { range: '24h' | '7d' | '30d' | '3m' | '1y' } | { range: 'custom'; from: string; to: string };
