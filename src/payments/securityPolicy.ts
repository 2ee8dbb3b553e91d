import { z } from 'zod';

const limit = z.string().regex(/^[1-9]\d{0,17}$/);

/** Limits for payouts of the platform's wallet. */
export const gatewaySecurityPolicySchema = z.object({
  currencyLimits: z.record(
    z.string(),
    z.object({ dualApprovalThresholdMinor: limit, maxPayoutMinor: limit, maxWindowAmountMinor: limit }),
  ),
  recipientCoolingMinutes: z.int().min(60).max(43_200),
  balanceFreshnessSeconds: z.int().min(10).max(300),
  velocityWindowSeconds: z.int().min(60).max(86_400),
});

export type GatewaySecurityPolicy = z.infer<typeof gatewaySecurityPolicySchema>;
