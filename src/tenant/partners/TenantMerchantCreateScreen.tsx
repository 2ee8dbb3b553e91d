/*
 * Collects the data of a new store in a kept draft and creates the store together with its owner's
 * invitation. What the user typed is cut to the current coverage on each render, and the cards
 * show and `save` sends the cut version. Saving stops first at unreadable input, then at places
 * that were lost, and only then sends the request. A store is finished either by the answer to the
 * request or by turning up in the refetched list, and both ways end in `finish`.
 */
import { router } from 'expo-router';
import { hasApiErrorCode, isConflict } from '@/core/apiError';
import { isEmail } from '@/core/email';
import { useFormDraft } from '@/core/formDraft';
import { MerchantMarkupChoice } from '@/network/markup/MerchantMarkupChoice';
import { type MarkupSelection, trimMarkupSelection, validMerchantMarkupSelection } from '@/network/markup/markup';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { reasonInWords } from '@/ui/commands/commandFailure';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { MerchantCoverageCard } from './MerchantCoverageCard';
import { ContactsCard, DeliveryCard, IdentityCard, PaymentCard } from './MerchantFormCards';
import { findNewStore, useCreateTenantMerchant } from './merchantEditor.queries';
import {
  merchantBody,
  NEW_CATEGORY,
  pruneCoverage,
  type TenantMerchantDraft,
  tenantMerchantDraftOf,
} from './merchantForm';
import { lostPlacesText, merchantFormCopy, type Place } from './merchantForm.copy';
import type { TenantMerchant } from './partners';
import { useTenantMerchants } from './partners.queries';

type NewStore = {
  /**
   * Stays the same across attempts until the draft is reset, so a retry is sent under the same id
   * as the first try.
   */
  formId: string;
  typed: TenantMerchantDraft;
  markup?: MarkupSelection;
  /** The zones from which the user chose. */
  zones?: Place[];
  /** The stores that existed before the first attempt to create one: a store that is not among them is the new one. */
  known?: TenantMerchant[];
};

const blank = (): NewStore => ({ formId: randomUuid(), typed: tenantMerchantDraftOf() });

/** The form for a new store, whose owner gets an invitation. */
export function TenantMerchantCreateScreen() {
  const { language } = useI18n();
  const copy = merchantFormCopy[language];
  const isStillHere = useIsStillHere();
  const merchants = useTenantMerchants();
  const { mutateAsync: create, isPending } = useCreateTenantMerchant();
  // Picks the text for a refusal. The callback reads `form`, which is declared further down, so it
  // must not run during this render before that line.
  const { attempt, outcome, setOutcome } = useOutcome(copy.newTitle, (refusal) => {
    const reason = reasonInWords(refusal, language);
    if (isConflict(refusal)) return reason ?? copy.refusedOwner;
    // For a new category the typed name is what must be filled in, since the id is then only a
    // marker.
    const category = form.storeCategoryId === NEW_CATEGORY ? form.newCategoryName : form.storeCategoryId;
    const isComplete = [form.name, category, form.ownerName].every((text) => text.trim()) && isEmail(form.ownerEmail);
    // The hint about the form is added only when the server reports a validation error and a
    // required entry is really empty or the email malformed.
    if (isComplete || !hasApiErrorCode(refusal, 'VALIDATION')) return reason;
    return reason ? `${reason}\n${copy.refusedForm}` : copy.refusedForm;
  });
  const [{ formId, typed, markup, zones, known }, setStore] = useFormDraft('new store', blank);

  // `typed` keeps the user's choice while `form` holds what the coverage still allows. The
  // difference between the two is what `save` reports as lost.
  const form = pruneCoverage(typed, merchants.data?.coverage);
  const change = (changed: Partial<TenantMerchantDraft>) => {
    setOutcome(undefined);
    // Remembers the zones on offer at the time of choosing, so that a zone can still be named
    // after it has left the coverage.
    const chosenFrom = changed.zoneIds ? merchants.data?.readableCoverage?.zones : zones;
    setStore((now) => ({ ...now, typed: { ...now.typed, ...changed }, zones: chosenFrom }));
  };

  async function save() {
    const body = merchantBody(form);
    if (!body || !validMerchantMarkupSelection(markup)) {
      return setOutcome({ text: copy.unreadable, isDone: false });
    }
    const lost = lostPlacesText(typed, form, zones, language);
    if (lost) {
      // Accepts the cut version as the new choice, so the next press finds nothing lost. It has to
      // come before `setOutcome`, because `change` clears the outcome.
      change(form);
      return setOutcome({ text: lost, isDone: false });
    }
    // The list from the first attempt is kept. Say it was [A] and the request failed although B
    // was created: a retry that took the newer list [A, B] would no longer recognise B as new.
    const before = known ?? merchants.data?.merchants;
    setStore((now) => ({ ...now, known: before }));
    const invitation = { preferredLanguage: language, markupSelection: trimMarkupSelection(markup) };
    await attempt(async () => finish(await create({ body: { ...body, ...invitation }, form: formId, known: before })));
  }

  function finish(id: string | undefined) {
    // Resets the draft even if the user has left, so the next form starts empty and with a new id.
    setStore(blank);
    // A user who has opened another screen meanwhile stays there.
    if (!isStillHere()) return;
    // Replaces the form in the history, so going back does not lead to it. Without an id the list
    // is opened instead.
    router.replace(id ? { pathname: '/(tenant)/merchants/[id]', params: { id } } : '/(tenant)/merchants');
  }

  // Looks only after an attempt, and not while one is running, when the answer to the request
  // decides.
  const arrived = known && !isPending ? findNewStore(merchants.data?.merchants, typed.name.trim(), known) : undefined;
  useLateArrival(arrived !== undefined, () => {
    setOutcome(undefined);
    finish(arrived?.id);
  });

  const card = { form, onChange: change };
  return (
    <Page title={copy.newTitle} home="/(tenant)/merchants" onRefresh={merchants.refetch}>
      <IdentityCard {...card} stores={merchants.data?.merchants ?? []} />
      <MerchantCoverageCard {...card} read={merchants} />
      <ContactsCard {...card} />
      <PaymentCard {...card} busy={isPending} />
      <MerchantMarkupChoice
        value={markup}
        onChange={(chosen) => setStore((now) => ({ ...now, markup: chosen }))}
        disabled={isPending}
      />
      <DeliveryCard {...card} />
      <CommandOutcome outcome={outcome} isEdited={false} />
      <Button
        label={copy.create}
        disabled={!validMerchantMarkupSelection(markup)}
        // A zone that the store loses must be read before the next press counts.
        agreesTo={outcome?.text}
        onPress={save}
      />
    </Page>
  );
}
