import type { TextStyle, ViewStyle } from 'react-native';
import { hasArabicLetters, type Language } from '@/core/market';

/*
 * DirectionRoot lays out the whole app in the direction of its language. Styles that use 'start' and 'end' are
 * therefore right in both languages. Avoid 'left' and 'right': in Arabic, Android swaps them and browsers do not.
 */

export function localeDirection(language: Language): 'rtl' | 'ltr' {
  return language === 'ar' ? 'rtl' : 'ltr';
}

/** Sets the direction of a view that may lie outside the app's own layout, such as the content of a modal. */
export function localeView(language: Language): ViewStyle {
  return { direction: localeDirection(language) };
}

/** For content in the same order in both languages, such as a calendar or the buttons "-" and "+". */
export const leftToRight: ViewStyle = { direction: 'ltr' };

/** For a text that is not in the app's language. All others get their direction from `Text`. */
export function localeText(language: Language): TextStyle {
  return { writingDirection: localeDirection(language), textAlign: 'start' };
}

/** Initials of a name. Arabic letters are separated by spaces, as they would join into a word otherwise. */
export function initialsText(letters: readonly (string | undefined)[]): string {
  const initials = letters.filter(Boolean).join(' ').toUpperCase();
  return hasArabicLetters(initials) ? initials : initials.replaceAll(' ', '');
}

/**
 * Whether a text is a single amount, reference, e-mail address or word. Such a text belongs on one line, with the
 * `fits` prop of `Text`, as it would otherwise break at a hyphen or a dot. A very long address has to break all the same:
 * on one line, nobody could read its letters.
 */
export const isOneWord = (text: string): boolean => !text.includes(' ') && text.length <= 40;

/** Texts in one line, separated by the comma of the language. Missing and empty ones are left out. */
export function localeList(texts: readonly (string | undefined)[], language: Language): string {
  return texts.filter(Boolean).join(language === 'ar' ? '، ' : ', ');
}

const OPENING_MARKS = { ltr: '\u2066', rtl: '\u2067', own: '\u2068' };

/**
 * Wraps a text in invisible marks, so that the text around it cannot change its order. 'own' takes the direction of its
 * first letter.
 */
export function isolated(text: string, direction: keyof typeof OPENING_MARKS): string {
  return `${OPENING_MARKS[direction]}${text}\u2069`;
}

/** For a phone number, a masked account or a user's own words inside a text of either language: keeps their order. */
export function inOwnDirection(value: string): string {
  return isolated(value, hasArabicLetters(value) ? 'own' : 'ltr');
}

/** A number with its sign, separators and percent sign: "+963 933 123 456", "-12.5%", "•••• 4821". */
const FIGURE = /[+\-\u2212]?[\p{Nd}•*]+(?:[ .,:/\-\u066B\u066C]?[\p{Nd}•*]+)*(?:\s?[%\u066A])?/u;
/** Latin words together with the numbers between and after them: "ORD-26010302", "iPhone 15". */
const LATIN = /\p{Script=Latin}[\p{Script=Latin}\p{Nd}]*(?:[ ._/-]+[\p{Script=Latin}\p{Nd}]+|[,:]\p{Nd}+)*%?/u;
/** A link or an e-mail address, without the punctuation of the sentence around it. */
const LINK = /(?:\w+:\/\/|(?:[\w-]+\.)+[a-z]+\/)[^\s،؛]*[^\s،؛؟.,:;!?)»]|[^\s@،؛,:;()<>]+@[^\s@،؛]*[\p{L}\p{Nd}]/u;
const OWN_ORDER = new RegExp(`${LINK.source}|${LATIN.source}|${FIGURE.source}`, 'gu');
const IS_ISOLATED = /[\u2066-\u2069]/;

/**
 * For a value beside a label. Without it, Arabic text would reorder signs, groups of digits and Latin words. Amounts of
 * money have direction marks already.
 */
export function localeValue(value: string, language: Language): string {
  if (language !== 'ar' || IS_ISOLATED.test(value) || /^\p{Nd}*$/u.test(value)) return value;
  return hasArabicLetters(value) ? value.replace(OWN_ORDER, inOwnDirection) : inOwnDirection(value);
}

/** Groups of digits, as in a phone number. Longer ones are numbers of their own. */
const GROUPS = /(?<!\p{Nd})\p{Nd}{1,7}(?: \p{Nd}{1,7}(?!\p{Nd}))+/gu;
/** "0933-100-201", and no date, period or reference. */
const HYPHENATED_PHONE = /(?<![\p{L}\p{Nd}-])[+0٠]\p{Nd}{2,6}(?:-\p{Nd}{2,7})+(?![\p{L}\p{Nd}-])/gu;

/**
 * For what people have written: Arabic would put the groups of "0933 100 201" in the reverse order. With blanks that do not
 * break they are one number, which can be copied without invisible marks. Hyphens in a phone number become such blanks.
 */
export const withWholeNumbers = (text: string): string =>
  text
    .replace(HYPHENATED_PHONE, (phone) => phone.replaceAll('-', ' '))
    .replace(GROUPS, (number) => number.replaceAll(' ', '\u00A0'));

/**
 * Direction of a text field. A typed text without Arabic letters runs from left to right, while the placeholder of an
 * empty field follows the language.
 */
export function localeFieldDirection(typed: string | undefined, language: Language): 'rtl' | 'ltr' {
  return typed && !hasArabicLetters(typed) ? 'ltr' : localeDirection(language);
}

/** Icon that points forward, for the end of a row that opens a screen. */
export function localeChevron(language: Language): 'chevron-back' | 'chevron-forward' {
  return language === 'ar' ? 'chevron-back' : 'chevron-forward';
}

/** Icon that points back. */
export function localeBackChevron(language: Language): 'chevron-back' | 'chevron-forward' {
  return language === 'ar' ? 'chevron-forward' : 'chevron-back';
}

/** Arrow that points forward, for a button that leads to another screen. */
export function localeArrow(language: Language): 'arrow-back' | 'arrow-forward' {
  return language === 'ar' ? 'arrow-back' : 'arrow-forward';
}

export function localeBackArrow(language: Language): 'arrow-back' | 'arrow-forward' {
  return language === 'ar' ? 'arrow-forward' : 'arrow-back';
}

/** Locale for dates: Arabic with the Syrian names of the months and with Latin digits. */
export function localeDateTag(language: Language): string {
  return language === 'ar' ? 'ar-SY-u-nu-latn' : 'en-GB';
}

/** Locale for numbers. Records of the server may also be in French. */
export function localeNumberTag(language: string): string {
  if (language === 'ar') return 'ar-u-nu-latn';
  return language === 'fr' ? 'fr-BE' : 'en-US';
}
