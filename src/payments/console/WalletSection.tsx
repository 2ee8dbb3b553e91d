/*
 * Shows the platform's wallet as a card and, on request, a sheet that edits it. The sheet keeps
 * only what the user has changed and lays it over the latest record from `gateway`, so a refresh
 * during editing shows through in untouched fields. The merged draft is trimmed, checked and sent
 * as one `CONFIGURE_WALLET` command through `operate`, which first compares a fresh record with
 * what the user has seen. `draftOf` brings every record into the same flat text form, and the
 * merging, the comparisons and the preview of replaced values all rely on that form.
 */
import { useState } from 'react';
import { ReplacedValues, replacedBy } from '@/ui/commands/ReplacedValues';
import { toLatinDigits } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import type { CentralGateway } from '../centralGateway';
import type { CentralGatewayAction } from '../centralGatewayActions';
import { isSameAccountNumber } from '../manualAmounts';
import { paymentCopy } from '../payment.copy';
import { paymentDate } from '../paymentDisplay';
import { ReceivingAccountQr } from '../ReceivingAccountQr';
import { receivingAccountsCopy } from '../receivingAccounts/receivingAccounts.copy';
import { genuineReceivingQr } from '../receivingQr';
import { StatusChip } from '../workspace/StatusChip';
import type { ConsoleProps } from './consoleProps';
import { gatewayConsoleCopy } from './gatewayConsole.copy';

/**
 * The wallet as form values. The reference of the ownership evidence starts empty, since every registration needs its
 * own.
 */
function draftOf(wallet: CentralGateway['wallet']) {
  // A wallet that is null or undefined gives a blank form, so the same sheet serves the first
  // registration and later changes. Defaults in the destructuring replace only undefined;
  // `receivingQrUrl` and `currencyCodes` get theirs through `??` below, which replaces null too.
  const { nickname = '', holderName = '', receivingIdentifier = '', receivingQrUrl, currencyCodes } = wallet ?? {};
  // The currencies become one text that equals the id of a choice: `['USD', 'SYP']` is sorted and
  // joined to `'SYP,USD'`. Unsorted, it would match no choice, and a mere difference in order
  // would count as a change of the record. The array is copied first because `sort` works in place
  // and would reorder the shared gateway record.
  return {
    nickname,
    holderName,
    receivingIdentifier,
    receivingQrUrl: receivingQrUrl ?? '',
    // In the order of the choices, whatever the server's order is.
    currencies: [...(currencyCodes ?? ['SYP'])].sort().join(','),
    ownershipEvidenceReference: '',
  };
}

/**
 * Works only on flat records of texts, which is one reason why the draft holds its currencies as a
 * joined text and not as an array. `Object.fromEntries` loses the exact keys, so the cast restores
 * them; it holds because no key is added or dropped.
 */
const trimmed = <Texts extends Record<string, string>>(texts: Texts) =>
  Object.fromEntries(Object.entries(texts).map(([name, text]) => [name, text.trim()])) as Texts;

/**
 * Each row holds the name of the draft value, the key of its label in the copy and the maximum
 * length. `as const` keeps the names as literal types, so that `field` can index both the draft
 * and the copy with them.
 */
const identity = [
  ['nickname', 'walletNickname', 120],
  ['holderName', 'officialHolderName', 160],
  ['receivingIdentifier', 'receivingIdentifier', 180],
] as const;
/**
 * Kept apart from `identity` because the choice of currencies is rendered between the two groups.
 */
const proof = [
  ['receivingQrUrl', 'genuinePublicReceivingQrImageUrlHttpsOptional', 2000],
  ['ownershipEvidenceReference', 'ownershipEvidenceReference', 160],
] as const;

/** The platform's own wallet, into which all customers pay. */
export function WalletSection(props: ConsoleProps) {
  const { gateway, can, onSheet } = props;
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  // The sheet is mounted only while this is true. Each opening therefore starts with no changes
  // and with a new snapshot of the record.
  const [isOpen, setOpen] = useState(false);
  const { wallet } = gateway;
  return (
    <CodCard title={copy.noltoPlatformWallet}>
      {wallet ? (
        <>
          <CodText>{wallet.nickname}</CodText>
          <CodText>{wallet.holderName}</CodText>
          <CodText selectable>{inOwnDirection(wallet.receivingIdentifier)}</CodText>
          <CodText>{wallet.currencyCodes.map((code) => currencyLabel(code, language)).join(' · ')}</CodText>
          <StatusChip status={wallet.ownershipStatus} />
          <StatusChip status={wallet.connectionStatus} />
          <CodText muted>{copy.lastSuccessfulSynchronization}</CodText>
          <CodText muted>{paymentDate(wallet.lastSyncAt ?? '', language)}</CodText>
          <ReceivingAccountQr
            showEmpty
            url={wallet.receivingQrUrl}
            label={paymentCopy('publicReceivingQr', language)}
          />
        </>
      ) : (
        <CodText muted>{copy.thePlatformWalletHasNotBeenRegistered}</CodText>
      )}
      <CodButton
        label={copy.configureWallet}
        disabled={!can('configureWallet')}
        onPress={() => {
          // Tells the screen that the outcome of a command now belongs in the sheet, which renders
          // `message` itself.
          onSheet(true);
          setOpen(true);
        }}
      />
      {isOpen && <WalletSheet {...props} onClose={() => setOpen(false)} />}
    </CodCard>
  );
}

/**
 * Edits the wallet in layers: `saved` is the latest record, `changes` is what the user has typed,
 * and `typed` and `draft` are derived from both on every render. Nothing derived is stored, so a
 * refreshed record reaches the untouched fields without any effect or reset.
 */
function WalletSheet({ onClose, ...props }: ConsoleProps & { onClose: () => void }) {
  // `may` is used here in place of `can`, which also turns false while a command runs. The running
  // command is passed on separately as `isBusy`, so the button can show it as busy.
  const { gateway, may, isBusy, operate, message, onSheet } = props;
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  // Computed anew on each render, so it follows `gateway.wallet` when a refresh brings a newer
  // record.
  const saved = draftOf(gateway.wallet);
  // State without a setter freezes the record as it was when the sheet opened. It is the reference
  // for telling whether a colleague has changed the wallet since then.
  const [before] = useState(saved);
  // Holds only the fields that the user has changed. All others follow the latest record, so that saving does not put
  // back an account that a colleague has replaced meanwhile.
  const [changes, setChanges] = useState<Partial<typeof saved>>({});
  // The default applies only while the field is untouched. A field that the user has emptied stays
  // empty and does not fall back to the saved account.
  const { receivingIdentifier = saved.receivingIdentifier } = changes;
  // The clearing of the QR code depends on this comparison and is not stored. Typing another
  // account empties the code, and typing the saved account again brings the saved code back.
  // `changes` is spread last, so a code that the user has entered for the new account is kept.
  const isOther = !isSameAccountNumber(receivingIdentifier, saved.receivingIdentifier);
  // A new account clears the QR code, as the old code would lead payers to the old account.
  const typed = { ...saved, ...(isOther && { receivingQrUrl: '' }), ...changes };
  // The input shows `typed`, so users keep seeing the digits they entered. The check, the preview
  // and the command use `draft`, in which the account has gone through `toLatinDigits`.
  const draft = { ...typed, receivingIdentifier: toLatinDigits(receivingIdentifier) };
  // Comparing as JSON is enough because both values come from `draftOf`, which writes the same
  // keys in the same order and only texts as values.
  const isChangedMeanwhile = JSON.stringify(saved) !== JSON.stringify(before);
  // Trimming comes before the checks, so a field with nothing but spaces counts as missing.
  // `needed` keeps the nickname, the holder, the account and the evidence reference; the other two
  // are taken out because they are checked and sent differently.
  const { currencies, receivingQrUrl, ...needed } = trimmed(draft);
  // The QR code is optional, so an empty one passes. Any other text must be accepted by
  // `genuineReceivingQr`.
  const isPublicCode = receivingQrUrl === '' || genuineReceivingQr(receivingQrUrl) !== null;
  // An empty text is falsy, so one missing value in `needed` is enough to disable saving. A first
  // registration or a change of one field alone still requires a new evidence reference, since
  // `draftOf` never fills it in.
  const isComplete = [currencies, ...Object.values(needed)].every(Boolean) && isPublicCode;

  async function save() {
    // The joined currencies become a list again, so `'SYP,USD'` is sent as `['SYP', 'USD']`. An
    // empty QR code is left out of the command altogether, as spreading an empty text adds no
    // property.
    const command: CentralGatewayAction = {
      action: 'CONFIGURE_WALLET',
      currencyCodes: currencies.split(','),
      ...needed,
      ...(receivingQrUrl && { receivingQrUrl }),
    };
    // Receives the fresh record that `operate` reads right before sending. `saved` is what this
    // render showed, so a replacement that the user has not yet seen stops the command, while one
    // already displayed in the sheet does not count again.
    const isOutdated = ({ wallet }: CentralGateway) =>
      replacedBy(trimmed(draft), { before: saved, now: draftOf(wallet) }).length > 0;
    // When the command is refused or fails, the sheet stays open with the user's input and shows
    // the reason through `message`.
    if (await operate(command, isOutdated)) onClose();
  }

  // Stores the text exactly as typed, since trimming on each key press would make it impossible to
  // type a space between two words. The functional update keeps changes to other fields.
  const field = ([name, label, maxLength]: (typeof identity | typeof proof)[number]) => (
    <CodField
      key={name}
      label={copy[label]}
      value={typed[name]}
      maxLength={maxLength}
      disabled={isBusy}
      error={name === 'receivingQrUrl' && !isPublicCode ? receivingAccountsCopy[language].publicCode : undefined}
      onChange={(text) => setChanges((now) => ({ ...now, [name]: text }))}
    />
  );
  // Replaces the field names by their labels for the preview. All three sets of values pass
  // through here, so they share the same keys. Two fields with the same label in one language
  // would collapse into one entry, and the later value would win.
  const named = (values: typeof saved) =>
    Object.fromEntries([
      ...[...identity, ...proof].map(([name, label]) => [copy[label], values[name]]),
      [copy.supportedCurrencies, values.currencies],
    ]);

  // When the record has changed since the opening, the save button receives the new record as
  // `agreesTo`. The text differs for each further change, so it always identifies the state that
  // is on display.
  return (
    <CodSheet
      title={copy.registerThePlatformWallet}
      busy={isBusy}
      onClose={() => {
        onSheet(false);
        onClose();
      }}
    >
      <CodText muted>{copy.useOnlyTheNoltoOwnedWalletRegistrationDoesNotVerifyOwnershipOrEnableLivePayments}</CodText>
      {identity.map(field)}
      <CodChoice
        label={copy.supportedCurrencies}
        value={draft.currencies}
        options={[
          { id: 'SYP', name: 'SYP' },
          { id: 'USD', name: 'USD' },
          { id: 'SYP,USD', name: 'SYP · USD' },
        ]}
        disabled={isBusy}
        onChange={(currencies) => setChanges((now) => ({ ...now, currencies }))}
      />
      {proof.map(field)}
      <ReplacedValues before={named(before)} now={named(saved)} next={named(draft)} />
      {message}
      <CodButton
        agreesTo={isChangedMeanwhile ? JSON.stringify(saved) : undefined}
        label={copy.saveForVerification}
        busy={isBusy}
        disabled={!may('configureWallet') || !isComplete}
        onPress={save}
      />
    </CodSheet>
  );
}
