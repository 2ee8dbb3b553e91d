/*
 * Shows a price for typed quantities and two zones, without a button to press. The outer component
 * turns the draft and the inputs into a request, or into undefined if there is nothing to ask. The
 * inner one compares that request as text with the last one that was released, and passes it to
 * the query only when the two are equal. The inputs live in the parent, so each keystroke goes up
 * through onChange and comes back as a new request.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { readCount } from '@/ui/input/digits';
import { useDebouncedSearch } from '@/ui/input/useDebouncedSearch';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { saveFailure } from '../kit/saveFailure';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import type { DeliveryFeePolicy } from './deliveryPolicy';
import { amountText } from './deliveryPolicy.copy';
import { usePriceSimulation } from './deliveryPolicy.queries';
import { type SimulationInputs, simulationOf } from './deliveryPolicyPreview';
import { Quiet } from './PolicyFieldCard';
import { faultLabels } from './policyEditor.copy';
import { previewCopy } from './policyPreview.copy';
import { pricingCopy } from './pricingSettings.copy';

/**
 * Long enough to type several digits in a row without a request for each. The tests repeat this
 * number and have to change with it.
 */
const PAUSE_MS = 650;

/** Whether the text is a whole number or still empty. */
const isCount = (typed: string) => typed.trim() === '' || readCount(typed) !== undefined;

type PolicyPreviewSimulationProps = {
  /**
   * While this is undefined, no request is formed and so no price is asked for.
   */
  draft: DeliveryFeePolicy | undefined;
  inputs: SimulationInputs;
  /**
   * Receives only the changed inputs, to be merged by the parent.
   */
  onChange: (changed: Partial<SimulationInputs>) => void;
  destinationZoneId: string;
  /**
   * Separate from onChange, because the destination is not part of these inputs.
   */
  onDestination: (zoneId: string) => void;
};

/** Price preview for a typed distance. It is calculated whenever the user pauses typing. */
export function PolicyPreviewSimulation({ draft, inputs, destinationZoneId, ...props }: PolicyPreviewSimulationProps) {
  const { language } = useI18n();
  const copy = previewCopy[language];
  // Built anew on each render, so it cannot be compared by identity; SimulatedPrice compares its
  // JSON text instead.
  const wanted = draft && simulationOf(draft, inputs, destinationZoneId);

  // A wrong count is marked at once, without waiting for the pause. "15.5" gets the error, while
  // an empty box does not. Both pickers ignore an empty choice, so a zone can be replaced here but
  // not cleared.
  return (
    <Card small title={copy.simulation}>
      <Quiet>{copy.simulationNote}</Quiet>
      <View style={styles.result}>
        <SimulatedPrice wanted={wanted} />
      </View>
      <Quiet>{pricingCopy[language].ownPriceOnly}</Quiet>
      {(['distance', 'merchants', 'pickups'] as const).map((name) => (
        <TextField
          key={name}
          label={copy[name]}
          value={inputs[name]}
          onChangeText={(text) => props.onChange({ [name]: text })}
          keyboardType="number-pad"
          error={isCount(inputs[name]) ? undefined : faultLabels[language].INVALID_NUMBER}
        />
      ))}
      <TenantRecordPicker
        kind="ZONE"
        label={copy.origin}
        value={inputs.originZoneId}
        onChange={(zone) => zone && props.onChange({ originZoneId: zone.id })}
      />
      <TenantRecordPicker
        kind="ZONE"
        label={copy.destination}
        value={destinationZoneId}
        onChange={(zone) => zone && props.onDestination(zone.id)}
      />
    </Card>
  );
}

/** The price for the current inputs. The price for earlier inputs is never shown. */
function SimulatedPrice({ wanted }: { wanted: ReturnType<typeof simulationOf> }) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const copy = previewCopy[language];
  const question = wanted ? JSON.stringify(wanted) : '';
  // Starts with the present question, so inputs that are already complete when the component
  // appears are priced without a pause.
  const [asked, setAsked] = useState(question);
  // Brings asked up to the question after 650 ms without a change. A keystroke after 600 ms starts
  // the wait again.
  useDebouncedSearch(question, asked, setAsked, PAUSE_MS);
  // As soon as an input changes, the two texts differ and the query gets undefined. That removes
  // the old price immediately, not only when the new one arrives.
  const price = usePriceSimulation(asked === question ? wanted : undefined);

  // Checked before the error, so a retry shows the spinner and not the failure that it is meant to
  // replace.
  if (price.isFetching) return <ActivityIndicator aria-label={t('common.loading')} color={theme.tint} />;
  if (price.isError) {
    const title = saveFailure(price.error, copy.simulationFailed);
    return <FailureNotice title={title} retry={t('common.retry')} onRetry={() => price.refetch()} />;
  }
  // The text is drawn even when there is no price yet, but in the fainter border color, so that it
  // does not look like a result.
  const color = price.data === undefined ? theme.border : theme.text;
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.price, { color }]}>
      {amountText(price.data, language)}
    </Text>
  );
}

/**
 * The minimum height of the result equals the line height of the price, 39. The two have to be
 * changed together, or the fields below will jump.
 */
const styles = StyleSheet.create({
  // The price stands above the fields, because the keyboard would cover it below them. The fixed height keeps the
  // fields in place when the price appears.
  result: { minHeight: 39, justifyContent: 'center', alignItems: 'flex-start' },
  price: { ...font.bold, fontSize: 27, lineHeight: 39 },
});
