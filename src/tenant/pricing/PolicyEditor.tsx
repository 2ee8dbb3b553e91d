import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { ActionButton, TextField } from '../kit/controls';
import { Fact } from '../kit/Fact';
import { SaveOutcome, type SaveOutcomeProps } from '../kit/SaveOutcome';
import { TenantCard } from '../kit/TenantCard';
import type { DeliveryFeePolicy, DeliveryPolicyGovernance, DeliveryPolicyRecord } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';
import type { useSaveDeliveryPolicy } from './deliveryPolicy.queries';
import { deliveryPolicyDiff } from './deliveryPolicyDraft';
import { Quiet } from './PolicyFieldCard';
import { PolicyParameters } from './PolicyParameters';
import { PolicyPreviews } from './PolicyPreviews';
import { PolicyReview } from './PolicyReview';
import { policyDraft, readEffectiveDate, savedPolicy } from './policyEdit';
import { editorCopy, errorCopy } from './policyEditor.copy';
import { usePolicyEdit } from './usePolicyEdit';
import { ZonePriceList } from './ZonePrices';

const DATE_EXAMPLE = inOwnDirection('2030-01-31T08:00:00+03:00');

type PolicyEditorProps = {
  place: PolicyPlace;
  record: DeliveryPolicyRecord;
  /** What the form begins with. */
  first: DeliveryFeePolicy;
  governance: DeliveryPolicyGovernance | undefined;
  saving: ReturnType<typeof useSaveDeliveryPolicy>;
  /** Resolves to whether the policies could be read again. */
  onReload: () => Promise<boolean>;
};

/** Changes a policy in three steps: edit, review, save. */
export function PolicyEditor({ place, record, first, governance, saving, onReload }: PolicyEditorProps) {
  const { language } = useI18n();
  const copy = editorCopy[language];
  const { mutateAsync, isPending: isSaving } = saving;
  const [isReviewing, setReviewing] = useState(false);
  const [outcome, setOutcome] = useState<SaveOutcomeProps>();
  const closeReview = () => setReviewing(false);
  const editing = { saved: first, record, governance, isSaving, onChange: closeReview };
  const { fields, isAllLocked, effectiveDate, setEffectiveDate, startFrom } = usePolicyEdit(editing);

  const { policy } = fields.form;
  const draft = policyDraft(fields.form, governance);
  const saved = savedPolicy(record);
  const changed = draft ? deliveryPolicyDiff(saved, draft) : [];
  const isUnchanged = draft !== undefined && changed.length === 0 && effectiveDate.trim() === '';
  const { authorizedDefaults } = record;
  const fail = (text: string, onRetry?: () => unknown) => setOutcome({ text, isSaved: false, onRetry });

  function review() {
    if (!draft) return fail(errorCopy(undefined, language));
    setOutcome(undefined);
    setReviewing(true);
  }

  function restart(start?: DeliveryFeePolicy) {
    startFrom(start);
    setOutcome(undefined);
  }

  async function reload() {
    if (await onReload()) setOutcome(undefined);
  }

  async function save() {
    const effectiveFrom = readEffectiveDate(effectiveDate);
    if (!draft || effectiveFrom === undefined) return fail(errorCopy(undefined, language));
    setOutcome(undefined);
    try {
      await mutateAsync({ ...place, expectedVersion: record.latestVersion ?? 0, policy: draft, effectiveFrom });
      startFrom();
      setOutcome({ text: copy.saved, isSaved: true });
    } catch (error) {
      fail(errorCopy(error, language), isConflict(error) ? reload : undefined);
    }
  }

  return (
    <>
      <Versions record={record} />
      {isAllLocked && <Quiet>{copy.locked}</Quiet>}
      <PolicyParameters fields={fields} />
      {(policy.mode === 'ZONE_BASED' || policy.roadRouteUnavailable === 'CONFIGURED_ZONE') && (
        <ZonePriceList fields={fields} />
      )}
      <TenantCard>
        <TextField
          label={copy.effectiveDate}
          value={effectiveDate}
          onChangeText={setEffectiveDate}
          autoCapitalize="characters"
          disabled={isSaving || isAllLocked}
          notes={[copy.effectiveDateNote]}
          fault={readEffectiveDate(effectiveDate) === undefined ? `${copy.unreadableDate} ${DATE_EXAMPLE}` : undefined}
        />
      </TenantCard>
      {isReviewing && draft && !isUnchanged ? (
        <PolicyReview {...{ saved, draft, changed, effectiveDate, isSaving }} onSave={save} onClose={closeReview} />
      ) : (
        <ActionButton
          kind="primary"
          label={copy.review}
          disabled={isSaving || isAllLocked || isUnchanged}
          onPress={review}
        />
      )}
      {outcome && <SaveOutcome {...outcome} />}
      <ActionButton label={copy.cancel} disabled={isSaving} onPress={() => restart()} />
      <ActionButton
        label={copy.reset}
        disabled={isSaving || isAllLocked || !authorizedDefaults}
        onPress={() => restart(authorizedDefaults ?? undefined)}
      />
      <PolicyPreviews place={place} draft={draft} />
    </>
  );
}

function Versions({ record }: { record: DeliveryPolicyRecord }) {
  const { language } = useI18n();
  const copy = editorCopy[language];
  const { effective, latest, latestVersion } = record;
  return (
    <>
      <View style={styles.versions}>
        <Fact label={copy.effectiveVersion} value={String(effective?.version ?? '—')} />
        <Fact label={copy.latestVersion} value={String(latestVersion ?? 0)} />
        <Fact label={copy.effectiveFrom} value={formatDate(effective?.effectiveFrom, 'dateAndTime', language) || '—'} />
      </View>
      {latest && latest.version !== effective?.version && <Quiet>{copy.scheduled}</Quiet>}
      {latest?.policyAdjustedForGovernance && <Quiet>{copy.adjusted}</Quiet>}
    </>
  );
}

const styles = StyleSheet.create({ versions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 } });
