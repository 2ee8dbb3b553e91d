import { queryOptions, skipToken } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import type { Order } from '@/business/orders/order';
import { isWaitingFor, phaseOf } from '@/business/orders/orderStatus';
import { isAnswerMissing } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { queryClient, resetSessionQueryCache } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { runCommand } from '@/core/runCommand';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import type { MobileSession } from '@/core/session/record';
import { advanceMobileSessionRevision, mobileSessionOwner } from '@/core/session/revision';
import { storage } from '@/platform/storage';
import { useRead } from '@/ui/reads/useRead';
import { getRelationships } from '../relationships/relationships.api';
import { changeMerchantWorkspace, getMerchantWorkspace, type WorkspaceIdentity } from './merchantWorkspace.api';

const identityOf = (merchant: MobileSession | null) =>
  queryOptions({
    queryKey: [...qk.merchant.workspace(), mobileSessionOwner(merchant)],
    queryFn: merchant
      ? async () => {
          recalled ??= recallLeft().catch(() => undefined);
          await recalled;
          return getMerchantWorkspace(merchant);
        }
      : skipToken,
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
export async function isInMerchantWorkspace(merchant: MobileSession, tenantId: string): Promise<boolean> {
  if (queryClient.getQueryData(identityOf(merchant).queryKey)?.tenant.id !== tenantId) return false;
  const identity = await getMerchantWorkspace(merchant).catch(() => undefined);
  return identity?.tenant.id === tenantId;
}

/** An operator whose workspace was left while the store had orders of his to prepare, or to accept. */
type LeftWorkspace = WorkspaceIdentity['tenant'] & { owner: string; at: number; hasNew: boolean };
let left: LeftWorkspace | undefined;

const LEFT = '@nolto_sy_workspace_left';
/** Longer than a store takes for an order. */
const PREPARED_MS = 3 * 60 * 60_000;
let recalled: Promise<void> | undefined;

/** Android may end the app while the store is cooking, so the phone keeps this operator for the next start. */
async function recallLeft(): Promise<void> {
  left = JSON.parse((await storage.read(LEFT)) ?? 'null') ?? undefined;
}

/** The operator whose orders the store was preparing when it left for the current one, not long ago. */
export function operatorLeftWithOrders(merchant: MobileSession | null, current: string | undefined, now: number) {
  if (!left || !current || left.id === current || now - left.at > PREPARED_MS) return undefined;
  return left.owner === mobileSessionOwner(merchant) ? left : undefined;
}

/** Goes by what the phone has read, so that a store on a slow line does not wait for its orders before it can switch. */
function rememberOrders(merchant: MobileSession): void {
  const operator = queryClient.getQueryData(identityOf(merchant).queryKey)?.tenant;
  if (!operator) return;
  const lists = queryClient.getQueriesData<Order[]>({ queryKey: ['orders'] });
  // An order that was opened from its message may be newer than the list.
  const opened = queryClient.getQueriesData<Order>({ queryKey: qk.orders.anyDetails() });
  const orders = new Map([...opened, ...lists].flatMap(([, read]) => read ?? []).map((order) => [order.id, order]));
  const waiting = [...orders.values()].filter(({ status }) => isWaitingFor(status, 'store'));
  const hasNew = waiting.some(({ status }) => phaseOf(status) === 'placed');
  left = waiting.length > 0 ? { ...operator, owner: mobileSessionOwner(merchant), at: Date.now(), hasNew } : undefined;
}

/**
 * Switches the store to another operator. The caller then opens a screen of the new workspace, and calls
 * `advanceMerchantWorkspaceRevision` once it is there.
 */
export async function switchMerchantWorkspace(merchant: MobileSession, tenantId: string): Promise<void> {
  const { queryKey } = identityOf(merchant);
  const leftBefore = left;
  rememberOrders(merchant);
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
    // The store is probably still where it was, and needs the way back.
    left = leftBefore ?? left;
    // It is unknown which operator the store works for now, so the cached one is dropped until the server has answered.
    if (isAnswerMissing(error)) void queryClient.resetQueries({ queryKey });
    throw error;
  } finally {
    void storage.write(LEFT, JSON.stringify(left ?? null)).catch(() => undefined);
  }
  await forgetWhatWasRead();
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
