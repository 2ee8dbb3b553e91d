/*
 * Reads pages of merchant or driver applications for the tenant, with the type of application
 * selecting both the cache key and the server path.
 */
import type { ReviewedType } from '@/accounts/applications/review.api';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type ApplicationStage, tenantApplicationListSchema } from './applications';

const lists = {
  MERCHANT_APPLICATION: { key: 'merchant-requests', path: '/api/tenant/merchant-applications' },
  DRIVER_APPLICATION: { key: 'driver-requests', path: '/api/tenant/driver-applications' },
} as const;

/**
 * Leading part of the key of each list page. The review steps name it as changed, so it must stay
 * a prefix of the key used below, whatever the stage or page.
 */
export const applicationsKey = (type: ReviewedType) => ['tenant', lists[type].key];

/** A page of applications to the operator, at one stage of the review or at any. */
export function useTenantApplications(type: ReviewedType, stage?: ApplicationStage, page = 1) {
  return useSessionQuery({
    role: 'tenant',
    key: [...applicationsKey(type), stage ?? '', String(page)],
    read: (tenant) =>
      http({ path: lists[type].path, query: { page, stage }, ...call(tenant), answer: tenantApplicationListSchema }),
  });
}
