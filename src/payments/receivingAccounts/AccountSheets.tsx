/*
 * Shows one receiving account in a sheet, either to read it with its history or to confirm a
 * review action on it. The details sheet reads the account by its id and hands the record to
 * Details once it has arrived. The review sheet starts from the record of the list, asks for a
 * reason and sends both with the action. If the answer is that this record is outdated, the sheet
 * stays open and goes on with the record read anew, so that the user can confirm again.
 */
import { useState } from 'react';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeValue } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { ReadView } from '@/ui/reads/ReadView';
import { CopyableValue } from '../CopyableValue';
import { LONGEST_REASON, readReason } from '../manualAmounts';
import { ReceivingAccountQr } from '../ReceivingAccountQr';
import { accountRefusal, eventText, stateOf } from './accountTexts';
import type {
  ManualAccountReviewAction,
  ManualReceivingAccount,
  ManualReceivingAccountDetail,
} from './receivingAccounts';
import { receivingAccountsCopy } from './receivingAccounts.copy';
import { useReceivingAccount, useReviewReceivingAccount } from './receivingAccounts.queries';

export function AccountDetailsSheet({ accountId, onClose }: { accountId: string; onClose: () => void }) {
  const { language } = useCodUI();
  const copy = receivingAccountsCopy[language];
  const account = useReceivingAccount(accountId);
  return (
    <CodSheet title={copy.accountDetailsFinancialHistory} onClose={onClose}>
      <ReadView read={account} failure={{ title: copy.accountUnavailable }}>
        {(known) => <Details {...known} />}
      </ReadView>
    </CodSheet>
  );
}

/**
 * Order on the screen. The address and the QR code are left out, as Details shows them above in
 * parts of their own.
 */
const lines = ['accountHolderName', 'bankName', 'iban', 'branchDetails', 'receivingInstructions'] as const;

function Details({ account, details, history }: ManualReceivingAccountDetail) {
  const { language } = useCodUI();
  const copy = receivingAccountsCopy[language];
  // A detail that is null gets no line. In the history, filter(Boolean) drops a missing reason
  // before the join, so that an event without one shows its text alone, with no separator behind
  // it.
  return (
    <>
      <CodText>{`${inOwnDirection(account.displayName)} · ${currencyLabel(account.currency, language)}`}</CodText>
      <CodText muted>{stateOf(account, language)}</CodText>
      <CopyableValue value={details.receivingAddress} action="copyAccountNumber" />
      <ReceivingAccountQr url={details.receivingQrUrl} />
      {lines.map(
        (name) =>
          details[name] && (
            <CodText selectable key={name}>
              {localeValue(details[name], language)}
            </CodText>
          ),
      )}
      <CodText muted>{copy.authorizedReceivingDetailsManualOwnershipApprovalDoesNotVerifyProviderFunds}</CodText>
      {history.map(({ id, at, eventType, reason }) => (
        <CodCard compact key={id}>
          <CodText muted>{formatDate(at, 'dateAndTime', language)}</CodText>
          <CodText>
            {[eventText(eventType, language), reason && inOwnDirection(reason)].filter(Boolean).join(' · ')}
          </CodText>
        </CodCard>
      ))}
    </>
  );
}

/**
 * Keys of the copy table, not texts. An action that is added to ManualAccountReviewAction does not
 * compile until it has a key here.
 */
const consequences = {
  VERIFY: 'approveAccountOwnershipManuallyAfterIndependentlyReviewingReceivingDetails',
  PRIMARY: 'makeThisVerifiedAccountThePrimaryReceivingDestination',
  DISABLE: 'deactivateThisReceivingAccountForFutureTransfersExistingFinancialHistoryIsPreserved',
} as const satisfies Record<ManualAccountReviewAction, string>;

type ReviewProps = { listed: ManualReceivingAccount; action: ManualAccountReviewAction; onClose: () => void };

export function AccountReviewSheet({ listed, action, onClose }: ReviewProps) {
  const { language } = useCodUI();
  const copy = receivingAccountsCopy[language];
  // Made once for each opened sheet, so that a second press after a failure carries the same id as
  // the first.
  const [formId] = useState(randomUuid);
  const [reason, setReason] = useState('');
  const { mutateAsync, isPending } = useReviewReceivingAccount();
  const { attempt, outcome } = useOutcome(
    copy.confirmFinancialAccountAction,
    accountRefusal(language),
    inOwnDirection(listed.displayName),
  );
  // Read anew with a refusal. Before that, the details may be older than the list.
  const { data: details } = useReceivingAccount(listed.id);
  const isTold = outcome?.isOutdated;
  // Say the list holds version A and a colleague has made B. The first confirmation sends A and is
  // refused, then the details bring B, and the second one sends B. As long as the details are
  // missing, the listed record stays in use.
  const account = useTypedOver(isTold && details ? details.account : listed, true, isTold);

  async function confirm() {
    // After a failure the sheet stays open and keeps the reason, so that the user need not type it
    // again.
    if (!(await attempt(() => mutateAsync({ formId, account, action, reason })))) return;
    premiumToast(copy.actionRecorded);
    onClose();
  }

  // Shows the same record that confirm sends, not the listed one, so that the user agrees to what
  // is on the screen. The button is bound to its updatedAt, which differs once a newer version has
  // taken its place.
  return (
    <CodSheet compact title={copy.confirmFinancialAccountAction} busy={isPending} onClose={onClose}>
      <CodText>{`${inOwnDirection(account.displayName)} · ${inOwnDirection(account.maskedDestination)}`}</CodText>
      {account.accountHolderName && <CodText>{inOwnDirection(account.accountHolderName)}</CodText>}
      <CodText muted>{stateOf(account, language)}</CodText>
      <CodText>{copy[consequences[action]]}</CodText>
      <CodField
        label={copy.reason8Characters}
        value={reason}
        maxLength={LONGEST_REASON}
        disabled={isPending}
        onChange={setReason}
      />
      <CommandOutcome outcome={outcome} isEdited={false} />
      <CodButton
        agreesTo={account.updatedAt}
        label={copy.confirmAction}
        danger={action === 'DISABLE'}
        busy={isPending}
        disabled={!readReason(reason)}
        onPress={confirm}
      />
    </CodSheet>
  );
}
