import { z } from 'zod';
import { normalizeCurrency, optionalNumber } from '@/core/coercion';
import { figure, optionalText } from '@/core/fields';
import { listAnswer } from '@/core/listOf';
import { money, optionalMinorUnits } from '@/core/money';

/** A driver's statement with its last change. */
const auditRecord = z
  .object({
    id: z.string(),
    statementNumber: optionalText,
    driverName: optionalText,
    actorRole: optionalText,
    actor: optionalText,
    timestamp: optionalText,
    status: optionalText,
    /** "HIGH" for a statement that needs attention. */
    severity: optionalText,
    totalOrders: figure,
    totalDueCents: optionalMinorUnits,
    currency: z.unknown().optional().transform(normalizeCurrency),
  })
  .transform(({ totalDueCents, currency, ...record }) => ({ ...record, totalDue: money(totalDueCents, currency) }));
export type TenantAuditRecord = z.infer<typeof auditRecord>;

export const auditSchema = z.object({
  /** Counters by name, in the order in which they are shown. */
  summary: z.record(z.string(), z.unknown().transform(optionalNumber)).catch({}),
  records: listAnswer(auditRecord),
});
