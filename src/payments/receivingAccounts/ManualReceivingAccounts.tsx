/*
 * Lists the receiving accounts a user may see and opens the sheets in which they are added,
 * changed, read or reviewed. The page first reads the capabilities; the list is mounted once
 * accounts are enabled and their encryption is ready. Accounts then reads page by page, filters
 * what is loaded and keeps the one opened sheet in its state. Each card sets that state through
 * onOpen, and closing a sheet clears it.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { finds } from '@/ui/input/finds';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useSession } from '@/ui/reads/useSession';
import { AccountEditor } from './AccountEditor';
import { AccountDetailsSheet, AccountReviewSheet } from './AccountSheets';
import { stateOf } from './accountTexts';
import { ManualNettingPreview } from './ManualNettingPreview';
import {
  isVerified,
  type ManualAccountCapabilities,
  type ManualAccountReviewAction,
  type ManualReceivingAccount,
  methodOf,
  type ReceivingMethod,
} from './receivingAccounts';
import { receivingAccountsCopy } from './receivingAccounts.copy';
import { useAccountCapabilities, useReceivingAccounts } from './receivingAccounts.queries';

type ManualReceivingAccountsProps = {
  /** Also lists the accounts of the operator's stores and drivers, which the operator can approve. */
  review?: boolean;
  /**
   * Limits the page to one method, which is also the method of a new account. Left out, the user
   * sees all methods and chooses one in the form.
   */
  methodFilter?: ReceivingMethod;
};

/** The accounts on which the user receives money that is sent outside any payment provider. */
export function ManualReceivingAccounts({ review = false, methodFilter }: ManualReceivingAccountsProps) {
  const { language } = useCodUI();
  const copy = receivingAccountsCopy[language];
  const isOperator = useSession('tenant') !== null;
  const capabilities = useAccountCapabilities();
  const titles = { SHAM_CASH: copy.shamCashReceivingAccounts, BANK_TRANSFER: copy.bankReceivingAccounts };
  // Accounts that are enabled without ready encryption give the error and a refresh button, but no
  // list. The comparison with false keeps the notice away while the capabilities are still
  // unknown. The key mounts Accounts anew for another method, so that search, status and opened
  // sheet do not carry over.
  return (
    <>
      <CodCard title={methodFilter ? titles[methodFilter] : copy.receivingAccounts}>
        <CodText>{copy.forTransfersByHand}</CodText>
        <CodText muted>
          {
            copy.transfersTakePlaceOutsideNoltoOwnershipApprovalIsManualProviderFormatAndLiveIntegrationAreNotVerifiedUseOnlyAnOfficialReceivingIdentifierNeverAPasswordOrLoginDeviceLinkQr
          }
        </CodText>
        {capabilities.data?.accountsEnabled === false && (
          <CodText muted>{copy.manualReceivingAccountsAreNotEnabledForThisTenant}</CodText>
        )}
        {capabilities.data?.accountsEnabled && !capabilities.data.encryptionReady && (
          <CodText error>{copy.secureAccountStorageIsNotReadyAccountDetailsAreUnavailable}</CodText>
        )}
      </CodCard>
      <ReadView read={capabilities} failure={{ title: copy.accountsUnavailable }}>
        {(allowed) =>
          allowed.accountsEnabled && allowed.encryptionReady ? (
            <Accounts
              key={methodFilter}
              review={review}
              methodFilter={methodFilter}
              allowed={allowed}
              onRefresh={() => capabilities.refetch()}
            />
          ) : (
            <CodButton secondary icon="refresh" label={copy.refresh} onPress={() => capabilities.refetch()} />
          )
        }
      </ReadView>
      {!methodFilter && isOperator && capabilities.data?.accountsEnabled && <ManualNettingPreview />}
    </>
  );
}

/**
 * Tests behind the status choice. They are two pairs of opposites, not four separate states: an
 * active account that is not verified matches both ACTIVE and PENDING, and a deactivated one can
 * be PENDING too.
 */
const statuses = {
  ACTIVE: ({ active }: ManualReceivingAccount) => active,
  INACTIVE: ({ active }: ManualReceivingAccount) => !active,
  VERIFIED: isVerified,
  PENDING: (account: ManualReceivingAccount) => !isVerified(account),
};
type Status = keyof typeof statuses;

/**
 * Holds ids instead of records, so that an open sheet follows the latest data. An editor without
 * an id is for a new account.
 */
type Opened =
  | { sheet: 'editor'; accountId?: string }
  | { sheet: 'details'; accountId: string }
  | { sheet: 'review'; accountId: string; action: ManualAccountReviewAction };

type AccountsProps = {
  review: boolean;
  methodFilter: ReceivingMethod | undefined;
  allowed: ManualAccountCapabilities;
  /**
   * Returns a promise so that the refresh button can wait for the capabilities and the list
   * together.
   */
  onRefresh: () => Promise<unknown>;
};

function Accounts({ review, methodFilter, allowed, onRefresh }: AccountsProps) {
  const { language } = useCodUI();
  const { t } = useI18n();
  const copy = receivingAccountsCopy[language];
  const list = useReceivingAccounts(review);
  const failure = { title: copy.accountsUnavailable, retry: t('common.retry') };
  // Serves both the button for more accounts and the retry after a failed page.
  const readOn = () => list.fetchNextPage();
  const [search, setSearch] = useState('');
  // An empty string stands for all statuses.
  const [status, setStatus] = useState<Status | ''>('');
  const [opened, setOpened] = useState<Opened>();
  const close = () => setOpened(undefined);

  // The accounts of the pages read so far, before any filter. An opened review is looked up here,
  // so changing the search does not close it.
  const loaded = list.data?.accounts ?? [];
  // Looked up at each render, so that the review gets the refreshed record. If the account is no
  // longer in the list, the sheet goes away.
  const reviewed = loaded.find(({ id }) => opened?.sheet === 'review' && id === opened.accountId);
  // All three conditions must hold, and the search covers loaded accounts alone. With the status
  // VERIFIED, an unverified account is dropped before its texts are searched.
  const isWanted = (account: ManualReceivingAccount) =>
    (!methodFilter || methodOf(account) === methodFilter) &&
    (!status || statuses[status](account)) &&
    finds(search, [
      account.displayName,
      account.maskedDestination,
      account.bankName,
      account.accountHolderName,
      account.ownerType,
    ]);

  // Adding needs the permission from the list as well as from the capabilities; until the list has
  // arrived, neither the button nor the notice about missing permission appears. A failed further
  // page is reported below the accounts, which stay in view. The editor gets the unfiltered
  // accounts.
  return (
    <>
      <CodCard>
        <CodButton
          secondary
          icon="refresh"
          label={copy.refresh}
          onPress={() => Promise.all([onRefresh(), list.refetch()])}
        />
        <CodField label={copy.searchLoadedAccounts} value={search} maxLength={160} onChange={setSearch} />
        <CodChoice
          label={copy.status}
          value={status}
          options={[
            { id: '', name: copy.allStatuses },
            { id: 'ACTIVE', name: copy.active },
            { id: 'INACTIVE', name: copy.inactive },
            { id: 'VERIFIED', name: copy.approved },
            { id: 'PENDING', name: copy.pendingReview },
          ]}
          onChange={(id) => setStatus(id as Status | '')}
        />
        {list.data?.canManage && allowed.canManageAccounts && (
          <CodButton
            icon="add-circle-outline"
            label={copy.addReceivingAccount}
            onPress={() => setOpened({ sheet: 'editor' })}
          />
        )}
        {list.data && !(list.data.canManage && allowed.canManageAccounts) && (
          <CodText muted>{copy.viewAccessAccountChangesRequireFinancialSettingsPermission}</CodText>
        )}
      </CodCard>
      <ReadView read={list} failure={failure}>
        {({ accounts }) => {
          const shown = accounts.filter(isWanted);
          if (shown.length === 0) {
            // Decides between "no match" and "no accounts". A search of blanks with no status and
            // no further page counts as no search, so the text is that there are none. The method
            // filter does not count, as the user cannot change it here.
            const mayBeMore = search.trim() !== '' || status !== '' || list.hasNextPage;
            return (
              <CodText muted>
                {mayBeMore ? copy.noMatchingAccountsLoadMoreIfOtherPagesAreAvailable : copy.noAccounts}
              </CodText>
            );
          }
          return shown.map((account) => (
            <Account key={account.id} account={account} review={review} onOpen={setOpened} />
          ));
        }}
      </ReadView>
      {list.isFetchNextPageError && <FailureNotice {...failure} onRetry={readOn} />}
      {list.hasNextPage && <CodButton secondary label={copy.loadMoreAccounts} onPress={readOn} />}
      {opened?.sheet === 'editor' && (
        <AccountEditor
          accountId={opened.accountId}
          method={methodFilter}
          shown={{ review, accounts: loaded }}
          onClose={close}
        />
      )}
      {opened?.sheet === 'details' && <AccountDetailsSheet accountId={opened.accountId} onClose={close} />}
      {opened?.sheet === 'review' && reviewed && (
        <AccountReviewSheet listed={reviewed} action={opened.action} onClose={close} />
      )}
    </>
  );
}

/**
 * Keys of the copy table for the known owner types.
 */
const owners = { TENANT: 'tenant', MERCHANT: 'merchant', DRIVER: 'driver' } as const;

type AccountProps = { account: ManualReceivingAccount; review: boolean; onOpen: (sheet: Opened) => void };

/**
 * Offers on each card what the record permits. Editing, making primary and deactivating need an
 * active account that the user can manage, whereas the ownership review depends on canVerify and
 * on the review page. Details are open to everyone who sees the card.
 */
function Account({ account, review, onOpen }: AccountProps) {
  const { language } = useCodUI();
  const copy = receivingAccountsCopy[language];
  const { id, displayName, maskedDestination, currency, ownerType, accountHolderName, bankName } = account;
  const { active, primary, canManage } = account;
  // DRIVER gives the word for a driver; a type that is not in owners falls back to the platform.
  // The cast merely lets the lookup compile for such a type.
  const owner = copy[owners[ownerType as keyof typeof owners] ?? 'platform'];
  // A bank account whose bank name is null shows the general word for a bank transfer.
  const provider = methodOf(account) === 'SHAM_CASH' ? copy.shamCash : (bankName ?? copy.bankTransfer);
  const mayChange = active && canManage;
  // Many cards carry the same labels, so the spoken one adds the account's name to tell them
  // apart.
  const named = (label: string) => ({ label, spokenLabel: `${label} ${displayName}` });
  // Returns the handler, so calling ask during the render opens nothing yet.
  const ask = (action: ManualAccountReviewAction) => () => onOpen({ sheet: 'review', accountId: id, action });
  // The holder's name is shown until the account is verified. The button for the primary account
  // stays visible but is disabled if the account is already primary or not yet verified.
  return (
    <CodCard title={displayName}>
      <CodText selectable>{`${inOwnDirection(maskedDestination)} · ${currencyLabel(currency, language)}`}</CodText>
      <CodText muted>{`${owner} · ${inOwnDirection(provider)}`}</CodText>
      {!isVerified(account) && accountHolderName && <CodText>{inOwnDirection(accountHolderName)}</CodText>}
      <CodText>{stateOf(account, language)}</CodText>
      <View style={codStyles.row}>
        <CodButton
          secondary
          {...named(copy.detailsHistory)}
          onPress={() => onOpen({ sheet: 'details', accountId: id })}
        />
        {mayChange && (
          <CodButton secondary {...named(copy.edit)} onPress={() => onOpen({ sheet: 'editor', accountId: id })} />
        )}
        {review && account.canVerify && <CodButton {...named(copy.reviewOwnership)} onPress={ask('VERIFY')} />}
        {mayChange && (
          <CodButton
            secondary
            {...named(copy.setPrimary)}
            disabled={primary || !isVerified(account)}
            onPress={ask('PRIMARY')}
          />
        )}
        {mayChange && <CodButton danger {...named(copy.deactivate)} onPress={ask('DISABLE')} />}
      </View>
    </CodCard>
  );
}
