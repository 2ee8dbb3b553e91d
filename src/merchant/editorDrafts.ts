import { useEffect, useState } from 'react';
import { z } from 'zod';
import { mobileSessionOwner } from '@/core/session/revision';
import { storage } from '@/platform/storage';
import { useSession } from '@/ui/reads/useSession';

type Draft<Changes> = {
  owner: string;
  form: string;
  /** Undefined for a new record. */
  recordId?: string;
  /** Contents of the record when the editing began. Its version says less: a server may renew it with each sale. */
  before?: string;
  changes: Changes;
};

type DraftStorage<Changes> = ReturnType<typeof createDraftStorage<Changes>>;

/** Storage on the phone for one unfinished form. Android may close the app while the user picks a picture for it. */
export function createDraftStorage<Changes>(key: string, changes: z.ZodType<Changes>) {
  const schema: z.ZodType<Draft<Changes>> = z.object({
    owner: z.string(),
    form: z.string(),
    recordId: z.string().optional(),
    before: z.string().optional(),
    changes,
  });
  return {
    async keep(draft: Draft<Changes>): Promise<void> {
      await storage.write(key, JSON.stringify(draft)).catch(() => undefined);
    },

    async forget(): Promise<void> {
      await storage.remove(key).catch(() => undefined);
    },

    async find(owner: string): Promise<Draft<Changes> | undefined> {
      try {
        const draft = schema.parse(JSON.parse((await storage.read(key)) ?? 'null'));
        return draft.owner === owner ? draft : undefined;
      } catch {
        return undefined;
      }
    },
  };
}

/** What an editor works on: a record to change, or a new one. */
export type EditedRecord<Item, Changes> = {
  form: string;
  record?: Item;
  /** What the user had typed before the app was closed or another screen was opened. */
  changes?: Changes;
  /** Whether the record has changed on the server since the draft was written. */
  isOutdated?: boolean;
};

/**
 * Which record is being edited. An unfinished form is restored from its draft, unless `isSaved` finds it among the
 * records: it was then sent just before the app closed.
 */
export function useEditedRecord<Item extends { id: string }, Changes>(
  drafts: DraftStorage<Changes>,
  records: Item[] | undefined,
  isSaved: (changes: Changes, record: Item, isNew: boolean) => boolean,
  contentsOf: (record: Item | undefined) => string | undefined,
) {
  const owner = mobileSessionOwner(useSession('merchant'));
  const [edited, setEdited] = useState<EditedRecord<Item, Changes>>();
  const [draft, setDraft] = useState<Draft<Changes>>();

  useEffect(() => {
    if (owner) void drafts.find(owner).then(setDraft);
  }, [owner, drafts]);

  useEffect(() => {
    if (!draft || !records) return;
    setDraft(undefined);
    const { form, recordId, before, changes } = draft;
    const record = records.find(({ id }) => id === recordId);
    const isNew = recordId === undefined;
    if ((isNew ? records : [record]).some((one) => one && isSaved(changes, one, isNew))) return void drafts.forget();
    if (edited || (!isNew && !record)) return;
    setEdited({ form, record, changes, isOutdated: contentsOf(record) !== before });
  }, [draft, records, edited, drafts, isSaved, contentsOf]);

  return {
    edited,
    edit: setEdited,
    close() {
      void drafts.forget();
      setEdited(undefined);
    },
  };
}

/** Saves an editor's changes as a draft while it is open. The draft is deleted only when the user closes the editor. */
export function useSavedDraft<Changes extends object>(
  drafts: DraftStorage<Changes>,
  { form, recordId, before, changes }: Omit<Draft<Changes>, 'owner'>,
): void {
  const owner = mobileSessionOwner(useSession('merchant'));

  useEffect(() => {
    if (!owner || Object.keys(changes).length === 0) return;
    void drafts.keep({ owner, form, recordId, before, changes });
  }, [drafts, owner, form, recordId, before, changes]);
}
