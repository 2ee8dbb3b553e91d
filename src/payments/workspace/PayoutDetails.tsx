import type { ReactNode } from 'react';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import type { Payout } from '../centralGateway';
import { gatewayReason } from '../gatewayLabels';
import { PaymentMoney, PaymentReference } from '../PaymentAmounts';
import { paymentDate } from '../paymentDisplay';
import { StatusChip } from './StatusChip';
import { shamCashCopy } from './shamCash.copy';

type PayoutDetailsProps = {
  payout: Payout;
  onRefresh: () => unknown;
  onClose: () => void;
  /** Buttons for what the user may do with the payout. */
  children?: ReactNode;
};

export function PayoutDetails({ payout, onRefresh, onClose, children }: PayoutDetailsProps) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  return (
    <CodSheet compact title={copy.payoutDetails} onClose={onClose}>
      <PaymentReference reference={payout.id} />
      <StatusChip status={payout.status} />
      <PaymentMoney label={copy.payoutAmount} value={payout.amountMinor} currency={payout.currencyCode} />
      <CodText muted>{paymentDate(payout.createdAt, language)}</CodText>
      <CodText selectable>{`${copy.beneficiaryReference} · ${inOwnDirection(payout.beneficiaryId)}`}</CodText>
      <CodText muted>
        {copy.onlyProviderConfirmedPayoutsSettleTheFinancialLiabilityUnknownOutcomesRequireReconciliationBeforeRetrying}
      </CodText>
      {payout.failureCode && <CodText error>{gatewayReason(payout.failureCode, language, copy.payoutFailed)}</CodText>}
      {children}
      <CodButton secondary icon="refresh" label={copy.refreshPayoutStatus} onPress={onRefresh} />
      <CodButton secondary label={copy.close} onPress={onClose} />
    </CodSheet>
  );
}
