/*
 * Lists the payouts of one page with their balances, accounts and history, and opens the form for
 * an action on them. The panel holds the page number, the open action and the currency; a press on
 * a payout's button hands up the action with that payout, and the form appears while one is set.
 * The form sits inside the view of the read, so it is given the page as last read, which it needs
 * to notice that an account has changed. Where manual payouts are not enabled, nothing is shown.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { refusalDetails } from '@/core/apiError';
import { manualAmountLabel } from '@/payments/manualAmounts';
import { PagedList } from '@/ui/controls/Pager';
import { CodButton, CodCard, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { knownText } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { ReadView } from '@/ui/reads/ReadView';
import { useReadAccountAgain } from '../accounts/financialOverview.queries';
import { ProofButton } from '../ProofButton';
import {
  awaitsReceipt,
  type ManualPayoutReceivingAccount,
  type ManualTenantPayout,
  type ManualTenantPayoutEvent,
} from './manualTenantPayouts';
import { readPayoutProof } from './manualTenantPayouts.api';
import { manualTenantPayoutsCopy, payoutStatusTexts } from './manualTenantPayouts.copy';
import { useManualTenantPayouts } from './manualTenantPayouts.queries';
import { type OpenPayoutAction, PayoutActionSheet } from './PayoutActionSheet';
import { ReceivingAccount } from './ReceivingAccount';

/**
 * Payouts that the platform transfers to the operator by hand. The operator requests them and confirms their receipt.
 */
export function PlatformTenantPayoutPanel() {
  const { language } = useCodUI();
  const copy = manualTenantPayoutsCopy[language];
  const [page, setPage] = useState(1);
  const payouts = useManualTenantPayouts(page);
  const readAgain = useReadAccountAgain();
  // Undefined while no form is open. Closing clears it and unmounts the form, so the next one
  // starts with empty fields and a new id.
  const [open, setOpen] = useState<OpenPayoutAction>();
  // Held here because the form loses its own state when it closes.
  const [currency, setCurrency] = useState<ManualPayoutReceivingAccount['currencyCode']>('SYP');
  // The platform has not enabled manual payouts for this operator.
  if (refusalDetails(payouts.error).code === 'MANUAL_TENANT_PAYOUTS_DISABLED') return null;

  // A request needs at least one account and a balance above zero in some currency. These need not
  // match: with money in one currency and an account in another, the form opens and says that no
  // account takes the currency.
  return (
    <CodCard title={copy.title}>
      <CodText muted>{copy.hint}</CodText>
      <CodButton secondary icon="refresh" label={copy.refresh} onPress={readAgain} />
      <ReadView read={payouts} failure={{ title: copy.unavailable }}>
        {(shown) => (
          <>
            {shown.balances.map((balance) => (
              <CodText key={balance.currency}>{`${copy.available}: ${manualAmountLabel(balance, language)}`}</CodText>
            ))}
            {shown.receivingAccounts.length === 0 && (
              <>
                <CodText muted>{copy.noAccount}</CodText>
                <CodButton secondary label={copy.openAccounts} onPress={() => openScreen('/(tenant)/payout-methods')} />
              </>
            )}
            <CodButton
              icon="wallet-outline"
              label={copy.request}
              disabled={shown.receivingAccounts.length === 0 || !shown.balances.some(({ minor }) => minor > 0n)}
              onPress={() => {
                // The new request will appear on the first page.
                setPage(1);
                setOpen({ action: 'REQUEST' });
              }}
            />
            {shown.items.length === 0 && <CodText muted>{copy.none}</CodText>}
            <PagedList>
              {shown.items.map((payout) => (
                <Payout key={payout.id} payout={payout} onOpen={setOpen} />
              ))}
              <CodPager page={page} total={shown.total} pageSize={shown.pageSize} onPage={setPage} />
            </PagedList>
            {open && (
              <PayoutActionSheet
                open={open}
                payouts={shown}
                currency={currency}
                onCurrency={setCurrency}
                onClose={() => setOpen(undefined)}
              />
            )}
          </>
        )}
      </ReadView>
    </CodCard>
  );
}

/**
 * Shows one payout with the actions that its status allows: a request can be canceled, and a
 * payout that awaits receipt can be confirmed, rejected or disputed. In other states it has no
 * buttons.
 */
function Payout({ payout, onOpen }: { payout: ManualTenantPayout; onOpen: (action: OpenPayoutAction) => void }) {
  const { language } = useCodUI();
  const copy = manualTenantPayoutsCopy[language];
  const { amount, status, receivingAccount: account, events } = payout;
  const label = manualAmountLabel(amount, language);
  // Builds the properties that the four buttons share. The spoken label adds the amount, as in
  // “Cancel request 250 SYP”, because several payouts on a page can have buttons with the same
  // text.
  const button = (action: Exclude<OpenPayoutAction['action'], 'REQUEST'>) => ({
    label: copy[action],
    spokenLabel: `${copy[action]} ${label}`,
    // Hands over the payout as it is on view now. The form keeps this copy, and a conflict tells
    // the user if the payout has moved on since.
    onPress: () => onOpen({ action, payout }),
  });
  return (
    <CodCard compact title={label}>
      <CodText>{payoutStatusTexts[language][status]}</CodText>
      {account && <ReceivingAccount account={account} />}
      {events.map((event) => (
        <Event key={event.id} payoutId={payout.id} event={event} />
      ))}
      {status === 'REQUESTED' && <CodButton secondary {...button('CANCEL_REQUEST')} />}
      {awaitsReceipt(payout) && (
        <View style={codStyles.row}>
          <CodButton {...button('CONFIRM_RECEIPT')} />
          <CodButton secondary {...button('REJECT_RECEIPT')} />
          <CodButton danger {...button('DISPUTE_RECEIPT')} />
        </View>
      )}
    </CodCard>
  );
}

/**
 * Shows one step in the history of a payout. Its proof is passed on as a way to read the address,
 * not as an address, since that is valid for a short time only.
 */
function Event({ payoutId, event }: { payoutId: string; event: ManualTenantPayoutEvent }) {
  const { language } = useCodUI();
  const copy = manualTenantPayoutsCopy[language];
  const { id, action, status, occurredAt, reference, reason, proofReference } = event;
  // A dispute and a rejection are named by what was done, because the status alone would not tell
  // the user of them.
  const answers = { RECEIPT_DISPUTED: copy.disputed, RECEIPT_REJECTED: copy.rejected };
  // The action goes first, then the status. A status without a text is shown as its bare code, so
  // the step does not lose its label.
  const label = knownText(answers, action) ?? knownText(payoutStatusTexts[language], status) ?? status;
  return (
    <View>
      <CodText muted>{`${formatDate(occurredAt, 'dateAndTime', language)} · ${label}`}</CodText>
      {reference && <CodText selectable>{inOwnDirection(reference)}</CodText>}
      {reason && <CodText>{reason}</CodText>}
      {proofReference && <ProofButton find={(operator) => readPayoutProof(operator, payoutId, id)} />}
    </View>
  );
}
