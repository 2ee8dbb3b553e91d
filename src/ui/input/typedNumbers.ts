import type { KeyboardTypeOptions } from 'react-native';
import { copyByLanguage } from '../language/copyTable';
import { inOwnDirection } from '../locale/locale';
import { readCount, readDecimal, readDigitCode, readPhoneNumber } from './digits';

/** Kinds of numbers that a text field can ask for. */
export type TypedNumber =
  | 'amount'
  /** An amount without decimals. */
  | 'wholeAmount'
  | 'count'
  /** Digits that are not a quantity, such as a PIN. */
  | 'code'
  | 'phone';

/** Android has no keyboard `numbers-and-punctuation`. `numeric` has digits, "-" and ".", for dates and coordinates. */
export type KeyboardKeys = Exclude<KeyboardTypeOptions, 'numbers-and-punctuation'>;

type Reader = { keyboardType: KeyboardKeys; reads: (text: string) => unknown };

export const typedNumbers: Record<TypedNumber, Reader> = {
  amount: { keyboardType: 'decimal-pad', reads: (text) => readDecimal(text, 2) },
  wholeAmount: { keyboardType: 'number-pad', reads: (text) => readDecimal(text, 0) },
  count: { keyboardType: 'number-pad', reads: readCount },
  code: { keyboardType: 'number-pad', reads: readDigitCode },
  phone: { keyboardType: 'phone-pad', reads: readPhoneNumber },
};

/**
 * Whether the field shows an error. While the user types, an unfinished number is no error: "12." may become "12.5".
 */
export function isUnreadable(text: string, type: TypedNumber, isTyping: boolean): boolean {
  const { reads } = typedNumbers[type];
  if (text.trim() === '' || reads(text) !== undefined) return false;
  return !isTyping || reads(`${text}0`) === undefined;
}

export const typedNumberFaults = copyByLanguage<TypedNumber>({
  amount: { ar: 'أرقام فقط، مثل 12500 أو 12.5', en: 'Digits only, such as 12500 or 12.5' },
  wholeAmount: { ar: 'أرقام فقط دون كسور، مثل 12500', en: 'Digits without a fraction, such as 12500' },
  count: { ar: 'عدد صحيح، مثل 12', en: 'A whole number, such as 12' },
  code: { ar: 'أرقام فقط', en: 'Digits only' },
  phone: { ar: `أرقام فقط، مثل ${inOwnDirection('0933 123 456')}`, en: 'Digits only, such as 0933 123 456' },
});
