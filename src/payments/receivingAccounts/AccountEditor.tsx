import { useState } from 'react';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { toLatinDigits } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { ReadView } from '@/ui/reads/ReadView';
import { isSameAccountNumber, manualCurrencies } from '../manualAmounts';
import { accountRefusal, stateOf } from './accountTexts';
import {
  type AccountText,
  emptyForm,
  faultsOf,
  longest,
  type ManualReceivingAccountDetail,
  type ManualReceivingAccountForm,
  methodOf,
  type ReceivingMethod,
} from './receivingAccounts';
import { receivingAccountsCopy } from './receivingAccounts.copy';
import { type ShownAccounts, useReceivingAccount, useSaveReceivingAccount } from './receivingAccounts.queries';

type EditorProps = {
  /** Undefined for a new account. */
  accountId?: string | undefined;
  /** Method of a new account. Undefined where the user can choose it. */
  method?: ReceivingMethod | undefined;
  shown: ShownAccounts;
  onClose: () => void;
};

function formOf({ account, details }: ManualReceivingAccountDetail): ManualReceivingAccountForm {
  const { displayName, currency } = account;
  const {
    accountHolderName = account.accountHolderName ?? displayName,
    bankName = '',
    iban = '',
    branchDetails = '',
  } = details;
  const { receivingAddress, receivingInstructions = '', receivingQrUrl = '' } = details;
  return {
    ...emptyForm(methodOf(account)),
    currency: currency === 'USD' ? 'USD' : 'SYP',
    displayName,
    accountHolderName,
    receivingAddress,
    bankName,
    iban,
    branchDetails,
    receivingInstructions,
    receivingQrUrl,
  };
}

/** Holds what the user types, as a sheet forgets it while another screen is in front. */
export function AccountEditor({ accountId, method, shown, onClose }: EditorProps) {
  const { language } = useCodUI();
  const copy = receivingAccountsCopy[language];
  const account = useReceivingAccount(accountId ?? '');
  const known = account.data;
  const [formId] = useState(randomUuid);
  const [start, setStart] = useState(() => emptyForm(method ?? 'SHAM_CASH'));
  // Holds only the fields that the user has changed. All others follow the latest record, so that saving does not put
  // back what a colleague has changed meanwhile.
  const [changes, setChanges] = useState<Partial<ManualReceivingAccountForm>>({});
  const [isChecked, setChecked] = useState(false);
  const { mutateAsync, isPending } = useSaveReceivingAccount(shown);
  const { attempt, outcome } = useOutcome(copy.saveForIndependentApproval, accountRefusal(language));
  const typedOver = useTypedOver(known?.account, Object.keys(changes).length > 0, outcome?.isOutdated);
  const saved = known ? formOf(known) : start;
  const { receivingAddress = saved.receivingAddress } = changes;
  const isOther = !isSameAccountNumber(receivingAddress, saved.receivingAddress);
  // A new account number clears the QR code and the IBAN, as the old ones would lead payers to the old account.
  const form = { ...saved, ...(isOther && { receivingQrUrl: '', iban: '' }), ...changes };
  const faults = faultsOf(form, known !== undefined);
  const isBank = form.method === 'BANK_TRANSFER';

  async function save() {
    setChecked(true);
    if (faults.length > 0) return;
    const sent = {
      ...form,
      // The server takes a number that is written in another way for a new account, which has to be approved again. A new
      // one is copied into the apps of banks and wallets, which take only Latin digits.
      receivingAddress: isOther ? toLatinDigits(receivingAddress) : saved.receivingAddress,
      iban: toLatinDigits(form.iban),
    };
    if (!(await attempt(() => mutateAsync({ formId, form: sent, account: typedOver })))) return;
    premiumToast(copy.saved);
    onClose();
  }

  function faultOf(name: AccountText): string | undefined {
    if (!isChecked || !faults.includes(name)) return undefined;
    if (name === 'reason') return copy.longerReason;
    if (name === 'receivingQrUrl') return copy.publicCode;
    if (form[name].trim() === '') return copy.fillIn;
    return name === 'receivingAddress' ? copy.publicAddress : copy.plainText;
  }

  const field = (name: AccountText, label: string, multiline = false) => (
    <CodField
      key={name}
      label={label}
      value={form[name]}
      maxLength={longest[name]}
      multiline={multiline}
      disabled={isPending}
      error={faultOf(name)}
      onChange={(text) => setChanges((now) => ({ ...now, [name]: text }))}
    />
  );

  const fields = () => (
    <>
      {known || method ? (
        <CodText>{isBank ? copy.bankTransfer : copy.shamCash}</CodText>
      ) : (
        <CodChoice
          label={copy.receivingMethod}
          value={form.method}
          options={[
            { id: 'SHAM_CASH', name: copy.shamCash },
            { id: 'BANK_TRANSFER', name: copy.bankTransfer },
          ]}
          disabled={isPending}
          onChange={(chosen) => {
            if (chosen === form.method) return;
            // Clears the form, since the number of a wallet means nothing to a bank.
            setStart(emptyForm(chosen === 'SHAM_CASH' ? chosen : 'BANK_TRANSFER'));
            setChanges({});
            setChecked(false);
          }}
        />
      )}
      {/* Shows, for example, that a colleague has deactivated the account meanwhile. */}
      {known && <CodText muted>{stateOf(known.account, language)}</CodText>}
      <CodText muted>{copy.ownerIsDeterminedByYourAuthenticatedRoleAndTenantPermissions}</CodText>
      {known ? (
        <CodText muted>
          {
            copy.methodAndCurrencyAreFixedSavingChangesResetsApprovalChangingTheDestinationArchivesThisRecordAndCreatesAReplacement
          }
        </CodText>
      ) : (
        <CodChoice
          label={copy.currency}
          value={form.currency}
          options={manualCurrencies.map((code) => ({ id: code, name: currencyLabel(code, language) }))}
          disabled={isPending}
          onChange={(code) => setChanges((now) => ({ ...now, currency: code === 'USD' ? 'USD' : 'SYP' }))}
        />
      )}
      {field('displayName', copy.accountDisplayLabel)}
      {field('accountHolderName', copy.accountHolderLegalName)}
      {isBank && field('bankName', copy.bankName)}
      {field('receivingAddress', isBank ? copy.bankAccountNumber : copy.officialReceivingIdentifierAddress)}
      {isBank && field('iban', copy.ibanOnlyIfApplicable)}
      {isBank && field('branchDetails', copy.branchDetailsOptional)}
      {!isBank && field('receivingQrUrl', copy.publicReceivingQrImageUrlHttpsOptional)}
      {field('receivingInstructions', copy.receivingTransferReferenceInstructionsOptional, true)}
      {known && field('reason', copy.reasonForChange8Characters)}
      <CommandOutcome outcome={outcome} isEdited={false} />
      <CodButton label={copy.saveForIndependentApproval} busy={isPending} onPress={save} />
    </>
  );

  return (
    <CodSheet
      title={accountId ? copy.editReceivingAccount : copy.newReceivingAccount}
      busy={isPending}
      onClose={onClose}
    >
      {accountId ? (
        <ReadView read={account} failure={{ title: copy.accountUnavailable }}>
          {fields}
        </ReadView>
      ) : (
        fields()
      )}
    </CodSheet>
  );
}
