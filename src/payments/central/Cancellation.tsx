import { useState } from 'react';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { useCancelCollection } from '../ownedCollection.queries';
import { paymentCopy } from '../payment.copy';
import { customerPaymentStatus } from '../paymentStatus';

const SHORTEST_REASON = 8;

type CancellationProps = {
  collectionId: string;
  /**
   * Whether the payment's status allows a cancellation. When that changes, the button goes, but an open sheet stays.
   */
  isPossible: boolean;
  disabled: boolean;
};

/** Cancels a payment, or asks for a refund of one that has arrived. */
export function Cancellation({ collectionId, isPossible, disabled }: CancellationProps) {
  const { language } = useCodUI();
  const cancel = useCancelCollection(collectionId);
  const { attempt, outcome, setOutcome } = useOutcome(paymentCopy('requestCancellationRefundReview', language), () =>
    paymentCopy('theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain', language),
  );
  const [isOpen, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  const reason = typed.trim();
  // The request failed or its answer was lost, and the payment can no longer be cancelled: the sheet closes by itself.
  const isOver = outcome !== undefined && !isPossible;

  function open(): void {
    setOutcome(undefined);
    setOpen(true);
  }

  async function submit(): Promise<void> {
    const { collection } = await cancel.mutateAsync(reason);
    setOpen(false);
    const cancelled = collection?.orders.find(({ status }) => status === 'CANCELLED');
    // The payment itself may stay confirmed, so the message shows the payment status of the cancelled order.
    if (cancelled) premiumToast(customerPaymentStatus(cancelled.paymentStatus, language));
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
        title={paymentCopy('confirmCancellationRequest', language)}
        onClose={() => setOpen(false)}
      >
        <CodText>
          {paymentCopy(
            'theServerChecksEachOrderBeforeCancellationAnyConfirmedReceivedAmountRequiresARefundReviewAndIsNotImmediatelyReturned',
            language,
          )}
        </CodText>
        <CodField
          multiline
          label={paymentCopy('reasonAtLeast8Characters', language)}
          value={typed}
          onChange={setTyped}
          disabled={cancel.isPending}
          maxLength={500}
        />
        <CommandOutcome outcome={outcome} isEdited={false} />
        <CodButton
          danger
          label={paymentCopy('submitCancellationRequest', language)}
          disabled={reason.length < SHORTEST_REASON}
          onPress={() => attempt(submit)}
        />
      </CodSheet>
    </>
  );
}
