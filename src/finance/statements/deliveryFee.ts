import type { Money } from '@/core/money';

/**
 * What a store's net amount holds besides its sales: the delivery fee, when its own driver has delivered, less the
 * discounts that the store gave. The server does not send it separately, but without it the shown amounts would not add
 * up.
 */
export function deliveryFeeIn(net: Money | undefined, sales: Money | undefined, tenantShare: Money | undefined) {
  if (!net || !sales || !tenantShare) return undefined;
  const minor = net.minor - sales.minor + tenantShare.minor;
  return minor > 0n ? { ...net, minor } : undefined;
}
