import type { Language } from '@/core/market';

/** Texts by key, each in both languages, so that a missing translation does not compile. */
export type CopyTable<Key extends string> = Record<Key, Record<Language, string>>;

/** Turns a table of texts by key into one record for each language: `copy[language].title`. */
export function copyByLanguage<Key extends string>(table: CopyTable<Key>): Record<Language, Record<Key, string>> {
  const keys = Object.keys(table) as Key[];
  const textsIn = (language: Language) =>
    Object.fromEntries(keys.map((key) => [key, table[key][language]])) as Record<Key, string>;
  return { ar: textsIn('ar'), en: textsIn('en') };
}

/** Text for a code of the server, or undefined for a code that the table lacks. The server may send newer codes. */
export function knownText(texts: Readonly<Record<string, string>>, code: string): string | undefined {
  return Object.hasOwn(texts, code) ? texts[code] : undefined;
}
