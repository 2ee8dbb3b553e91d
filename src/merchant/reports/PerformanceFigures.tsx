/*
 * Turns one performance report into a grid of eight labelled figures. The counts, amounts and
 * completion rate come from the report, while the number of delivery proofs also needs the store's
 * own orders, which the caller passes separately. Each value is formatted as text in the current
 * language here, so the grid below only lays out finished strings. The component keeps no state
 * and reads nothing from the server itself.
 */
import type { Order } from '@/business/orders/order';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeNumberTag } from '@/ui/locale/locale';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { merchantAccent, merchantSuccess, merchantWarning } from '../workspace/merchantColors';
import type { MerchantPerformanceReport } from './merchantReports';
import { reportsCopy } from './merchantReports.copy';
import { completionRate, hasProof, lostOrders, matchedOrders } from './performance';
import { FigureGrid } from './ReportCard';
import { formatMerchantReportAmounts } from './reportMoney';

/**
 * An undefined list means that the orders are not at hand, which is shown differently from an
 * empty list.
 */
type PerformanceFiguresProps = { report: MerchantPerformanceReport; storeOrders: Order[] | undefined };

export function PerformanceFigures({ report, storeOrders }: PerformanceFiguresProps) {
  const { language } = useI18n();
  const copy = reportsCopy[language];
  const { totals, currencies } = report;
  const count = (number: number) => formatCount(number, language);
  // The percent style multiplies by 100 and rounds to whole percents, so it has to be given a
  // fraction: 0.854 is shown as 85%.
  const percent = new Intl.NumberFormat(localeNumberTag(language), { style: 'percent' });
  // Stays undefined without orders, and the figure then shows a dash. An empty list is truthy, so
  // it is still counted, and a count of 0 is shown as a number because the check below compares
  // with undefined.
  const proved = storeOrders && matchedOrders(report, storeOrders).filter(hasProof).length;

  // Amounts are passed on as one entry per currency and are not added up here. The average leaves
  // out currencies without a delivery: with 4 delivered orders in one currency and 0 in another, a
  // single average is shown.
  return (
    <FigureGrid
      figures={[
        { label: copy.totalOrders, value: count(totals.totalOrders), icon: 'receipt-outline', tone: merchantAccent },
        {
          label: copy.delivered,
          value: count(totals.deliveredOrders),
          icon: 'checkmark-done-outline',
          tone: merchantSuccess,
        },
        {
          label: copy.rejected,
          value: count(lostOrders(report)),
          icon: 'close-circle-outline',
          tone: merchantWarning,
        },
        {
          label: copy.revenue,
          value: formatMerchantReportAmounts(
            currencies.map(({ grossRevenue }) => grossRevenue),
            language,
          ),
          icon: 'cash-outline',
          tone: commerceColors.info,
        },
        {
          label: copy.merchantNet,
          value: formatMerchantReportAmounts(
            currencies.map(({ storeReceivable }) => storeReceivable),
            language,
          ),
          icon: 'wallet-outline',
          tone: merchantAccent,
        },
        {
          label: copy.averageOrderValue,
          value: formatMerchantReportAmounts(
            currencies
              .filter(({ deliveredOrders }) => deliveredOrders > 0)
              .map(({ averageOrderValue }) => averageOrderValue),
            language,
          ),
          icon: 'calculator-outline',
          tone: merchantAccent,
        },
        {
          label: copy.completionRate,
          value: percent.format(completionRate(report)),
          icon: 'trending-up-outline',
          tone: merchantSuccess,
        },
        {
          label: copy.proofCount,
          value: proved === undefined ? '-' : count(proved),
          icon: 'camera-outline',
          tone: merchantSuccess,
        },
      ]}
    />
  );
}
