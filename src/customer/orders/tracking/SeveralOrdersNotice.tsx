import type { CustomerOrder } from '@/business/orders/customerOrders';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useOrderGroupId } from './orderGroup.queries';
import { groupCopy } from './tracking.copy';

/**
 * Says that a basket of several stores has become several orders. A customer who saw only this one might order the rest
 * again.
 */
export function SeveralOrdersNotice({ order }: { order: CustomerOrder }) {
  const { language } = useI18n();
  const copy = groupCopy[language];
  const { groupId } = useOrderGroupId(order);
  if (!groupId) return null;
  return (
    <>
      <V2Notice tone="info" icon="bag-handle-outline" title={copy.several} />
      <V2Button kind="secondary" label={copy.allOrders} onPress={() => openScreen('/(customer)/orders')} />
    </>
  );
}
