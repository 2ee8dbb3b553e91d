/*
 * Shows one assignment from the driver reports in a sheet and leads on to its order. The parent
 * owns the state: passing an assignment opens the sheet, and `onClose` has to clear it. The
 * contents are mounted only while there is an assignment, so `Details` can rely on having one.
 */
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { FeatureText, SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { Fact, Facts } from '../kit/Fact';
import type { OwnDriverReportRow } from './ownDriverReports';
import { reportCopy } from './ownDriverReports.copy';

type AssignmentSheetProps = {
  /** Undefined while the sheet is closed. */
  assignment: OwnDriverReportRow | undefined;
  onClose: () => void;
};

/** Delivery fee, driver's earnings and times of one assignment. */
export function AssignmentSheet({ assignment, onClose }: AssignmentSheetProps) {
  const { language } = useI18n();
  const copy = reportCopy[language];
  // Closes the sheet before the order opens, so that it does not stay open behind the new screen.
  // `assignment` is still the value of this render after `onClose`, so its order id remains at
  // hand. The check is needed because the footer is passed even while the sheet is closed.
  function openOrder() {
    onClose();
    if (assignment) openScreen({ pathname: '/(tenant)/orders/[id]', params: { id: assignment.orderId } });
  }
  return (
    <Sheet
      visible={assignment !== undefined}
      title={copy.details}
      onClose={onClose}
      footer={<Button label={copy.order} onPress={openOrder} />}
    >
      {assignment && <Details assignment={assignment} />}
    </Sheet>
  );
}

/**
 * What the driver earns is shown only once it is earned, and only if the fee goes directly to the
 * driver. Under another agreement just the delivery fee appears.
 */
function Details({ assignment }: { assignment: OwnDriverReportRow }) {
  const { language } = useI18n();
  const copy = reportCopy[language];
  const { merchantName, driverName, mode, deliveryFee, driverEarning, earned, assignedAt, deliveredAt } = assignment;
  // A missing time gives an empty result. The assignment then shows a dash, whereas the fact about
  // the delivery is left out until there is a time for it.
  const at = (moment: string | undefined) => formatDate(moment, 'dateAndTime', language);
  return (
    <>
      <FeatureText strong>{merchantName}</FeatureText>
      <FeatureText>{driverName ?? '—'}</FeatureText>
      <SettlementNote frozen mode={mode} />
      <Facts>
        <Fact label={copy.fee} value={formatMoney(deliveryFee, language)} />
        {earned && mode === 'DIRECT_TO_DRIVER' && (
          <Fact label={copy.compensation} value={formatMoney(driverEarning, language)} />
        )}
        <Fact label={copy.assigned} value={at(assignedAt) || '—'} />
        {deliveredAt && <Fact label={copy.delivered} value={at(deliveredAt)} />}
      </Facts>
    </>
  );
}
