import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { isAnswerMissing } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { queryClient, untilFirstAnswer } from '@/core/queryCache';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import type { MobileSession } from '@/core/session/record';
import { advanceMobileSessionRevision, mobileSessionOwner } from '@/core/session/revision';
import { settle } from '@/core/settle';
import { changeMerchantWorkspace, getMerchantWorkspace } from './merchantWorkspace.api';

const identityOf = (merchant: MobileSession | null) =>
  queryOptions({
    queryKey: ['merchant-workspace-identity', mobileSessionOwner(merchant)],
    queryFn: merchant ? () => getMerchantWorkspace(merchant) : skipToken,
    refetchInterval: untilFirstAnswer,
  });

/** For whom the merchant works, as long as the server says so. */
export function useMerchantWorkspaceIdentity() {
  const { user } = useAuth();
  return useQuery(identityOf(user?.role === 'merchant' ? user : null));
}

/**
 * The operator for whom the merchant works now. A store may work for several, and a switch between them leaves the
 * session as it was, so only the server knows.
 */
export async function currentTenantId(merchant: MobileSession): Promise<string | undefined> {
  const identity = await queryClient.ensureQueryData(identityOf(merchant)).catch(() => undefined);
  return identity?.tenant.id ?? merchant.tenantId;
}

/** Whether the screens show the work for this operator, and the server agrees: another phone may have switched. */
export async function isInMerchantWorkspace(merchant: MobileSession, tenantId: string): Promise<boolean> {
  if (queryClient.getQueryData(identityOf(merchant).queryKey)?.tenant.id !== tenantId) return false;
  const identity = await getMerchantWorkspace(merchant).catch(() => undefined);
  return identity?.tenant.id === tenantId;
}

/**
 * Lets the store work for another operator. The caller then leads to a screen of the new workspace, and counts the
 * switch with `advanceMerchantWorkspaceRevision` once it is there.
 */
export async function enterMerchantWorkspace(merchant: MobileSession, tenantId: string): Promise<void> {
  const { queryKey } = identityOf(merchant);
  try {
    await settle<string | undefined>({
      record: 'merchant workspace',
      intent: tenantId,
      before: undefined,
      send: async () => {
        await changeMerchantWorkspace(merchant, tenantId);
        return tenantId;
      },
      read: async () => {
        const identity = await getMerchantWorkspace(merchant);
        queryClient.setQueryData(queryKey, identity);
        return identity.tenant.id;
      },
      isDone: (now) => now === tenantId,
    });
  } catch (error) {
    // Nobody knows for whom the store works now, so no operator is named until the server has said it.
    if (isAnswerMissing(error)) void queryClient.resetQueries({ queryKey });
    throw error;
  }
  await forgetLastOperator();
}

/**
 * Finishes a switch whose answer was lost: the server says later that the store works for another operator than the one
 * of whom the screens were read.
 */
export function useLateSwitch(tenantId: string | undefined): void {
  const shown = useRef<string>(undefined);
  useEffect(() => {
    if (!tenantId) return;
    const last = shown.current;
    shown.current = tenantId;
    if (last && last !== tenantId) void forgetLastOperator().then(advanceMerchantWorkspaceRevision);
  }, [tenantId]);
}

/** Nothing that was read for the last operator stays, nor does an answer that is still on its way. */
async function forgetLastOperator(): Promise<void> {
  advanceMobileSessionRevision();
  await queryClient.cancelQueries();
  queryClient.clear();
}
