/*
 * Requests the audit for the signed-in tenant and has the answer read through auditSchema, which
 * supplies the screen's types.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { auditSchema } from './audit';

export function useTenantAudit() {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'audit'],
    read: (tenant) => http({ path: '/api/tenant/audit', ...call(tenant), answer: auditSchema }),
  });
}
