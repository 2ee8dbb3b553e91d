import { z } from 'zod';
import { optionalText } from '@/core/fields';

/** What became of one driver's statement, and who did it last. */
const auditRecord = z.object({
  id: z.string(),
  statementNumber: z.string(),
  driverName: optionalText,
  actorRole: optionalText,
  actor: optionalText,
  timestamp: optionalText,
  status: optionalText,
  /** "HIGH" for what needs somebody. */
  severity: optionalText,
  totalOrders: z.number().catch(0),
  totalDueCents: z.number().catch(0),
  currency: optionalText,
});
export type TenantAuditRecord = z.infer<typeof auditRecord>;

export const auditSchema = z.object({
  /** Counted by the server, in the order in which they are shown. */
  summary: z.record(z.string(), z.number()).catch({}),
  records: z.array(auditRecord),
});
