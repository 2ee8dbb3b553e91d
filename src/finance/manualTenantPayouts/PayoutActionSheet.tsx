/*
 * Shows the form in which the operator requests a payout, cancels a request, or confirms, rejects
 * or disputes a receipt. Pressing the button turns the fields into one action, has it confirmed
 * and sends it; a refusal stays on view above the button, and success closes the form. The page of
 * payouts can be read again while the form is open, so the chosen account is kept apart from its
 * latest copy, and a request goes out only while both have the same version.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { hasStatus, isConflict } from '@/core/apiError';
import { majorText } from '@/core/money';
import { CurrencyButtons } from '@/payments/CurrencyButtons';
import { LONGEST_REASON, manualAmountLabel, parseManualAmount, readReason } from '@/payments/manualAmounts';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { confirmAmount } from '@/ui/dialogs/confirmAmount';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodField, CodToggle } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import type {
  ManualPayoutReceivingAccount,
  ManualTenantPayout,
  ManualTenantPayoutAction,
  ManualTenantPayoutPage,
} from './manualTenantPayouts';
import { manualTenantPayoutsCopy } from './manualTenantPayouts.copy';
import { useMutateTenantManualPayout } from './manualTenantPayouts.queries';
import { ReceivingAccount } from './ReceivingAccount';

/**
 * Every action but a request works on an existing payout, so `action` has to be checked before
 * `payout` can be read.
 */
export type OpenPayoutAction =
  | { action: 'REQUEST' }
  | { action: Exclude<ManualTenantPayoutAction['action'], 'REQUEST'>; payout: ManualTenantPayout };

type PayoutActionSheetProps = {
  open: OpenPayoutAction;
  payouts: ManualTenantPayoutPage;
  /** Currency of a payout request. The panel keeps it, so that the next request starts with the same one. */
  currency: ManualPayoutReceivingAccount['currencyCode'];
  onCurrency: (currency: ManualPayoutReceivingAccount['currencyCode']) => void;
  onClose: () => void;
};

export function PayoutActionSheet({ open, payouts, currency, onCurrency, onClose }: PayoutActionSheetProps) {
  const { language } = useCodUI();
  const copy = manualTenantPayoutsCopy[language];
  // React calls the function once, when the form mounts, so a second press after a failure sends
  // the same id again.
  const [formId] = useState(randomUuid);
  /** The account as it was when the user chose it, or was told that a colleague had changed it. */
  const [account, setAccount] = useState<ManualPayoutReceivingAccount>();
  const [typedAmount, setTypedAmount] = useState('');
  const [typedReason, setTypedReason] = useState('');
  const [isVerified, setVerified] = useState(false);
  const { mutateAsync, isPending } = useMutateTenantManualPayout(payouts);
  const title = open.action === 'REQUEST' ? copy.request : copy[open.action];
  // For a request this follows the typed text and has no value while that cannot be read. For the
  // other actions it is the sum that the payout states.
  const amount = open.action === 'REQUEST' ? parseManualAmount(typedAmount, currency) : open.payout.amount;
  const { attempt, outcome, setOutcome } = useOutcome(
    title,
    (refusal) => {
      // A conflict over an existing payout means that its status has moved on. A new request has
      // no status yet, so its conflicts get no text here.
      if (isConflict(refusal) && open.action !== 'REQUEST') return copy.wentOn;
      if (!hasStatus(refusal, 400, 422)) return undefined;
      return open.action === 'CONFIRM_RECEIPT' ? `${copy.notSent} ${copy.otherAmount}` : copy.notSent;
    },
    manualAmountLabel(amount, language),
  );
  const available = payouts.balances.find((balance) => balance.currency === currency);
  const usable = payouts.receivingAccounts.filter(({ currencyCode }) => currencyCode === currency);
  // Undefined if nothing is chosen, and also if the chosen account is no longer in the list for
  // this currency.
  const latest = usable.find(({ id }) => id === account?.id);
  // Setting state while rendering ends after one more pass, because `account` is then `latest`. If
  // the user chose version 1 and the refusal brought version 2, version 2 becomes the one agreed
  // to; a later version 3 is not taken over here, and `send` stops at it.
  if (outcome?.isOutdated && latest && latest !== account) {
    setAccount(latest);
    // The user was told of this change only, and not of the next one.
    setOutcome({ ...outcome, isOutdated: false });
  }

  /** The action as it is sent, or undefined while a field is empty or cannot be read. */
  function readAction(): ManualTenantPayoutAction | undefined {
    if (open.action === 'REQUEST') {
      const amount = parseManualAmount(typedAmount, currency);
      // `latest` is needed too, so an account that has left the list cannot be sent. The version
      // sent is that of the copy the user agreed to, not of the latest one.
      if (!account || !latest || !amount) return undefined;
      const { id: receivingAccountId, updatedAt: expectedAccountUpdatedAt } = account;
      // Whole hundredths as text: 250.5 typed is sent as "25050".
      const amountMinor = String(amount.minor);
      return { action: 'REQUEST', amountMinor, currencyCode: currency, receivingAccountId, expectedAccountUpdatedAt };
    }
    const { id: payoutId, currencyCode } = open.payout;
    const reason = readReason(typedReason);
    if (!reason) return undefined;
    if (open.action !== 'CONFIRM_RECEIPT') return { action: open.action, payoutId, reason };
    // Read in the currency of the payout, not in `currency`, which belongs to requests only.
    const amount = parseManualAmount(typedAmount, currencyCode);
    if (!amount || !isVerified) return undefined;
    return { action: open.action, payoutId, actualAmountMinor: String(amount.minor), reason };
  }

  function record() {
    const action = readAction();
    if (!action) return setOutcome({ text: copy.notSent, isDone: false });
    // Only a receipt has a typed amount to hold against the expected one: 250 typed for a payout
    // of 250.50 shows both. The action was read before the question, so what is sent is what was
    // asked about.
    return confirmAmount(language, {
      action: title,
      typed: action.action === 'CONFIRM_RECEIPT' ? action.actualAmountMinor : undefined,
      expected: amount,
      record: () => send(action),
    });
  }

  async function send(action: ManualTenantPayoutAction) {
    const isRecorded = await attempt(async () => {
      // This changes the state for the next render, while `account` below is still the copy that
      // the user saw. With version 1 seen and version 2 read, the comparison fails before anything
      // is sent, and the next press agrees to version 2. For actions on an existing payout both
      // are undefined, so the check passes.
      setAccount(latest);
      if (account?.updatedAt !== latest?.updatedAt) throw new ChangedMeanwhileError();
      await mutateAsync({ formId, action });
    });
    if (!isRecorded) return;
    premiumToast(copy.recorded);
    onClose();
  }

  return (
    <CodSheet title={title} busy={isPending} onClose={onClose}>
      <CodText muted>{copy.sheetHint}</CodText>
      {open.action === 'REQUEST' ? (
        <>
          <View style={codStyles.row}>
            <CurrencyButtons
              value={currency}
              disabled={isPending}
              onChange={(code) => {
                onCurrency(code);
                // An account takes one currency, so the choice cannot outlive a change of
                // currency. The typed amount stays and is read again in the new one.
                setAccount(undefined);
              }}
            />
          </View>
          <CodText>{`${copy.available}: ${manualAmountLabel(available, language)}`}</CodText>
          <CodText>{copy.chooseAccount}</CodText>
          {usable.length === 0 && <CodText muted>{copy.noAccountInCurrency}</CodText>}
          {usable.map((one) => (
            <CodButton
              key={one.id}
              label={`${inOwnDirection(one.displayName)} · ${copy[one.method]} · ${inOwnDirection(one.receivingAddress)}`}
              selected={one === latest}
              disabled={isPending}
              onPress={() => setAccount(one)}
            />
          ))}
          {latest && <ReceivingAccount account={latest} />}
        </>
      ) : (
        <>
          <CodText>{manualAmountLabel(open.payout.amount, language)}</CodText>
          <CodText selectable>
            {`${copy.exactAmount}: ${inOwnDirection(`${majorText(open.payout.amount)} ${open.payout.currencyCode}`)}`}
          </CodText>
        </>
      )}
      {(open.action === 'REQUEST' || open.action === 'CONFIRM_RECEIPT') && (
        <CodField
          number="amount"
          label={open.action === 'REQUEST' ? copy.requestedAmount : copy.receivedAmount}
          value={typedAmount}
          maxLength={24}
          disabled={isPending}
          onChange={setTypedAmount}
        />
      )}
      {open.action !== 'REQUEST' && (
        <CodField
          multiline
          label={copy.reason}
          value={typedReason}
          maxLength={LONGEST_REASON}
          disabled={isPending}
          onChange={setTypedReason}
        />
      )}
      {open.action === 'CONFIRM_RECEIPT' && (
        <CodToggle label={copy.checked} value={isVerified} disabled={isPending} onChange={setVerified} />
      )}
      <CommandOutcome outcome={outcome} isEdited={false} />
      <CodButton
        // After a refusal, the account is the one that a colleague has changed, which has to be read first.
        agreesTo={account?.updatedAt}
        label={copy.record}
        busy={isPending}
        onPress={record}
      />
    </CodSheet>
  );
}
