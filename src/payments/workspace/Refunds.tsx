import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CodCard, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import type { Refund } from '../centralGateway';
import { PaymentMoney, PaymentReference } from '../PaymentAmounts';
import { paymentCopy } from '../payment.copy';
import { paymentDate, shortPaymentReference } from '../paymentDisplay';
import { pageOf, ROWS_A_PAGE } from './rows';
import { StatusChip } from './StatusChip';
import { shamCashCopy } from './shamCash.copy';

type RefundsProps = {
  refunds: Refund[] | undefined;
  /** What the person can do about one. */
  action?: (refund: Refund) => ReactNode;
};

export function Refunds({ refunds = [], action }: RefundsProps) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  const [wantedPage, setPage] = useState(1);
  const { page, shown } = pageOf(refunds, wantedPage);
  return (
    <CodCard title={copy.refundHistory}>
      <CodText muted>
        {
          copy.refundRequestsConfirmedRefundsAndProviderFeeReconciliationHaveSeparateStatesAPendingRefundIsNotACompletedTransfer
        }
      </CodText>
      {shown.map((refund) => (
        <CodCard key={refund.id} compact>
          <View style={styles.head}>
            <PaymentMoney value={refund.amountMinor} currency={refund.currencyCode} />
            <StatusChip status={refund.status} />
          </View>
          <CodText muted>{paymentDate(refund.createdAt, language)}</CodText>
          <CodText>{refund.reason}</CodText>
          <CodText muted>
            {`${paymentCopy('orderReference', language)} · ${inOwnDirection(shortPaymentReference(refund.orderId))}`}
          </CodText>
          <PaymentReference reference={refund.id} />
          {refund.providerFeeReconciliationPending && <CodText muted>{copy.providerFeeReconciliationPending}</CodText>}
          {action?.(refund)}
        </CodCard>
      ))}
      {refunds.length === 0 && <CodText muted>{copy.noRefundRecords}</CodText>}
      {refunds.length > ROWS_A_PAGE && (
        <CodPager page={page} total={refunds.length} pageSize={ROWS_A_PAGE} onPage={setPage} />
      )}
    </CodCard>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', justifyContent: 'space-between', gap: 8 },
});
