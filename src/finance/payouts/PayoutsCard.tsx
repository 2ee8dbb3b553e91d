/*
 * Lets the user request a payout from one of the account's payable balances, and lists earlier
 * payouts with their status and buttons to refresh or cancel them. The typed text is parsed in the
 * currency of the selected balance, and the result decides whether the request button is enabled.
 * Commands run through `attempt` of `useOutcome`, and `CommandOutcome` shows how they ended; the
 * form and each listed payout have an outcome of their own. Nothing here edits the list after a
 * command: balances, payouts and statuses come from the `account` prop and change when a newer
 * account is passed in.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEFAULT_CURRENCY, DEVID } from '@/core/market';
import { isPound } from '@/core/money';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import type { FinancialPayout } from '../accounts/financialOverview';
import { useAccountOwner } from '../accounts/financialOverview.queries';
import {
  destinationTypeForAccount,
  hasReadyDestination,
  type PayoutsOfAccount,
  payableBalances,
  readPayoutAmount,
} from './payouts';
import { destinationFirstCopy, destinationPresentation, payoutExperienceCopy, payoutStatusLabel } from './payouts.copy';
import { useCancelPayout, useRefreshAtProvider, useRequestPayout } from './payouts.queries';

/** Form for a payout request, with the earlier requests below it. */
export function PayoutsCard({ account }: { account: PayoutsOfAccount }) {
  const { language, palette } = useV2Look();
  const copy = payoutExperienceCopy[language];
  return (
    <V2Section title={copy.payoutsTitle} subtitle={copy.payoutsBody} style={styles.section}>
      <PayoutRequestForm account={account} />
      <Text style={[styles.title, { color: palette.text }]}>{copy.history}</Text>
      {account.payouts.length === 0 && <Text style={[styles.note, { color: palette.muted }]}>{copy.noHistory}</Text>}
      {account.payouts.map((payout) => (
        <Payout key={payout.id} payout={payout} account={account} />
      ))}
    </V2Section>
  );
}

/**
 * Keeps the chosen currency, the typed text and the form id as its own state. Balance, parsed
 * amount and coverage are worked out again on each render, so they cannot lag behind a newer
 * `account`.
 */
function PayoutRequestForm({ account }: { account: PayoutsOfAccount }) {
  const { language, palette } = useV2Look();
  const copy = payoutExperienceCopy[language];
  const [chosen, setChosen] = useState('');
  const [typed, setTyped] = useState('');
  // React calls `randomUuid` itself on the first render, and the id then survives re-renders. It
  // must stay the same while one request is being retried, because `useRequestPayout` recognizes a
  // repeated request by it.
  const [formId, setFormId] = useState(randomUuid);
  const { mutateAsync: request } = useRequestPayout();
  const { attempt, outcome, setOutcome } = useOutcome(copy.request, unlessForbidden(copy.requestError));

  const balances = payableBalances(account);
  // Falls back to the first payable balance when no chip was pressed or the chosen currency is no
  // longer payable. With no payable balance this is undefined, which disables the field and the
  // button.
  const balance = balances.find(({ currency }) => currency === chosen) ?? balances[0];
  const { currency = DEFAULT_CURRENCY } = balance ?? {};
  const amount = readPayoutAmount(typed, currency);
  // Compares minor units: 1500 typed in SYP is 150,000, covered by a balance of 150,000 or more.
  // Requesting the exact balance is allowed, and text that is not an amount is never covered.
  const isCovered = amount !== undefined && balance !== undefined && amount.minor <= balance.minor;

  // Used when there is no payable balance. If a destination is ready, the balance itself is the
  // reason; otherwise the user is first told to complete an account.
  const missing = hasReadyDestination(account) ? copy.noAvailable : copy.accountRequired;
  // In a market without automatic payouts, only operators are paid by the platform.
  const isPaidByOperator = useAccountOwner()?.role !== 'tenant';
  // The first text that applies wins, so the operator's text comes before a missing balance. With
  // online payments on and a balance present, the result is `false` and no hint is rendered.
  const hint =
    (!DEVID.onlinePaymentsEnabled && isPaidByOperator && copy.byOperator) ||
    (!balance && missing) ||
    (!DEVID.onlinePaymentsEnabled && destinationFirstCopy[language].unavailableBody);

  // Sends the minor units as a string, since `amount.minor` is a bigint and JSON has no form for
  // one. The early return also narrows `amount` for the code below.
  async function submit() {
    if (!amount) return;
    const isRequested = await attempt(
      () =>
        request({
          account,
          formId,
          request: { amountMinor: String(amount.minor), currencyCode: amount.currency },
        }),
      copy.requestSuccess,
    );
    // Without a success, the form id and the typed amount stay, so pressing again repeats the same
    // request and does not start a second one.
    if (!isRequested) return;
    // The old id belongs to the request just made. A further payout needs a new id, even for the
    // same amount.
    setFormId(randomUuid());
    // If the user has typed another amount meanwhile, it stays for the next request.
    setTyped((now) => (now === typed ? '' : now));
  }

  return (
    <View style={styles.form}>
      <DataRow label={copy.availableForPayout} value={formatMoney(balance, language)} />
      {balances.length > 0 && (
        <ChipRow>
          {balances.map((one) => (
            <Chip
              key={one.currency}
              label={currencyLabel(one.currency, language)}
              selected={one.currency === currency}
              onPress={() => setChosen(one.currency)}
            />
          ))}
        </ChipRow>
      )}
      <TextField
        label={copy.amount}
        number="amount"
        value={typed}
        maxLength={18}
        placeholder={isPound(currency) ? '0' : '0.00'}
        disabled={!balance}
        onChangeText={(text) => {
          setTyped(text);
          // Removes the message about the previous attempt as soon as the user edits the amount.
          // `submit` empties the field through `setTyped` instead, so its success message stays.
          setOutcome(undefined);
        }}
      />
      {hint && <Text style={[styles.note, { color: palette.muted }]}>{hint}</Text>}
      <V2Button
        label={copy.request}
        agreesTo={currency}
        disabled={!DEVID.onlinePaymentsEnabled || !isCovered}
        onPress={submit}
      />
      <CommandOutcome outcome={outcome} isEdited={false} />
    </View>
  );
}

/**
 * A map with string keys accepts statuses the app does not know. Those not listed, REQUESTED and
 * SCHEDULED among them, get the `warning` badge in `Payout`.
 */
const variants = new Map<string, BadgeProps['variant']>([
  ['PROCESSING', 'info'],
  ['IN_TRANSFER', 'info'],
  ['PAID', 'success'],
  ['FAILED', 'error'],
  ['RETURNED', 'error'],
  ['CANCELED', 'neutral'],
]);
/**
 * Statuses that show the refresh button. The cancel button does not follow this list but
 * `cancelAvailable` of the payout.
 */
const UNDER_WAY = ['REQUESTED', 'PROCESSING', 'IN_TRANSFER'];

function Payout({ payout, account }: { payout: FinancialPayout; account: PayoutsOfAccount }) {
  const { language, palette } = useV2Look();
  const copy = payoutExperienceCopy[language];
  const { mutateAsync: refresh } = useRefreshAtProvider();
  const { mutateAsync: cancel } = useCancelPayout();
  const { id: payoutId, status, destination } = payout;
  const amount = formatMoney(payout.amount, language);
  const { attempt, outcome } = useOutcome(copy.payoutsTitle, unlessForbidden(copy.requestError), amount);
  // Uses the creation time when no request time is given, and a dash when formatting yields no
  // text.
  const requestedAt = formatDate(payout.requestedAt ?? payout.createdAt, 'date', language) || '-';

  // Only opens the dialog; the command starts when the destructive button there is pressed.
  // `attempt` gets a failure text for canceling, because the one given to `useOutcome` speaks of a
  // request that could not be sent.
  function askToCancel() {
    const goOn = () =>
      void attempt(
        () => cancel({ account, payoutId }),
        copy.cancelSuccess,
        () => copy.cancelError,
      );
    premiumAlert(
      copy.cancelTitle,
      copy.cancelBody,
      [
        { text: copy.keep, style: 'cancel' },
        { text: copy.cancel, style: 'destructive', onPress: goOn },
      ],
      { detail: amount },
    );
  }

  // The destination line appears only with a masked destination. Without an institution name, the
  // title of the destination type takes its place.
  return (
    <View style={[styles.payout, { borderColor: palette.border }]}>
      <View style={styles.head}>
        <Text style={[styles.title, styles.amount, { color: palette.text }]}>{amount}</Text>
        <Badge label={payoutStatusLabel(status, language)} variant={variants.get(status) ?? 'warning'} />
      </View>
      <Text style={[styles.note, { color: palette.muted }]}>{`${copy.requestedOn} ${requestedAt}`}</Text>
      {destination?.maskedDestination && (
        <Text style={[styles.note, { color: palette.muted }]}>
          {`${destination.institutionName ?? destinationPresentation[language][destinationTypeForAccount(destination)].title} ${inOwnDirection(destination.maskedDestination)}`}
        </Text>
      )}
      <View style={buttonRow}>
        {UNDER_WAY.includes(status) && (
          <V2Button
            kind="secondary"
            label={copy.refreshTransfer}
            onPress={() => attempt(() => refresh({ payoutId }))}
            style={inButtonRow(2)}
          />
        )}
        {payout.cancelAvailable && (
          <V2Button kind="danger" label={copy.cancel} onPress={askToCancel} style={inButtonRow(2)} />
        )}
      </View>
      {/* A canceled request does not say that its cancellation failed: another phone, or a lost answer, did it. */}
      {(status !== 'CANCELED' || outcome?.isDone) && <CommandOutcome outcome={outcome} isEdited={false} />}
    </View>
  );
}

/**
 * `flex: 1` on the amount takes the free width of the row and so pushes the badge to its end.
 */
const styles = StyleSheet.create({
  section: { gap: 14 },
  form: { gap: 12 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 25 },
  note: { ...font.regular, fontSize: 13, lineHeight: 22 },
  payout: { gap: 6, padding: 14, borderWidth: 1, borderRadius: 18 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  amount: { flex: 1 },
});
