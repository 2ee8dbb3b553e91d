import { useSyncExternalStore } from 'react';

/** What people have begun to write and not sent yet, by the name of the form. */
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
 * Like `useState`, for what somebody writes. It is still there when they come back from another screen, where they have
 * looked something up, and gone once they have signed out.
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
