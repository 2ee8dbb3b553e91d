import { useSuggestedSubject } from '@/tickets/newTicket';
import { CodButton } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { openScreen } from '@/ui/openScreen';
import { paymentCopy, paymentSubject } from './payment.copy';

type PaymentHelpButtonProps = {
  /** The payment that the customer is looking at. */
  reference?: string;
  /** Called before the support opens. */
  onLeave?: () => void;
};

export function PaymentHelpButton({ reference, onLeave }: PaymentHelpButtonProps) {
  const { language } = useCodUI();
  const suggestSubject = useSuggestedSubject();

  function askSupport() {
    onLeave?.();
    if (reference) suggestSubject(paymentSubject[language](reference));
    openScreen('/(customer)/customer-support');
  }

  return (
    <CodButton
      secondary
      icon="help-buoy-outline"
      label={paymentCopy('paymentHelpDispute', language)}
      onPress={askSupport}
    />
  );
}
