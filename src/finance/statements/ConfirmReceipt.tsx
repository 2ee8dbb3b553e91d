import type { Money } from '@/core/money';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { allArrivedCopy } from '../manualSettlements/manualSettlements.copy';
import { useConfirmMerchantStatement } from './roleFinance.queries';
import type { SettlementStatementPayload } from './settlementAnswer';

const copy = copyByLanguage({
  title: { ar: 'تأكيد الاستلام', en: 'Confirm receipt' },
  done: { ar: 'تم تأكيد استلام التسوية.', en: 'Settlement receipt confirmed.' },
});

const AWAITS_STORE: SettlementStatementPayload['status'] = 'MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM';

type ConfirmReceiptProps = { statementId: string; status: string; amount: Money | undefined };

/**
 * A store's button to confirm that the money of a statement has arrived. Shown once the operator has marked the
 * statement as paid.
 */
export function ConfirmReceipt({ statementId, status, amount }: ConfirmReceiptProps) {
  const { language } = useI18n();
  const { title, done } = copy[language];
  const { mutateAsync: send, isPending } = useConfirmMerchantStatement();
  const tellFailure = useFailureDialog();
  if (status !== AWAITS_STORE) return null;

  function press() {
    const ask = allArrivedCopy[language];
    const detail = formatMoney(amount, language);
    const confirmNow = () =>
      send(statementId).then(
        () => premiumAlert(title, done),
        (error) => tellFailure(title, error),
      );
    premiumAlert(
      ask.title,
      ask.question,
      [
        // The transfers stand on the same page, and can be answered one by one.
        { text: ask.cancel, style: 'cancel' },
        { text: ask.confirm, agreesTo: detail, onPress: confirmNow },
      ],
      { detail },
    );
  }
  return <Button label={title} busy={isPending} onPress={press} />;
}
