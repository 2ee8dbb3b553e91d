import { z } from 'zod';
import {
  asNumber,
  asRecord,
  asString,
  asStrings,
  isRecord,
  type JsonRecord,
  optionalBoolean,
  optionalString,
} from './coercion';
import { majorUnits } from './money';

// Schemas of fields that records of several areas share.

/** Any object, for functions that read its fields themselves. */
export const anyRecord = z.custom<JsonRecord>(isRecord);
/** Any object with an id. Without one, an entry of a list could not be opened or told from the next. */
export const recordWithId = z.custom<JsonRecord>((payload) => asString(asRecord(payload).id) !== '', 'It has no id.');

/** An id as text, which the server may write as a number. */
export const textId = z.union([z.string(), z.number()]).transform(String);

/** For an answer that must be about the record that was asked for. Some servers number their records. */
export const sameId = (id: string) => textId.pipe(z.literal(id));

/** An amount in minor units as digits, so that large amounts stay exact. A number may have lost some, and is refused. */
export const minorAmount = z.custom<string>((amount) => typeof amount === 'string' && /^\d+$/.test(amount));

export const currencyCode = z.string().regex(/^[A-Z]{3}$/);

/** A coordinate from `-most` to `most`. Databases give decimals as text. */
export const degrees = (most: number) => majorUnits.pipe(z.number().min(-most).max(most));

/** A position that a map can show: both coordinates, within their range. */
export const placeOnEarth = z.object({ latitude: degrees(90), longitude: degrees(180) });

/** A value that may be missing, and has to be right if it is there. Many servers write null for a missing one. */
export function optional<Value extends z.ZodType>(value: Value) {
  return value.nullish().transform((found) => found ?? undefined);
}

/**
 * A list of texts on which a save depends. It fails for an entry that cannot be read, as the save would delete it. A
 * missing list or entry holds nothing that could be lost.
 */
export const everyText = z
  .array(z.union([z.string(), z.number(), z.null()]))
  .nullish()
  .transform(asStrings);

// The following never fail: a record is still shown when the server leaves one of these details out.

export const optionalText = z.unknown().optional().transform(optionalString);
export const textOrEmpty = optionalText.transform((text) => text ?? '');
export const texts = z.unknown().optional().transform(asStrings);
/** Undefined when the server does not say, as neither true nor false would be right. */
export const optionalFlag = z.unknown().optional().transform(optionalBoolean);
export const flag = z
  .unknown()
  .optional()
  .transform((value) => optionalBoolean(value) ?? false);
/** A count or an amount, as a number or text. 0 when it is missing. */
export const figure = z
  .unknown()
  .optional()
  .transform((value) => asNumber(value));
