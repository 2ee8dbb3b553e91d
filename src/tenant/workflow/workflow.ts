import { z } from 'zod';
import { flag, optionalText } from '@/core/fields';

/** A step that an order can take, and who may take it. */
const transition = z.object({
  id: z.string(),
  fromStatusCode: optionalText,
  toStatusCode: optionalText,
  description: optionalText,
  allowedRoles: z.array(z.string()).catch([]),
  /** It belongs to the platform, so the operator cannot switch it. */
  isSystem: flag,
  isActive: flag,
});
export type TenantWorkflowTransition = z.infer<typeof transition>;

export const workflowSchema = z
  .object({ transitions: z.array(transition).default([]) })
  .transform(({ transitions }) => transitions);

/** The step by which the operator's team sends a driver to an order. */
export function isDispatchStep({ fromStatusCode, toStatusCode, isSystem }: TenantWorkflowTransition): boolean {
  return !isSystem && fromStatusCode?.toUpperCase() === 'READY' && toStatusCode?.toUpperCase() === 'ASSIGNED';
}

export type WorkflowSwitch = { id: string; isActive: boolean };

export function withSwitch(transitions: TenantWorkflowTransition[], { id, isActive }: WorkflowSwitch) {
  return transitions.map((one) => (one.id === id ? { ...one, isActive } : one));
}
