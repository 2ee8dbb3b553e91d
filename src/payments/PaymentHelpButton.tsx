import { CodButton } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { openScreen } from '@/ui/openScreen';
import { paymentCopy } from './payment.copy';

export function PaymentHelpButton() {
  const { language } = useCodUI();
  return (
    <CodButton
      secondary
      icon="help-buoy-outline"
      label={paymentCopy('paymentHelpDispute', language)}
      onPress={() => openScreen('/(customer)/customer-support')}
    />
  );
}
