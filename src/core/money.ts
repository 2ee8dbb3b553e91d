import { z } from 'zod';
import { firstPresent, type JsonRecord } from './coercion';
import { remembered } from './remembered';

/** An exact amount in minor units of its currency, of any size. */
export type Money = { readonly minor: bigint; readonly currency: string };

// The two ways in which the server writes amounts. The currency is a field of its own.

/** An amount in minor units, as a whole number or as digits. Databases may add decimals, which have to be zeros. */
export const minorUnits = z
  .union([z.int(), z.string().regex(/^\s*[+-]?\d+(\.0+)?\s*$/)])
  .transform((amount) => BigInt(String(amount).replace(/\.0+\s*$/, '')));

/** Undefined for an amount that is missing or cannot be read. Screens then show "-", not zero. */
export const optionalMinorUnits = minorUnits.optional().catch(undefined);

/** An amount in major units with decimals, as a number or as text. */
export const majorUnits = z
  .union([z.number(), z.string().regex(/^\s*[+-]?\d+(\.\d+)?\s*$/)])
  .transform(Number)
  .refine(Number.isFinite);

/** Makes an amount. A missing one stays undefined, so that it is not shown as 0. */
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

/** Turns the fields `…Minor` of a record with one currency into amounts: `pendingMinor` becomes `pending`. */
export function withMoney<Fields extends { currencyCode: string }>(record: Fields): AmountsOf<Fields> {
  const fields = Object.entries(record).map(([field, value]) =>
    typeof value === 'bigint' ? [field.replace(/Minor$/, ''), money(value, record.currencyCode)] : [field, value],
  );
  return Object.fromEntries(fields);
}

/** Undefined for an amount that is too large to be exact as a number. */
export function moneyOfMajor(amount: number | null | undefined, currency: string): Money | undefined {
  const minor = Math.round((amount ?? Number.NaN) * 10 ** currencyFractionDigits(currency));
  return Number.isSafeInteger(minor) ? { minor: BigInt(minor), currency } : undefined;
}

/**
 * Reads an amount in minor units from a record without a schema. Most fields that are tried do not exist, and asking
 * the schema about each would be slow.
 */
export function readMinor(value: unknown, currency: string): Money | undefined {
  return value === undefined ? undefined : money(minorUnits.safeParse(value).data, currency);
}

/** The same for an amount from 0 up, such as a price. */
export function readPriceMinor(value: unknown, currency: string): Money | undefined {
  const amount = readMinor(value, currency);
  return amount && amount.minor >= 0n ? amount : undefined;
}

const roundedMinorUnits = minorUnits.or(majorUnits.transform(Math.round).pipe(z.int().transform(BigInt)));

/**
 * Reads an amount of an order in minor units. A fraction of a unit, as a share or a discount may leave it, is rounded.
 */
export function readRoundedMinor(value: unknown, currency: string): Money | undefined {
  return value === undefined ? undefined : money(roundedMinorUnits.safeParse(value).data, currency);
}

/** Reads an amount in major units from a record without a schema. */
export function readMajor(value: unknown, currency: string): Money | undefined {
  return value === undefined ? undefined : moneyOfMajor(majorUnits.safeParse(value).data, currency);
}

/** Reads an amount whose field has different names in different answers: major units first, then minor units. */
export function readAmount(
  record: JsonRecord,
  majorNames: string[],
  minorNames: string[],
  currency: string,
): Money | undefined {
  return (
    readMajor(firstPresent(record, ...majorNames), currency) ??
    readRoundedMinor(firstPresent(record, ...minorNames), currency)
  );
}

/** The sum, or undefined when an amount is missing or in another currency, as a partial sum would be wrong. */
export function sumOf(amounts: readonly (Money | undefined)[]): Money | undefined {
  const known = amounts.filter((amount) => amount !== undefined);
  const [sum, ...others] = sumsByCurrency(known);
  return known.length === amounts.length && others.length === 0 ? sum : undefined;
}

/** What the total has beyond its parts. Undefined if that is nothing, or cannot be told. */
export function beyondParts(total: Money | undefined, parts: readonly (Money | undefined)[]): Money | undefined {
  const sum = sumOf(parts);
  if (!total || total.currency !== sum?.currency || total.minor === sum.minor) return undefined;
  return { ...total, minor: total.minor - sum.minor };
}

/** One sum per currency, in the order in which the currencies first appear. */
export function sumsByCurrency(amounts: readonly Money[]): Money[] {
  const sums = new Map<string, bigint>();
  for (const { minor, currency } of amounts) sums.set(currency, (sums.get(currency) ?? 0n) + minor);
  return [...sums].map(([currency, minor]) => ({ minor, currency }));
}

/** An amount from 0 up in major units with all its decimals, such as "12.50", as requests write it. */
export function majorText({ minor, currency }: Money): string {
  const digits = currencyFractionDigits(currency);
  const text = String(minor).padStart(digits + 1, '0');
  return digits === 0 ? text : `${text.slice(0, -digits)}.${text.slice(-digits)}`;
}

/** The price of a quantity, which may have up to three decimals, such as 1.25 kilos. */
export function times(amount: Money | undefined, quantity: number): Money | undefined {
  if (!amount) return undefined;
  const thousandths = amount.minor * BigInt(Math.round(quantity * 1000));
  return { ...amount, minor: thousandths / 1000n + BigInt(Math.round(Number(thousandths % 1000n) / 1000)) };
}

/** The amount as a deduction: below zero, whichever sign the record gives it. */
export function takenAway(amount: Money | undefined): Money | undefined {
  return amount && { ...amount, minor: amount.minor > 0n ? -amount.minor : amount.minor };
}

/** Syrian pounds have hundredths but are shown without them, unlike what the platform's currency data says. */
export function isPound(currency: string): boolean {
  return currency.toUpperCase() === 'SYP';
}

/** The number of decimals of a currency. 2 for codes that the platform does not know. */
export const currencyFractionDigits = remembered((currency: string): number => {
  if (isPound(currency)) return 2;
  try {
    return new Intl.NumberFormat('en', { style: 'currency', currency }).resolvedOptions().maximumFractionDigits ?? 2;
  } catch {
    return 2;
  }
});
