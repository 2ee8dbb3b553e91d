import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { tenantApplicationListSchema } from './applications';

/** Stores that want to work with the operator, at one stage of their review or at any. */
export function useTenantMerchantRequests(stage?: string, page = 1) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'merchant-requests', stage ?? '', String(page)],
    read: (tenant) =>
      http({
        path: '/api/tenant/merchant-applications',
        query: { page, stage },
        ...call(tenant),
        answer: tenantApplicationListSchema,
      }),
  });
}

/** The same of drivers. */
export function useTenantDriverRequests(stage?: string, page = 1) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'driver-requests', stage ?? '', String(page)],
    read: (tenant) =>
      http({
        path: '/api/tenant/driver-applications',
        query: { page, stage },
        ...call(tenant),
        answer: tenantApplicationListSchema,
      }),
  });
}
