/*
 * Reads a page of payouts, sends an action on them and fetches the address of a proof, each on
 * behalf of the given session.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { isSafeAddress } from '@/core/environment';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type ManualTenantPayoutAction, manualTenantPayoutModelSchema } from './manualTenantPayouts';

const PAYOUTS = '/api/finance/v2/tenant-manual-payouts';
const PAGE_SIZE = 20;

export function readTenantManualPayouts(session: MobileSession, page: number) {
  const query = { page, pageSize: PAGE_SIZE };
  return http({ path: PAYOUTS, query, ...call(session), answer: manualTenantPayoutModelSchema });
}

/**
 * Gives back nothing, so the new state has to be read separately. The caller supplies the key and
 * has to repeat it for a retry.
 */
export function mutateTenantManualPayout(
  session: MobileSession,
  body: ManualTenantPayoutAction & { idempotencyKey: string },
): Promise<void> {
  return http({ method: 'POST', path: PAYOUTS, ...call(session), body });
}

/** Address of the proof of a transfer, which is valid for a short time only. */
export async function readPayoutProof(session: MobileSession, payoutId: string, eventId: string): Promise<string> {
  // An address that fails the check is rejected here as a bad answer.
  const { url } = await http({
    path: `${PAYOUTS}/{payoutId}/proof`,
    values: { payoutId },
    query: { eventId, format: 'json' },
    ...call(session),
    answer: z.object({ url: z.string().refine(isSafeAddress) }),
  });
  return url;
}
