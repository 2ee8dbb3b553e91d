import { withoutDirectionMarks } from '@/platform/directionMarks';
import { readPhoneNumber, toLatinDigits } from './digits';

/**
 * Whether a search finds a record by its texts. They count as one line, so that a search may go on from one text to the
 * next. Capitals, the script of digits, vowel marks, invisible marks and the "#" before a number make no difference;
 * letters have to be written as in the record. Three dots stand for what a page leaves out of a long number. A phone
 * number is also found as people write it: with or without country code, leading zero, blanks and dashes.
 */
export function finds(search: string, texts: readonly (string | null | undefined)[], phone?: string | null): boolean {
  // Mostly nothing is searched, and to compare the texts of a long list takes a cheap phone a while.
  if (search.trim() === '') return true;
  const line = comparable([...texts, phone].filter(Boolean).join(' '));
  const parts = comparable(search).split('...');
  return parts.every((part) => line.includes(part.trim())) || Boolean(phone && isPartOfPhone(search, phone));
}

/** Hardly anybody types these marks, but labels have them. */
const SELDOM_TYPED = /[#\u0640\u064B-\u065F\u0670]/g;

// Some keyboards send the hamza of a letter as a mark of its own, which would go with the vowels. And a date on view has
// blanks at which no line ends, which nobody can type.
const comparable = (text: string) =>
  withoutDirectionMarks(toLatinDigits(text)).normalize('NFKC').replace(SELDOM_TYPED, '').toLowerCase();

function isPartOfPhone(search: string, phone: string): boolean {
  const digitsOf = (text: string) => readPhoneNumber(text)?.replace('+', '') ?? '';
  const typed = digitsOf(search);
  const number = withinCountry(digitsOf(phone));
  // Fewer digits are in too many numbers. What was typed from the beginning has to stand at the beginning.
  return typed.length >= 6 && (number.includes(typed) || number.startsWith(withinCountry(typed)));
}

/** The digits of a phone number without what callers dial before it: "00963", "963" or "0". */
const withinCountry = (digits: string) => digits.replace(/^(?:(?:00)?963|0{1,2})/, '');
