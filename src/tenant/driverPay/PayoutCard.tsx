/*
 * Draws one driver statement as a card: its figures, a status badge and a button for each thing
 * that can be done with it. The card pays, edits and deletes nothing itself. Apart from the PDF
 * button, its buttons only pass a view name to `onOpen`, and PayoutSheets shows the sheet for that
 * view. The amount still to pay comes from what the list tells, or from a query of the card's own
 * where the list tells too little. The PDF button is exported because the details sheet has it
 * too.
 */
import { StyleSheet, View } from 'react-native';
import type { Money } from '@/core/money';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { useSettlement } from '@/finance/manualSettlements/manualSettlements.queries';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { PdfButton } from '../kit/PdfButton';
import { tenantPresentation } from '../kit/tenantPresentation';
import {
  canBeDeleted,
  canBeEdited,
  canBePaid,
  dueLabel,
  isDraft,
  leftToPay,
  payoutDriver,
  payoutReference,
  statusBucket,
  type TenantDriverPayout,
} from './driverPayouts';
import { driverPayoutsCopy } from './driverPayouts.copy';
import { useSharePayoutPdf } from './driverPayouts.queries';

/**
 * Each value is also a key of `sheets` in PayoutSheets, so a new view needs a sheet there.
 */
export type PayoutView = 'details' | 'notes' | 'pay' | 'delete';

/**
 * Keyed by what `statusBucket` returns, so a bucket without a variant fails the type check.
 * `pending` and `waitingApproval` look the same, and only the label tells them apart.
 */
const variants: Record<ReturnType<typeof statusBucket>, BadgeProps['variant']> = {
  paid: 'success',
  pending: 'warning',
  waitingApproval: 'warning',
  unresolved: 'info',
};

type PayoutCardProps = {
  payout: TenantDriverPayout;
  /** What the list of payments by hand tells of it. Undefined if it is not paid by hand. */
  byHand: { sent?: Money | undefined } | undefined;
  /**
   * Gets the view alone. An `OpenedPayout` also needs the id of the statement, which the parent
   * has to add.
   */
  onOpen: (view: PayoutView) => void;
};

/** A statement in the list, with a button for everything that can be done with it. */
export function PayoutCard({ payout, byHand, onOpen }: PayoutCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverPayoutsCopy[language];
  // `byHand` has three cases: undefined asks nothing, `{ sent }` is used as it is, and an object
  // without `sent` leads to a query, if the statement can still be paid.
  const isUntold = canBePaid(payout) && byHand !== undefined && !byHand.sent;
  // A hook has to run on every render, so the condition goes into `enabled` and not around the
  // call. This spares the list a request for each card.
  const single = useSettlement('DRIVER', payout.id, { enabled: isUntold });
  const left = leftToPay(payout, byHand?.sent ?? single.data?.sent);
  const reference = payoutReference(payout);
  const bucket = statusBucket(payout);
  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];
  // An action that is not possible stays in its place, disabled. The reference is added to the
  // spoken label because the buttons of all cards otherwise sound alike.
  const button = (label: string, view: PayoutView, isPossible = true) => (
    <Button
      kind="secondary"
      label={label}
      spokenLabel={`${label} · ${reference}`}
      disabled={!isPossible}
      onPress={() => onOpen(view)}
      style={inButtonRow(2)}
    />
  );
  return (
    <Card
      title={inOwnDirection(reference)}
      subtitle={`${copy.driver}: ${inOwnDirection(payoutDriver(payout))}`}
      action={<Badge size="md" label={copy[bucket]} variant={variants[bucket]} />}
      style={styles.card}
    >
      <View>
        <Text style={quiet}>
          {`${copy.period}: ${displayFinancialPeriod(payout.periodStart, payout.periodEnd, language)}`}
        </Text>
        <Text style={quiet}>{`${copy.deliveries}: ${formatCount(payout.totalOrders, language)}`}</Text>
        <Text style={[styles.due, { color: theme.text }]}>
          {`${copy[dueLabel(payout)]}: ${formatMoney(payout.due, language)}`}
        </Text>
        {left && (
          <Text style={[styles.due, { color: theme.text }]}>{`${copy.leftToPay}: ${formatMoney(left, language)}`}</Text>
        )}
        {isDraft(payout) && <Text style={quiet}>{copy.draftOnly}</Text>}
      </View>
      <View style={buttonRow}>
        {canBePaid(payout) && (
          <Button
            label={copy.markPaid}
            spokenLabel={`${copy.markPaid} · ${reference}`}
            onPress={() => onOpen('pay')}
            style={inButtonRow(1)}
          />
        )}
        {button(copy.details, 'details')}
        <PayoutPdfButton payout={payout} />
        {button(copy.edit, 'notes', canBeEdited(payout))}
        {button(copy.delete, 'delete', canBeDeleted(payout))}
      </View>
    </Card>
  );
}

export function PayoutPdfButton({ payout }: { payout: TenantDriverPayout }) {
  const { language } = useI18n();
  const copy = driverPayoutsCopy[language];
  const { mutateAsync: share } = useSharePayoutPdf();
  return (
    <PdfButton
      kind="secondary"
      label={copy.download}
      subject={payoutReference(payout)}
      share={() => share(payout)}
      style={inButtonRow(2)}
    />
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  due: { ...font.semibold, fontSize: 15, lineHeight: 26 },
});
