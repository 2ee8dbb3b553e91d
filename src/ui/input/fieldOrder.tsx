import { createContext, type ReactNode, use, useRef, useState } from 'react';
import type { TextInputInstance } from 'react-native';

type Fields = Set<TextInputInstance>;

const FormFields = createContext<Fields | undefined>(undefined);

/** Around a form: the return key of the keyboard moves on from each of its fields to the next. */
export function FieldOrder({ children }: { children: ReactNode }) {
  const [fields] = useState<Fields>(() => new Set());
  return <FormFields value={fields}>{children}</FormFields>;
}

/**
 * `join` is the field's `ref`, `movesOn` what a field of one line does with the return key. The last field of a form,
 * and one that stands alone, closes the keyboard. `focus` is for a press beside the text, within the field's box.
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

/** Fields come and go while a form is filled in, so their order is that on the screen, not that of mounting. */
function nextField(fields: Fields | undefined, from: TextInputInstance): TextInputInstance | undefined {
  const isAfter = (one: TextInputInstance, other: TextInputInstance) =>
    (one.compareDocumentPosition(other) & DOCUMENT_POSITION_FOLLOWING) !== 0;
  return [...(fields ?? [])].filter((field) => isAfter(from, field)).sort((a, b) => (isAfter(a, b) ? -1 : 1))[0];
}

const DOCUMENT_POSITION_FOLLOWING = 4;
