import { queryOptions } from '@tanstack/react-query';
import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { queryClient } from '@/core/queryCache';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';

const workspaceIdentitySchema = z.object({
  tenant: z.object({ id: z.string(), name: z.string().min(1).max(500) }),
});

const identityOf = (merchant: MobileSession) =>
  queryOptions({
    queryKey: ['merchant-workspace-identity', mobileSessionOwner(merchant)],
    queryFn: () =>
      http({
        path: '/api/merchant/tenant-relationships/workspace',
        ...call(merchant),
        answer: workspaceIdentitySchema,
      }),
  });

/**
 * The operator for whom the merchant works now. A store may work for several, and a switch between them leaves the
 * session as it was, so only the server knows.
 */
export async function currentTenantId(merchant: MobileSession): Promise<string | undefined> {
  const identity = await queryClient.ensureQueryData(identityOf(merchant)).catch(() => undefined);
  return identity?.tenant.id ?? merchant.tenantId;
}
