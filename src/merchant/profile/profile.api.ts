/*
 * Reads and saves the store profile and the merchant's account over HTTP. Reads pass through a zod
 * schema and are unwrapped to the profile inside. A save needs the record that was read before,
 * because the request is built from it together with the user's changes.
 */
import { z } from 'zod';
import { UnsentError } from '@/core/apiError';
import { call } from '@/core/call';
import { optionalText } from '@/core/fields';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { merchantStoreUpdate, type StoreChanges, type StoreProfile, storeAnswer } from './storeProfile';

export async function getStoreProfile(session: MobileSession): Promise<StoreProfile> {
  return (await http({ path: '/api/merchant/store', ...call(session), answer: storeAnswer })).merchant;
}

export async function saveStoreProfile(
  session: MobileSession,
  stored: StoreProfile,
  changes: StoreChanges,
): Promise<StoreProfile> {
  const body = merchantStoreUpdate(stored, changes);
  // Thrown before the request is made, so the caller can tell that nothing reached the server.
  if (!body) throw new UnsentError('The store has no version.', 'UNKNOWN');
  const { merchant } = await http({
    method: 'PATCH',
    path: '/api/merchant/store',
    ...call(session),
    body,
    answer: storeAnswer,
  });
  return merchant;
}

/**
 * `updatedAt` is the one required field, because a save sends it back as `expectedUpdatedAt`.
 */
const accountAnswer = z.object({
  profile: z.object({ updatedAt: z.string(), name: optionalText, email: optionalText, phone: optionalText }),
});
export type MerchantAccount = z.infer<typeof accountAnswer>['profile'];

export async function getMerchantAccount(session: MobileSession): Promise<MerchantAccount> {
  return (await http({ path: '/api/merchant/me', ...call(session), answer: accountAnswer })).profile;
}

/** The values that the user has typed. The rest of the account is sent back unchanged. */
export type AccountChanges = {
  name?: string;
  email?: string;
  phone?: string;
  currentPassword?: string;
  newPassword?: string;
  confirmPassword?: string;
};

export async function saveMerchantAccount(
  session: MobileSession,
  stored: MerchantAccount,
  changes: AccountChanges,
): Promise<void> {
  // Untouched password fields go out as empty strings, so the body has the same keys in every
  // save.
  const { currentPassword = '', newPassword = '', confirmPassword = '' } = changes;
  // A server may answer with the contact details of the store, whose email address nobody signs in with.
  const own = stored.email?.toLowerCase() === session.email.toLowerCase() ? stored : session;
  // Only null or undefined falls through to the next source. A name cleared to "" is sent as "",
  // while an untouched name comes from `own`, then from the session.
  const current = (key: 'name' | 'email' | 'phone') => (changes[key] ?? own[key] ?? session[key] ?? '').trim();
  await http({
    method: 'PATCH',
    path: '/api/merchant/me',
    ...call(session),
    body: {
      expectedUpdatedAt: stored.updatedAt,
      currentPassword,
      name: current('name'),
      email: current('email'),
      phone: current('phone'),
      newPassword,
      confirmPassword,
    },
  });
}
