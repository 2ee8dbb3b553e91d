/*
 * Shows a merchant the settlement figures, statements and eligible orders of one period. The
 * chosen period becomes a query, and its answer feeds the totals, the statement cards and the
 * ledger. Channel, status and search are applied on the device to the two lists, so changing them
 * does not change the query. Pressing a statement opens a sheet, and pressing an order closes that
 * sheet and goes to the order's own screen. Customer names come from a separate read of the
 * store's orders and are joined by order id.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ApiError } from '@/core/apiError';
import { money, sumOf } from '@/core/money';
import { FinancialAccountSummary } from '@/finance/accounts/FinancialAccountSummary';
import { financialCenterCopy } from '@/finance/accounts/financialCenter.copy';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { displayFinancialReference } from '@/finance/financialReference';
import type {
  FinanceStatement,
  MerchantFinanceSummary,
  MerchantSettlementOrder,
} from '@/finance/statements/merchantSettlements';
import { useMerchantFinance } from '@/finance/statements/roleFinance.queries';
import { Button } from '@/ui/controls/Button';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { useLastAnswer } from '@/ui/reads/useLastAnswer';
import { useToday } from '@/ui/reads/useToday';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { buttonRow } from '@/ui/widgets/buttonRow';
import { useMerchantOrders } from '../orders/merchantOrders.queries';
import { FigureGrid, ReportCard } from '../reports/ReportCard';
import { ReportHeader } from '../reports/ReportHeader';
import { merchantAccent, merchantAccentContrast, merchantSuccess, merchantWarning } from '../workspace/merchantColors';
import { BillingFilters } from './BillingFilters';
import {
  type BillingFilter,
  type BillingPeriod,
  FIRST_RANGE,
  isCash,
  settlementQuery,
  visibleOrders,
  visibleStatements,
} from './billing';
import { billingCopy } from './billing.copy';
import { useBillingDocuments } from './billingDocuments';
import { periodText } from './billingTexts';
import { Ledger, StatementCard } from './SettlementCards';
import { SettlementStatementSheet } from './SettlementStatementSheet';

/** What the store has earned in a period, and the operator's settlement statements. */
export function MerchantBillingScreen() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = billingCopy[language];
  const [chosen, setChosen] = useState<BillingPeriod>({ range: FIRST_RANGE });
  // 'ALL' and an empty search narrow nothing. BillingFilters may report just the fields that
  // changed, as they are merged over the rest: a new channel keeps the typed search.
  const [filter, setFilter] = useState<BillingFilter>({ channel: 'ALL', status: 'ALL', search: '' });
  // The statement as it was when pressed; undefined means that no sheet is open. Keeping the
  // object, not just its id, lets the sheet stay open when a later answer no longer lists the
  // statement.
  const [opened, setOpened] = useState<FinanceStatement>();
  const wanted = settlementQuery(chosen, useToday());
  const settlements = useLastAnswer(useMerchantFinance(wanted));
  // Outdated figures stay readable but are dimmed, and the two document buttons of the page are
  // disabled meanwhile, so neither file is started from them.
  const { isOutdated } = settlements;
  // The answer's own period wins over the wanted one, so the heading and the PDF name the days
  // that the visible figures belong to, even just after another period is chosen. The wanted
  // period serves until there is an answer.
  const period = settlements.data?.period ?? wanted;
  // Read for the customer names alone. While it has no data the ledger still works: its cards lack
  // the customer line, and a search cannot match a customer's name.
  const orders = useMerchantOrders();
  // Held here and handed to the sheet, so both share one `sharing` state: while one document is
  // being made, the buttons for the others are disabled too.
  const documents = useBillingDocuments();
  // Other errors describe faults in the server's answer in words for developers, so they are not shown.
  const reason = settlements.error instanceof ApiError ? errorText(settlements.error, language) : undefined;
  // Before the orders arrive the Map constructor gets undefined and makes an empty map, so each
  // lookup gives undefined instead of failing.
  const customers = new Map(orders.data?.map(({ id, customerName }) => [id, customerName]));
  const customerOf = (orderId: string) => customers.get(orderId);

  function openOrder({ orderId }: MerchantSettlementOrder) {
    // The ledger inside the sheet calls this too. Without the reset, `opened` would keep its value
    // while this screen stays mounted, and the sheet would still be there on return.
    setOpened(undefined);
    openScreen({ pathname: '/(merchant)/orders/[id]', params: { id: orderId } });
  }

  // The sheet stands outside the ReadView, so a failed refresh does not close it. It gets the row
  // of the newest answer with the same id, which brings in a changed status, and falls back to the
  // pressed copy if that row is gone.
  return (
    <Page width="wide" onRefresh={settlements.refetch}>
      <ReportHeader
        title={copy.title}
        subtitle={copy.subtitle}
        notes={[periodText(period, language)]}
        action={
          <ActionPressable label={copy.refresh} onPress={() => settlements.refetch()} style={styles.refresh}>
            <Ionicons name="refresh" size={21} color={merchantAccentContrast} />
          </ActionPressable>
        }
      />
      <BillingFilters
        filter={filter}
        onFilter={(changed) => setFilter({ ...filter, ...changed })}
        onPeriod={setChosen}
      />
      <ReadView read={settlements} failure={{ title: copy.error, body: reason }}>
        {(summary) => {
          // The callback lists the texts by which a search can find a statement: the raw id as
          // well as the reference and period in the form the card shows them. The channel does not
          // narrow statements; with 'COD' the tests still expect all of them.
          const statements = visibleStatements(
            summary.statements,
            filter,
            ({ id, periodStart, periodEnd, periodLabel }) => [
              id,
              displayFinancialReference(id, 'ST'),
              displayFinancialPeriod(periodStart, periodEnd, language),
              periodLabel,
            ],
          );
          // Takes the full list of statements, not the narrowed one above, because the status of
          // an order follows from them. With the search "Mona" and the status PAID no statement
          // may match the name; judged by that empty list, her order would no longer count as paid
          // and would vanish.
          const ledger = visibleOrders(summary.settlements, summary.statements, filter, customerOf);
          // Trimmed, so a search of three spaces counts as no search and brings up no hint about
          // filters.
          const isSearched = filter.search.trim() !== '';
          const searched = isSearched
            ? `${financialCenterCopy[language].searchedPeriod}: ${periodText(period, language)}`
            : undefined;
          // Decides between two reasons for an empty list: nothing matches the filters, or the
          // period has nothing yet. It also brings up the hint that the figures ignore the
          // filters.
          const isFiltered = isSearched || filter.status !== 'ALL' || filter.channel !== 'ALL';
          // The PDF request carries the period and channel, while the CSV gets the very rows of
          // the narrowed ledger; both need at least one such row. The key of the ledger is made of
          // the period and filter, so a change to either mounts it anew on page 1. Without that,
          // someone on page 4 would keep asking for page 4 of a different list.
          return (
            <View aria-busy={isOutdated} style={[styles.figures, isOutdated && styles.outdated]}>
              {isFiltered && (
                <Text accessibilityLiveRegion="polite" style={[styles.hint, { color: theme.textSecondary }]}>
                  {copy.figuresHoldAll}
                </Text>
              )}
              <Figures summary={summary} />
              <ReportCard title={copy.financialDocuments}>
                <Text style={[styles.hint, { color: theme.textSecondary }]}>{copy.pdfHoldsAll}</Text>
                <View style={buttonRow}>
                  <Button
                    kind="secondary"
                    icon="document-text-outline"
                    label={copy.settlementPdf}
                    busy={documents.sharing === 'overview'}
                    disabled={isOutdated || ledger.length === 0 || documents.sharing !== undefined}
                    onPress={() => documents.share({ kind: 'overview', period, channel: filter.channel })}
                  />
                  <Button
                    kind="secondary"
                    icon="download-outline"
                    label={copy.exportCsv}
                    busy={documents.sharing === 'csv'}
                    disabled={isOutdated || ledger.length === 0 || documents.sharing !== undefined}
                    onPress={() => documents.share({ kind: 'csv', orders: ledger })}
                  />
                </View>
              </ReportCard>
              <ReportCard title={copy.statements} />
              {statements.map((statement) => (
                <StatementCard key={statement.id} statement={statement} onOpen={() => setOpened(statement)} />
              ))}
              {statements.length === 0 && (
                <EmptyState
                  icon="document-outline"
                  title={isFiltered ? copy.noResults : copy.noStatements}
                  body={searched}
                />
              )}
              <ReportCard title={copy.settlements} />
              <Ledger
                key={JSON.stringify([chosen, filter])}
                orders={ledger}
                customerOf={customerOf}
                onOpen={openOrder}
              />
              {ledger.length === 0 && (
                <EmptyState
                  icon="receipt-outline"
                  title={isFiltered ? copy.noResults : copy.noLedger}
                  body={searched}
                />
              )}
            </View>
          );
        }}
      </ReadView>
      {opened && (
        <SettlementStatementSheet
          listed={settlements.data?.statements.find(({ id }) => id === opened.id) ?? opened}
          onClose={() => setOpened(undefined)}
          documents={documents}
          customerOf={customerOf}
          openOrder={openOrder}
        />
      )}
      <FinancialAccountSummary />
    </Page>
  );
}

/**
 * Takes the whole summary and no filter, as the hint above the figures promises. Most amounts are
 * totals from the answer; just the online and cash sales are added up here.
 */
function Figures({ summary }: { summary: MerchantFinanceSummary }) {
  const { language } = useI18n();
  const copy = billingCopy[language];
  const { deliveredOrders, settlements, statements } = summary;
  const salesOf = (orders: MerchantSettlementOrder[]) => {
    const sales = sumOf(orders.map(({ grossEligibleSales }) => grossEligibleSales));
    // Holds the currency itself, not a boolean, when there are no orders. An empty list has no
    // amount to take a currency from, so a store without cash orders gets money(0n, 'SYP') if the
    // summary's currency is 'SYP'. With orders present, or without a currency, the sum is used.
    const isNothing = orders.length === 0 && summary.currency;
    return formatMoney(isNothing ? money(0n, isNothing) : sales, language);
  };
  // An unknown count of delivered orders is null and shows '-', which keeps it apart from a real
  // 0. The delivery figure is left out if the summary has no such total. The online and cash
  // figures use isCash and its negation, so each order counts in exactly one of them.
  return (
    <FigureGrid
      figures={[
        {
          label: copy.merchantNet,
          value: formatMoney(summary.merchantNetTotal, language),
          icon: 'wallet-outline',
          tone: merchantSuccess,
        },
        {
          label: copy.gross,
          value: formatMoney(summary.grossEligibleSales, language),
          icon: 'trending-up-outline',
          tone: merchantAccent,
        },
        {
          label: copy.tenantMarkup,
          value: formatMoney(summary.tenantShareTotal, language),
          icon: 'business-outline',
          tone: merchantWarning,
        },
        ...(summary.deliveryFeeTotal
          ? [
              {
                label: copy.deliveryFee,
                value: formatMoney(summary.deliveryFeeTotal, language),
                icon: 'car-outline' as const,
                tone: merchantAccent,
              },
            ]
          : []),
        {
          label: copy.deliveredOrders,
          value: deliveredOrders === null ? '-' : formatCount(deliveredOrders, language),
          icon: 'bicycle-outline',
          tone: merchantAccent,
        },
        {
          label: copy.onlineGross,
          value: salesOf(settlements.filter((order) => !isCash(order))),
          icon: 'phone-portrait-outline',
          tone: merchantAccent,
        },
        {
          label: copy.codGross,
          value: salesOf(settlements.filter(isCash)),
          icon: 'cash-outline',
          tone: merchantAccent,
        },
        {
          label: copy.statementCount,
          value: formatCount(statements.length, language),
          icon: 'documents-outline',
          tone: merchantAccent,
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  figures: { gap: spacing.lg },
  outdated: { opacity: 0.5 },
  hint: { ...font.regular, fontSize: 13, lineHeight: 21 },
  refresh: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: spacing.md },
});
