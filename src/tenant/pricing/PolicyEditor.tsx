import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverClock';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { TextField } from '@/ui/controls/TextField';
import { knownText } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { Fact } from '../kit/Fact';
import type { DeliveryFeePolicy, DeliveryPolicyGovernance, DeliveryPolicyRecord } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';
import { policyFieldLabel } from './deliveryPolicy.copy';
import type { useSaveDeliveryPolicy } from './deliveryPolicy.queries';
import { deliveryPolicyDiff } from './deliveryPolicyDraft';
import { Quiet } from './PolicyFieldCard';
import { PolicyParameters } from './PolicyParameters';
import { PolicyPreviews, type PolicyPreviewsProps } from './PolicyPreviews';
import { PolicyReview } from './PolicyReview';
import {
  faultyNumber,
  NOTHING_EDITED,
  type PolicyEdit,
  policyDraft,
  policyEditorState,
  readEffectiveDate,
  savedPolicy,
  scheduledVersion,
} from './policyEdit';
import { editorCopy, errorCopy, faultLabels } from './policyEditor.copy';
import { ZonePriceList } from './ZonePrices';

const DATE_EXAMPLE = inOwnDirection('2030-01-31T08:00:00+03:00');

type PolicyEditorProps = {
  place: PolicyPlace;
  edit: PolicyEdit;
  onEdit: (next: (now: PolicyEdit) => PolicyEdit) => void;
  record: DeliveryPolicyRecord;
  /** The policy that the form starts with. */
  first: DeliveryFeePolicy;
  governance: DeliveryPolicyGovernance | undefined;
  saving: ReturnType<typeof useSaveDeliveryPolicy>;
  previews: Pick<PolicyPreviewsProps, 'inputs' | 'onInputs'>;
  /** Reads the policies again. Resolves to whether that has worked. */
  onReload: () => Promise<boolean>;
};

/** Changes a policy in three steps: edit, review, save. */
export function PolicyEditor({ place, record, first, governance, saving, previews, ...props }: PolicyEditorProps) {
  const { edit, onEdit, onReload } = props;
  const { language } = useI18n();
  const copy = editorCopy[language];
  const { mutateAsync, isPending: isSaving } = saving;
  // The version that the next one replaces. The server refuses another one.
  const latestVersion = record.latestVersion ?? record.latest?.version ?? 0;
  // The latest saved version at the time of the review. A newer version by a colleague ends the review.
  const [reviewedVersion, setReviewedVersion] = useState<number>();
  const isReviewing = reviewedVersion === latestVersion;
  const { outcome, setOutcome, attempt } = useOutcome(copy.save, (refusal) => errorCopy(refusal, language));
  const closeReview = () => setReviewedVersion(undefined);
  const editing = { edit, onEdit, saved: first, record, governance, isSaving, onChange: closeReview };
  const { fields, isAllLocked, effectiveDate, setEffectiveDate, startFrom } = policyEditorState(editing);

  const { policy } = fields.form;
  const { draft, fault } = policyDraft(fields.form, governance);
  const saved = savedPolicy(record);
  const changed = draft ? deliveryPolicyDiff(saved, draft) : [];
  const isUnchanged = draft !== undefined && changed.length === 0 && effectiveDate.trim() === '';
  const beginsAt = readEffectiveDate(effectiveDate);
  const scheduled = scheduledVersion(record, beginsAt ? Date.parse(beginsAt) : serverNow());
  // The draft also contains the values of a scheduled version. If it takes effect before that version, the review must
  // compare it with the policy in force.
  const replaced = scheduled ? record.effective?.policy : saved;
  const { authorizedDefaults } = record;
  const fail = (text: string) => setOutcome({ text, isDone: false });

  function review() {
    if (fault) return fail(`${errorCopy(undefined, language)}\n${faultText(fault)}`);
    setOutcome(undefined);
    setReviewedVersion(latestVersion);
  }

  function faultText(code: string): string {
    const place = faultyNumber(fields.form, governance);
    const text = knownText(faultLabels[language], code) ?? '';
    return place ? `${policyFieldLabel(place, language)}: ${text}` : text;
  }

  function restart(start?: DeliveryFeePolicy) {
    startFrom(start);
    setOutcome(undefined);
  }

  async function reload() {
    if (await onReload()) setOutcome(undefined);
  }

  async function save() {
    if (!draft || beginsAt === undefined) return fail(errorCopy(undefined, language));
    const version = { ...place, expectedVersion: latestVersion, policy: draft, effectiveFrom: beginsAt };
    if (!(await attempt(() => mutateAsync(version), copy.saved))) return;
    closeReview();
    // Changes that were made while the request was on its way are not saved yet.
    onEdit((now) => (now === edit ? NOTHING_EDITED : now));
  }

  // The buttons below the review discard all changes. When the review closes, they move to where its buttons were, so
  // they accept no press for a moment.
  const sectionAbove = isReviewing ? 'review' : 'form';
  // The message stands right above the pressed button, because the tab bar may cover what is below it.
  const message = <CommandOutcome outcome={outcome} isEdited={!isUnchanged} onRefresh={reload} />;

  return (
    <>
      <Versions record={record} latestVersion={latestVersion} />
      {isAllLocked && <Quiet>{copy.locked}</Quiet>}
      <PolicyParameters fields={fields} />
      {/* Changed routes stay on view in every mode: an unfinished one keeps the policy from being reviewed. */}
      {(edit.zones || policy.mode === 'ZONE_BASED' || policy.roadRouteUnavailable === 'CONFIGURED_ZONE') && (
        <ZonePriceList fields={fields} />
      )}
      <Card small>
        <TextField
          label={copy.effectiveDate}
          value={effectiveDate}
          onChangeText={setEffectiveDate}
          autoCapitalize="characters"
          disabled={isSaving || isAllLocked}
          hint={[copy.effectiveDateNote]}
          error={beginsAt === undefined ? `${copy.unreadableDate} ${DATE_EXAMPLE}` : undefined}
        />
      </Card>
      {isReviewing && draft && !isUnchanged ? (
        <PolicyReview
          replaced={replaced}
          draft={draft}
          scheduled={scheduled}
          effectiveDate={effectiveDate}
          isSaving={isSaving}
          onSave={save}
          onClose={closeReview}
        >
          {message}
        </PolicyReview>
      ) : (
        <>
          {message}
          <Button label={copy.review} disabled={isSaving || isAllLocked || isUnchanged} onPress={review} />
        </>
      )}
      <Button
        kind="secondary"
        label={copy.cancel}
        disabled={isSaving}
        agreesTo={sectionAbove}
        onPress={() => restart()}
      />
      <Button
        kind="secondary"
        label={copy.reset}
        disabled={isSaving || isAllLocked || !authorizedDefaults}
        agreesTo={sectionAbove}
        onPress={() => restart(authorizedDefaults ?? undefined)}
      />
      <PolicyPreviews {...previews} place={place} draft={draft} />
    </>
  );
}

function Versions({ record, latestVersion }: { record: DeliveryPolicyRecord; latestVersion: number }) {
  const { language } = useI18n();
  const copy = editorCopy[language];
  const { effective, latest } = record;
  return (
    <>
      <View style={styles.versions}>
        <Fact label={copy.effectiveVersion} value={String(effective?.version ?? '—')} />
        <Fact label={copy.latestVersion} value={String(latestVersion)} />
        <Fact label={copy.effectiveFrom} value={formatDate(effective?.effectiveFrom, 'dateAndTime', language) || '—'} />
      </View>
      {latest && latest.version !== effective?.version && <Quiet>{copy.scheduled}</Quiet>}
      {latest?.policyAdjustedForGovernance && <Quiet>{copy.adjusted}</Quiet>}
    </>
  );
}

const styles = StyleSheet.create({ versions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 } });
