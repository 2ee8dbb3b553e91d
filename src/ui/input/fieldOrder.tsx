import { createContext, type ReactNode, use, useEffect, useRef, useState } from 'react';
import type { TextInputInstance } from 'react-native';

type Fields = Set<TextInputInstance>;

const FormFields = createContext<Fields | undefined>(undefined);
const Typing = createContext<{ isTyping: boolean; noteTyping?: (isTyping: boolean) => void }>({ isTyping: false });

/** Wraps a form, so that the return key moves from each of its text fields to the next. */
export function FieldOrder({ children }: { children: ReactNode }) {
  const page = use(Typing);
  const [isTyping, noteTyping] = useState(false);
  const [fields] = useState<Fields>(() => new Set());
  return (
    <Typing value={page.noteTyping ? page : { isTyping, noteTyping }}>
      <FormFields value={fields}>{children}</FormFields>
    </Typing>
  );
}

/** Whether the user is typing on this page. */
export const useIsTypingHere = () => use(Typing).isTyping;

/** Tells the page whether a text field has the focus. */
export function useNoteTyping(isTyping: boolean): void {
  const { noteTyping } = use(Typing);
  useEffect(() => {
    if (!isTyping) return;
    noteTyping?.(true);
    return () => noteTyping?.(false);
  }, [isTyping, noteTyping]);
}

/**
 * Adds a text field to the `FieldOrder` around it. `join` is its `ref`, and `movesOn` the props that make the return
 * key move on; after the last field the keyboard closes. `focus` is for a press on the box around the text.
 */
export function useFieldOrder() {
  const fields = use(FormFields);
  const field = useRef<TextInputInstance>(null);

  function join(mounted: TextInputInstance | null) {
    if (field.current) fields?.delete(field.current);
    if (mounted) fields?.add(mounted);
    field.current = mounted;
  }

  function moveOn() {
    if (!field.current) return;
    const next = nextField(fields, field.current);
    if (next) next.focus();
    else field.current.blur();
  }

  const movesOn = { returnKeyType: 'next', submitBehavior: 'submit', onSubmitEditing: moveOn } as const;
  return { join, movesOn, focus: () => field.current?.focus() };
}

/**
 * The next field by position on the screen. The order of mounting is no help, as fields come and go while a form is
 * filled in.
 */
function nextField(fields: Fields | undefined, from: TextInputInstance): TextInputInstance | undefined {
  const isAfter = (one: TextInputInstance, other: TextInputInstance) =>
    (one.compareDocumentPosition(other) & DOCUMENT_POSITION_FOLLOWING) !== 0;
  return [...(fields ?? [])].filter((field) => isAfter(from, field)).sort((a, b) => (isAfter(a, b) ? -1 : 1))[0];
}

const DOCUMENT_POSITION_FOLLOWING = 4;
