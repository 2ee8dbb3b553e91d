import { asArray, asRecord, parseStored } from '@/core/coercion';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { accountOf } from './binding';

/**
 * A token that the server may have registered, with the session it was registered for. Early versions of the app stored
 * the token without an owner.
 */
type StoredToken = { token: string; owner: string | null };

/** The last successful registration. While nothing in it has changed, the phone does not register again. */
export type PushTokenReceipt = StoredToken & { registeredAt?: unknown; locale?: unknown; appVersion?: unknown };

type Receipt = { token: string; owner: string; registeredAt?: number; locale?: Language; appVersion?: string };

/** Storage keys of the confirmed registration, and of the one that is being sent. */
export const RECEIPT = '@nolto_sy_fcm_device_token';
export const PENDING = '@nolto_sy_fcm_device_token_pending';

export async function readStoredToken(key: string): Promise<PushTokenReceipt | null> {
  const text = await storage.read(key);
  if (!text) return null;
  const record = asRecord(parseStored(text));
  const { token, owner } = record;
  return typeof token === 'string' && typeof owner === 'string'
    ? { ...record, token, owner }
    : { token: text, owner: null };
}

export function storeToken(key: string, record: Receipt): Promise<void> {
  return storage.write(key, JSON.stringify(record));
}

/** Removes a stored token, unless another one has been stored in its place meanwhile. */
export async function removeStoredToken(key: string, { token, owner }: StoredToken): Promise<void> {
  const stored = await readStoredToken(key);
  if (stored?.token === token && stored.owner === owner) await storage.remove(key);
}

/** Whether a token was registered for the account of a session, possibly in an earlier session. */
export function isOfAccount({ owner }: StoredToken, session: MobileSession): boolean {
  return asArray(parseStored(owner))[0] === accountOf(session);
}
