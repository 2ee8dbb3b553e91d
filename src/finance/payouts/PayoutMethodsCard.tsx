/*
 * Shows the connected payout destinations with their state, the steps of the setup, and the
 * buttons to manage them. What is shown about the accounts is derived on each render from the
 * `account` passed in, while the options for new destinations are read here. The commands of all
 * connected accounts run through one `attempt`, so their results appear in one place below the
 * list. New destinations are added in the picker sheet, which reports its own results.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { StepRail } from '@/ui/kits/v2/StepRail';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { font } from '@/ui/theme/fonts';
import { Badge } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { DestinationPicker, useDestinationOptions } from './DestinationPicker';
import {
  completedSteps,
  connectedAccounts,
  destinationTypeForAccount,
  type PayoutsOfAccount,
  type ProviderAccount,
  readinessAccount,
} from './payouts';
import {
  destinationFirstCopy,
  destinationPresentation,
  providerRequirementLabel,
  providerStatusLabel,
} from './payouts.copy';
import {
  useDisconnectAccount,
  useRefreshAtProvider,
  useSetPrimaryAccount,
  useStartOnboarding,
} from './payouts.queries';

/**
 * Needs an icon for every kind that `destinationTypeForAccount` can return, because the kind is
 * used as the key without a fallback. `as const` keeps the names as the literal types that the
 * icon component expects.
 */
const destinationIcons = {
  PAYPAL_ACCOUNT: 'logo-paypal',
  PAYOUT_CARD: 'card-outline',
  DIGITAL_WALLET: 'wallet-outline',
  BANK_ACCOUNT: 'business-outline',
} as const;

/**
 * Keys of the texts under the step rail, in the order in which they are shown. The length is also
 * the rail's total, so a new step must be counted in `completedSteps` as well.
 */
const STEPS = ['choose', 'connectStep', 'verify', 'readyStep'] as const;

/** The user's payout destinations, and what is still missing before money can be paid out. */
export function PayoutMethodsCard({ account }: { account: PayoutsOfAccount }) {
  const { language, palette } = useV2Look();
  const copy = destinationFirstCopy[language];
  // Read in the card and not in the sheet, because the count of finished steps needs the
  // destinations even while the sheet is closed.
  const options = useDestinationOptions();
  const [isPicking, setPicking] = useState(false);
  // The outcome is shown here and not at the account, because a disconnected account disappears from the list.
  const { attempt, outcome } = useOutcome(copy.payoutMethods, unlessForbidden(copy.actionError));

  // The sheet opens at once with the options at hand, and the reload runs behind it. Nothing waits
  // for that reload, hence the `void`.
  function openPicker() {
    setPicking(true);
    void options.read.refetch();
  }

  const connected = connectedAccounts(account);
  // One account stands for the state of the whole card: its badge, its readiness and the list of
  // what is missing. There may be none, which counts as not ready and with nothing due.
  const readiness = readinessAccount(account);
  const isReady = readiness?.payoutReady ?? false;
  // The second argument tells whether at least one destination can be connected at all. The rail
  // receives the current step, which is one more than those done: with 2 done, step 3 of 4.
  const done = completedSteps(
    account,
    options.destinations.some(({ connectable }) => connectable),
  );
  // An account that was never synced adds nothing, because `flatMap` flattens the empty array
  // away. The times are sorted as text, which gives the order in time as long as they share one
  // ISO format and zone. The last entry is then the latest, and is undefined if the list is empty.
  const synced = connected.flatMap(({ lastProviderSyncAt }) => lastProviderSyncAt ?? []).sort();
  // Each currency once, in the order of first appearance: ['SYP', 'USD'] and ['USD'] give SYP,
  // USD.
  const currencies = [...new Set(connected.flatMap(({ supportedCurrencies }) => supportedCurrencies))];
  // Only what the readiness account still lacks. Requirements of the other connected accounts are
  // not listed.
  const missing = readiness?.requirementsDue ?? [];

  return (
    <V2Section title={copy.payoutMethods} subtitle={copy.payoutAccountSubtitle} style={styles.section}>
      <Badge size="md" label={statusOf(readiness, language)} variant={isReady ? 'success' : 'warning'} />
      <View>
        <Text style={[styles.title, { color: palette.text }]}>{copy.setupTitle}</Text>
        <StepRail step={done + 1} total={STEPS.length} />
        <View style={styles.steps}>
          {STEPS.map((step) => (
            <Text key={step} style={[styles.note, { color: palette.muted }]}>
              {copy[step]}
            </Text>
          ))}
        </View>
      </View>
      {connected.map((one) => (
        <ConnectedAccount key={one.id} providerAccount={one} account={account} attempt={attempt} />
      ))}
      {connected.length > 0 && (
        <View>
          <DataRow label={copy.connectedDestinations} value={formatCount(connected.length, language)} />
          <DataRow label={copy.currencies} value={currencyList(currencies, language) || '-'} />
          <DataRow
            label={copy.lastSync}
            value={formatDate(synced.at(-1), 'dateAndTime', language) || copy.neverSynced}
          />
          <DataRow
            label={missing.length > 0 ? copy.missingRequirements : copy.noRequirements}
            value={missing.map((code) => providerRequirementLabel(code, language)).join(' · ')}
          />
        </View>
      )}
      <CommandOutcome outcome={outcome} isEdited={false} />
      <V2Button kind="secondary" icon="add" label={copy.pickerTitle} onPress={openPicker} />
      <DestinationPicker options={options} visible={isPicking} onClose={() => setPicking(false)} />
    </V2Section>
  );
}

const currencyList = (codes: string[], language: Language) =>
  localeList(
    codes.map((code) => currencyLabel(code, language)),
    language,
  );

/**
 * Used for the card's badge as well as for each account, so it also takes undefined. The
 * onboarding status counts only when there is no verification status.
 */
const statusOf = (one: ProviderAccount | undefined, language: Language) =>
  providerStatusLabel(one?.verificationStatus ?? one?.onboardingStatus, language);

type ConnectedAccountProps = {
  providerAccount: ProviderAccount;
  /**
   * The whole overview and not just this destination. The commands to set a primary and to
   * disconnect are given it together with the id.
   */
  account: PayoutsOfAccount;
  /**
   * Belongs to the card, so a result stays visible after this component has gone.
   */
  attempt: ReturnType<typeof useOutcome>['attempt'];
};

/**
 * One connected destination with its name, state and actions. It keeps no state of its own: the
 * commands go through the card's `attempt`, and what is shown comes from the props.
 */
function ConnectedAccount({ providerAccount, account, attempt }: ConnectedAccountProps) {
  const { language, palette } = useV2Look();
  const copy = destinationFirstCopy[language];
  const { mutateAsync: refresh } = useRefreshAtProvider();
  const { mutateAsync: setPrimary } = useSetPrimaryAccount();
  const { mutateAsync: disconnect } = useDisconnectAccount();
  const { mutateAsync: startOnboarding } = useStartOnboarding();

  const { id: providerAccountId, maskedDestination, institutionName, primaryCurrencies } = providerAccount;
  const kind = destinationTypeForAccount(providerAccount);
  const { title } = destinationPresentation[language][kind];
  // The kind's title stands in for a missing institution name, and a missing masked destination is
  // left out without a stray space. The disconnect dialog shows the same name, so the user can
  // tell which destination is meant.
  const name = [institutionName ?? title, maskedDestination].filter(Boolean).join(' ');
  // Currencies for which this destination could still become primary, each with its own button. If
  // it supports SYP and USD and is primary for SYP, only USD is offered. A destination that is not
  // ready for payouts gets no such button.
  const others = providerAccount.payoutReady
    ? providerAccount.supportedCurrencies.filter((code) => !primaryCurrencies.includes(code))
    : [];

  // Used for updating and refreshing. No success text is passed, and the last argument gives the
  // same error text whatever went wrong.
  const setUp = (command: () => Promise<unknown>) => attempt(command, undefined, () => copy.error);

  // Nothing is sent until the user confirms in the dialog. Keeping the method has no handler, so
  // that button changes nothing.
  function askToDisconnect() {
    // Runs from the dialog's button, which does not wait for a result, hence the `void`. The
    // outcome then appears in the card.
    const goOn = () => void attempt(() => disconnect({ account, providerAccountId }), copy.disconnectSuccess);
    premiumAlert(
      copy.disconnectTitle,
      copy.disconnectBody,
      [
        { text: copy.keepMethod, style: 'cancel' },
        { text: copy.disconnect, style: 'destructive', onPress: goOn },
      ],
      { detail: name },
    );
  }

  // The status label and the ready text can be the same words. The filter keeps a text only at its
  // first position, so it is not shown twice. Buttons for updating and disconnecting depend on
  // what the provider account allows, while refreshing does not.
  return (
    <View style={[styles.account, { borderColor: palette.border }]}>
      <View style={styles.head}>
        <Ionicons name={destinationIcons[kind]} size={22} color={palette.blue} />
        <Text style={[styles.title, styles.name, { color: palette.text }]}>{inOwnDirection(name)}</Text>
        {primaryCurrencies.length > 0 && (
          <Badge label={`${copy.primaryFor} ${currencyList(primaryCurrencies, language)}`} variant="info" />
        )}
      </View>
      <Text style={[styles.note, { color: palette.muted }]}>
        {[statusOf(providerAccount, language), providerAccount.payoutReady ? copy.ready : copy.notReady]
          .filter((text, index, all) => all.indexOf(text) === index)
          .join(' · ')}
      </Text>
      {providerAccountId !== '' && (
        <View style={buttonRow}>
          {others.map((currencyCode) => (
            <V2Button
              key={currencyCode}
              kind="secondary"
              label={`${copy.setPrimary} ${currencyLabel(currencyCode, language)}`}
              onPress={() =>
                attempt(() => setPrimary({ account, providerAccountId, currencyCode }), copy.primarySuccess)
              }
              style={inButtonRow(2)}
            />
          ))}
          {providerAccount.updateAvailable && (
            <V2Button
              kind="secondary"
              label={copy.update}
              onPress={() => setUp(() => startOnboarding({ purpose: 'UPDATE', providerAccountId }))}
              style={inButtonRow(2)}
            />
          )}
          <V2Button
            kind="secondary"
            label={copy.refresh}
            onPress={() => setUp(() => refresh({ providerAccountId }))}
            style={inButtonRow(2)}
          />
          {providerAccount.capabilities.supportsDestinationDisable && (
            <V2Button kind="danger" label={copy.disconnect} onPress={askToDisconnect} style={inButtonRow(2)} />
          )}
        </View>
      )}
    </View>
  );
}

/**
 * `head` may wrap and `name` takes the free width, so a long list of primary currencies can move
 * to a line of its own.
 */
const styles = StyleSheet.create({
  section: { gap: 14 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 24 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  steps: { flexDirection: 'row', justifyContent: 'space-between' },
  account: { gap: 10, padding: 14, borderWidth: 1, borderRadius: 18 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  name: { flexGrow: 1, flexShrink: 1 },
});
