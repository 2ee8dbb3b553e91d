/*
 * Reads and saves the operator's pricing settings through one endpoint, on behalf of the given
 * session.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { pricingAnswerSchema, type TenantPricingSettings } from './pricingSettings';

const path = '/api/tenant/pricing-settings';

export function getPricingSettings(session: MobileSession) {
  return http({ path, ...call(session), answer: pricingAnswerSchema });
}

/**
 * The timestamp of the settings travels as expectedUpdatedAt, and markupGovernance is left out of
 * the body. The remaining settings are all sent, including unchanged ones.
 */
export async function savePricingSettings(
  session: MobileSession,
  { updatedAt: expectedUpdatedAt, markupGovernance: _, ...settings }: TenantPricingSettings,
): Promise<void> {
  await http({ method: 'PATCH', path, ...call(session), body: { expectedUpdatedAt, ...settings } });
}
