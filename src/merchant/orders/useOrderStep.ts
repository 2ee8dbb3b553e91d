import type { Order } from '@/business/orders/order';
import { useUpdateOrderStatus } from '@/business/orders/orderDesk.queries';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { isOutdated } from '@/core/apiError';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { displayOrderReference } from './orderInbox';

/**
 * Brings orders on, each by itself: one on a slow line holds up no other. A store that hears nothing cooks what it has
 * accepted, so every step that the server has not taken is told, wherever the person is by then.
 */
export function useOrderStep() {
  const { language } = useI18n();
  const updateStatus = useUpdateOrderStatus();
  const tellFailure = useFailureDialog();
  return async ({ id }: Order, status: OrderStatus): Promise<void> => {
    try {
      await updateStatus({ orderId: id, status });
    } catch (error) {
      const copy = merchantOrdersCopy(language);
      // On a line of its own, or the number would be broken at its hyphen.
      const ofOrder = (title: string) => `${title}\n${displayOrderReference(id)}`;
      tellFailure(ofOrder(copy.orderStatus), error, {
        refused: ofOrder(copy.notChanged),
        // Cancelled, or taken on by a colleague: to try again would not help.
        explain: () => (isOutdated(error) ? copy.changedMeanwhile : undefined),
      });
    }
  };
}
