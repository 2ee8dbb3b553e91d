import type { CustomerOrder } from '@/business/orders/customerOrders';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { openScreen } from '@/ui/openScreen';
import { useOrderGroupId } from './orderGroup.queries';
import { groupCopy } from './tracking.copy';

/**
 * Says that a basket of several stores has become several orders. A customer who saw only this one might order the rest
 * again.
 */
export function SeveralOrdersNotice({ order }: { order: CustomerOrder }) {
  const look = useV2Look();
  const copy = groupCopy[look.language];
  const { groupId } = useOrderGroupId(order);
  if (!groupId) return null;
  return (
    <>
      <V2Notice {...look} tone="info" icon="bag-handle-outline" title={copy.several} />
      <V2Button {...look} kind="secondary" label={copy.allOrders} onPress={() => openScreen('/(customer)/orders')} />
    </>
  );
}
