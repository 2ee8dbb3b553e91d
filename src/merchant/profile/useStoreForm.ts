import { useState } from 'react';
import { ApiError } from '@/core/apiError';
import { haptics } from '@/platform/haptics';
import { type Outcome, useOutcome } from '@/ui/commands/useOutcome';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { useI18n } from '@/ui/language/I18nProvider';
import { storeCopy } from './profile.copy';
import { useSaveStore, useStoreProfile } from './profile.queries';
import type { StoreChanges, StoreProfile } from './storeProfile';
import { typedSince } from './typedSince';
import { useStorePictures } from './useStorePictures';

type Edit = {
  changes: StoreChanges;
  /** The store as it was when the user began to change it. */
  before?: StoreProfile;
};
const NOTHING_EDITED: Edit = { changes: {} };

export type StoreForm = ReturnType<typeof useStoreForm>;

/**
 * Form of the store's profile. Changes are sent with the save button, except opening and closing the store, which is
 * sent at once.
 */
export function useStoreForm() {
  const { language } = useI18n();
  const copy = storeCopy[language];
  const read = useStoreProfile();
  const stored = read.data;
  const [edit, setEdit] = useState(NOTHING_EDITED);

  const explain = (refusal: unknown) => (refusal instanceof ApiError ? undefined : copy.storeSaveError);
  const saving = useOutcome(copy.saveStore, explain);
  const opening = useOutcome(copy.availabilityTitle, explain);
  const { mutateAsync: saveStore, isPending: isSaving } = useSaveStore();
  const { mutateAsync: openStore, isPending: isOpening } = useSaveStore();
  const [wantsOpen, setWantsOpen] = useState<boolean>();

  const change = (changed: StoreChanges) =>
    setEdit(({ before = stored, changes }) => ({ before, changes: { ...changes, ...changed } }));
  const pictures = useStorePictures((place, url) => change(place === 'logo' ? { logoUrl: url } : { imageUrl: url }));

  async function save() {
    if (!stored) return;
    const { changes } = edit;
    await saving.attempt(async () => {
      const saved = await saveStore({ stored, changes: trimmed(changes) });
      setEdit((now) => {
        const left = typedSince(now.changes, changes);
        return Object.keys(left).length > 0 ? { before: saved, changes: left } : NOTHING_EDITED;
      });
    }, copy.storeSaved);
  }

  async function setOpen(isOpen: boolean) {
    if (!stored) return;
    setWantsOpen(isOpen);
    if (await opening.attempt(() => openStore({ stored, changes: { isOpen } }), copy[isOpen ? 'nowOpen' : 'nowClosed']))
      haptics.success();
  }

  /**
   * Message about the last opening or closing. If the answer was lost but a later read shows the wanted state, it
   * reports success: a retry would switch the store back.
   */
  function openingOutcome(): Outcome | undefined {
    const { outcome } = opening;
    if (outcome && stored?.isOpen === wantsOpen)
      return { text: copy[wantsOpen ? 'nowOpen' : 'nowClosed'], isDone: true };
    return outcome?.isDone ? undefined : outcome;
  }

  async function reload() {
    const { isSuccess } = await read.refetch();
    if (isSuccess) setEdit(NOTHING_EDITED);
  }

  /** Reads the store again and discards the user's changes, after a confirmation. */
  const discardChanges = () => (edit === NOTHING_EDITED ? reload() : confirmDiscard(language, reload));

  return {
    read,
    name: (edit.changes.name ?? stored?.name ?? '').trim(),
    changes: edit.changes,
    before: edit.before,
    isEdited: edit !== NOTHING_EDITED,
    isBusy: isSaving || isOpening,
    isOpening,
    saved: saving.outcome,
    opened: openingOutcome(),
    pictures,
    change,
    save,
    setOpen,
    discardChanges,
  };
}

function trimmed(changes: StoreChanges): StoreChanges {
  const values = Object.entries(changes).map(([key, value]) => [key, typeof value === 'string' ? value.trim() : value]);
  return Object.fromEntries(values);
}
