import { useState } from 'react';
import { randomUuid } from '@/platform/randomId';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { paymentCopy } from '@/ui/payments/paymentCopy';
import { useCancelCollection } from '../ownedCollection.queries';

const SHORTEST_REASON = 8;

type CancellationProps = {
  collectionId: string;
  /** An open sheet stays when the payment moves on meanwhile. */
  isPossible: boolean;
  disabled: boolean;
  onCancelled: () => void;
};

/** Asks for the money back, or for the end of a payment that has not come. */
export function Cancellation({ collectionId, isPossible, disabled, onCancelled }: CancellationProps) {
  const { language } = useCodUI();
  const cancel = useCancelCollection(collectionId);
  const [isOpen, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  // One visit asks once, however often it has to be sent.
  const [idempotencyKey] = useState(() => `central-cancel:${randomUuid()}`);
  const reason = typed.trim();

  function open(): void {
    cancel.reset();
    setOpen(true);
  }

  async function submit(): Promise<void> {
    try {
      await cancel.mutateAsync({ reason, idempotencyKey });
      setOpen(false);
      onCancelled();
    } catch {
      // The sheet stays open and says so.
    }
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
        visible={isOpen}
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
        {cancel.isError && (
          <CodText error>
            {paymentCopy('theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain', language)}
          </CodText>
        )}
        <CodButton
          danger
          label={paymentCopy('submitCancellationRequest', language)}
          disabled={reason.length < SHORTEST_REASON}
          onPress={submit}
        />
      </CodSheet>
    </>
  );
}
