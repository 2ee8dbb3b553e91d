import type { TextStyle, ViewStyle } from 'react-native';
import type { Language } from '@/core/market';

/*
 * The app is laid out in the direction of its language as a whole (see DirectionRoot), so rows, margins and texts that
 * speak of start and end are right in both languages. 'left' and 'right' are not: Android swaps them, browsers do not.
 */

export function localeDirection(language: Language): 'rtl' | 'ltr' {
  return language === 'ar' ? 'rtl' : 'ltr';
}

/** For a part that may stand outside the app's own layout direction, such as the content of a modal. */
export function localeView(language: Language): ViewStyle {
  return { direction: localeDirection(language) };
}

/** For what reads the same way in both languages, such as the days of a calendar or a minus and a plus. */
export const leftToRight: ViewStyle = { direction: 'ltr' };

export function localeText(language: Language, extra?: TextStyle): TextStyle {
  return { writingDirection: localeDirection(language), textAlign: 'start', ...extra };
}

export const hasArabicLetters = (text: string) => /(?=\p{L})\p{Script=Arabic}/u.test(text);

/** The first letters of a name. Side by side, Arabic ones would join into a word. */
export function initialsText(letters: readonly (string | undefined)[]): string {
  const initials = letters.filter(Boolean).join(' ').toUpperCase();
  return hasArabicLetters(initials) ? initials : initials.replaceAll(' ', '');
}

const OPENING_MARKS = { ltr: '\u2066', rtl: '\u2067', own: '\u2068' };

/** Keeps a text in one piece inside another one. Its own direction is that of its first letter. */
export function isolated(text: string, direction: keyof typeof OPENING_MARKS): string {
  return `${OPENING_MARKS[direction]}${text}\u2069`;
}

/** A phone number, a masked account or what people have written keeps its order inside a text of either language. */
export function inOwnDirection(value: string): string {
  return isolated(value, hasArabicLetters(value) ? 'own' : 'ltr');
}

/** A number with all that belongs to it: "+963 933 123 456", "-12.5%", "•••• 4821". */
const FIGURE = /[+\-\u2212]?[\p{Nd}•*]+(?:[ .,:/\-\u066B\u066C]?[\p{Nd}•*]+)*(?:\s?[%\u066A])?/u;
/** Latin words with the numbers between and behind them: "ORD-26010302", "iPhone 15". */
const LATIN = /\p{Script=Latin}[\p{Script=Latin}\p{Nd}]*(?:[ ._/-]+[\p{Script=Latin}\p{Nd}]+|[,:]\p{Nd}+)*%?/u;
const OWN_ORDER = new RegExp(`${LATIN.source}|${FIGURE.source}`, 'gu');
const IS_ISOLATED = /[\u2066-\u2069]/;

/**
 * What stands beside a label. In Arabic, its signs, groups of digits and Latin words would change places; amounts of
 * money come with marks of their own.
 */
export function localeValue(value: string, language: Language): string {
  if (language !== 'ar' || IS_ISOLATED.test(value) || /^\p{Nd}*$/u.test(value)) return value;
  return hasArabicLetters(value) ? value.replace(OWN_ORDER, inOwnDirection) : inOwnDirection(value);
}

/** What is typed without Arabic letters runs from left to right; the placeholder of an empty field does not. */
export function localeFieldDirection(typed: string | undefined, language: Language): 'rtl' | 'ltr' {
  return typed && !hasArabicLetters(typed) ? 'ltr' : localeDirection(language);
}

/** The glyph that points on in reading direction: at the end of a row that opens something. */
export function localeChevron(language: Language): 'chevron-back' | 'chevron-forward' {
  return language === 'ar' ? 'chevron-back' : 'chevron-forward';
}

/** The glyph that points to where the person came from. */
export function localeBackChevron(language: Language): 'chevron-back' | 'chevron-forward' {
  return language === 'ar' ? 'chevron-forward' : 'chevron-back';
}

/** The arrow that points on, for buttons that name where they lead. */
export function localeArrow(language: Language): 'arrow-back' | 'arrow-forward' {
  return language === 'ar' ? 'arrow-back' : 'arrow-forward';
}

export function localeBackArrow(language: Language): 'arrow-back' | 'arrow-forward' {
  return language === 'ar' ? 'arrow-forward' : 'arrow-back';
}

/** Arabic months have their Syrian names; digits are Latin in both languages. */
export function localeDateTag(language: Language): string {
  return language === 'ar' ? 'ar-SY-u-nu-latn' : 'en-GB';
}

/** Also takes the languages of server records, which know more than the app's two. */
export function localeNumberTag(language: string): string {
  if (language === 'ar') return 'ar-u-nu-latn';
  return language === 'fr' ? 'fr-BE' : 'en-US';
}
