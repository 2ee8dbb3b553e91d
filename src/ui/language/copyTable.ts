import type { Language } from '@/core/market';

/** Both languages side by side under each key, so that a missing translation does not compile. */
export type CopyTable<Key extends string> = Record<Key, Record<Language, string>>;

/** The same texts as one record for each language, which is how screens read them. */
export function copyByLanguage<Key extends string>(table: CopyTable<Key>): Record<Language, Record<Key, string>> {
  const keys = Object.keys(table) as Key[];
  const textsIn = (language: Language) =>
    Object.fromEntries(keys.map((key) => [key, table[key][language]])) as Record<Key, string>;
  return { ar: textsIn('ar'), en: textsIn('en') };
}

/** Nothing for a code that the table lacks: they come from the server, which may know more of them than the app. */
export function knownText(texts: Readonly<Record<string, string>>, code: string): string | undefined {
  return Object.hasOwn(texts, code) ? texts[code] : undefined;
}
