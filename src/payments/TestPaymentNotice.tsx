import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { PaymentDisclosure } from './PaymentProgress';
import { paymentCopy } from './payment.copy';

export function TestPaymentNotice() {
  const { language } = useCodUI();
  return (
    <PaymentDisclosure
      title={paymentCopy('isolatedSandboxNoRealPayments', language)}
      body={paymentCopy('thisIsALocalTestRecordNoRealWalletConnectionIsProven', language)}
    />
  );
}
