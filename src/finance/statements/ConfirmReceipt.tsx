import { useEffect, useRef } from 'react';
import type { Money } from '@/core/money';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { awaitedReports, reportTypes } from '../manualSettlements/manualSettlements';
import { allArrivedCopy, historyCopy } from '../manualSettlements/manualSettlements.copy';
import { useSettlement } from '../manualSettlements/manualSettlements.queries';
import { useConfirmMerchantStatement } from './roleFinance.queries';
import type { SettlementStatementPayload } from './settlementAnswer';

const copy = copyByLanguage({
  title: { ar: 'تأكيد الاستلام', en: 'Confirm receipt' },
  done: { ar: 'تم تأكيد استلام التسوية.', en: 'Settlement receipt confirmed.' },
  oneByOne: {
    ar: `أجب عن كل تحويل على حدة: ابحث عن «${historyCopy.ar.review}» في هذه الصفحة.`,
    en: `Answer each transfer by itself: look for “${historyCopy.en.review}” on this page.`,
  },
});

const AWAITS_STORE: SettlementStatementPayload['status'] = 'MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM';

type ConfirmReceiptProps = { statementId: string; status: string; amount: Money | undefined };

/**
 * A store's button to confirm that the money of a statement has arrived. Shown once the operator has marked the
 * statement as paid. The statement's `ManualSettlementPanel` has to stand on the same page.
 */
export function ConfirmReceipt({ statementId, status, amount }: ConfirmReceiptProps) {
  const { language } = useI18n();
  const { title, done, oneByOne } = copy[language];
  const { data: settlement } = useSettlement('MERCHANT', statementId);
  const { mutateAsync: send, isPending } = useConfirmMerchantStatement();
  const tellFailure = useFailureDialog();
  // The transfers may come on view, or get their answer elsewhere, while the store is being asked.
  const canAnswerEach = useRef(false);
  useEffect(() => {
    const awaited = awaitedReports(settlement?.transfers ?? []);
    canAnswerEach.current = awaited.some(({ eventType }) => reportTypes.includes(eventType));
  }, [settlement]);
  if (status !== AWAITS_STORE) return null;

  function press() {
    const ask = allArrivedCopy[language];
    const detail = formatMoney(amount, language);
    const leadToEach = () => canAnswerEach.current && premiumAlert(ask.cancel, oneByOne);
    const confirmNow = () =>
      send(statementId).then(
        () => premiumAlert(title, done),
        (error) => tellFailure(title, error),
      );
    premiumAlert(
      ask.title,
      ask.question,
      [
        { text: ask.cancel, style: 'cancel', onPress: leadToEach },
        { text: ask.confirm, agreesTo: detail, onPress: confirmNow },
      ],
      { detail },
    );
  }
  return <Button label={title} busy={isPending} onPress={press} />;
}
