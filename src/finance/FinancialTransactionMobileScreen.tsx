/*
 * Shows one financial transaction, found by the id in the route: its amount and status, the
 * entries it is composed of, a timeline and its references. The screen component reads the
 * transaction and deals with loading, failure and absence, and `Transaction` lays out what was
 * found. Amounts, dates and statuses are formatted in the user's language. A transaction without
 * journals or entries still fills each section, from its own fields.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { hasArabicLetters } from '@/core/market';
import { takenAway } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { copyByLanguage } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { type AccountRole, financialCenterCopy } from './accounts/financialCenter.copy';
import { type FinancialTransaction, journalEntriesOf } from './accounts/financialOverview';
import { useFinancialTransaction } from './accounts/financialOverview.queries';
import { financeRecordStatus } from './financeLabels';
import { transactionTitle } from './transactionTitle';

/**
 * `noData` is for a read that succeeded without finding the transaction. A failed read takes its
 * title from `financialCenterCopy` instead.
 */
const copy = copyByLanguage({
  title: { ar: 'تفاصيل الحركة', en: 'Transaction detail' },
  subtitle: { ar: 'سجل مالي معتمد', en: 'Authorized financial record' },
  net: { ar: 'صافي الأثر', en: 'Net effect' },
  composition: { ar: 'مكوّنات التسوية', en: 'Settlement composition' },
  timeline: { ar: 'مسار الحركة', en: 'Movement timeline' },
  safe: { ar: 'المراجع', en: 'Safe references' },
  transaction: { ar: 'الحركة', en: 'Transaction' },
  order: { ar: 'الطلب', en: 'Order' },
  source: { ar: 'المصدر', en: 'Source' },
  noData: {
    ar: 'لم يُعثر على هذه الحركة ضمن نطاقك.',
    en: 'This transaction was not found in your authorized scope.',
  },
});

/** One transaction of the financial account, with its journal entries and their dates. */
export function FinancialTransactionMobileScreen({ role }: { role: AccountRole }) {
  // `role` only selects the notifications route, such as `/(driver)/notifications` for a role
  // named `driver`. The transaction is read by its id alone.
  const { language } = useV2Look();
  const { id } = useLocalSearchParams<{ id: string }>();
  const text = copy[language];
  const read = useFinancialTransaction(id);
  // An empty result is an answer and not a failure, so it is shown as a warning inside `ReadView`,
  // and refreshing the page reads again.
  return (
    <V2Page
      title={text.title}
      subtitle={text.subtitle}
      notificationRoute={`/(${role})/notifications`}
      onRefresh={read.refetch}
    >
      <ReadView read={read} failure={{ title: financialCenterCopy[language].error }}>
        {(transaction) =>
          transaction ? <Transaction transaction={transaction} /> : <V2Notice tone="warning" title={text.noData} />
        }
      </ReadView>
    </V2Page>
  );
}

/**
 * Expects a transaction that was found. Everything here is derived from it on each render, and
 * nothing is kept in state.
 */
function Transaction({ transaction }: { transaction: FinancialTransaction }) {
  const { language, palette } = useV2Look();
  const text = copy[language];
  const { id, transactionType, amount, status, createdAt, orderId, sourceType, sourceId, journals } = transaction;
  const entries = journalEntriesOf(transaction);
  // Makes one step for each journal, in the order received. The index serves as the key, which is
  // enough because the steps hold no state of their own. A journal whose event gives no title is
  // called "Transaction", and one without a status shows just its date.
  const steps = journals.map((journal, index) => ({
    id: String(index),
    title: transactionTitle(journal.businessEvent ?? '', language) || text.transaction,
    status: journal.status && financeRecordStatus(journal.status, language),
    at: journal.createdAt,
    isPosted: true,
  }));
  const state = financeRecordStatus(status, language);
  // Takes the place of the steps when there are no journals. Its title already is the status, so
  // `status` stays undefined to avoid showing it twice. The icon is green for POSTED and amber for
  // any other status, whereas the steps from journals are always green.
  const only = { id, title: state, status: undefined, at: createdAt, isPosted: status === 'POSTED' };

  // Without entries, the composition is a single row with the type and the full amount of the
  // transaction, so the section is never blank. In the timeline a date that cannot be shown
  // becomes "-", and so does a source with neither type nor id.
  return (
    <>
      <V2Hero
        compact
        icon="swap-horizontal-outline"
        eyebrow={text.net}
        amount={formatMoney(amount, language)}
        subtitle={state}
      />
      <V2Section title={text.composition}>
        {entries.length === 0 && (
          <DataRow last label={transactionTitle(transactionType, language)} value={formatMoney(amount, language)} />
        )}
        {entries.map((entry, index) => {
          const { componentType, account, description, direction } = entry;
          // The order decides what is shown: the first name present becomes the label, so the
          // component type comes before the account's name and the description.
          const names = [componentType, account.name, description].filter((name) => name !== undefined);
          // Types are codes with English words, while the server may name the account in Arabic. The type stays beside it,
          // as several entries may belong to one account.
          const inArabic = language === 'ar' && names.find(hasArabicLetters);
          // With the type `DELIVERY_FEE` and an account named "محفظة", Arabic shows "محفظة ·
          // DELIVERY FEE" and English just "DELIVERY FEE". The set drops the repetition when the
          // Arabic name is itself the first one, and `filter` drops the `false` or `undefined` of
          // a search without result. An entry with no name at all is called "Transaction".
          const name = [...new Set([inArabic, names[0]])].filter(Boolean).join(' · ') || text.transaction;
          // Only DEBIT turns the amount into one taken away and colours it red. Any other
          // direction shows the amount as it came, in the usual colour.
          const isDebit = direction === 'DEBIT';
          return (
            <DataRow
              key={entry.id}
              last={index === entries.length - 1}
              label={name.replaceAll('_', ' ')}
              value={formatMoney(isDebit ? takenAway(entry.amount) : entry.amount, language)}
              valueColor={isDebit ? palette.red : undefined}
            />
          );
        })}
      </V2Section>
      <V2Section title={text.timeline}>
        {(steps.length > 0 ? steps : [only]).map((step) => (
          <View key={step.id} style={styles.step}>
            <Ionicons name="checkmark-circle" size={24} color={step.isPosted ? palette.green : palette.amber} />
            <View style={styles.texts}>
              <Text style={[styles.title, { color: palette.text }]}>{step.title}</Text>
              <Text style={[styles.quiet, { color: palette.muted }]}>
                {[step.status, formatDate(step.at, 'dateAndTime', language) || '-'].filter(Boolean).join(' · ')}
              </Text>
            </View>
          </View>
        ))}
      </V2Section>
      <V2Section title={text.safe}>
        <DataRow label={text.transaction} value={id} />
        {orderId && <DataRow label={text.order} value={orderId} />}
        <DataRow last isText label={text.source} value={[sourceType, sourceId].filter(Boolean).join(' · ') || '-'} />
      </V2Section>
    </>
  );
}

/**
 * `texts` fills the row beside the icon, so a long title wraps instead of running off the screen.
 */
const styles = StyleSheet.create({
  step: { flexDirection: 'row', gap: 12, paddingVertical: 8 },
  texts: { flex: 1 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  quiet: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
