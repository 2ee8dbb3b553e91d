import { queryOptions, skipToken } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import type { Order } from '@/business/orders/order';
import { isWaitingFor } from '@/business/orders/orderStatus';
import { isAnswerMissing } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { queryClient, resetSessionQueryCache } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { runCommand } from '@/core/runCommand';
import { serverNow } from '@/core/serverClock';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import type { MobileSession } from '@/core/session/record';
import { advanceMobileSessionRevision, mobileSessionOwner } from '@/core/session/revision';
import { useRead } from '@/ui/reads/useRead';
import { getRelationships } from '../relationships/relationships.api';
import { changeMerchantWorkspace, getMerchantWorkspace, type WorkspaceIdentity } from './merchantWorkspace.api';

const identityOf = (merchant: MobileSession | null) =>
  queryOptions({
    queryKey: [...qk.merchant.workspace(), mobileSessionOwner(merchant)],
    queryFn: merchant ? () => getMerchantWorkspace(merchant) : skipToken,
    // Another operator empties all screens, so it is asked for when the user returns to the app, not at each visit.
    staleTime: Number.POSITIVE_INFINITY,
  });

/** The operator that the merchant currently works for, as the server says. */
export function useMerchantWorkspaceIdentity() {
  const { user } = useAuth();
  return useRead(identityOf(user?.role === 'merchant' ? user : null));
}

/**
 * Id of the operator that the merchant currently works for. A store may work for several, and a switch between them
 * does not change the session, so the server is asked. The session's operator is used when it does not answer.
 */
export async function currentTenantId(merchant: MobileSession): Promise<string | undefined> {
  const identity = await queryClient.ensureQueryData(identityOf(merchant)).catch(() => undefined);
  return identity?.tenant.id ?? merchant.tenantId;
}

/**
 * The end of a document's name: the current operator, if the store works for several, as the documents of both would look
 * the same. Empty for everybody else. Never fails, so it can be asked for while the document is still on its way.
 */
export async function operatorInFileName(user: MobileSession): Promise<string> {
  if (user.role !== 'merchant') return '';
  const { relationships } = await getRelationships(user).catch(() => ({ relationships: [] }));
  if (relationships.length < 2) return '';
  const current = await currentTenantId(user);
  const name = relationships.find(({ tenantId }) => tenantId === current)?.tenant.name;
  return name ? `-${name}` : '';
}

/** Whether the screens show the work for this operator and the server agrees: another phone may have switched. */
async function isInMerchantWorkspace(merchant: MobileSession, tenantId: string): Promise<boolean> {
  if (queryClient.getQueryData(identityOf(merchant).queryKey)?.tenant.id !== tenantId) return false;
  const identity = await getMerchantWorkspace(merchant).catch(() => undefined);
  return identity?.tenant.id === tenantId;
}

/** The operator whose workspace was left last, if the store had orders of theirs to prepare, or to accept. */
let left: (WorkspaceIdentity['tenant'] & { owner: string; at: number }) | undefined;

/** The operator with whose orders the store was busy when it left for the current one, and the server's time then. */
export function operatorLeftWithOrders(merchant: MobileSession | null, current: string | undefined) {
  const isElsewhere = left && current && left.id !== current && left.owner === mobileSessionOwner(merchant);
  return isElsewhere ? left : undefined;
}

/** Goes by what the phone has read, so that a store on a slow line does not wait for its orders before it can switch. */
function operatorWithOrders(merchant: MobileSession): typeof left {
  const operator = queryClient.getQueryData(identityOf(merchant).queryKey)?.tenant;
  const orders = queryClient.getQueriesData<Order[]>({ queryKey: ['orders'] }).flatMap(([, read]) => read ?? []);
  const isWaiting = orders.some(({ status }) => isWaitingFor(status, 'store'));
  return operator && isWaiting ? { ...operator, owner: mobileSessionOwner(merchant), at: serverNow() } : undefined;
}

/**
 * Switches the store to another operator, and tells whether it had to. If so, the caller then opens a screen of the new
 * workspace, and calls `advanceMerchantWorkspaceRevision` once it is there: all screens start anew, and lose unsaved text.
 */
export async function switchMerchantWorkspace(merchant: MobileSession, tenantId: string): Promise<boolean> {
  if (await isInMerchantWorkspace(merchant, tenantId)) return false;
  const { queryKey } = identityOf(merchant);
  const leaving = operatorWithOrders(merchant);
  try {
    await runCommand<string | undefined>({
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
    // It is unknown which operator the store works for now, so the cached one is dropped until the server has answered.
    if (isAnswerMissing(error)) void queryClient.resetQueries({ queryKey });
    throw error;
  }
  left = leaving;
  await forgetWhatWasRead();
  return true;
}

/**
 * Completes a switch whose answer was lost: when the server names another operator than before, everything that was
 * read for the old one is dropped.
 */
export function useLateSwitch(tenantId: string | undefined): void {
  const shown = useRef<string>(undefined);
  useEffect(() => {
    if (!tenantId) return;
    const last = shown.current;
    shown.current = tenantId;
    if (!last || last === tenantId) return;
    void forgetWhatWasRead().then(advanceMerchantWorkspaceRevision);
  }, [tenantId]);
}

/** Clears everything that was read for the previous operator, and cancels reads that are under way. */
async function forgetWhatWasRead(): Promise<void> {
  advanceMobileSessionRevision();
  await queryClient.cancelQueries();
  resetSessionQueryCache();
}
