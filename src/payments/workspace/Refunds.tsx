import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import type { Refund } from '../centralGateway';
import { PaymentMoney, PaymentReference } from '../PaymentAmounts';
import { paymentCopy } from '../payment.copy';
import { paymentDate, shortPaymentReference } from '../paymentDisplay';
import { PagedRows } from './PagedRows';
import { StatusChip } from './StatusChip';
import { shamCashCopy } from './shamCash.copy';

type RefundsProps = {
  refunds: Refund[] | undefined;
  /** A button for what the user may do with the refund. */
  action?: (refund: Refund) => ReactNode;
};

export function Refunds({ refunds = [], action }: RefundsProps) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  return (
    <CodCard title={copy.refundHistory}>
      <CodText muted>
        {
          copy.refundRequestsConfirmedRefundsAndProviderFeeReconciliationHaveSeparateStatesAPendingRefundIsNotACompletedTransfer
        }
      </CodText>
      <PagedRows rows={refunds}>
        {(refund) => (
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
            {refund.providerFeeReconciliationPending && (
              <CodText muted>{copy.providerFeeReconciliationPending}</CodText>
            )}
            {action?.(refund)}
          </CodCard>
        )}
      </PagedRows>
      {refunds.length === 0 && <CodText muted>{copy.noRefundRecords}</CodText>}
    </CodCard>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', justifyContent: 'space-between', gap: 8 },
});
