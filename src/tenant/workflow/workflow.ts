import { z } from 'zod';
import { flag, optionalText } from '@/core/fields';
import { optionalList } from '@/core/listOf';

/** A status change of an order, with the roles that may make it. */
const transition = z.object({
  id: z.string(),
  fromStatusCode: optionalText,
  toStatusCode: optionalText,
  description: optionalText,
  allowedRoles: z.array(z.string()).catch([]),
  /** Set for a step of the platform, which the operator cannot switch off. */
  isSystem: flag,
  isActive: flag,
});
export type TenantWorkflowTransition = z.infer<typeof transition>;

export const workflowSchema = z
  .object({ transitions: optionalList(transition) })
  .transform(({ transitions }) => transitions);

/** Whether this is the step in which the operator's team assigns a driver to an order. */
export function isDispatchStep({ fromStatusCode, toStatusCode, isSystem }: TenantWorkflowTransition): boolean {
  return !isSystem && fromStatusCode?.toUpperCase() === 'READY' && toStatusCode?.toUpperCase() === 'ASSIGNED';
}

export type WorkflowSwitch = { id: string; isActive: boolean };

export function applySwitch(transitions: TenantWorkflowTransition[], { id, isActive }: WorkflowSwitch) {
  return transitions.map((one) => (one.id === id ? { ...one, isActive } : one));
}
