import { useState } from 'react';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { paymentCopy } from '../payment.copy';
import { paymentDate } from '../paymentDisplay';
import { ReceivingAccountQr } from '../ReceivingAccountQr';
import { genuineReceivingQr } from '../receivingQr';
import { StatusChip } from '../workspace/StatusChip';
import { gatewayConsoleCopy } from './gatewayConsole.copy';
import type { ConsoleProps } from './operation';

const blank = {
  nickname: '',
  holderName: '',
  receivingIdentifier: '',
  receivingQrUrl: '',
  ownershipEvidenceReference: '',
};
const identity = [
  ['nickname', 'walletNickname', 120],
  ['holderName', 'officialHolderName', 160],
  ['receivingIdentifier', 'receivingIdentifier', 180],
] as const;
const proof = [
  ['receivingQrUrl', 'genuinePublicReceivingQrImageUrlHttpsOptional', 2000],
  ['ownershipEvidenceReference', 'ownershipEvidenceReference', 160],
] as const;

/** The one account to which all customers pay. */
export function WalletSection(props: ConsoleProps) {
  const { gateway, can, clearMessage } = props;
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const [isOpen, setOpen] = useState(false);
  const { wallet } = gateway;
  return (
    <CodCard title={copy.noltoPlatformWallet}>
      {wallet ? (
        <>
          <CodText>{wallet.nickname}</CodText>
          <CodText>{wallet.holderName}</CodText>
          <CodText selectable>{wallet.receivingIdentifier}</CodText>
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
          clearMessage();
          setOpen(true);
        }}
      />
      {isOpen && <WalletSheet {...props} onClose={() => setOpen(false)} />}
    </CodCard>
  );
}

function WalletSheet({ onClose, ...props }: ConsoleProps & { onClose: () => void }) {
  const { gateway, can, isBusy, operate, message, clearMessage } = props;
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const { nickname = '', holderName = '', receivingIdentifier = '', receivingQrUrl } = gateway.wallet ?? {};
  const [draft, setDraft] = useState({
    ...blank,
    ...{ nickname, holderName, receivingIdentifier, receivingQrUrl: receivingQrUrl ?? '' },
  });
  const [currencies, setCurrencies] = useState((gateway.wallet?.currencyCodes ?? ['SYP']).join(','));
  const { receivingQrUrl: typedUrl, ...needed } = draft;
  const url = typedUrl.trim();
  const isComplete = Object.values(needed).every((text) => text.trim()) && (!url || genuineReceivingQr(url) !== null);

  async function save() {
    const isDone = await operate({
      action: 'CONFIGURE_WALLET',
      currencyCodes: currencies.split(','),
      nickname: draft.nickname.trim(),
      holderName: draft.holderName.trim(),
      receivingIdentifier: draft.receivingIdentifier.trim(),
      ...(url && { receivingQrUrl: url }),
      ownershipEvidenceReference: draft.ownershipEvidenceReference.trim(),
    });
    if (isDone) onClose();
  }

  const field = ([name, label, maxLength]: (typeof identity | typeof proof)[number]) => (
    <CodField
      key={name}
      label={copy[label]}
      value={draft[name]}
      maxLength={maxLength}
      disabled={isBusy}
      onChange={(text) => setDraft({ ...draft, [name]: text })}
    />
  );

  return (
    <CodSheet
      title={copy.registerThePlatformWallet}
      busy={isBusy}
      onClose={() => {
        clearMessage();
        onClose();
      }}
    >
      <CodText muted>{copy.useOnlyTheNoltoOwnedWalletRegistrationDoesNotVerifyOwnershipOrEnableLivePayments}</CodText>
      {identity.map(field)}
      <CodChoice
        label={copy.supportedCurrencies}
        value={currencies}
        options={[
          { id: 'SYP', name: 'SYP' },
          { id: 'USD', name: 'USD' },
          { id: 'SYP,USD', name: 'SYP · USD' },
        ]}
        disabled={isBusy}
        onChange={setCurrencies}
      />
      {proof.map(field)}
      {message}
      <CodButton
        label={copy.saveForVerification}
        busy={isBusy}
        disabled={!can('configureWallet') || !isComplete}
        onPress={save}
      />
    </CodSheet>
  );
}
