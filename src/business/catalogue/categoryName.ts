import { sameText } from '@/core/sameText';

/** The names of a category in both languages. Merchants write them in one text, with a slash between them. */
export function categoryNameParts(name: string): string[] {
  return name
    .split(/\s\/\s/)
    .map((part) => part.trim())
    .filter(Boolean);
}

/** Whether a category has the typed name, be it in one language or in both. */
export function isCategoryNamed(name: string, typed: string): boolean {
  const known = categoryNameParts(name.toLowerCase());
  return categoryNameParts(typed.toLowerCase()).every((part) => known.some((one) => sameText(one, part)));
}
