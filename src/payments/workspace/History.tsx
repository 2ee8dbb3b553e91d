import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyState } from '@/ui/controls/EmptyState';
import { CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { useSession } from '@/ui/reads/useSession';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { Collection, Payout } from '../centralGateway';
import { gatewayStatus } from '../gatewayLabels';
import { PaymentMoney, PaymentReference } from '../PaymentAmounts';
import { PaymentDisclosure } from '../PaymentProgress';
import { paymentCopy } from '../payment.copy';
import { paymentDate } from '../paymentDisplay';
import { beneficiaryOf, isCollection, searchTexts } from './rows';
import { SearchableRows } from './SearchableRows';
import { StatusChip } from './StatusChip';
import { shamCashCopy } from './shamCash.copy';

type HistoryProps<Row> = {
  title: 'paymentHistory' | 'paidByCustomers' | 'payoutHistory';
  rows: Row[];
  search?: string;
  onOpen: (row: Row) => unknown;
  onRefresh: () => unknown;
};

/** A list of payments or payouts with a search. A press on one opens its details. */
export function History<Row extends Collection | Payout>({
  title,
  rows,
  search,
  onOpen,
  onRefresh,
}: HistoryProps<Row>) {
  const { language } = useCodUI();
  const role = useSession()?.role;
  const copy = shamCashCopy[language];
  return (
    <V2Section title={copy[title]}>
      <View style={styles.rows}>
        <SearchableRows
          rows={rows}
          textsOf={(row) => [...searchTexts(row), gatewayStatus(row.status, language, role)]}
          searchLabel={copy.searchReferenceOrStatus}
          search={search}
          Filters={Filters}
          empty={
            <EmptyState
              icon="receipt-outline"
              title={rows.length === 0 ? copy.noFinancialRecords : copy.noMatchingFinancialRecords}
              body={rows.length === 0 ? undefined : copy.tryAnotherReferenceOrStatusOrRefreshYourLatestRecords}
              action={{ label: copy.refreshRecords, icon: 'refresh', onPress: onRefresh }}
            />
          }
        >
          {(row) => <HistoryRow key={row.id} row={row} onOpen={() => onOpen(row)} />}
        </SearchableRows>
      </View>
    </V2Section>
  );
}

function Filters({ isActive, children }: { isActive: boolean; children: ReactNode }) {
  const { language } = useCodUI();
  const { paymentFiltersActive, searchPaymentFilters } = shamCashCopy[language];
  return (
    <PaymentDisclosure title={isActive ? paymentFiltersActive : searchPaymentFilters}>{children}</PaymentDisclosure>
  );
}

function HistoryRow({ row, onOpen }: { row: Collection | Payout; onOpen: () => unknown }) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  const isPayment = isCollection(row);
  const action = isPayment ? paymentCopy('viewPayment', language) : copy.viewPayout;
  return (
    <CodCard compact>
      <ActionPressable label={action} onPress={onOpen} style={styles.row}>
        <View style={styles.head}>
          <PaymentMoney
            selectable={false}
            label={isPayment ? paymentCopy('electronicPayment', language) : copy.payoutAmount}
            value={row.amountMinor}
            currency={row.currencyCode}
          />
          <StatusChip status={row.status} />
        </View>
        <CodText muted>{paymentDate(row.createdAt, language)}</CodText>
        {isPayment ? (
          <PaymentMoney
            compact
            selectable={false}
            label={paymentCopy('cashOnDelivery', language)}
            value={row.cashDueMinor}
            currency={row.currencyCode}
          />
        ) : (
          <CodText muted>{`${copy.beneficiary} · ${copy[beneficiaryOf(row)]}`}</CodText>
        )}
      </ActionPressable>
      <PaymentReference reference={isPayment ? row.reference : row.id} />
    </CodCard>
  );
}

const styles = StyleSheet.create({
  rows: { gap: 14 },
  row: { gap: 8 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', justifyContent: 'space-between', gap: 8 },
});
