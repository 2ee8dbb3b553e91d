import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { TenantReadView } from '../kit/TenantReadView';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { MerchantCoverageCard } from './MerchantCoverageCard';
import {
  BrandingCard,
  ContactsCard,
  DeliveryCard,
  IdentityCard,
  PaymentCard,
  SettlementCard,
} from './MerchantFormCards';
import type { StoredMerchantForm } from './merchantDetail';
import { useUpdateTenantMerchant } from './merchantEditor.queries';
import { merchantBody, pruneCoverage, type TenantMerchantDraft, tenantMerchantDraftOf } from './merchantForm';
import { lostPlacesText, merchantFormCopy, type Place, termsTexts } from './merchantForm.copy';
import { useTenantMerchantDetails, useTenantMerchants } from './partners.queries';

/** The operator's terms for a store. The store's own fields are shown too, but cannot be changed. */
export function TenantMerchantEditScreen() {
  const { language, t } = useI18n();
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const merchant = useTenantMerchantDetails(id);
  const merchants = useTenantMerchants();
  const refresh = () => Promise.all([merchant.refetch(), merchants.refetch()]);
  return (
    <Page title={merchantFormCopy[language].title} home="/(tenant)/merchants" onRefresh={refresh}>
      <TenantReadView read={merchant} icon="create-outline" isEmpty={({ editor }) => editor === null}>
        {({ editor, assignment }) =>
          editor ? (
            <EditForm
              merchantId={id}
              stored={editor}
              assigned={assignment?.zones}
              merchants={merchants}
              onReload={refresh}
            />
          ) : (
            <FailureNotice
              title={tenantMobileCopy(language).common.error}
              retry={t('common.retry')}
              onRetry={merchant.refetch}
            />
          )
        }
      </TenantReadView>
    </Page>
  );
}

type EditFormProps = {
  merchantId: string;
  stored: StoredMerchantForm;
  /** The store's zones with their names, where the server gives them. */
  assigned: Place[] | undefined;
  merchants: ReturnType<typeof useTenantMerchants>;
  onReload: () => Promise<unknown>;
};

const NOTHING_CHANGED: Partial<TenantMerchantDraft> = {};

function EditForm({ merchantId, stored, assigned = [], merchants, onReload }: EditFormProps) {
  const { language } = useI18n();
  const copy = merchantFormCopy[language];
  const { mutateAsync: update, isPending } = useUpdateTenantMerchant();
  const { attempt, outcome, setOutcome } = useOutcome(copy.title);
  const [changes, setChanges] = useState(NOTHING_CHANGED);
  /** The stored terms when the user began to change them. Later differences are changes by a colleague. */
  const [before, setBefore] = useState(stored);

  const coverage = merchants.data?.coverage;
  /** As they were when the form opened, to name a zone that has left the operator's coverage since. */
  const [zones] = useState([...assigned, ...(coverage?.zones ?? [])]);
  const chosen = { ...tenantMerchantDraftOf(stored), ...changes };
  const form = pruneCoverage(chosen, coverage);
  const textsOf = (shown: TenantMerchantDraft) => termsTexts(pruneCoverage(shown, coverage), coverage, language);
  const change = (changed: Partial<TenantMerchantDraft>) => {
    if (changes === NOTHING_CHANGED) setBefore(stored);
    setChanges((now) => ({ ...now, ...changed }));
  };

  async function save() {
    const body = merchantBody(form);
    if (!body) return setOutcome({ text: copy.unreadable, isDone: false });
    const lost = lostPlacesText(chosen, form, zones, language);
    if (lost) {
      change({ zoneIds: form.zoneIds, coveredZipCodes: form.coveredZipCodes });
      return setOutcome({ text: lost, isDone: false });
    }
    const isSaved = await attempt(async () => {
      const now = await update({ id: merchantId, body: { ...body, expectedVersion: stored.version } });
      // The saved terms are the new base: later differences are changes by a colleague.
      setBefore(now?.editor ?? stored);
    }, copy.updateSuccess);
    // Changes that were made while the request was on its way are not saved yet.
    if (isSaved) setChanges((now) => (now === changes ? NOTHING_CHANGED : now));
  }

  async function reload() {
    await onReload();
    setOutcome(undefined);
  }

  const terms = { form, onChange: change };
  const replaced = stored.version === before.version ? '' : String(stored.version);
  const refusal = outcome && !outcome.isDone ? outcome.text : '';
  return (
    <>
      <BrandingCard form={form} />
      <IdentityCard {...terms} isExisting stores={[...(merchants.data?.merchants ?? []), stored]} />
      <MerchantCoverageCard {...terms} isExisting read={merchants} />
      <ContactsCard {...terms} isExisting />
      <PaymentCard {...terms} busy={isPending} />
      <SettlementCard {...terms} />
      <DeliveryCard {...terms} />
      <ReplacedValues
        before={textsOf(tenantMerchantDraftOf(before))}
        now={textsOf(tenantMerchantDraftOf(stored))}
        next={textsOf(form)}
      />
      <CommandOutcome outcome={outcome} isEdited={changes !== NOTHING_CHANGED} onRefresh={reload} />
      <Button
        label={copy.save}
        // What a colleague has saved meanwhile, and a zone that the store loses, must be read before the press counts.
        agreesTo={replaced + refusal || undefined}
        onPress={save}
      />
    </>
  );
}
