import { useEffect, useState } from 'react';
import { z } from 'zod';
import { mobileSessionOwner } from '@/core/session/revision';
import { storage } from '@/platform/storage';
import { useSession } from '@/ui/reads/useSession';

type Draft<Changes> = {
  owner: string;
  form: string;
  /** Nothing for a new record. */
  recordId?: string;
  /** The version of the record that was on view. */
  updatedAt?: string;
  changes: Changes;
};

type Drafts<Changes> = ReturnType<typeof draftsOf<Changes>>;

/** Keeps one form as it is being filled in. Android may end the app while somebody looks for a picture. */
export function draftsOf<Changes>(key: string, changes: z.ZodType<Changes>) {
  const schema: z.ZodType<Draft<Changes>> = z.object({
    owner: z.string(),
    form: z.string(),
    recordId: z.string().optional(),
    updatedAt: z.string().optional(),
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

/** A record to change, or the form of a new one. */
export type Edited<Item, Changes> = {
  form: string;
  record?: Item;
  /** What was typed before the app ended, or before the person went elsewhere. */
  changes?: Changes;
  /** The record has changed since then. */
  isOutdated?: boolean;
};

/**
 * Which record is being edited: whoever comes back finds the form as it was. `isSaved` tells a draft that has reached the
 * server: its answer was still to come when the app ended.
 */
export function useEdited<Item extends { id: string; updatedAt: string }, Changes>(
  drafts: Drafts<Changes>,
  records: Item[] | undefined,
  isSaved: (changes: Changes, record: Item, isNew: boolean) => boolean,
) {
  const owner = mobileSessionOwner(useSession('merchant'));
  const [edited, setEdited] = useState<Edited<Item, Changes>>();
  const [draft, setDraft] = useState<Draft<Changes>>();

  useEffect(() => {
    if (owner) void drafts.find(owner).then(setDraft);
  }, [owner, drafts]);

  useEffect(() => {
    if (!draft || !records) return;
    setDraft(undefined);
    const { form, recordId, updatedAt, changes } = draft;
    const record = records.find(({ id }) => id === recordId);
    const isNew = recordId === undefined;
    if ((isNew ? records : [record]).some((one) => one && isSaved(changes, one, isNew))) return void drafts.forget();
    if (edited || (!isNew && !record)) return;
    setEdited({ form, record, changes, isOutdated: record?.updatedAt !== updatedAt });
  }, [draft, records, edited, drafts, isSaved]);

  return {
    edited,
    edit: setEdited,
    close() {
      void drafts.forget();
      setEdited(undefined);
    },
  };
}

/** Keeps what is being changed, also while the workspace is built anew. Whoever closes the editor forgets it. */
export function useKeptDraft<Changes extends object>(
  drafts: Drafts<Changes>,
  { form, recordId, updatedAt, changes }: Omit<Draft<Changes>, 'owner'>,
): void {
  const owner = mobileSessionOwner(useSession('merchant'));

  useEffect(() => {
    if (!owner || Object.keys(changes).length === 0) return;
    void drafts.keep({ owner, form, recordId, updatedAt, changes });
  }, [drafts, owner, form, recordId, updatedAt, changes]);
}
