/*
 * Shows the payer the open dispute of a statement: a message in the error style, then amount,
 * reference and reason on one selectable line. Without an open dispute it renders nothing.
 */
import { manualAmountLabel } from '@/payments/manualAmounts';
import { CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { type ManualSettlementStatement, openDispute } from './manualSettlements';
import { settlementCopy } from './manualSettlements.copy';

/** Tells the payer of a disputed transfer, which may have to be sent again, or only be found. */
export function Dispute({ statement }: { statement: ManualSettlementStatement }) {
  const { language } = useCodUI();
  const dispute = openDispute(statement);
  if (!dispute) return null;
  // Reference and reason may be missing. The filter below drops empty parts, so that no separator
  // is left dangling.
  const { amount, reference, reason } = dispute;
  return (
    <>
      <CodText error>{settlementCopy[language].disputed}</CodText>
      <CodText selectable>
        {[manualAmountLabel(amount, language), reference && inOwnDirection(reference), reason && inOwnDirection(reason)]
          .filter(Boolean)
          .join(' · ')}
      </CodText>
    </>
  );
}
