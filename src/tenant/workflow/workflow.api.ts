/*
 * Reads the operator's workflow and switches one step of it, at the same path. The read yields the
 * list that workflowSchema unwraps; the switch yields nothing.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type WorkflowSwitch, workflowSchema } from './workflow';

export function getWorkflow(session: MobileSession) {
  return http({ path: '/api/tenant/workflow', ...call(session), answer: workflowSchema });
}

export async function switchTransition(session: MobileSession, body: WorkflowSwitch): Promise<void> {
  await http({ method: 'PATCH', path: '/api/tenant/workflow', ...call(session), body });
}
