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
  /** An open sheet stays when the payment moves on meanwhile. */
  isPossible: boolean;
  disabled: boolean;
};

/** Asks for the money back, or for the end of a payment that has not come. */
export function Cancellation({ collectionId, isPossible, disabled }: CancellationProps) {
  const { language } = useCodUI();
  const cancel = useCancelCollection(collectionId);
  const { attempt, outcome, setOutcome } = useOutcome(paymentCopy('requestCancellationRefundReview', language), () =>
    paymentCopy('theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain', language),
  );
  const [isOpen, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  const reason = typed.trim();
  // Its answer was lost, and the payment itself says now that there is nothing left to cancel.
  const isOver = outcome !== undefined && !isPossible;

  function open(): void {
    setOutcome(undefined);
    setOpen(true);
  }

  async function submit(): Promise<void> {
    const { collection } = await cancel.mutateAsync(reason);
    setOpen(false);
    const cancelled = collection?.orders.find(({ status }) => status === 'CANCELLED');
    // A payment that has arrived stays confirmed; the money on its way back is news.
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
