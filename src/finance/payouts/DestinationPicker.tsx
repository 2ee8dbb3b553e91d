/*
 * Offers the kinds of payout destination in a sheet, where the user can connect one or ask for it.
 * The hook loads the options outside the sheet and the caller passes them in, so the caller can
 * use the same data and reload it. Each destination gets its own section, with its own currency
 * choice and its own outcome. Starting a connection closes the sheet, while a request leaves it
 * open and shows its result there.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEVID } from '@/core/market';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import type { FinancialPayoutMethods } from '../accounts/financialOverview';
import { useFinancialPayoutMethods } from '../accounts/financialOverview.queries';
import { destinationFirstCopy, destinationPresentation } from './payouts.copy';
import { useRequestDestination, useStartOnboarding } from './payouts.queries';

type PayoutMethodDestination = FinancialPayoutMethods['destinations'][number];

/**
 * Payout destinations that the user can connect. None in a market without automatic payouts, even if the server offers
 * some.
 */
export function useDestinationOptions() {
  // The read runs in every market; only its destinations are held back. `read` is returned as
  // well, so that callers can show its state and fetch again.
  const read = useFinancialPayoutMethods();
  // Also an empty list while there is no data yet, so callers can loop over it without a check.
  const destinations: PayoutMethodDestination[] = DEVID.onlinePaymentsEnabled ? (read.data?.destinations ?? []) : [];
  return { read, destinations, currencies: read.data?.currencies ?? [] };
}

type DestinationPickerProps = {
  /**
   * The whole result of `useDestinationOptions`, called by the parent.
   */
  options: ReturnType<typeof useDestinationOptions>;
  visible: boolean;
  onClose: () => void;
};

export function DestinationPicker({ options, visible, onClose }: DestinationPickerProps) {
  const { language, palette } = useV2Look();
  const copy = destinationFirstCopy[language];
  // Whether the list is empty is judged by `destinations` and not by the data in `read`. The
  // notice therefore also appears where the market has no automatic payouts, although the server
  // did offer some.
  const { read, destinations, currencies } = options;
  return (
    <Sheet visible={visible} title={copy.pickerTitle} onClose={onClose}>
      <View style={styles.list}>
        <Text style={[styles.text, { color: palette.muted }]}>{copy.pickerBody}</Text>
        <V2Notice tone="info" icon="shield-checkmark-outline" title={copy.secureBrowser} />
        <ReadView
          read={read}
          failure={{ title: copy.actionError }}
          isEmpty={() => destinations.length === 0}
          empty={<V2Notice tone="info" title={copy.unavailable} body={copy.unavailableBody} />}
        >
          {() =>
            destinations.map((option) => (
              <Choice key={option.id} option={option} currencies={currencies} onConnected={onClose} />
            ))
          }
        </ReadView>
      </View>
    </Sheet>
  );
}

type ChoiceProps = { option: PayoutMethodDestination; currencies: string[]; onConnected: () => void };

/**
 * One destination with its currencies and a single action. Connecting comes first, then
 * requesting, and if neither is possible a line of text gives the state.
 */
function Choice({ option, currencies, onConnected }: ChoiceProps) {
  const { language, palette } = useV2Look();
  const copy = destinationFirstCopy[language];
  const { destinationType, status, connectable, connectionCount, addAnotherAllowed, requestable } = option;
  // The destination's own currencies win. If it names none, the general list is used: with [] and
  // ['SYP', 'USD'] both can be chosen.
  const available = option.supportedCurrencies.length > 0 ? option.supportedCurrencies : currencies;
  const [chosen, setChosen] = useState('');
  // Worked out on each render, so a choice that is no longer offered cannot be sent. If USD was
  // chosen and a reload leaves only SYP, SYP is used. Before any choice the first currency counts
  // as selected. Without any currency the connect button is disabled.
  const currencyCode = available.includes(chosen) ? chosen : (available[0] ?? '');
  // The promise form is needed here, because `attempt` waits for the command and `connect` looks
  // at its result.
  const { mutateAsync: startOnboarding } = useStartOnboarding();
  const { mutateAsync: request } = useRequestDestination();
  // Connecting and requesting share this outcome, which stands at the end of the section.
  const { attempt, outcome } = useOutcome(copy.pickerTitle, unlessForbidden(copy.actionError));

  // `connectable` is required in any case. A further connection also needs `addAnotherAllowed`:
  // with one connection and no permission for another, the connect button is left out.
  const mayConnect = connectable && (connectionCount === 0 || addAnotherAllowed);
  // Matters only when nothing can be connected. A destination that is already connected then shows
  // that state, even if it is marked as requestable.
  const isConnected = status === 'READY' || status === 'CONNECTED';

  const connect = () =>
    attempt(async () => {
      // Closes the sheet only if onboarding reports a truthy result. Otherwise, or if the command
      // throws, the sheet stays open and the user can try again.
      if (await startOnboarding({ purpose: 'CONNECT', destinationType, currencyCode })) onConnected();
    });

  return (
    <V2Section
      title={destinationPresentation[language][destinationType].title}
      subtitle={destinationPresentation[language][destinationType].body}
      style={styles.list}
    >
      {available.length > 0 && (
        <ChipRow label={copy.currencies}>
          {available.map((code) => (
            <Chip
              key={code}
              label={currencyLabel(code, language)}
              selected={code === currencyCode}
              onPress={() => setChosen(code)}
            />
          ))}
        </ChipRow>
      )}
      {mayConnect ? (
        <V2Button
          label={connectionCount > 0 ? copy.addAnother : copy.connect}
          disabled={currencyCode === ''}
          onPress={connect}
        />
      ) : requestable && !isConnected ? (
        <V2Button
          kind="secondary"
          label={copy.request}
          onPress={() => attempt(() => request(destinationType), copy.requested)}
        />
      ) : (
        <Text style={[styles.text, { color: isConnected ? palette.green : palette.muted }]}>
          {isConnected ? copy.connected : copy.unavailable}
        </Text>
      )}
      <CommandOutcome outcome={outcome} isEdited={false} />
    </V2Section>
  );
}

const styles = StyleSheet.create({
  list: { gap: 12 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
