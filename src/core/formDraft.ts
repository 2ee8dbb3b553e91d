import { useSyncExternalStore } from 'react';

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

type Change<Text> = (next: (last: Text) => Text) => void;

/**
 * Like `useState`, for what a user types into a form. It survives a visit to another screen, and is deleted at sign-
 * out.
 */
export function useFormDraft<Text>(form: string, blank: () => Text): [Text, Change<Text>] {
  const read = (): Text => {
    if (!texts.has(form)) texts.set(form, blank());
    return texts.get(form) as Text;
  };
  const change: Change<Text> = (next) => {
    texts.set(form, next(read()));
    changed();
  };
  return [useSyncExternalStore(subscribe, read), change];
}

export function forgetFormDrafts(): void {
  texts.clear();
  changed();
}
