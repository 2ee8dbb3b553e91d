import { DEFAULT_CURRENCY } from './market';

// Readers for server data without a schema: a missing or mistyped field gives the fallback instead of an error.

export type JsonRecord = Record<string, unknown>;

export function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function asRecord(value: unknown): JsonRecord {
  return isRecord(value) ? value : {};
}

/** Parses a value that was stored on the device. Undefined if it is damaged. */
export function parseStored(text: string | null): unknown {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return undefined;
  }
}

export function asArray(value: unknown): unknown[] {
  return Array.isArray(value) ? value : [];
}

/** The value of the first of these fields that the record has. Only undefined and null count as missing, 0 does not. */
export function firstPresent(record: JsonRecord, ...names: string[]): unknown {
  const name = names.find((candidate) => record[candidate] !== undefined && record[candidate] !== null);
  return name === undefined ? undefined : record[name];
}

export function asString(value: unknown, fallback = ''): string {
  if (typeof value === 'string') return value;
  return typeof value === 'number' && Number.isFinite(value) ? String(value) : fallback;
}

/** Undefined when the text is missing or empty. */
export function optionalString(value: unknown): string | undefined {
  return asString(value) || undefined;
}

export function stringOrNull(value: unknown): string | null {
  return asString(value) || null;
}

export function asStrings(value: unknown): string[] {
  return asArray(value).flatMap((element) => optionalString(element) ?? []);
}

export function asNumber(value: unknown, fallback = 0): number {
  if (typeof value === 'number') return Number.isFinite(value) ? value : fallback;
  if (typeof value !== 'string' || value.trim() === '') return fallback;
  const number = Number(value);
  return Number.isFinite(number) ? number : fallback;
}

/** How much of a product a line holds: a fraction of what is sold by weight, and one piece where nothing is said. */
export function asQuantity(value: unknown): number {
  const quantity = asNumber(value);
  return quantity > 0 ? quantity : 1;
}

/** Undefined when the number is missing, so that no rating is not shown as a rating of 0. */
export function optionalNumber(value: unknown): number | undefined {
  const number = asNumber(value, Number.NaN);
  return Number.isNaN(number) ? undefined : number;
}

export function numberOrNull(value: unknown): number | null {
  return optionalNumber(value) ?? null;
}

/** Some databases write 1 and 0 for true and false. */
export function optionalBoolean(value: unknown): boolean | undefined {
  if (value === 1 || value === 0) return value === 1;
  return typeof value === 'boolean' ? value : undefined;
}

/** Whether the value is an integer from 0 up, such as a count or an amount in minor units. */
export function isWholeNumber(value: unknown): value is number {
  return Number.isSafeInteger(value) && Number(value) >= 0;
}

export function financeCurrency(value: unknown): string | null {
  const code = typeof value === 'string' ? value.trim().toUpperCase() : '';
  return /^[A-Z]{3}$/.test(code) ? code : null;
}

export function normalizeCurrency(value: unknown): string {
  return financeCurrency(value) ?? DEFAULT_CURRENCY;
}

function bytesToBase64(bytes: Uint8Array): string {
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}

export function encodeBase64Utf8(text: string): string {
  return bytesToBase64(new TextEncoder().encode(text));
}
