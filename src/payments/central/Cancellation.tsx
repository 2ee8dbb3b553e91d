import { useState } from 'react';
import { normalizeOrderStatus, phaseOf } from '@/business/orders/orderStatus';
import { isConflict } from '@/core/apiError';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import type { OwnedCollection } from '../ownedCollection';
import { useCancelCollection } from '../ownedCollection.queries';
import { PaymentHelpButton } from '../PaymentHelpButton';
import { paymentCopy } from '../payment.copy';
import { customerPaymentStatus } from '../paymentStatus';

const SHORTEST_REASON = 8;

const CANCELLABLE = [
  'AWAITING_PAYMENT',
  'AWAITING_PROVIDER_CONFIRMATION',
  'PARTIALLY_PAID',
  'EXPIRED',
  'VERIFIED_PAID',
];

/** Cancels a payment, or asks for a refund of one that has arrived. */
export function Cancellation({ collection: payment, disabled }: { collection: OwnedCollection; disabled: boolean }) {
  const { language } = useCodUI();
  const cancel = useCancelCollection(payment.id);
  const { attempt, outcome, setOutcome } = useOutcome(
    paymentCopy('requestCancellationRefundReview', language),
    (refusal) =>
      paymentCopy(
        isConflict(refusal)
          ? 'canNoLongerBeCancelled'
          : 'theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain',
        language,
      ),
  );
  const [isOpen, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  const reason = typed.trim();
  // When this changes, the button goes, but an open sheet stays.
  const isPossible = CANCELLABLE.includes(payment.status);
  // Its orders have ended, too. Only the support can find money that was sent for it, and does not read a reason.
  const hasExpired = payment.status === 'EXPIRED' && payment.receivedMinor === '0';
  // An order that its store has accepted goes on.
  const ending = payment.orders.filter(({ status }) => phaseOf(normalizeOrderStatus(status)) === 'placed');
  const stores = localeList(
    ending.map(({ merchantName }) => inOwnDirection(merchantName)),
    language,
  );
  // The request failed or its answer was lost, and the payment can no longer be cancelled: the sheet closes by itself.
  const isOver = outcome !== undefined && !isPossible;

  function open(): void {
    setOutcome(undefined);
    setOpen(true);
  }

  async function submit(): Promise<void> {
    const { collection } = await cancel.mutateAsync(reason);
    setOpen(false);
    // The payment itself may stay confirmed, so the message shows the payment status of the order that has changed.
    const order = collection?.orders.find(({ orderId, paymentStatus }) =>
      payment.orders.some((before) => before.orderId === orderId && before.paymentStatus !== paymentStatus),
    );
    const changed = order?.paymentStatus ?? (collection?.status === payment.status ? undefined : collection?.status);
    // Otherwise the server reviews the request first, and nothing else on the screen tells that it was sent.
    premiumToast(changed ? customerPaymentStatus(changed, language) : paymentCopy('requestIsReviewed', language));
  }

  return (
    <>
      {isPossible && (
        <CodButton
          secondary
          label={paymentCopy('requestCancellationRefundReview', language)}
          disabled={disabled}
          onPress={open}
        />
      )}
      <CodSheet
        compact
        visible={isOpen && !isOver}
        busy={cancel.isPending}
        title={
          hasExpired
            ? customerPaymentStatus(payment.status, language)
            : paymentCopy('confirmCancellationRequest', language)
        }
        onClose={() => setOpen(false)}
      >
        <CodText>
          {paymentCopy(
            hasExpired
              ? 'doNotPayAgain'
              : 'theServerChecksEachOrderBeforeCancellationAnyConfirmedReceivedAmountRequiresARefundReviewAndIsNotImmediatelyReturned',
            language,
          )}
        </CodText>
        {!hasExpired && (
          <>
            {stores && <CodText>{`${paymentCopy('cancelsOrdersFrom', language)}: ${stores}`}</CodText>}
            <CodField
              multiline
              label={paymentCopy('reasonAtLeast8Characters', language)}
              value={typed}
              onChange={setTyped}
              disabled={cancel.isPending}
              maxLength={500}
            />
          </>
        )}
        <CommandOutcome outcome={outcome} isEdited={false} />
        {hasExpired || outcome?.isOutdated ? (
          <PaymentHelpButton reference={payment.reference} onLeave={() => setOpen(false)} />
        ) : (
          <CodButton
            danger
            label={paymentCopy('submitCancellationRequest', language)}
            disabled={reason.length < SHORTEST_REASON}
            onPress={() => attempt(submit)}
          />
        )}
      </CodSheet>
    </>
  );
}
