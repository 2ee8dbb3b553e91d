import type { Language } from '../../src/core/market.ts';

export type Words = Record<Language, string>;

export function words(ar: string, en: string): Words {
  return { ar, en };
}

/**
 * Text after the user has edited it in one language. New text is used for both languages, because the app only edits
 * one.
 */
export function rewrite(current: Words | undefined, language: Language, typed: string): Words {
  return typed === current?.[language] ? current : words(typed, typed);
}
