import { useState } from 'react';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { Card } from '@/ui/controls/Card';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { Fact, Facts } from '../kit/Fact';
import { payoutReference } from './driverPayouts';
import { driverPayoutsCopy, newStatementCopy } from './driverPayouts.copy';
import type { PreviewedStatement } from './driverPayouts.queries';
import { adjustmentOf, lacksReason, type StatementCorrection } from './newStatement';
import { PayoutLines } from './PayoutSheets';

type StatementPreviewProps = {
  driver: string;
  /** Includes the manual adjustment. */
  due: string;
  period: string;
  preview: PreviewedStatement;
  hasSalary: boolean;
  /** Number of attempts to save an incomplete adjustment. Each one scrolls to the field for its reason. */
  refusals: number;
  correction: StatementCorrection;
  disabled: boolean;
  onChange: (changed: Partial<StatementCorrection>) => void;
};

/** Shows what the driver would be paid, with fields for a manual adjustment. */
export function StatementPreview({
  driver,
  due,
  period,
  preview,
  hasSalary,
  refusals,
  correction,
  disabled,
  onChange,
}: StatementPreviewProps) {
  const { language } = useI18n();
  const copy = newStatementCopy[language];
  const common = driverPayoutsCopy[language];
  const { overlaps } = preview;
  const [known] = useState(overlaps);
  const added = overlaps.filter(({ id }) => !known.some((payout) => payout.id === id)).length;
  const reason = (
    <TextField
      label={copy.adjustmentReason}
      value={correction.adjustmentReason}
      disabled={disabled}
      onChangeText={(adjustmentReason) => onChange({ adjustmentReason })}
      error={refusals > 0 && lacksReason(correction) ? copy.reasonFault : ''}
    />
  );
  return (
    <>
      <Card title={copy.previewSummary}>
        <Facts>
          <Fact wide label={common.driver} value={inOwnDirection(driver)} />
          <Fact wide label={common.period} value={period} />
          <Fact label={common.deliveries} value={formatCount(preview.totalOrders, language)} />
          <Fact label={common.amountDue} value={due} />
        </Facts>
      </Card>
      {overlaps.length > 0 && (
        // The buttons are far below, so the page scrolls to these statements: at once where a salary might be paid twice, and
        // otherwise when a colleague has added one.
        <ScrollIntoView times={hasSalary ? added + 1 : added}>
          <Card small title={hasSalary ? copy.salaryOverlaps : copy.overlaps}>
            <Facts>
              {overlaps.map((payout) => (
                <Fact
                  wide
                  key={payout.id}
                  label={inOwnDirection(payoutReference(payout))}
                  value={formatMoney(payout.due, language)}
                  note={displayFinancialPeriod(payout.periodStart, payout.periodEnd, language)}
                />
              ))}
            </Facts>
          </Card>
        </ScrollIntoView>
      )}
      {/* Without the adjustment below: it would move them while it is typed. */}
      <PayoutLines {...preview} />
      <TextField
        label={copy.manualAdjustment}
        hint={copy.adjustmentHint}
        keyboardType="numeric"
        value={correction.manualAdjustment}
        disabled={disabled}
        onChangeText={(manualAdjustment) => onChange({ manualAdjustment })}
        error={adjustmentOf(correction) ? '' : copy.adjustmentFault}
      />
      {refusals > 0 ? <ScrollIntoView key={refusals}>{reason}</ScrollIntoView> : reason}
      <TextField
        multiline
        optional
        label={common.notes}
        value={correction.notes}
        disabled={disabled}
        onChangeText={(notes) => onChange({ notes })}
      />
    </>
  );
}
