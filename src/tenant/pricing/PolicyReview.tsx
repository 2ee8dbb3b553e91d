/*
 * Shows what saving a draft would change, with the warnings that matter for the decision, and then
 * offers to save or to go on editing. The changed fields come from a comparison of the replaced
 * policy with the draft, and both sides are formatted in the same way. The component saves nothing
 * itself: the parent supplies the handlers, the saving flag and the outcome message.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeValue } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import type { DeliveryFeePolicy, DeliveryPolicyVersion } from './deliveryPolicy';
import { policyFieldLabel, policyValueText } from './deliveryPolicy.copy';
import { deliveryPolicyDiff } from './deliveryPolicyDraft';
import { Quiet } from './PolicyFieldCard';
import { readEffectiveDate } from './policyEdit';
import { earlierThanSaved, editorCopy } from './policyEditor.copy';
import { pricingCopy } from './pricingSettings.copy';
import { SavedZonePrices } from './ZonePrices';

type PolicyReviewProps = {
  /** The policy that the draft replaces. */
  replaced: DeliveryFeePolicy | undefined;
  draft: DeliveryFeePolicy;
  /** A saved version that would take effect after the draft. */
  scheduled: DeliveryPolicyVersion | undefined;
  /**
   * The text as typed, which may be empty or not readable as a date.
   */
  effectiveDate: string;
  isSaving: boolean;
  onSave: () => unknown;
  onClose: () => void;
  /** The outcome message of the save. */
  children: ReactNode;
};

/** The old and new values of all changed fields, to check before the draft is saved. */
export function PolicyReview({ replaced, draft, scheduled, effectiveDate, isSaving, ...props }: PolicyReviewProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const copy = editorCopy[language];
  // The field names come from the comparison as plain strings, so the value is looked up in a map
  // of the entries. If no policy is replaced, the map is empty and the old value is formatted from
  // undefined.
  const valueIn = (policy: DeliveryFeePolicy | undefined, field: string) =>
    localeValue(policyValueText(field, new Map(Object.entries(policy ?? {})).get(field), language), language);
  // In the user's own time zone, whichever one was typed.
  const begins = formatDate(readEffectiveDate(effectiveDate) ?? undefined, 'dateAndTime', language);
  const text = [styles.value, { color: theme.text }];

  // Zone prices get a table in addition to their line, with the rows of the draft only. A draft
  // priced by route with no rows gets an alert, otherwise a quiet note. The start falls back from
  // the formatted date to the typed text, and to the word for now if that is empty as well. The
  // agreesTo text covers the draft and the date, so that a press made just as either changes does
  // not confirm content the user has not seen.
  return (
    <Card small>
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {copy.reviewTitle}
      </Text>
      {deliveryPolicyDiff(replaced, draft).map((field) => (
        <View key={field} style={styles.change}>
          <Text style={[styles.field, { color: theme.textSecondary }]}>{policyFieldLabel(field, language)}</Text>
          <Text style={text}>{`${valueIn(replaced, field)} ${copy.becomes} ${valueIn(draft, field)}`}</Text>
          {field === 'zonePrices' && <SavedZonePrices rows={draft.zonePrices ?? []} from={copy.from} to={copy.to} />}
        </View>
      ))}
      {scheduled && (
        <Text role="alert" style={[styles.value, { color: colors.error }]}>
          {earlierThanSaved[language](scheduled.version, formatDate(scheduled.effectiveFrom, 'dateAndTime', language))}
        </Text>
      )}
      {isPricedByRoute(draft) &&
        (draft.zonePrices?.length ? (
          <Quiet>{copy.pricedRoutesOnly}</Quiet>
        ) : (
          <Text role="alert" style={[styles.value, { color: colors.error }]}>
            {copy.noRoutes}
          </Text>
        ))}
      <Text style={text}>{copy.takesEffect + (begins || localeValue(effectiveDate.trim(), language) || copy.now)}</Text>
      <Quiet>{pricingCopy[language].ownPriceOnly}</Quiet>
      {props.children}
      <Button
        label={isSaving ? pricingCopy[language].saving : copy.save}
        disabled={isSaving}
        agreesTo={JSON.stringify([draft, effectiveDate])}
        onPress={props.onSave}
      />
      <Button kind="secondary" label={copy.goOn} disabled={isSaving} onPress={props.onClose} />
    </Card>
  );
}

/** Whether only deliveries between areas with a price could be ordered. */
function isPricedByRoute({ mode, status }: DeliveryFeePolicy): boolean {
  // Any status except INACTIVE counts as active, even a missing one, just as the status switch in
  // the form shows it.
  return mode === 'ZONE_BASED' && status !== 'INACTIVE';
}

const styles = StyleSheet.create({
  title: { ...font.bold, fontSize: 16, lineHeight: 27 },
  change: { gap: 2 },
  field: { ...font.semibold, fontSize: 12, lineHeight: 20 },
  value: { ...font.medium, fontSize: 14, lineHeight: 23 },
});
