import { z } from 'zod';
import { firstPresent, type JsonRecord } from './coercion';
import { remembered } from './remembered';

/** An exact amount: whole minor units of its currency, however many. */
export type Money = { readonly minor: bigint; readonly currency: string };

// How the server writes amounts. Their currency stands beside each of them, or once for a whole record.

/** In minor units: a whole number, or its digits as text. */
export const minorUnits = z.union([z.int(), z.string().regex(/^\s*[+-]?\d+\s*$/)]).transform(BigInt);

/** In whole units with decimals: a number, or the same as text. */
export const majorUnits = z
  .union([z.number(), z.string().regex(/^\s*[+-]?\d+(\.\d+)?\s*$/)])
  .transform(Number)
  .refine(Number.isFinite);

/** An amount that is missing stays missing: nobody reads 0 where nothing is known. */
export function money(minor: bigint, currency: string): Money;
export function money(minor: bigint | null | undefined, currency: string): Money | undefined;
export function money(minor: bigint | null | undefined, currency: string): Money | undefined {
  return minor == null ? undefined : { minor, currency };
}

type AmountsOf<Fields> = {
  [Field in keyof Fields as Field extends `${infer Name}Minor` ? Name : Field]: Field extends `${string}Minor`
    ? Money | Extract<Fields[Field], undefined>
    : Fields[Field];
};

/** For a record with one currency: its `pendingMinor` becomes the amount `pending`, and so do all that are named so. */
export function withMoney<Fields extends { currencyCode: string }>(record: Fields): AmountsOf<Fields> {
  const fields = Object.entries(record).map(([field, value]) =>
    typeof value === 'bigint' ? [field.replace(/Minor$/, ''), money(value, record.currencyCode)] : [field, value],
  );
  return Object.fromEntries(fields);
}

/** Nothing for more than such a number holds exactly. */
export function moneyOfMajor(amount: number | null | undefined, currency: string): Money | undefined {
  const minor = Math.round((amount ?? Number.NaN) * 10 ** minorDigits(currency));
  return Number.isSafeInteger(minor) ? { minor: BigInt(minor), currency } : undefined;
}

/** For a record without a schema. Most of the fields that are tried are not there, and a schema is slow to say so. */
export function readMinor(value: unknown, currency: string): Money | undefined {
  return value === undefined ? undefined : money(minorUnits.safeParse(value).data, currency);
}

/** The same for an amount in whole units. */
export function readMajor(value: unknown, currency: string): Money | undefined {
  return value === undefined ? undefined : moneyOfMajor(majorUnits.safeParse(value).data, currency);
}

/** Requests name an amount differently: most send it in whole units, some in minor ones alone. */
export function readAmount(
  record: JsonRecord,
  majorNames: string[],
  minorNames: string[],
  currency: string,
): Money | undefined {
  return (
    readMajor(firstPresent(record, ...majorNames), currency) ?? readMinor(firstPresent(record, ...minorNames), currency)
  );
}

/** Nothing when one of the amounts is missing or in another currency: half a sum is a wrong one. */
export function sumOf(amounts: readonly (Money | undefined)[]): Money | undefined {
  const known = amounts.filter((amount) => amount !== undefined);
  const [sum, ...others] = sumsByCurrency(known);
  return known.length === amounts.length && others.length === 0 ? sum : undefined;
}

/** One sum for each currency, in the order in which they first appear. */
export function sumsByCurrency(amounts: readonly Money[]): Money[] {
  const sums = new Map<string, bigint>();
  for (const { minor, currency } of amounts) sums.set(currency, (sums.get(currency) ?? 0n) + minor);
  return [...sums].map(([currency, minor]) => ({ minor, currency }));
}

/** An amount from zero up in whole units with all its decimals, as requests and records write it: "12.50". */
export function majorText({ minor, currency }: Money): string {
  const digits = minorDigits(currency);
  const text = String(minor).padStart(digits + 1, '0');
  return digits === 0 ? text : `${text.slice(0, -digits)}.${text.slice(-digits)}`;
}

/** Of a whole number of pieces. */
export function times(amount: Money | undefined, quantity: number): Money | undefined {
  return amount && { ...amount, minor: amount.minor * BigInt(quantity) };
}

/** Below zero, whichever sign the record gives to what it takes away. */
export function takenAway(amount: Money | undefined): Money | undefined {
  return amount && { ...amount, minor: amount.minor > 0n ? -amount.minor : amount.minor };
}

/** The pound is counted in hundredths and shown in whole pounds; the platform's own currency data says otherwise. */
export function isPound(currency: string): boolean {
  return currency.toUpperCase() === 'SYP';
}

/** How many digits of the minor units stand behind the point. Two for a code that the platform does not take. */
export const minorDigits = remembered((currency: string): number => {
  if (isPound(currency)) return 2;
  try {
    return new Intl.NumberFormat('en', { style: 'currency', currency }).resolvedOptions().maximumFractionDigits ?? 2;
  } catch {
    return 2;
  }
});
