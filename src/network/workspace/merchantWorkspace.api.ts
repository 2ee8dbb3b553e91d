import { z } from 'zod';
import { call } from '@/core/call';
import { sameId } from '@/core/fields';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';

const workspaceIdentitySchema = z.object({
  tenant: z.object({ id: z.string(), name: z.string().min(1).max(500) }),
});

export type WorkspaceIdentity = z.infer<typeof workspaceIdentitySchema>;

/** The operator that the store currently works for. */
export async function getMerchantWorkspace(merchant: MobileSession): Promise<WorkspaceIdentity> {
  return http({
    path: '/api/merchant/tenant-relationships/workspace',
    ...call(merchant),
    answer: workspaceIdentitySchema,
  });
}

/** Switches the store to another operator. An answer that names a different one counts as a failure. */
export async function changeMerchantWorkspace(session: MobileSession, tenantId: string): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/merchant/tenant-relationships/workspace',
    session,
    body: { tenantId },
    answer: z.object({ success: z.literal(true), tenant: z.object({ id: sameId(tenantId) }) }),
  });
}
