import { asArray, asRecord, parseStored } from '@/core/coercion';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { accountOf } from './binding';

/** A token that the server may hold for somebody. Early versions of the app kept the bare token, without its owner. */
type KeptToken = { token: string; owner: string | null };

/** What the phone remembers of its last registration, so that the server is asked only when something has changed. */
export type PushTokenReceipt = KeptToken & { registeredAt?: unknown; locale?: unknown; appVersion?: unknown };

type Receipt = { token: string; owner: string; registeredAt?: number; locale?: Language; appVersion?: string };

/** The registration that the server confirmed, and the one that is on its way. */
export const RECEIPT = '@nolto_sy_fcm_device_token';
export const PENDING = '@nolto_sy_fcm_device_token_pending';

export async function readKeptToken(key: string): Promise<PushTokenReceipt | null> {
  const text = await storage.read(key);
  if (!text) return null;
  const record = asRecord(parseStored(text));
  const { token, owner } = record;
  return typeof token === 'string' && typeof owner === 'string'
    ? { ...record, token, owner }
    : { token: text, owner: null };
}

export function keepToken(key: string, record: Receipt): Promise<void> {
  return storage.write(key, JSON.stringify(record));
}

/** Spares what was written meanwhile. */
export async function forgetToken(key: string, { token, owner }: KeptToken): Promise<void> {
  const stored = await readKeptToken(key);
  if (stored?.token === token && stored.owner === owner) await storage.remove(key);
}

/** Whatever the session: the same account may have signed in again since. */
export function isOfAccount({ owner }: KeptToken, session: MobileSession): boolean {
  return asArray(parseStored(owner))[0] === accountOf(session);
}
