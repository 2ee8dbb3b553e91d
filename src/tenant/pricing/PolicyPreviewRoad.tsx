/*
 * Asks for a delivery quote for a real road route, and only when the user presses the button. Each
 * press stores the question, which is the place, draft, destination zone and inputs as one JSON
 * text, and either starts the request or clears the previous result. The result, the spinner and
 * the message all depend on the stored question still matching the present one, so any edit hides
 * them at once. The inputs belong to the parent and are changed through onChange.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { DeliveryQuoteBreakdown } from '@/checkout/DeliveryQuoteBreakdown';
import { DEFAULT_CURRENCY } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { FieldPair, TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { saveFailure } from '../kit/saveFailure';
import type { TenantRecordOption } from '../picker/records';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import type { DeliveryFeePolicy } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';
import { useRoadPreview } from './deliveryPolicy.queries';
import { MOST_MERCHANTS, type RoadInputs, roadPreviewOf } from './deliveryPolicyPreview';
import { Quiet } from './PolicyFieldCard';
import { previewCopy } from './policyPreview.copy';
import { pricingCopy } from './pricingSettings.copy';

type PolicyPreviewRoadProps = {
  place: PolicyPlace;
  /**
   * Without a draft the calculate button is disabled.
   */
  draft: DeliveryFeePolicy | undefined;
  inputs: RoadInputs;
  /**
   * Receives only the changed inputs; the parent has to merge them into the rest.
   */
  onChange: (changed: Partial<RoadInputs>) => void;
  destinationZoneId: string;
};

/** Price preview for the real road route from the chosen stores to a destination. */
export function PolicyPreviewRoad({ place, draft, inputs, onChange, destinationZoneId }: PolicyPreviewRoadProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const copy = previewCopy[language];
  const preview = useRoadPreview();

  // A price is shown only as long as the inputs are those for which it was calculated.
  const question = JSON.stringify([place, draft, destinationZoneId, inputs]);
  // Holds the question of the last press and survives later edits. If the user changes an input
  // and then restores it exactly, the texts match again and the earlier result comes back without
  // a new request.
  const [asked, setAsked] = useState('');
  // A draft that becomes undefined enters the JSON array as null, so the question changes and the
  // old price disappears then, too.
  const isCurrent = asked === question;
  // A request for earlier inputs does not count as running. The button can therefore be pressed
  // again as soon as an input has changed, without waiting for the old answer.
  const isRunning = isCurrent && preview.isPending;

  // The question is stored even if the inputs are incomplete, because message() speaks only about
  // the current question. The reset then removes an earlier result or error, which would otherwise
  // appear as the answer to these inputs. A latitude of 91, for example, sends no request and
  // leads to the incomplete text.
  function calculate() {
    if (!draft) return;
    const wanted = roadPreviewOf(place, draft, inputs, destinationZoneId);
    setAsked(question);
    if (wanted) preview.mutate(wanted);
    else preview.reset();
  }

  // The order of the checks gives the last line its meaning. Once outdated, running and answered
  // questions are ruled out, what remains is either a failed request or a press that sent none
  // because the inputs were incomplete.
  function message(): string | undefined {
    if (!isCurrent || isRunning || preview.data) return undefined;
    return preview.isError ? saveFailure(preview.error, copy.roadFailed) : copy.roadIncomplete;
  }

  return (
    <Card small title={copy.road}>
      <Quiet>{copy.roadNote}</Quiet>
      <Merchants merchants={inputs.merchants} disabled={isRunning} onChange={(merchants) => onChange({ merchants })} />
      <FieldPair>
        <TextField
          label={copy.latitude}
          value={inputs.latitude}
          onChangeText={(latitude) => onChange({ latitude })}
          keyboardType="numeric"
        />
        <TextField
          label={copy.longitude}
          value={inputs.longitude}
          onChangeText={(longitude) => onChange({ longitude })}
          keyboardType="numeric"
        />
      </FieldPair>
      <Button label={copy.calculate} disabled={isRunning || !draft} onPress={calculate} />
      {isRunning && <ActivityIndicator aria-label={t('common.loading')} color={theme.tint} />}
      {message() && (
        <Text role="alert" style={[styles.message, { color: theme.text }]}>
          {message()}
        </Text>
      )}
      {isCurrent && preview.data && (
        <>
          <DeliveryQuoteBreakdown quote={preview.data} currency={DEFAULT_CURRENCY} language={language} />
          <Quiet>{pricingCopy[language].ownPriceOnly}</Quiet>
        </>
      )}
    </Card>
  );
}

type MerchantsProps = {
  /**
   * Whole records and not just ids, because each row shows the name.
   */
  merchants: TenantRecordOption[];
  disabled: boolean;
  onChange: (merchants: TenantRecordOption[]) => void;
};

/**
 * Each change hands the complete new list to the parent. The rows are keyed by merchant id, so an
 * id must not occur twice.
 */
function Merchants({ merchants, disabled, onChange }: MerchantsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = previewCopy[language];
  // Used for removing and also before adding. Choosing A again when the list is A, B gives B, A:
  // the store moves to the end instead of appearing twice.
  const without = (id: string) => merchants.filter((merchant) => merchant.id !== id);
  // The picker is disabled once the list has MOST_MERCHANTS entries, and a choice adds at most
  // one, so the list cannot grow past that limit from here.
  return (
    <>
      {merchants.map(({ id, name }) => (
        <View key={id} style={styles.merchant}>
          <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
          <Button
            kind="secondary"
            label={copy.removeMerchant}
            spokenLabel={`${copy.removeMerchant} ${name}`}
            disabled={disabled}
            onPress={() => onChange(without(id))}
          />
        </View>
      ))}
      <TenantRecordPicker
        kind="MERCHANT"
        label={copy.addMerchant}
        value=""
        disabled={disabled || merchants.length >= MOST_MERCHANTS}
        onChange={(merchant) => merchant && onChange([...without(merchant.id), merchant])}
      />
    </>
  );
}

/**
 * The name takes the free width of its row, and the remove button wraps below it when the two do
 * not fit side by side.
 */
const styles = StyleSheet.create({
  message: { ...font.medium, fontSize: 14, lineHeight: 23 },
  merchant: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  name: { ...font.semibold, flexGrow: 1, flexShrink: 1, flexBasis: 120, fontSize: 14, lineHeight: 23 },
});
