/*
 * Shows the report periods as a group of filter buttons and marks the chosen one. The choice
 * itself belongs to the caller, which gets the new period through the callback and passes it back
 * in.
 */
import { useI18n } from '@/ui/language/I18nProvider';
import { MerchantFilterGroup } from '@/ui/widgets/MerchantFilterGroup';
import { type ReportPeriod, reportPeriods } from './merchantReports';
import { merchantReportStatusCopy, reportPeriodCopy } from './reports.copy';

type ReportPeriodChoiceProps = { period: ReportPeriod; onChoose: (period: ReportPeriod) => void };

export function ReportPeriodChoice({ period, onChoose }: ReportPeriodChoiceProps) {
  const { language } = useI18n();
  return (
    <MerchantFilterGroup
      compact
      title={merchantReportStatusCopy[language].period}
      items={reportPeriods.map((key) => ({
        key,
        label: reportPeriodCopy[language][key],
        active: key === period,
        onPress: () => onChoose(key),
      }))}
    />
  );
}
