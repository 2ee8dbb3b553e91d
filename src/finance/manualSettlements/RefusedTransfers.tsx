import { Fragment } from 'react';
import { CopyableValue } from '@/payments/CopyableValue';
import { manualAmountLabel } from '@/payments/manualAmounts';
import { CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { type ManualSettlementStatement, refusedTransfers } from './manualSettlements';
import { refusalCopy } from './manualSettlements.copy';

type RefusedTransfersProps = { statement: ManualSettlementStatement; reader: 'payer' | 'recipient' };

/** Names the transfers that the recipient has refused, as they may have to be found and not to be sent again. */
export function RefusedTransfers({ statement, reader }: RefusedTransfersProps) {
  const { language } = useCodUI();
  const copy = refusalCopy[language];
  const refused = refusedTransfers(statement);
  if (refused.length === 0) return null;
  return (
    <>
      <CodText error>{copy[reader]}</CodText>
      {refused.map(({ id, amount, reference, reason }) => (
        <Fragment key={id}>
          <CodText>
            {[manualAmountLabel(amount, language), reason && inOwnDirection(withWholeNumbers(reason))]
              .filter(Boolean)
              .join(' · ')}
          </CodText>
          {reference !== '' && <CopyableValue value={reference} action="copyReference" />}
        </Fragment>
      ))}
      <CodText>{copy[`${reader}Next`]}</CodText>
    </>
  );
}
