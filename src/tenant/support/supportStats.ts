import { z } from 'zod';
import { figure } from '@/core/fields';

const tickets = z.object({
  total: figure,
  new: figure,
  underReview: figure,
  inProgress: figure,
  resolved: figure,
});
const NONE = { total: 0, new: 0, underReview: 0, inProgress: 0, resolved: 0 };

/** Counts of incoming tickets and of requests to the platform. */
export const supportStatsSchema = z.object({ incoming: tickets.catch(NONE), escalation: tickets.catch(NONE) });
type TenantSupportStats = z.infer<typeof supportStatsSchema>;

/** The number of incoming tickets that are not resolved. */
export function supportBacklog({ incoming }: TenantSupportStats): number {
  return incoming.new + incoming.underReview + incoming.inProgress;
}

/** Periods that the server can count. `from` and `to` go only with "custom". */
export type SupportPeriod =
  { range: '24h' | '7d' | '30d' | '3m' | '1y' } | { range: 'custom'; from: string; to: string };
