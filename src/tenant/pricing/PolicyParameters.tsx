/*
 * Draws the form for a policy from one shared fields object, which holds the policy, the typed
 * texts of its numbers, the governance and the lock checks. Nothing here keeps state of its own:
 * chips and switches report through setFields, typed numbers through setInput, and the next render
 * shows what came back. The pricing mode decides whether the road rule appears, and the road rule
 * decides whether the fallback areas do. Being locked adds a note, while being blocked disables
 * the control, so the two are asked separately.
 */
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { SwitchRow } from '@/ui/controls/Switch';
import { TextField } from '@/ui/controls/TextField';
import { knownText } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import {
  isAmountField,
  isDistanceMode,
  type PolicyNumberField,
  policyFieldVisible,
  policyNumberFields,
  roadRules,
  roundingMethods,
} from './deliveryPolicy';
import { modeLabels, policyFieldLabel, policyValueText, roadRuleChoices, roundingLabels } from './deliveryPolicy.copy';
import { policyInputValues, policyNumberFault } from './deliveryPolicyDraft';
import { LockNote, PolicyFieldCard } from './PolicyFieldCard';
import { offeredModes, type PolicyFields } from './policyEdit';
import { editorCopy, faultLabels } from './policyEditor.copy';

/** All fields of a policy except the zone prices. */
export function PolicyParameters({ fields }: { fields: PolicyFields }) {
  const { language } = useI18n();
  const copy = editorCopy[language];
  const { form, governance, isBlocked, isLocked, setFields } = fields;
  const { policy } = form;
  // What keeps the policy from being saved has to be in view, even if the pricing mode does not use it: a saved number
  // that is not valid, or one that was changed before the mode. A valid one stays, too: more digits may follow.
  const saved = policyInputValues(policy);
  // A locked field is not forced into view, because the user could not correct it there. The fault
  // check runs only when the typed and the saved text are equal, so it judges what stands in the
  // box as well. For example, a field that the mode hides stays on screen while its text is "7"
  // and the saved one is "5".
  const hasToBeSeen = (field: PolicyNumberField) =>
    !isLocked(field) &&
    (form.inputs[field] !== saved[field] ||
      policyNumberFault(field, saved[field], governance?.parameterRanges?.[field]) !== undefined);
  // The type parameter ties the two arguments together: a key without a label does not compile.
  // The chips keep the order of the keys.
  const optionsOf = <Key extends string>(keys: readonly Key[], labels: Record<Key, string>) =>
    keys.map((key) => ({ key, label: labels[key] }));

  // A status other than INACTIVE, even a missing one, shows as switched on, but the two
  // permissions at the end show as on only if they are exactly true. A null rounding method or
  // road rule becomes undefined, so that no chip is marked. When the mode hides the road rule or
  // the fallback areas, nothing here clears their values; they stay in the policy.
  return (
    <>
      <PolicyFieldCard label={copy.mode} isLocked={isLocked('mode')}>
        <ChoiceChips
          label={copy.mode}
          choices={optionsOf(offeredModes(policy, governance), modeLabels[language])}
          chosen={policy.mode}
          disabled={isBlocked('mode')}
          onChoose={(mode) => setFields({ mode })}
        />
      </PolicyFieldCard>
      <PolicyFieldCard isLocked={isLocked('status')}>
        <SwitchRow
          label={copy.active}
          value={policy.status !== 'INACTIVE'}
          disabled={isBlocked('status')}
          onChange={(isActive) => setFields({ status: isActive ? 'ACTIVE' : 'INACTIVE' })}
        />
      </PolicyFieldCard>
      <Card small>
        <View style={styles.numbers}>
          {policyNumberFields
            .filter((field) => policyFieldVisible(field, policy) || hasToBeSeen(field))
            .map((field) => (
              <View key={field} style={styles.number}>
                <NumberField field={field} fields={fields} />
              </View>
            ))}
        </View>
      </Card>
      <PolicyFieldCard label={copy.rounding} isLocked={isLocked('roundingMethod')}>
        <ChoiceChips
          label={copy.rounding}
          choices={optionsOf(roundingMethods, roundingLabels[language])}
          chosen={policy.roundingMethod ?? undefined}
          disabled={isBlocked('roundingMethod')}
          onChoose={(roundingMethod) => setFields({ roundingMethod })}
        />
      </PolicyFieldCard>
      {isDistanceMode(policy.mode) && (
        <PolicyFieldCard label={copy.roadRule} isLocked={isLocked('roadRouteUnavailable')}>
          <ChoiceChips
            label={copy.roadRule}
            choices={optionsOf(roadRules, roadRuleChoices[language])}
            chosen={policy.roadRouteUnavailable ?? undefined}
            disabled={isBlocked('roadRouteUnavailable')}
            onChoose={(roadRouteUnavailable) => setFields({ roadRouteUnavailable })}
          />
        </PolicyFieldCard>
      )}
      {isDistanceMode(policy.mode) && policy.roadRouteUnavailable === 'CONFIGURED_FIXED' && (
        <FallbackAreas fields={fields} />
      )}
      <Card small>
        {(['merchantOwnedDriverAllowed', 'freeDeliveryPromotionsAllowed'] as const).map((field) => (
          <View key={field}>
            <SwitchRow
              label={field === 'merchantOwnedDriverAllowed' ? copy.merchantDrivers : copy.freeDelivery}
              value={policy[field] === true}
              disabled={isBlocked(field)}
              onChange={(isAllowed) => setFields({ [field]: isAllowed })}
            />
            {isLocked(field) && <LockNote />}
          </View>
        ))}
      </Card>
    </>
  );
}

/**
 * The box shows the raw text from the form and not a number, so half-typed or faulty input stays
 * as the user left it. The fault is worked out again from that text on each render.
 */
function NumberField({ field, fields }: { field: PolicyNumberField; fields: PolicyFields }) {
  const { language } = useI18n();
  const { form, governance, isBlocked, isLocked, setInput } = fields;
  const typed = form.inputs[field];
  // Without governance, or without a range for this field, this is undefined: no range hint is
  // shown, and the fault check gets no limits.
  const range = governance?.parameterRanges?.[field];
  const fault = policyNumberFault(field, typed, range);
  // Either entry can be undefined or false instead of a text. The string filter at the hint drops
  // those, so a field without range and lock has no notes.
  const notes = [range && rangeText(field, range, language), isLocked(field) && editorCopy[language].fieldLocked];
  return (
    <TextField
      label={policyFieldLabel(field, language)}
      value={typed}
      onChangeText={(text) => setInput(field, text)}
      // The number pad has no decimal point, and no minus sign, which the zone adjustment needs.
      keyboardType={isAmountField(field) ? 'numeric' : 'number-pad'}
      disabled={isBlocked(field)}
      hint={notes.filter((note) => typeof note === 'string')}
      error={knownText(faultLabels[language], fault ?? '')}
    />
  );
}

/**
 * A bound that is null and one that is missing mean the same here: no limit to show on that side.
 */
type Range = { min?: number | null; max?: number | null };

/**
 * Formats the bounds with policyValueText, as the review does with the values themselves, so a
 * limit reads like a value of the same field.
 */
function rangeText(field: PolicyNumberField, { min, max }: Range, language: Language): string {
  // Folds undefined into null before comparing, because zero is a real bound and a plain truth
  // test would lose it. With min 0 and max null, the left side is the formatted zero and the right
  // side is a dash.
  const bound = (value: number | null | undefined) =>
    (value ?? null) === null ? '—' : policyValueText(field, value, language);
  return `${editorCopy[language].range}${bound(min)} – ${bound(max)}`;
}

/** The zones in which the fallback fee applies. */
function FallbackAreas({ fields }: { fields: PolicyFields }) {
  const { language } = useI18n();
  const copy = editorCopy[language];
  const { form, isBlocked, isLocked, setFields } = fields;
  // One flag for the whole list: a blocked field allows neither removing an area nor adding one.
  const isFixed = isBlocked('fallbackAuthorizedZoneIds');
  // A policy without a list is treated as one with an empty list, so only the picker for adding is
  // shown.
  const zoneIds = form.policy.fallbackAuthorizedZoneIds ?? [];
  // The list is replaced as a whole, so callers have to pass all ids that should remain.
  const change = (ids: string[]) => setFields({ fallbackAuthorizedZoneIds: ids });
  // The pickers of the listed areas only display a zone, so they are disabled and ignore changes.
  // An id that is already in the list is not added again: ids serve as row keys, and removal
  // filters by id. The agreesTo text needs the index as well, because a row keeps its button when
  // it moves up. After the first of the areas a and b is removed, the button of b goes from "1 b"
  // to "0 b".
  return (
    <PolicyFieldCard label={copy.fallbackAreas} isLocked={isLocked('fallbackAuthorizedZoneIds')}>
      {zoneIds.map((id, index) => (
        <View key={id} style={styles.area}>
          <TenantRecordPicker kind="ZONE" label={copy.verifiedArea} value={id} onChange={() => undefined} disabled />
          <Button
            kind="secondary"
            label={copy.remove}
            spokenLabel={`${copy.remove} ${String(index + 1)}`}
            disabled={isFixed}
            // After a removal, the button of the next area takes this place, so it accepts no press for a moment.
            agreesTo={`${index} ${id}`}
            onPress={() => change(zoneIds.filter((other) => other !== id))}
          />
        </View>
      ))}
      <TenantRecordPicker
        kind="ZONE"
        label={copy.addArea}
        value=""
        disabled={isFixed}
        onChange={(zone) => zone && !zoneIds.includes(zone.id) && change([...zoneIds, zone.id])}
      />
    </PolicyFieldCard>
  );
}

/**
 * Two number fields stand side by side once the row is at least 454 wide: twice the basis of 220
 * plus the gap of 14. Below that they wrap, and each grows to fill its line.
 */
const styles = StyleSheet.create({
  numbers: { flexDirection: 'row', flexWrap: 'wrap', gap: 14 },
  number: { flexGrow: 1, flexShrink: 1, flexBasis: 220 },
  area: { gap: 8 },
});
