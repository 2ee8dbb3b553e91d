import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type TenantWorkflowTransition, type WorkflowSwitch, withSwitch } from './workflow';
import { getWorkflow, switchTransition } from './workflow.api';

const WORKFLOW = ['tenant', 'workflow'];

export function useTenantWorkflow() {
  return useSessionQuery({ role: 'tenant', key: WORKFLOW, read: getWorkflow });
}

/** Ends when the list shows what has become of it. */
export function useUpdateTenantWorkflow() {
  const { user } = useAuth();
  const cache = useQueryClient();

  return useMutation({
    mutationFn: async (change: WorkflowSwitch) => {
      const session = requireUser(user);
      const show = (transitions: TenantWorkflowTransition[]) => {
        cache.setQueriesData({ queryKey: WORKFLOW }, transitions);
        return transitions;
      };
      await settle({
        record: 'workflow',
        wish: change,
        before: cache.getQueriesData<TenantWorkflowTransition[]>({ queryKey: WORKFLOW })[0]?.[1] ?? [],
        send: async (before) => {
          await switchTransition(session, change);
          return show(withSwitch(before, change));
        },
        read: async () => show(await getWorkflow(session)),
        isDone: (now) => now.some(({ id, isActive }) => id === change.id && isActive === change.isActive),
      });
    },
    onSuccess: () => void cache.invalidateQueries({ queryKey: WORKFLOW }),
  });
}
