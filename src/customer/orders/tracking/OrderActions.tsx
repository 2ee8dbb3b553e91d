import { View } from 'react-native';
import { isFinished } from '@/business/orders/orderStatus';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { type PaymentCopyKey, paymentCopy } from '@/payments/payment.copy';
import { useSuggestedSubject } from '@/tickets/newTicket';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { canCustomerModifyOrder } from '../orderRules';
import { useCancelCustomerOrder, useConfirmCustomerOrderReceipt } from '../orders.queries';
import type { TrackedOrder } from './trackedOrder';
import { notReceivedSubject, screenCopy } from './tracking.copy';
import { useSentMoney } from './useSentMoney';

const receipt = { backgroundColor: commerceBrand.success, borderColor: commerceBrand.success };

/** How long an order may take for which the server expects no time, as when it has found no driver yet. */
const USUAL_DELIVERY_MS = 60 * 60_000;

/** Buttons to edit or cancel the order, to confirm that it has arrived, or to report that it has not. */
export function OrderActions({ order }: { order: TrackedOrder }) {
  const { language } = useI18n();
  const cancel = useCancelCustomerOrder();
  const confirm = useConfirmCustomerOrderReceipt();
  const tellFailure = useFailureDialog();
  const { collectionId, sentMoney, isAwaited, hasNews } = useSentMoney(order);
  const suggestSubject = useSuggestedSubject();
  const now = useClock(serverNow, 60_000);
  const isBusy = cancel.isPending || confirm.isPending;

  const canModify = canCustomerModifyOrder(order);
  const canConfirm = order.status === 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';
  // Only the support can help with an order that was accepted and then forgotten.
  const expectedAt = Date.parse(order.expectedDeliveryAt ?? '') || Date.parse(order.createdAt) + USUAL_DELIVERY_MS;
  const isLate = !canModify && !isFinished(order.status) && expectedAt < now;
  const canAskSupport = canConfirm || isLate;
  if (!canModify && !canAskSupport && !sentMoney) return null;
  // These buttons appear by themselves when the order moves on, perhaps under a finger on its way to the map. They need
  // a moment in view before they can be pressed.
  const terms = `${order.id} ${order.status} ${sentMoney}`;

  async function runLifecycleAction(kind: 'cancelOrder' | 'confirmReceipt') {
    try {
      if (kind === 'cancelOrder' && (await hasNews())) throw new ChangedMeanwhileError();
      await (kind === 'cancelOrder' ? cancel : confirm).mutateAsync(order.id);
    } catch (error) {
      tellFailure(customerCheckoutLabel(language, kind), error);
    }
  }

  function askSupport() {
    suggestSubject(notReceivedSubject[language](order.id.slice(-8)));
    openScreen('/(customer)/customer-support');
  }

  return (
    <View style={{ gap: 10 }}>
      {canModify && (
        <V2Button
          kind="secondary"
          icon="create-outline"
          label={customerCheckoutLabel(language, 'editOrder')}
          onPress={() =>
            openScreen({ pathname: '/(customer)/order-revision/[orderId]', params: { orderId: order.id } })
          }
        />
      )}
      {sentMoney && <SentMoney text={sentMoney} collectionId={collectionId} />}
      {canModify && (
        <V2Button
          kind="danger"
          label={customerCheckoutLabel(language, 'cancelOrder')}
          loading={cancel.isPending}
          disabled={isBusy || isAwaited}
          agreesTo={terms}
          onPress={() => runLifecycleAction('cancelOrder')}
        />
      )}
      {canConfirm && (
        <V2Button
          label={customerCheckoutLabel(language, 'confirmReceipt')}
          loading={confirm.isPending}
          disabled={isBusy}
          agreesTo={terms}
          onPress={() => runLifecycleAction('confirmReceipt')}
          style={receipt}
        />
      )}
      {canAskSupport && (
        <V2Button
          kind="secondary"
          icon="help-buoy-outline"
          label={screenCopy[language].notReceived}
          onPress={askSupport}
        />
      )}
    </View>
  );
}

function SentMoney({ text, collectionId }: { text: PaymentCopyKey; collectionId: string }) {
  const { language } = useI18n();
  const open = () => openScreen({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } });
  return (
    <>
      <V2Notice tone="warning" title={paymentCopy(text, language)} />
      {/* Until such a transfer arrives, its page would only invite to cancel the orders of all stores. */}
      {text !== 'transferForSeveralStoresUnderWay' && (
        <V2Button kind="secondary" label={paymentCopy('viewPayment', language)} onPress={open} />
      )}
    </>
  );
}
