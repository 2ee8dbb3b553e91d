import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { paymentCopy } from '@/ui/payments/paymentCopy';
import { PaymentDisclosure } from './PaymentProgress';

export function TestPaymentNotice() {
  const { language } = useCodUI();
  return (
    <PaymentDisclosure
      title={paymentCopy('isolatedSandboxNoRealPayments', language)}
      body={paymentCopy('thisIsALocalTestRecordNoRealWalletConnectionIsProven', language)}
    />
  );
}
