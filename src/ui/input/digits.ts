import { isDay } from '@/core/marketDay';
import { withoutDirectionMarks } from '@/platform/directionMarks';

/*
 * Reads numbers that users type. Arabic and Persian keyboards have digits of their own, and a number copied from an
 * Arabic text may contain invisible direction marks. Each `read…` function returns undefined for a text that it cannot
 * read exactly, so that the form can show an error at the field. It never guesses, and never returns 0 instead.
 */

const OTHER_DIGITS = /[\u0660-\u0669\u06F0-\u06F9]/g;

/** Replaces Arabic-Indic and Persian digits by Latin ones, and leaves everything else as it is. */
export function toLatinDigits(text: string): string {
  // In Unicode, the zeros of both sets have codes that are multiples of 16.
  return text.replace(OTHER_DIGITS, (digit) => String(digit.charCodeAt(0) % 16));
}

/** Reads a PIN or another code of digits. Leading zeros stay. */
export function readDigitCode(text: string): string | undefined {
  const typed = normalizedNumericInput(text);
  return /^[0-9]+$/.test(typed) ? typed : undefined;
}

/** Reads a day such as "2026-05-31", if it exists. */
export function readDay(text: string): string | undefined {
  const day = normalizedNumericInput(text);
  return isDay(day) ? day : undefined;
}

/** Reads a phone number without spaces, dashes and brackets. Whether the number exists is not checked. */
export function readPhoneNumber(text: string): string | undefined {
  const typed = normalizedNumericInput(text).replace(/[\s().\-\u2010-\u2015]/g, '');
  return /^\+?[0-9]{1,15}$/.test(typed) ? typed : undefined;
}

/** Reads a whole number from 0 on. */
export function readCount(text: string): number | undefined {
  const digits = readDigitCode(text);
  const count = Number(digits);
  return Number.isSafeInteger(count) ? count : undefined;
}

/**
 * Reads an amount of any length, and returns it with a decimal point and without leading zeros. A comma counts as the
 * decimal point, so "1,000" is refused if two decimals are allowed: it could mean 1 or 1000.
 */
export function readDecimal(text: string, mostDecimals: number): string | undefined {
  const match = /^([0-9]+)(?:[.,\u066B]([0-9]+))?$/.exec(normalizedNumericInput(text));
  if (!match) return undefined;
  const [, whole = '', decimals = ''] = match;
  if (decimals.length > mostDecimals) return undefined;
  return String(BigInt(whole)) + (decimals && `.${decimals}`);
}

/**
 * Reads an amount into minor units, of which `digits` stand behind the decimal point: with 2, "12.5" becomes "1250".
 */
export function readMinorAmount(text: string, digits: number): string | undefined {
  const [whole, decimals = ''] = readDecimal(text, digits)?.split('.') ?? [];
  return whole === undefined ? undefined : String(BigInt(whole + decimals.padEnd(digits, '0')));
}

/** The text with Latin digits, without invisible direction marks and spaces around it. Signs and separators stay. */
export function normalizedNumericInput(text: string): string {
  return withoutDirectionMarks(toLatinDigits(text)).trim();
}
