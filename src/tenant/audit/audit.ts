import { z } from 'zod';
import { normalizeCurrency } from '@/core/coercion';
import { optionalText } from '@/core/fields';
import { money, optionalMinorUnits } from '@/core/money';

/** A driver's statement with its last change. */
const auditRecord = z
  .object({
    id: z.string(),
    statementNumber: z.string(),
    driverName: optionalText,
    actorRole: optionalText,
    actor: optionalText,
    timestamp: optionalText,
    status: optionalText,
    /** "HIGH" for a statement that needs attention. */
    severity: optionalText,
    totalOrders: z.number().catch(0),
    totalDueCents: optionalMinorUnits,
    currency: z.unknown().optional().transform(normalizeCurrency),
  })
  .transform(({ totalDueCents, currency, ...record }) => ({ ...record, totalDue: money(totalDueCents, currency) }));
export type TenantAuditRecord = z.infer<typeof auditRecord>;

export const auditSchema = z.object({
  /** Counters by name, in the order in which they are shown. */
  summary: z.record(z.string(), z.number()).catch({}),
  records: z.array(auditRecord),
});
