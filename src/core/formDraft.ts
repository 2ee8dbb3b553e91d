import { useSyncExternalStore } from 'react';
import type { z } from 'zod';
import { storage } from '@/platform/storage';
import { asRecord, type JsonRecord, parseStored } from './coercion';

/** Unsent input by the name of its form. */
const texts = new Map<string, unknown>();
const listeners = new Set<() => void>();

function changed() {
  for (const listener of [...listeners]) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

const PLACE = '@nolto_sy_unsent_forms';

/** The signed-in user. */
let owner: string | null = null;
/** The part of the input that is stored on the phone, with its user. */
let stored: { owner?: unknown; texts: JsonRecord } = { texts: {} };

/** Reads what was being written when Android ended the app. */
export async function findFormDrafts(): Promise<void> {
  const found = asRecord(parseStored(await storage.read(PLACE).catch(() => null)));
  stored = { owner: found.owner, texts: asRecord(found.texts) };
}

const ownTexts = () => (stored.owner === owner ? stored.texts : {});

function store(form: string, text: unknown): void {
  stored = { owner, texts: { ...ownTexts(), [form]: text } };
  storage.write(PLACE, JSON.stringify(stored)).catch(() => undefined);
}

type Change<Text> = (next: (last: Text) => Text) => void;

/**
 * Like `useState`, for what a user types into a form. It survives a visit to another screen, and is deleted at sign-
 * out. Input that fits `kept` is also there again after Android has ended the app, such as during a call.
 */
export function useFormDraft<Text>(form: string, blank: () => Text, kept?: z.ZodType<Text>): [Text, Change<Text>] {
  const read = (): Text => {
    if (!texts.has(form)) texts.set(form, kept?.safeParse(ownTexts()[form]).data ?? blank());
    return texts.get(form) as Text;
  };
  const change: Change<Text> = (next) => {
    const text = next(read());
    texts.set(form, text);
    if (kept) store(form, kept.safeParse(text).data);
    changed();
  };
  return [useSyncExternalStore(subscribe, read), change];
}

/** Called when another user signs in, or nobody is signed in any more. What `next` has stored on the phone stays. */
export function forgetFormDrafts(next: string | null = null): void {
  owner = next;
  texts.clear();
  if (stored.owner && stored.owner !== owner) {
    stored = { texts: {} };
    storage.remove(PLACE).catch(() => undefined);
  }
  changed();
}
