/*
 * Turns what a tenant can read or change in the cash network into HTTP requests. Every function
 * spreads `call(session)` into its request and names the schema of the answer, except
 * `savePolicy`, which names none. The two reads and `createBatch` hand their answer on. The other
 * changes resolve to nothing, so a caller has to read the overview again to see their effect.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import {
  type BatchBody,
  batchSchema,
  type CodCashierPage,
  type CodOverview,
  type CreatedBatch,
  cashiersSchema,
  createdBatchSchema,
  overviewSchema,
  type PointBody,
  type PointChange,
  type PolicyBody,
  pointSchema,
  type ReceiptBody,
} from './cashNetwork';

/** Longer than usual, because one answer holds the whole network. */
const timeoutMs = 45_000;

export function getCodOverview(session: MobileSession): Promise<CodOverview> {
  return http({ path: '/api/tenant/cod/overview', ...call(session), timeoutMs, answer: overviewSchema });
}

export const CASHIERS_AT_ONCE = 20;

export function findCashiers(session: MobileSession, q: string, page: number): Promise<CodCashierPage> {
  return http({
    path: '/api/tenant/cod/cashiers',
    query: { q: q.trim(), page, pageSize: CASHIERS_AT_ONCE },
    ...call(session),
    answer: cashiersSchema,
  });
}

/**
 * The body is the whole policy although the method is PATCH, so a caller first merges its changes
 * into the current one.
 */
export async function savePolicy(session: MobileSession, body: PolicyBody): Promise<void> {
  await http({ method: 'PATCH', path: '/api/tenant/cod/policy', ...call(session), timeoutMs, body });
}

export async function createPoint(session: MobileSession, body: PointBody): Promise<void> {
  const path = '/api/tenant/cod/cash-points';
  await http({ method: 'POST', path, ...call(session), timeoutMs, body, answer: pointSchema });
}

export async function changePoint(session: MobileSession, pointId: string, body: PointChange): Promise<void> {
  await http({
    method: 'PATCH',
    path: '/api/tenant/cod/cash-points/{pointId}',
    values: { pointId },
    ...call(session),
    timeoutMs,
    body,
    answer: pointSchema,
  });
}

/**
 * The caller has to keep this answer, because no other request here returns the `handoverPin`.
 */
export function createBatch(session: MobileSession, body: BatchBody): Promise<CreatedBatch> {
  return http({
    method: 'POST',
    path: '/api/tenant/cod/remittance-batches',
    ...call(session),
    timeoutMs,
    body,
    answer: createdBatchSchema,
  });
}

/**
 * The type leaves token, PIN and reference optional, but `receiverSchema` accepts a body only with
 * at least one of them.
 */
export async function receiveBatch(session: MobileSession, batchId: string, body: ReceiptBody): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/tenant/cod/remittance-batches/{batchId}/receive',
    values: { batchId },
    ...call(session),
    timeoutMs,
    body,
    answer: batchSchema,
  });
}
