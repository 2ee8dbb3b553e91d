/*
 * Stacks a handover action for drivers, two settlement hubs and the tenant payout panel. Both hubs
 * start with CASH_HANDOVER and receive the same partyOf and the same opening, so the two share one
 * opening state; only the second is limited to the source kind DRIVER. canAct governs just the
 * button here, as neither the hubs nor the panel receive it.
 */
import { ManualSettlementHub, useOpenStatement } from '@/finance/manualSettlements/ManualSettlementHub';
import { PlatformTenantPayoutPanel } from '@/finance/manualTenantPayouts/PlatformTenantPayoutPanel';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { usePartnerNames } from '../../partners/partners.queries';
import { codScreenCopy } from '../codScreen.copy';

/** Cash that is handed over directly, without a cash point. */
export function HandoverView({ canAct, onBatch }: { canAct: boolean; onBatch: () => Promise<void> }) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const partyOf = usePartnerNames();
  const opening = useOpenStatement();
  return (
    <>
      <CodCard title={copy.handoverTitle}>
        <CodText muted>{copy.handoverNote}</CodText>
        <CodButton secondary label={copy.driverHandover} disabled={!canAct} onPress={onBatch} />
      </CodCard>
      <ManualSettlementHub initialMethod="CASH_HANDOVER" partyOf={partyOf} opening={opening} />
      <ManualSettlementHub sourceKind="DRIVER" initialMethod="CASH_HANDOVER" partyOf={partyOf} opening={opening} />
      <PlatformTenantPayoutPanel />
    </>
  );
}
