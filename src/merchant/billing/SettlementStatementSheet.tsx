/*
 * Shows one settlement statement in a sheet and lets the store confirm that the money arrived. It
 * reads the statement's own period again and keeps the newer of two versions, the one from that
 * read and the one the screen passed in. Totals, receipt button and document all work from that
 * one version, while the orders at the bottom come straight from the period read. The sheet can
 * therefore show its amounts before that read answers, or if it fails.
 */
import { useState } from 'react';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { displayFinancialReference } from '@/finance/financialReference';
import { ManualSettlementPanel } from '@/finance/manualSettlements/ManualSettlementPanel';
import { ConfirmReceipt } from '@/finance/statements/ConfirmReceipt';
import type { FinanceStatement, MerchantSettlementOrder } from '@/finance/statements/merchantSettlements';
import { useMerchantFinance } from '@/finance/statements/roleFinance.queries';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Sheet } from '@/ui/controls/Sheet';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useSession } from '@/ui/reads/useSession';
import { billingCopy, settlementDetailStateCopy, statementStatusCopy } from './billing.copy';
import type { useBillingDocuments } from './billingDocuments';
import { Ledger } from './SettlementCards';

/**
 * What the sheet passes on unchanged to its sections; `listed` and `onClose` are kept out because
 * it uses them itself.
 */
type SheetProps = {
  /**
   * The hook's result from the screen, not a second call of the hook, so a document started there
   * also disables the button here.
   */
  documents: ReturnType<typeof useBillingDocuments>;
  customerOf: (orderId: string) => string | undefined;
  openOrder: (order: MerchantSettlementOrder) => void;
};

type SettlementStatementSheetProps = SheetProps & {
  /** The statement as the screen last read it. */
  listed: FinanceStatement;
  onClose: () => void;
};

/**
 * Details of one settlement statement: transfers, totals, documents and orders, and the button to confirm the receipt
 * of the money.
 */
export function SettlementStatementSheet({ listed, onClose, ...sheet }: SettlementStatementSheetProps) {
  // Set by the panel of transfers while it works and handed to the sheet around it.
  const [isBusy, setBusy] = useState(false);
  // Taken from `listed`, since the version chosen below depends on the read that needs these two
  // days.
  const { periodStart: from, periodEnd: to } = listed;
  // The period on the screen moves on, and may soon not hold the statement any more.
  const period = useMerchantFinance({ range: 'custom', from, to });
  // Undefined while the read has no data or its answer lacks the statement; `listed` is used then.
  // Otherwise the later `updatedAt` wins, and a tie goes to this one. If the screen has already
  // read the confirmed statement and this read still holds the older one, the confirmed one stays.
  const own = period.data?.statements.find(({ id }) => id === listed.id);
  // Either read may fail after the receipt is confirmed, and the store must not be asked for that again.
  const statement = own && own.updatedAt >= listed.updatedAt ? own : listed;
  return (
    <Sheet visible title={displayFinancialReference(statement.id, 'ST')} place="middle" busy={isBusy} onClose={onClose}>
      <ManualSettlementPanel recipient statementId={statement.id} onBusy={setBusy} />
      <Totals statement={statement} />
      <ConfirmReceipt statementId={statement.id} status={statement.rawStatus} amount={statement.merchantNet} />
      <Documents statement={statement} {...sheet} />
      <PeriodOrders period={period} {...sheet} />
    </Sheet>
  );
}

/**
 * Prints the amounts recorded on the statement; nothing is added up from the orders below, which
 * may give other sums.
 */
function Totals({ statement }: { statement: FinanceStatement }) {
  const { language } = useI18n();
  const copy = billingCopy[language];
  const merchant = useSession('merchant');
  const { periodStart, periodEnd, dueAt, storeConfirmedAt } = statement;
  // A value of false leaves its row out. Boolean() turns a missing fee or date into exactly false,
  // which the type asks for, where a plain && could pass on null or an empty string. The
  // merchant's name falls back to the email and then to '-', also when it is empty.
  const rows: [label: string, value: string | false][] = [
    [copy.period, displayFinancialPeriod(periodStart, periodEnd, language)],
    [copy.status, statementStatusCopy[language][statement.rawStatus]],
    [copy.merchantIdentity, merchant?.name || merchant?.email || '-'],
    [copy.deliveredOrders, formatCount(statement.orders, language)],
    [copy.gross, formatMoney(statement.grossEligibleSales, language)],
    [copy.tenantMarkup, formatMoney(statement.tenantMarkup, language)],
    [copy.deliveryFee, Boolean(statement.deliveryFee) && formatMoney(statement.deliveryFee, language)],
    [copy.onlineGross, formatMoney(statement.onlineGross, language)],
    [copy.codGross, formatMoney(statement.codGross, language)],
    [copy.dueAt, Boolean(dueAt) && formatDate(dueAt, 'date', language)],
    [copy.paidAt, Boolean(storeConfirmedAt) && formatDate(storeConfirmedAt, 'date', language)],
    [copy.merchantNet, formatMoney(statement.merchantNet, language)],
  ];
  // `last` compares with the full length of the list, including rows that are left out. That works
  // because the net amount stands at the end and has no condition; an optional row placed after it
  // could leave no row marked.
  return (
    <Card small title={copy.noDescription}>
      {rows.map(
        ([label, value], index) =>
          value && <DataRow key={label} label={label} value={value} last={index === rows.length - 1} />,
      )}
    </Card>
  );
}

/**
 * The button shows as busy just for a statement document, but it is disabled while any document is
 * being made.
 */
function Documents({ statement, documents }: Pick<SheetProps, 'documents'> & { statement: FinanceStatement }) {
  const { language } = useI18n();
  const copy = billingCopy[language];
  return (
    <Card small title={copy.pdfAndExport} subtitle={copy.documentHint}>
      <Button
        kind="secondary"
        icon="document-text-outline"
        label={copy.statementPdf}
        busy={documents.sharing === 'statement'}
        disabled={documents.sharing !== undefined}
        onPress={() => documents.share({ kind: 'statement', statement })}
      />
    </Card>
  );
}

type PeriodOrdersProps = SheetProps & { period: ReturnType<typeof useMerchantFinance> };

/**
 * Uses the read that the sheet has already made, so there is no second query here. A failure is
 * shown in this section alone and leaves the totals above in place. The screen's channel, status
 * and search do not narrow these orders.
 */
function PeriodOrders({ period, customerOf, openOrder }: PeriodOrdersProps) {
  const { language } = useI18n();
  const copy = settlementDetailStateCopy[language];
  return (
    <>
      <Card small title={copy.title} subtitle={copy.hint} />
      <ReadView read={period} failure={{ title: copy.error, Notice: FailureNotice }}>
        {({ settlements }) =>
          settlements.length === 0 ? (
            <EmptyState icon="receipt-outline" title={copy.empty} />
          ) : (
            <Ledger orders={settlements} customerOf={customerOf} onOpen={openOrder} />
          )
        }
      </ReadView>
    </>
  );
}
