import { z } from 'zod';
import { sendDocument } from '@/accounts/applications/documents.api';
import { apiErrorForStatus, refusalDetails } from '@/core/apiError';
import { call } from '@/core/call';
import { asRecord } from '@/core/coercion';
import { isSafeAddress } from '@/core/environment';
import { http, httpMultipart } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { PickedDocument } from '@/platform/documents';
import {
  type ManualReceiptDecision,
  type ManualTransferReport,
  manualSettlementStatementSchema,
  manualStatementPageSchema,
  type PlanChange,
  type SettlementKind,
} from './manualSettlements';

const UPLOAD_TIMEOUT_MS = 45_000;

const roots = {
  MERCHANT: '/api/finance/v2/manual-settlements',
  DRIVER: '/api/finance/v2/manual-driver-settlements',
} as const;

/** For a statement that has not been prepared, some servers answer with nothing. Others refuse. */
const statementAnswer = z.preprocess(
  (answer) => (answer && asRecord(answer).statement !== null ? answer : null),
  manualSettlementStatementSchema.nullable(),
);

/**
 * Where payments by hand are switched off, servers refuse with different statuses, 403 among them. That is no missing
 * right: there are no such statements.
 */
const unlessSwitchedOff =
  ({ locale }: MobileSession) =>
  (error: unknown): never => {
    const details = refusalDetails(error);
    throw details.code === 'MANUAL_SETTLEMENTS_DISABLED' ? apiErrorForStatus(404, locale, details) : error;
  };

type Keyed<Body> = Body & { idempotencyKey: string };

export function listManualStatements(session: MobileSession, kind: SettlementKind, cursor?: string) {
  const answer = manualStatementPageSchema;
  return http({ path: roots[kind], query: { cursor }, ...call(session), answer }).catch(unlessSwitchedOff(session));
}

export function readManualStatement(session: MobileSession, kind: SettlementKind, statementId: string) {
  const path = `${roots[kind]}/{statementId}` as const;
  return http({ path, values: { statementId }, ...call(session), answer: statementAnswer }).catch(
    unlessSwitchedOff(session),
  );
}

/** Prepares a statement for settlement. Its orders and amounts are frozen from then on. */
export function prepareSettlement(session: MobileSession, kind: SettlementKind, statementId: string): Promise<void> {
  const path = `${roots[kind]}/prepare` as const;
  return http({ method: 'POST', path, ...call(session), body: { statementId } });
}

export function reportTransfer(
  session: MobileSession,
  kind: SettlementKind,
  body: Keyed<ManualTransferReport>,
): Promise<void> {
  return http({ method: 'POST', path: `${roots[kind]}/transfers` as const, ...call(session), body });
}

export function decideReceipt(
  session: MobileSession,
  kind: SettlementKind,
  body: Keyed<ManualReceiptDecision>,
): Promise<void> {
  return http({ method: 'POST', path: `${roots[kind]}/receipts` as const, ...call(session), body });
}

/** Uploads the proof of a transfer. Resolves to the reference by which a report names it. */
export async function uploadManualProof(
  session: MobileSession,
  kind: SettlementKind,
  statementId: string,
  file: PickedDocument,
): Promise<string> {
  const { proofReference } = await sendDocument(file, {}, (formData) =>
    httpMultipart({
      path: `${roots[kind]}/{statementId}/proof` as const,
      values: { statementId },
      ...call(session),
      timeoutMs: UPLOAD_TIMEOUT_MS,
      formData,
      answer: z.object({ proofReference: z.string().min(1) }),
    }),
  );
  return proofReference;
}

/** Resolves to the address of a proof, which is valid for a short time. */
export async function readTransferProof(
  session: MobileSession,
  kind: SettlementKind,
  statementId: string,
  evidenceId: string,
): Promise<string> {
  const { url } = await http({
    path: `${roots[kind]}/{statementId}/proof` as const,
    values: { statementId },
    query: { format: 'json', evidenceId },
    ...call(session),
    answer: z.object({ url: z.string().refine(isSafeAddress) }),
  });
  return url;
}

export function changePlan(session: MobileSession, body: Keyed<PlanChange>): Promise<void> {
  return http({ method: 'POST', path: '/api/finance/v2/manual-settlement-schedules', ...call(session), body });
}
