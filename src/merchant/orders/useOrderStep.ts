import type { Order } from '@/business/orders/order';
import { useUpdateOrderStatus } from '@/business/orders/orderDesk.queries';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { hasApiErrorCode, isAnswerMissing, isConflict } from '@/core/apiError';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { displayOrderReference } from './orderInbox';

/**
 * Brings orders on, each by itself: one on a slow line holds up no other. A store that hears nothing cooks what it has accepted, so every step that the server
 * has not taken is told, wherever the person is by then.
 */
export function useOrderStep() {
  const { language } = useI18n();
  const updateStatus = useUpdateOrderStatus();
  return async ({ id }: Order, status: OrderStatus): Promise<void> => {
    try {
      await updateStatus({ orderId: id, status });
    } catch (error) {
      // The person has signed out, or works for another operator now.
      if (hasApiErrorCode(error, 'SESSION_CHANGED')) return;
      const copy = merchantOrdersCopy(language);
      const title = isAnswerMissing(error) ? copy.notConfirmed : copy.notChanged;
      const reason = error instanceof Error ? error.message : undefined;
      // Cancelled, or taken on by a colleague: to try again, or to look at what was typed, as the usual sentences say,
      // would not help.
      const isOutdated = isConflict(error) || hasApiErrorCode(error, 'VALIDATION');
      const body = isOutdated ? copy.changedMeanwhile : reason;
      // On a line of its own, or the number would be broken at its hyphen.
      premiumAlert(`${title}\n${displayOrderReference(id)}`, body, undefined, {
        variant: 'error',
        outlivesScreen: true,
      });
    }
  };
}
