/*
 * Gives tenant screens their reads of direct requests and the two commands that change them. The
 * reads run in the tenant role, each under its own key from qk. A command hands useCommand a plan
 * that holds the record as the user last saw it, a way to send the change, a way to read the
 * record again, and a test that compares the two. The keys under changes name the further reads
 * that the command affects.
 */
import { api } from '@/business/adapter';
import type { DirectRequest, DirectRequestSettings } from '@/business/directRequests/directRequest';
import type { DirectRequestUpdate } from '@/business/directRequests/directRequests';
import { isConflict } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { REQUEST_ANEW_MS } from './customerRequests.queries';
import type { RuleUpdate } from './feeRule';

export function useTenantDirectRequests() {
  return useSessionQuery({
    role: 'tenant',
    key: qk.directRequests.tenantList(),
    read: (tenant) => api().directRequests.tenantList(tenant),
  });
}

/**
 * Repeats the read at the interval that customerRequests.queries defines, so an open request
 * follows what the other side does.
 */
export function useTenantDirectRequest(id: string) {
  return useSessionQuery({
    role: 'tenant',
    key: qk.directRequests.tenantDetails(id),
    read: (tenant) => api().directRequests.tenantDetails(tenant, id),
    needs: id,
    refetchInterval: REQUEST_ANEW_MS,
  });
}

export function useTenantDirectRequestAccounting() {
  return useSessionQuery({
    role: 'tenant',
    key: qk.directRequests.tenantAccounting(),
    read: (tenant) => api().directRequests.tenantAccounting(tenant),
  });
}

export function useTenantDirectRequestSettings() {
  return useSessionQuery({
    role: 'tenant',
    key: qk.directRequests.tenantSettings(),
    read: (tenant) => api().directRequests.tenantSettings(tenant),
  });
}

export type DirectRequestAction = DirectRequestUpdate & {
  /** Whether the request now shows that the action was carried out. */
  isDone: (now: DirectRequest, before: DirectRequest) => boolean;
};

export function useTenantUpdateDirectRequest(id: string) {
  return useCommand<{ seen: DirectRequest; action: DirectRequestAction }, DirectRequest>({
    role: 'tenant',
    shownBy: qk.directRequests.tenantDetails(id),
    // Taking isDone out of the action leaves update with the fields to send and no function among
    // them. The intent blanks expectedUpdatedAt while the send still carries it, so the same
    // change made from two versions of the request has one intent.
    plan: (tenant, { seen, action: { isDone, ...update } }) => {
      let isRefused = false;
      return {
        record: `direct request ${id}`,
        intent: { ...update, expectedUpdatedAt: undefined },
        before: seen,
        send: () =>
          api()
            .directRequests.tenantUpdate(tenant, id, update)
            .catch((error) => {
              // The flag belongs to this one plan and is shared with isDone below, which runs
              // after the send has failed.
              isRefused = isConflict(error);
              // Without the rethrow, the catch would turn a failed send into a success with no
              // request in it.
              throw error;
            }),
        read: () => api().directRequests.tenantDetails(tenant, id),
        // After a refusal, an equal price in the request is a colleague's, so it does not count as this command's
        // success.
        isDone: (now, before) => !isRefused && isDone(now, before),
      };
    },
    changes: () => [qk.directRequests.any()],
  });
}

export function useTenantUpdateDirectRequestSettings() {
  return useCommand<{ seen: DirectRequestSettings; update: RuleUpdate }, DirectRequestSettings>({
    role: 'tenant',
    shownBy: qk.directRequests.tenantSettings(),
    plan: (tenant, { seen, update }) => ({
      record: 'direct request settings',
      intent: { type: update.type, value: update.value },
      before: seen,
      send: () => api().directRequests.tenantUpdateSettings(tenant, update),
      read: () => api().directRequests.tenantSettings(tenant),
      // Type and value alone prove nothing when the update repeats the rule already in force,
      // because they match before anything has arrived. A changed updatedAt shows that the
      // settings were saved since they were seen.
      isDone: ({ defaultRule, updatedAt }, before) =>
        updatedAt !== before.updatedAt && defaultRule.type === update.type && defaultRule.value === update.value,
    }),
    changes: () => [qk.directRequests.tenantAccounting()],
  });
}
