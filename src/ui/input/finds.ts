import { toLatinDigits } from './digits';

/**
 * Whether a search finds a record by its texts. They count as one line, so that a search may go on from one text to the
 * next. Capitals and the script of digits make no difference; letters have to be written as in the record.
 */
export function finds(search: string, texts: readonly (string | null | undefined)[]): boolean {
  return comparable(texts.filter(Boolean).join(' ')).includes(comparable(search.trim()));
}

const comparable = (text: string) => toLatinDigits(text).toLowerCase();
