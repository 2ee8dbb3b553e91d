/*
 * Renders the last step before a command goes to the platform's wallet. The payout or refund is
 * looked up anew in the latest `gateway` on each render, so a sheet that stays open follows what
 * colleagues do. From that record come the amount, a warning about holds, and whether the button
 * is disabled. The sheet sends nothing itself: it hands `onConfirm` a check by which the caller
 * can compare a fresh record with the terms on view.
 */
import type { ReactNode } from 'react';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import type { CentralGateway, Payout, Refund } from '../centralGateway';
import { type CentralGatewayAction, isBeyondApproval, paysOut, recordToApprove } from '../centralGatewayActions';
import { PaymentMoney } from '../PaymentAmounts';
import { paymentCopy } from '../payment.copy';
import { beneficiaryOf } from '../workspace/rows';
import { StatusChip } from '../workspace/StatusChip';
import { shamCashCopy } from '../workspace/shamCash.copy';
import { gatewayConsoleCopy } from './gatewayConsole.copy';
import { gatewayPolicyCopy } from './gatewayPolicies.copy';

type ConfirmSheetProps = {
  command: CentralGatewayAction;
  /**
   * Undefined while there is no record of the wallet. An approval then counts as gone and cannot
   * be confirmed, but other commands, such as an emergency stop, still can.
   */
  gateway: CentralGateway | undefined;
  isBusy: boolean;
  message: ReactNode;
  /** `isOutdated` tells whether a fresh record has other terms than those on view: then nothing may be sent. */
  onConfirm: (isOutdated?: (now: CentralGateway) => boolean) => unknown;
  onClose: () => void;
};

/** Asks the superadmin to confirm a command. For an approval, it shows the amount and who gets it. */
export function ConfirmSheet({ command, gateway, isBusy, message, onConfirm, onClose }: ConfirmSheetProps) {
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const record = gateway && recordToApprove(command, gateway);
  // Undefined for commands that approve nothing, and the button then agrees to the action's name
  // instead. For an approval, any changed field makes the text differ, and so does a record that
  // has disappeared.
  const terms = JSON.stringify(record);
  const isGone = paysOut(command) && !record;
  // While the sheet is busy, the new status may stem from this very approval, so the error is held
  // back until then. The button stays disabled either way.
  const isDecided = record !== undefined && isBeyondApproval(record.status);
  return (
    <CodSheet compact title={copy.confirmFinancialOperation} busy={isBusy} onClose={onClose}>
      <CodText>{copy[questionAbout(command)]}</CodText>
      {record && <RecordToApprove record={record} hold={holdOn(record, gateway)} />}
      {isGone && <CodText error>{copy.notAmongTheLatestRecords}</CodText>}
      {isDecided && !isBusy && <CodText error>{copy.approvedOrVoidedMeanwhile}</CodText>}
      {message}
      <CodButton
        agreesTo={terms ?? command.action}
        danger={command.action === 'EMERGENCY_STOP'}
        label={copy.confirm}
        busy={isBusy}
        disabled={isGone || isDecided}
        onPress={() => onConfirm(record && ((now) => JSON.stringify(recordToApprove(command, now)) !== terms))}
      />
    </CodSheet>
  );
}

type RecordToApproveProps = { record: Payout | Refund; hold: string | undefined };

/** The payout or refund to be approved. A colleague may have approved it already, so its status is shown, too. */
function RecordToApprove({ record, hold }: RecordToApproveProps) {
  const { language } = useCodUI();
  const copy = shamCashCopy[language];
  // A payout names a beneficiary and a refund names an order, so this one field tells the two
  // types apart.
  const isPayout = 'beneficiaryId' in record;
  const [label, reference] = isPayout
    ? [copy.beneficiaryReference, record.beneficiaryId]
    : [paymentCopy('orderReference', language), record.orderId];
  return (
    <>
      <StatusChip status={record.status} />
      <PaymentMoney
        label={isPayout ? copy.payoutAmount : gatewayConsoleCopy[language].refundAmount}
        value={record.amountMinor}
        currency={record.currencyCode}
      />
      {isPayout && <CodText>{`${copy.beneficiary} · ${copy[beneficiaryOf(record)]}`}</CodText>}
      <CodText muted>{`${label} · ${inOwnDirection(reference)}`}</CodText>
      {hold && <CodText error>{`${gatewayPolicyCopy[language].financialHolds} · ${inOwnDirection(hold)}`}</CodText>}
    </>
  );
}

/** The reason of a hold on the payout or refund itself, or on the refund's payment or order. */
function holdOn(record: Payout | Refund, { holds = [] }: CentralGateway): string | undefined {
  // A payout carries no order or payment, so only a hold on its own id is found. With several
  // holds, the first in the list gives the reason.
  const held = 'orderId' in record ? [record.id, record.orderId, record.collectionId] : [record.id];
  return holds.find(({ entityId }) => held.includes(entityId))?.reason;
}

function questionAbout({ action }: CentralGatewayAction) {
  // Returns a key of the console's texts, not the text itself. Approvals fall under the general
  // question, as `RecordToApprove` shows their details.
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
