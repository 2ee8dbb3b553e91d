/*
 * Shows one page of an account's transactions, with a search field, buttons for a document, and a
 * pager if there is more than one page. Search text and page number live in `filter`, which the
 * caller owns: this list calls its functions, and the new rows come back through the props. Its
 * only own state is the id of the open transaction. Each transaction is drawn by `Row`, which
 * mounts `Breakdown` below itself while it is open. An empty list keeps the search field, so that
 * the user can change a search that found nothing.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type ReactNode, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { EmptyState } from '@/ui/controls/EmptyState';
import { PagedList, Pager } from '@/ui/controls/Pager';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { v2ButtonLook } from '@/ui/kits/v2/V2Button';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeArrow, localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { financeRecordStatus } from '../financeLabels';
import { displayFinancialReference } from '../financialReference';
import { type AccountFilter, TRANSACTIONS_ON_PAGE } from './accountFilter';
import { DocumentButtons } from './DocumentButtons';
import { financialCenterCopy, periodCopy } from './financialCenter.copy';
import { type FinancialTransaction, type FinancialV2Snapshot, journalEntriesOf } from './financialOverview';

type TransactionListProps = Pick<FinancialV2Snapshot, 'transactions' | 'pageInfo'> & {
  filter: AccountFilter;
  /** Whether another page is being loaded. */
  isOutdated: boolean;
  /** Shown above the rows when the next page could not be loaded. */
  notice: ReactNode;
};

/** One page of transactions, with search. A press on a row shows its journal entries. */
export function TransactionList({ transactions, pageInfo, filter, isOutdated, notice }: TransactionListProps) {
  const { language, palette } = useV2Look();
  const copy = financialCenterCopy[language];
  // An id instead of a position, so that a new page does not open whichever row takes the same
  // place. One id also means that opening a row closes the one before.
  const [opened, setOpened] = useState<string>();
  // Without `pageInfo` the list counts as a single page and gets no pager. The server tells the
  // number of pages but not of transactions, so the pager below receives the most there could be:
  // 3 pages become 30, even if the last holds only 2. The text in `position` therefore speaks of
  // pages.
  const { page = 1, totalPages = 1 } = pageInfo ?? {};

  // Shared by the button and the submit key of the keyboard, so both hide the keyboard before the
  // results appear. `filter.find` does nothing if the search is the same as the current one;
  // otherwise it also goes back to page 1.
  function find() {
    Keyboard.dismiss();
    filter.find();
  }

  // The document covers the chosen period, status and currency but not the search, so the note
  // below its buttons appears while a search is active. `filter.search` is undefined rather than
  // an empty string when there is none, which matters because React Native does not accept bare
  // text inside a `View`.
  return (
    <V2Section title={copy.transactions} style={styles.card}>
      <DocumentButtons document={{ filters: filter.query }} subject={copy.transactions} />
      {filter.search && <Text style={[styles.quiet, { color: palette.muted }]}>{copy.documentHoldsAll}</Text>}
      <PagedList>
        <View style={styles.search}>
          <View style={styles.field}>
            <SearchField
              label={copy.search}
              placeholder={copy.searchPlaceholder}
              maxLength={100}
              text={filter.typed}
              onChange={filter.type}
              onSubmit={find}
            />
          </View>
          <ActionPressable label={copy.find} onPress={find} style={[styles.find, { backgroundColor: palette.blue }]}>
            <Ionicons name={localeArrow(language)} size={20} color="#FFFFFF" />
          </ActionPressable>
        </View>
        {notice}
        {transactions.length === 0 && (
          <EmptyState
            icon="file-tray-outline"
            title={filter.isNarrowed ? copy.noneFound : copy.empty}
            body={filter.search && `${copy.searchedPeriod}: ${periodOf(filter, language)}`}
          />
        )}
        <View>
          {transactions.map((transaction, index) => (
            <Row
              key={transaction.id}
              transaction={transaction}
              isFirst={index === 0}
              isOpen={transaction.id === opened}
              onPress={() => setOpened(transaction.id === opened ? undefined : transaction.id)}
            />
          ))}
        </View>
        {totalPages > 1 && (
          <Pager
            page={page}
            total={totalPages * TRANSACTIONS_ON_PAGE}
            pageSize={TRANSACTIONS_ON_PAGE}
            position={`${copy.page} ${page} / ${totalPages}`}
            busy={isOutdated}
            onPage={filter.setPage}
            look={v2ButtonLook(palette)}
          />
        )}
      </PagedList>
    </V2Section>
  );
}

/**
 * The period in words, for the message that a search found nothing. Only a custom period has an
 * end; the others leave `to` undefined, which the default covers for the type check.
 */
function periodOf({ period, query: { from, to = '' } }: AccountFilter, language: Language): string {
  if (period !== 'CUSTOM') return periodCopy[language][period];
  // Takes the day straight from the ISO text, so it stays the UTC day that `customPeriod` wrote.
  // '2026-05-31T23:59:59.999Z' gives '2026-05-31', while a conversion to Damascus time would show
  // 1 June.
  return [from, to].map((moment) => localeValue(moment.slice(0, 'YYYY-MM-DD'.length), language)).join(' – ');
}

/**
 * Types of transaction that have a title of their own, as keys of `financialCenterCopy`. `Row`
 * calls every other type 'activity', so a type that the server adds later still gets a title.
 */
const titles = new Map<string, 'refunded' | 'paid'>([
  ['CUSTOMER_REFUND_COMPLETED', 'refunded'],
  ['PAYOUT_PAID', 'paid'],
]);

type RowProps = { transaction: FinancialTransaction; isFirst: boolean; isOpen: boolean; onPress: () => void };

/**
 * One transaction as a button. Whether it is open is decided by the list, so the row only reports
 * the press.
 */
function Row({ transaction, isFirst, isOpen, onPress }: RowProps) {
  const { language, palette } = useV2Look();
  const signals = useStatusColors();
  const copy = financialCenterCopy[language];
  const { transactionType, sourceId, createdAt, amount, status, reconciliation } = transaction;
  const isMatched = reconciliation?.status === 'MATCHED';
  // Three outcomes: 'MATCHED' reads as matched, any other reconciliation status as needing review,
  // and a transaction without reconciliation leaves this empty, so that `state` falls back to its
  // own status.
  const checked = reconciliation && (isMatched ? copy.matched : copy.review);
  const title = copy[titles.get(transactionType) ?? 'activity'];
  // Made from `sourceId`, not from the `id` that the list uses as key and to remember the open
  // row.
  const reference = displayFinancialReference(sourceId, 'TX');
  const date = formatDate(createdAt, 'date', language) || '-';
  const state = checked ?? financeRecordStatus(status, language);
  const sum = formatMoney(amount, language);
  const quiet = [styles.quiet, { color: palette.muted }];

  // The line belongs to the top of each row except the first, so none is drawn above the list. The
  // label joins all five values, so the button is announced with the same facts that the row
  // shows.
  return (
    <View style={!isFirst && [styles.parted, { borderColor: palette.border }]}>
      <ActionPressable
        label={[title, reference, date, sum, state].join(', ')}
        aria-expanded={isOpen}
        onPress={onPress}
        style={styles.row}
      >
        <View style={styles.about}>
          <Text style={[styles.main, { color: palette.text }]}>{title}</Text>
          <Text numberOfLines={1} style={quiet}>
            {`${copy.reference}: ${inOwnDirection(reference)}`}
          </Text>
          <Text style={quiet}>{date}</Text>
        </View>
        <View style={styles.end}>
          <Text fits style={[styles.main, { color: palette.text }]}>
            {sum}
          </Text>
          <Text style={[styles.quiet, { color: isMatched ? signals.success : signals.warning }]}>{state}</Text>
          <Ionicons name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color={palette.muted} />
        </View>
      </ActionPressable>
      {isOpen && <Breakdown transaction={transaction} />}
    </View>
  );
}

/**
 * Mounted only while its row is open, so the journal entries are worked out for that one
 * transaction and not for the whole page.
 */
function Breakdown({ transaction }: Pick<RowProps, 'transaction'>) {
  const { language, palette } = useV2Look();
  const signals = useStatusColors();
  const copy = financialCenterCopy[language];
  const { orderId } = transaction;
  const entries = journalEntriesOf(transaction);
  const quiet = [styles.quiet, { color: palette.muted }];
  const strong = [styles.main, { color: palette.text }];
  // An entry is named by its description, then by its account, then by the general title; `||`
  // also skips empty texts. Amounts are shown as they arrive, and the word and the colour tell
  // debit from credit. Any direction other than 'DEBIT' reads as credit.
  return (
    <View style={[styles.breakdown, { borderColor: palette.border, backgroundColor: palette.soft }]}>
      <Text style={strong}>{copy.details}</Text>
      {orderId && (
        <View style={styles.line}>
          <Text style={quiet}>{copy.relatedOrder}</Text>
          <Text style={strong}>{localeValue(displayFinancialReference(orderId, 'ORD'), language)}</Text>
        </View>
      )}
      {entries.length > 0 && <Text style={quiet}>{copy.ledgerEntries}</Text>}
      {entries.map(({ id, account, description, direction, amount }) => (
        <View key={id} style={styles.line}>
          <View style={styles.about}>
            <Text numberOfLines={2} style={strong}>
              {description || account.name || copy.activity}
            </Text>
            <Text style={quiet}>{direction === 'DEBIT' ? copy.debit : copy.credit}</Text>
          </View>
          <Text fits style={[styles.main, { color: direction === 'DEBIT' ? signals.warning : signals.success }]}>
            {formatMoney(amount, language)}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * `about`, `main` and `quiet` are shared by `Row` and `Breakdown`, so a change shows in both.
 * `end` is limited to half the width, which leaves room for the title and reference beside a long
 * amount.
 */
const styles = StyleSheet.create({
  card: { gap: 14 },
  search: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1 },
  find: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  parted: { borderTopWidth: StyleSheet.hairlineWidth },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10 },
  about: { flex: 1, gap: 1 },
  end: { maxWidth: '50%', alignItems: 'flex-end', gap: 1 },
  main: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  quiet: { ...font.regular, fontSize: 13, lineHeight: 22 },
  breakdown: { gap: 8, marginBottom: 12, padding: 14, borderWidth: 1, borderRadius: 16 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
});
