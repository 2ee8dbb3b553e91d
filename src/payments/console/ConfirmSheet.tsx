import type { ReactNode } from 'react';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import type { CentralGateway, Payout, Refund } from '../centralGateway';
import type { GatewayCommand } from '../gatewayCommands';
import { PaymentMoney } from '../PaymentAmounts';
import { paymentCopy } from '../payment.copy';
import { StatusChip } from '../workspace/StatusChip';
import { shamCashCopy } from '../workspace/shamCash.copy';
import { gatewayConsoleCopy } from './gatewayConsole.copy';

type ConfirmSheetProps = {
  command: GatewayCommand;
  gateway: CentralGateway | undefined;
  isBusy: boolean;
  message: ReactNode;
  /** Money is paid only as it is on view. */
  onConfirm: (isOutdated?: (now: CentralGateway) => boolean) => unknown;
  onClose: () => void;
};

/** Asks whether a command is meant, and says what it would pay to whom. */
export function ConfirmSheet({ command, gateway, isBusy, message, onConfirm, onClose }: ConfirmSheetProps) {
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const spent = gateway && spentBy(command, gateway);
  const terms = JSON.stringify(spent);
  return (
    <CodSheet compact title={copy.confirmFinancialOperation} busy={isBusy} onClose={onClose}>
      <CodText>{copy[questionAbout(command)]}</CodText>
      {spent && <Spent {...spent} />}
      {message}
      <CodButton
        agreesTo={terms ?? command.action}
        danger={command.action === 'EMERGENCY_STOP'}
        label={copy.confirm}
        busy={isBusy}
        onPress={() => onConfirm(spent && ((now) => JSON.stringify(spentBy(command, now)) !== terms))}
      />
    </CodSheet>
  );
}

/** With its status: a colleague may have been faster. */
function Spent(spent: Payout | Refund) {
  const { language } = useCodUI();
  const [label, reference] =
    'beneficiaryId' in spent
      ? [shamCashCopy[language].beneficiaryReference, spent.beneficiaryId]
      : [paymentCopy('orderReference', language), spent.orderId];
  return (
    <>
      <StatusChip status={spent.status} />
      <PaymentMoney value={spent.amountMinor} currency={spent.currencyCode} />
      <CodText muted>{`${label} · ${inOwnDirection(reference)}`}</CodText>
    </>
  );
}

/** What leaves the wallet once somebody agrees. */
function spentBy(command: GatewayCommand, { payouts, refunds }: CentralGateway): Payout | Refund | undefined {
  if (command.action === 'APPROVE_PAYOUT') return payouts.find(({ id }) => id === command.payoutId);
  return command.action === 'APPROVE_REFUND' ? refunds?.find(({ id }) => id === command.refundId) : undefined;
}

function questionAbout({ action }: GatewayCommand) {
  switch (action) {
    case 'EMERGENCY_STOP':
      return 'stopElectronicCollectionAndAutomaticPayoutsWalletAuthorizationCanBeRevokedSeparatelyWithDisconnect';
    case 'DISCONNECT':
      return 'revokePlatformWalletAuthorization';
    case 'ENQUEUE_RECONCILIATION':
      return 'addAReconciliationJobThisCannotResubmitATransfer';
    case 'REQUEST_CONNECTION':
      return 'requestAnAuthorizedWalletConnectionAnUnavailableProviderReturnsABlockedStateAndCannotIssueALinkingQr';
    default:
      return 'confirmThisFinancialAdministrationActionTheServerChecksYourPermissionsAndTheCurrentFinancialState';
  }
}
