/*
 * Gives the screen one hook to read the workflow and one to switch a step. Both use the WORKFLOW
 * key, which ties the command to the list on view.
 */
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { applySwitch, type TenantWorkflowTransition, type WorkflowSwitch } from './workflow';
import { getWorkflow, switchTransition } from './workflow.api';

const WORKFLOW = ['tenant', 'workflow'];

export function useTenantWorkflow() {
  return useSessionQuery({ role: 'tenant', key: WORKFLOW, read: getWorkflow });
}

export function useUpdateTenantWorkflow() {
  return useCommand<WorkflowSwitch, TenantWorkflowTransition[]>({
    role: 'tenant',
    shownBy: WORKFLOW,
    plan: (session, change, shown = []) => ({
      record: `workflow ${change.id}`,
      intent: change.isActive,
      before: shown,
      // The PATCH returns no list, so the new one is worked out from the list before it. Only the
      // step with this id changes; an unknown id changes nothing.
      send: async (before) => {
        await switchTransition(session, change);
        return applySwitch(before, change);
      },
      read: () => getWorkflow(session),
      isDone: (now) => now.some(({ id, isActive }) => id === change.id && isActive === change.isActive),
    }),
  });
}
