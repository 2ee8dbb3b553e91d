import type { Language } from '../../src/core/market.ts';

export type Words = Record<Language, string>;

export function words(ar: string, en: string): Words {
  return { ar, en };
}

/** What a person types counts for both languages, unless it is what already stood there. */
export function rewrite(current: Words | undefined, language: Language, typed: string): Words {
  return typed === current?.[language] ? current : words(typed, typed);
}
