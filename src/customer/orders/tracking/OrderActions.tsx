import { View } from 'react-native';
import { isLost } from '@/business/orders/orderStatus';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { isOutdated } from '@/core/apiError';
import { type PaymentCopyKey, paymentCopy } from '@/payments/payment.copy';
import { useOrderHelp } from '@/tickets/orderHelp';
import { ChangedMeanwhileError, reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { finalButtonRow } from '@/ui/widgets/buttonRow';
import { canCustomerModifyOrder } from '../orderRules';
import { useCancelCustomerOrder, useConfirmCustomerOrderReceipt } from '../orders.queries';
import type { TrackedOrder } from './trackedOrder';
import { screenCopy } from './tracking.copy';
import type { SentMoney } from './useSentMoney';

const receipt = { backgroundColor: commerceBrand.success, borderColor: commerceBrand.success };

type OrderActionsProps = { order: TrackedOrder; payment: SentMoney };

/** Buttons to edit or cancel the order, to confirm that it has arrived, or to ask for help with it. */
export function OrderActions({ order, payment }: OrderActionsProps) {
  const { language } = useI18n();
  const cancel = useCancelCustomerOrder();
  const confirm = useConfirmCustomerOrderReceipt();
  const tellFailure = useFailureDialog();
  const { collectionId, sentMoney, isAwaited, hasNews } = payment;
  const help = useOrderHelp(order.id.slice(-8));
  const isBusy = cancel.isPending || confirm.isPending;

  const canModify = canCustomerModifyOrder(order);
  const canConfirm = order.status === 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';
  // Only people can still help with an order on its way, or with one that was cancelled after the store had accepted it.
  const canAskSupport = !canModify && (!isLost(order.status) || order.storeDecisionState === 'ACCEPTED');
  if (!canModify && !canAskSupport && !sentMoney) return null;
  // These buttons appear by themselves when the order moves on, perhaps under a finger on its way to the map. They need
  // a moment in view before they can be pressed.
  const terms = `${order.id} ${order.status} ${sentMoney}`;

  async function runLifecycleAction(kind: 'cancelOrder' | 'confirmReceipt') {
    try {
      if (kind === 'cancelOrder' && (await hasNews())) throw new ChangedMeanwhileError();
      await (kind === 'cancelOrder' ? cancel : confirm).mutateAsync(order.id);
    } catch (error) {
      // Mostly, the store has accepted the order meanwhile.
      const explain = (refusal: unknown) =>
        kind === 'cancelOrder' && isOutdated(refusal)
          ? (reasonBesidesChange(refusal, language) ?? screenCopy[language].notCancellable)
          : undefined;
      tellFailure(customerCheckoutLabel(language, kind), error, { explain });
    }
  }

  return (
    <View style={{ gap: finalButtonRow.gap }}>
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
      {sentMoney && <SentMoneyNotice text={sentMoney} collectionId={collectionId} />}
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
      {canAskSupport && <V2Button {...help} />}
    </View>
  );
}

function SentMoneyNotice({ text, collectionId }: { text: PaymentCopyKey; collectionId: string }) {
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
