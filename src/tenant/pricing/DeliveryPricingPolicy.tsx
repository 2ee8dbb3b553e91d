/*
 * Lets an operator pick the place a delivery policy applies to, then shows the editor and the
 * history for that place. The chosen place and the unsaved edit are form drafts held here, above
 * the editor, so that a change of place can ask before it discards anything. Two policies are
 * read, that of the region and that of the place, and both go into the governance that decides
 * which scopes are offered and what may be edited. The editor gets the edit, the save and the
 * reload from here and sends its changes back through setEdit.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFormDraft } from '@/core/formDraft';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { tenantPresentation } from '../kit/tenantPresentation';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import { deliveryPolicyScopes, governanceOf } from './deliveryPolicy';
import { type PolicyPlace, WHOLE_REGION } from './deliveryPolicy.api';
import { scopeLabels } from './deliveryPolicy.copy';
import { useDeliveryPolicy, useSaveDeliveryPolicy } from './deliveryPolicy.queries';
import { FIRST_PREVIEW } from './deliveryPolicyPreview';
import { PolicyEditor } from './PolicyEditor';
import { PolicyHistory } from './PolicyHistory';
import { firstPolicy, isEdited, NOTHING_EDITED, type PolicyEdit, savedPolicy } from './policyEdit';
import { editorCopy } from './policyEditor.copy';

/**
 * Serves both as the first value of the draft and as an updater that ignores the present edit.
 */
const blank = (): PolicyEdit => NOTHING_EDITED;

/** The editor for delivery policies: that of the operator's whole region, or that of one place or store in it. */
export function DeliveryPricingPolicy() {
  const { language } = useI18n();
  const copy = editorCopy[language];
  const [place, setPlace] = useFormDraft('place of a delivery policy', () => WHOLE_REGION);
  const [edit, setEdit] = useFormDraft('delivery policy', blank);
  // The preview's inputs are kept here because the editor is mounted anew for each place and would
  // lose them.
  const [inputs, onInputs] = useState(FIRST_PREVIEW);
  const { scope, scopeId } = place;
  const region = useDeliveryPolicy(WHOLE_REGION);
  const policy = useDeliveryPolicy(place);
  const governance = governanceOf(policy.data, region.data);
  const saving = useSaveDeliveryPolicy();
  // The edit is compared with the saved policy, so a value typed back to what it was does not
  // count. Until the policy has been read, there is nothing to compare with.
  const isUnsaved = isEdited(edit, policy.data && savedPolicy(policy.data), governance);

  // A failed read shows in its result, so both results are checked. The editor clears its message
  // only if this resolves to true.
  async function reload() {
    const reads = await Promise.all([policy.refetch(), region.refetch()]);
    return reads.every(({ isError }) => !isError);
  }

  // Changes the place and drops the edit together, since an edit belongs to the policy it was made
  // on. With unsaved changes, nothing happens until the operator agrees in the dialog.
  function choose(next: PolicyPlace) {
    const open = () => {
      setPlace(() => next);
      setEdit(blank);
    };
    if (!isUnsaved) return open();
    premiumAlert(copy.unsaved, copy.unsavedBody, [
      { text: copy.goOn, style: 'cancel' },
      { text: copy.cancel, style: 'destructive', onPress: open },
    ]);
  }

  // The tenant scope is offered even without governance, the others only if they are allowed.
  // Choosing City gives a scope without an id, which hides editor and history until a record is
  // picked. While a save is running, the place cannot be changed.
  return (
    <>
      <Heading isUnsaved={isUnsaved} />
      <Card small>
        <ChoiceChips
          label={copy.title}
          choices={deliveryPolicyScopes
            .filter((key) => key === 'TENANT' || governance?.allowedScopeOverrides.includes(key))
            .map((key) => ({ key, label: scopeLabels[language][key] }))}
          chosen={scope}
          disabled={saving.isPending}
          onChoose={(key) => key !== scope && choose({ scope: key, scopeId: null })}
        />
        {scope !== 'TENANT' && (
          <TenantRecordPicker
            kind={scope}
            label={copy.scope}
            value={scopeId ?? ''}
            disabled={saving.isPending}
            onChange={(record) => record && choose({ scope, scopeId: record.id })}
          />
        )}
      </Card>
      {(scope === 'TENANT' || scopeId) && (
        <ReadView read={{ ...policy, refetch: reload }} failure={{ title: copy.unreadable, Notice: FailureNotice }}>
          {(record) => {
            // This may be empty. The editor is then left out, but the history still shows.
            const first = firstPolicy(record);
            // The key discards the state of editor and history when the place changes. Otherwise a
            // review of version 7 in one place could pass for a review of version 7 in another.
            return (
              <Fragment key={`${scope} ${scopeId}`}>
                {first && (
                  <PolicyEditor
                    place={place}
                    edit={edit}
                    record={record}
                    first={first}
                    governance={governance}
                    saving={saving}
                    previews={{ inputs, onInputs }}
                    onEdit={setEdit}
                    onReload={reload}
                  />
                )}
                <PolicyHistory place={place} record={record} />
              </Fragment>
            );
          }}
        </ReadView>
      )}
    </>
  );
}

/** The prices above have a button of their own, which does not save the policy. */
function Heading({ isUnsaved }: { isUnsaved: boolean }) {
  // The note on unsaved changes is a polite live region, so a screen reader announces it without
  // interrupting.
  const { language } = useI18n();
  const { theme } = useTheme();
  const { warning } = useStatusColors();
  const copy = editorCopy[language];
  return (
    <View style={styles.heading}>
      <Ionicons name="map-outline" size={26} color={theme.tint} />
      <View style={styles.texts}>
        <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
          {copy.title}
        </Text>
        <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{copy.subtitle}</Text>
        {isUnsaved && (
          <Text accessibilityLiveRegion="polite" style={[styles.unsaved, { color: warning }]}>
            {copy.unsaved}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: 14, marginTop: 12 },
  texts: { flex: 1 },
  unsaved: { ...font.semibold, fontSize: 13, lineHeight: 23 },
});
