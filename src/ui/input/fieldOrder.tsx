import { createContext, type ReactNode, use, useEffect, useRef, useState } from 'react';
import type { TextInputInstance } from 'react-native';

type Fields = Set<TextInputInstance>;
/** `noteTyping` tells the page around the form whether one of its fields has the focus. */
type Form = { fields: Fields; noteTyping: (isTyping: boolean) => void };

const FormFields = createContext<Form | undefined>(undefined);
/** Apart from `FormFields`, as the fields themselves need not be drawn again when one of them gets the focus. */
const Typing = createContext(false);

/** Wraps a form, so that the return key moves from each of its text fields to the next. */
export function FieldOrder({ children }: { children: ReactNode }) {
  const around = use(FormFields);
  const isTypingAround = use(Typing);
  const [isTyping, setTyping] = useState(false);
  const [form] = useState<Form>(() => ({ fields: new Set(), noteTyping: around?.noteTyping ?? setTyping }));
  return (
    <FormFields value={form}>
      <Typing value={isTyping || isTypingAround}>{children}</Typing>
    </FormFields>
  );
}

/** Whether the user is typing on this page. */
export const useIsTypingHere = () => use(Typing);

/** Tells the page whether a text field has the focus. */
export function useNoteTyping(isTyping: boolean): void {
  const noteTyping = use(FormFields)?.noteTyping;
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
  const fields = use(FormFields)?.fields;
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
