/*
 * What people type into number fields. Arabic and Persian keyboards write digits of their own, and a number copied out
 * of an Arabic text brings invisible direction marks along. A reader gives nothing for a text that it cannot read
 * exactly, so that the form can say so at the field; it never guesses and never takes it as zero.
 */

const OTHER_DIGITS = /[\u0660-\u0669\u06F0-\u06F9]/g;
const DIRECTION_MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

/** Arabic-Indic and Persian digits as Latin ones. Everything else stays as it is. */
export function toLatinDigits(text: string): string {
  // Both rows of digits start at a multiple of sixteen.
  return text.replace(OTHER_DIGITS, (digit) => String(digit.charCodeAt(0) % 16));
}

/** A PIN or another code of digits, with its leading zeros. */
export function readDigitCode(text: string): string | undefined {
  const typed = normalizedNumericInput(text);
  return /^[0-9]+$/.test(typed) ? typed : undefined;
}

/** Without what people put between the groups of its digits. Whether anybody can be reached there is another question. */
export function readPhoneNumber(text: string): string | undefined {
  const typed = normalizedNumericInput(text).replace(/[\s().\-\u2010-\u2015]/g, '');
  return /^\+?[0-9]{1,15}$/.test(typed) ? typed : undefined;
}

/** A whole number from zero up. */
export function readCount(text: string): number | undefined {
  const digits = readDigitCode(text);
  const count = Number(digits);
  return Number.isSafeInteger(count) ? count : undefined;
}

/**
 * A decimal amount of any length, written with a point and without leading zeros. Since a comma counts as the point,
 * one that groups thousands is refused: with two decimals, "1,000" is neither one nor a thousand.
 */
export function readDecimal(text: string, mostDecimals: number): string | undefined {
  const match = /^([0-9]+)(?:[.,\u066B]([0-9]+))?$/.exec(normalizedNumericInput(text));
  if (!match) return undefined;
  const [, whole = '', decimals = ''] = match;
  if (decimals.length > mostDecimals) return undefined;
  return String(BigInt(whole)) + (decimals && `.${decimals}`);
}

/** The same amount in minor units, of which `digits` stand behind the point: with two, "12.5" is "1250". */
export function readMinorAmount(text: string, digits: number): string | undefined {
  const [whole, decimals = ''] = readDecimal(text, digits)?.split('.') ?? [];
  return whole === undefined ? undefined : String(BigInt(whole + decimals.padEnd(digits, '0')));
}

/** With Latin digits, and without what nobody sees. Signs, separators and spaces between the digits stay. */
export function normalizedNumericInput(text: string): string {
  return toLatinDigits(text).replace(DIRECTION_MARKS, '').trim();
}
