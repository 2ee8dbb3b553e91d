import type { Money } from '@/core/money';

/**
 * What a store gets beside its sales: the delivery fee, where its own driver has brought the order. The server only counts
 * it in, and without it nobody could follow the sum.
 */
export function deliveryFeeIn(net: Money | undefined, sales: Money | undefined, tenantShare: Money | undefined) {
  if (!net || !sales || !tenantShare) return undefined;
  const minor = net.minor - sales.minor + tenantShare.minor;
  return minor > 0n ? { ...net, minor } : undefined;
}
