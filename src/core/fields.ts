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

// What records of several areas are made of.

/** A record that a function goes on to read. */
export const anyRecord = z.custom<JsonRecord>(isRecord);
/** Without an id nobody could open it, or tell it from the next one. */
export const recordWithId = z.custom<JsonRecord>((payload) => asString(asRecord(payload).id) !== '');

/** In the minor units of a currency, as digits: an amount of any length stays exact. */
export const minorAmount = z.string().regex(/^\d+$/);

export const currencyCode = z.string().regex(/^[A-Z]{3}$/);

/** Half a position is none, and one in text leads nowhere. */
export const placeOnEarth = z.object({
  latitude: z.number().min(-90).max(90),
  longitude: z.number().min(-180).max(180),
});

// A record is shown also when the server leaves out a detail of it.

export const optionalText = z.unknown().optional().transform(optionalString);
export const texts = z.unknown().optional().transform(asStrings);
export const flag = z.boolean().catch(false);
/** For what is neither true nor false when the server does not say it. */
export const optionalFlag = z.unknown().optional().transform(optionalBoolean);
/** A count or an amount, also as a text. What the server leaves out is none. */
export const figure = z
  .unknown()
  .optional()
  .transform((value) => asNumber(value));
