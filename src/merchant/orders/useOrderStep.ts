import { api } from '@/business/adapter';
import { useUpdateOrderStatus } from '@/business/orders/orderDesk.queries';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { beforeSending, isOutdated } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/guard';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { canMerchantReject } from './merchantOrders';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { contentsKey, type StoreOrder } from './orderContents';
import { displayOrderReference } from './orderInbox';

class ContentsChangedError extends Error {}

/**
 * Brings orders on, each by itself: one on a slow line holds up no other. A store that hears nothing cooks what it has
 * accepted, so every step that the server has not taken is told, wherever the person is by then. Resolves to whether it
 * was taken.
 */
export function useOrderStep() {
  const { language } = useI18n();
  const { user } = useAuth();
  const updateStatus = useUpdateOrderStatus();
  const tellFailure = useFailureDialog();

  return async (order: StoreOrder, status: OrderStatus): Promise<boolean> => {
    const { id } = order;
    // Until the store has decided, its customer can change the order. The server takes the decision for whatever is in it.
    const checkContents = async () => {
      const now = await beforeSending(api().orders.details(requireUser(user), id));
      if (contentsKey(now) !== contentsKey(order)) throw new ContentsChangedError();
    };
    try {
      await updateStatus({ orderId: id, status, check: canMerchantReject(order.status) ? checkContents : undefined });
      return true;
    } catch (error) {
      const copy = merchantOrdersCopy(language);
      // On a line of its own, or the number would be broken at its hyphen.
      const ofOrder = (title: string) => `${title}\n${displayOrderReference(id)}`;
      tellFailure(ofOrder(copy.orderStatus), error, {
        refused: ofOrder(copy.notChanged),
        explain: () => {
          if (error instanceof ContentsChangedError) return copy.contentsChangedMeanwhile;
          // Cancelled, or taken on by a colleague: to try again would not help.
          return isOutdated(error) ? copy.changedMeanwhile : undefined;
        },
      });
      return false;
    }
  };
}
