/*
 * Reads and changes the central wallet over HTTP on behalf of a signed-in session. Every function
 * tests the session's role before it calls `http`, so a wrong role rejects the promise and no
 * request leaves the device. A superadmin's requests go to the console path, those of other
 * admitted roles to the workspace path. The commands of `operateCentralGateway` and
 * `setOwnCollectionModes` resolve to nothing, so a caller that needs the new state has to read the
 * gateway again.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type CentralGateway, centralGatewayAnswer, gatewayRole } from './centralGateway';
import type { CentralGatewayAction, NewCredential } from './centralGatewayActions';

const WORKSPACE = '/api/finance/v2/sham-cash';
const CONSOLE = '/api/superadmin/finance/v2/sham-cash';

export async function readCentralGateway(session: MobileSession): Promise<CentralGateway> {
  if (!gatewayRole(session.role)) throw new Error('GATEWAY_ROLE_FORBIDDEN');
  const path = session.role === 'superadmin' ? CONSOLE : WORKSPACE;
  return http({ path, ...call(session), answer: centralGatewayAnswer });
}

/**
 * Throws while the arguments of `http` are still being built, which is why its two callers need no
 * role check of their own.
 */
function consoleCall(session: MobileSession) {
  if (session.role !== 'superadmin') throw new Error('GATEWAY_ROLE_FORBIDDEN');
  return { method: 'POST', path: CONSOLE, ...call(session) } as const;
}

/** With an idempotency key, the server carries a repeated command out only once. */
export async function operateCentralGateway(
  session: MobileSession,
  command: CentralGatewayAction,
  idempotencyKey?: string,
): Promise<void> {
  await http({ ...consoleCall(session), body: { ...command, ...(idempotencyKey && { idempotencyKey }) } });
}

/**
 * The literal and the minimum length keep a malformed answer from passing as an issued secret: 24
 * characters fit, 23 do not.
 */
const issuedSchema = z.object({
  success: z.literal(true),
  secret: z.string().min(24),
  credential: z.object({ prefix: z.string() }),
});

/** Resolves to the secret, which the server sends only once, and to the prefix of its credential. */
export async function issueCredential(session: MobileSession, body: NewCredential) {
  const { secret, credential } = await http({ ...consoleCall(session), body, answer: issuedSchema });
  return { secret, prefix: credential.prefix };
}

export async function setOwnCollectionModes(
  session: MobileSession,
  selectedModes: string[],
  expectedPolicyUpdatedAt: string | null,
): Promise<void> {
  if (session.role !== 'tenant') throw new Error('TENANT_REQUIRED');
  // A null `expectedPolicyUpdatedAt` is left out of the body altogether and is not sent as null.
  const body = {
    action: 'SET_COLLECTION_MODES',
    selectedModes,
    ...(expectedPolicyUpdatedAt && { expectedPolicyUpdatedAt }),
  };
  await http({ method: 'POST', path: WORKSPACE, ...call(session), body });
}
