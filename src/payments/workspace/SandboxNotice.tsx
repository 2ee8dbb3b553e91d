import { useCodUI } from '@/ui/kits/cod/useCodUI';
import type { CentralGateway } from '../centralGateway';
import { PaymentDisclosure } from '../PaymentProgress';
import { paymentCopy } from '../payment.copy';
import { shamCashCopy } from './shamCash.copy';

export const isTestRecord = ({ sandbox, readModelMode }: CentralGateway) =>
  sandbox === true || readModelMode === 'sandbox';

/** Says that no real money moves. Shown only for test records. */
export function SandboxNotice({ gateway }: { gateway: CentralGateway }) {
  const { language } = useCodUI();
  if (!isTestRecord(gateway)) return null;
  return (
    <PaymentDisclosure
      title={paymentCopy('isolatedSandboxNoRealPayments', language)}
      body={shamCashCopy[language].localTestRecordsDoNotProveARealWalletConnection}
    />
  );
}
