/*
 * Asks the server to compare the debts between the platform and an operator in one currency, and
 * reshapes the answer for the app. The outer schema unwraps `preview`, and the inner one joins
 * each amount in minor units with the shared currency. Callers therefore get ready money values
 * under the app's own names instead of the server's fields.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { flag } from '@/core/fields';
import { http } from '@/core/http';
import { money, optionalMinorUnits } from '@/core/money';
import type { MobileSession } from '@/core/session/record';
import type { ManualCurrency } from '../manualAmounts';

/**
 * The answer names its currency once for three amounts, so the transform hands it to each `money`
 * call and then drops it as a field of its own. The amounts use the currency of the answer, not
 * the one that was asked for.
 */
const comparison = z
  .object({
    platformOwesTenantMinor: optionalMinorUnits,
    tenantOwesPlatformMinor: optionalMinorUnits,
    maximumComparableMinor: optionalMinorUnits,
    currency: z.string(),
    /** Whether one of the compared balances is negative. */
    balanceAnomaly: flag,
    asOf: z.string(),
    checksum: z.string(),
  })
  .transform(({ currency, ...rest }) => ({
    platformOwes: money(rest.platformOwesTenantMinor, currency),
    operatorOwes: money(rest.tenantOwesPlatformMinor, currency),
    comparable: money(rest.maximumComparableMinor, currency),
    hasAnomaly: rest.balanceAnomaly,
    asOf: rest.asOf,
    checksum: rest.checksum,
  }));

const answer = z.object({ preview: comparison }).transform(({ preview }) => preview);

/** Compares what the platform and an operator owe each other. No debt is settled by it. */
export function compareDebts(session: MobileSession, currency: ManualCurrency) {
  return http({ path: '/api/finance/v2/manual-netting-preview', query: { currency }, ...call(session), answer });
}
