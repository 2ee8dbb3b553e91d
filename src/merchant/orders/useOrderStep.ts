import { api } from '@/business/adapter';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { beforeSending, isOutdated } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/guard';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { canMerchantReject } from './merchantOrders';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { displayOrderReference } from './orderInbox';
import { useMerchantUpdateOrderStatus } from './orderStatus.queries';
import { contentsKey, type StoreOrder } from './storeOrder';

class ContentsChangedError extends Error {}

/**
 * Sends an order's next status. Orders do not wait for each other, so one on a slow connection holds up none. Every
 * failure opens a dialog, even after the user has left the screen: the store would otherwise prepare an order that the
 * server has not accepted. Resolves to whether the server took the step.
 */
export function useOrderStep() {
  const { language } = useI18n();
  const { user } = useAuth();
  const updateStatus = useMerchantUpdateOrderStatus();
  const tellFailure = useFailureDialog();

  return async (order: StoreOrder, status: OrderStatus): Promise<boolean> => {
    const { id } = order;
    // The customer can change the order until the store has decided. The server accepts whatever it then contains, so
    // the contents are compared with those on view first.
    const checkContents = async () => {
      const now = await beforeSending(api().orders.details(requireUser(user), id));
      if (contentsKey(now) !== contentsKey(order)) throw new ContentsChangedError();
    };
    try {
      await updateStatus({ orderId: id, status, check: canMerchantReject(order.status) ? checkContents : undefined });
      return true;
    } catch (error) {
      const copy = merchantOrdersCopy(language);
      // The order number gets its own line, or it would be broken at its hyphen.
      const ofOrder = (title: string) => `${title}\n${displayOrderReference(id)}`;
      tellFailure(ofOrder(copy.orderStatus), error, {
        refused: ofOrder(copy.notChanged),
        explain: () => {
          if (error instanceof ContentsChangedError) return copy.contentsChangedMeanwhile;
          // The order was cancelled, or a colleague has already taken the step, so a retry would not help.
          return reasonBesidesChange(error, language) ?? (isOutdated(error) ? copy.changedMeanwhile : undefined);
        },
      });
      return false;
    }
  };
}
