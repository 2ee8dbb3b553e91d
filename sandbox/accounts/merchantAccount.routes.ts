/*
 * Lets a merchant read and change the account it is signed in with. GET hands out updatedAt, PATCH
 * has to send it back, and the account is written only after all checks have passed.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf } from '../server/viewer.ts';
import { PASSWORD } from './accounts.ts';

const account = z.strictObject({
  expectedUpdatedAt: z.string(),
  currentPassword: z.string(),
  name: z.string().min(1),
  email: z.email(),
  phone: z.string(),
  newPassword: z.string(),
  confirmPassword: z.string(),
});

/** Contact details and sign-in data of a store's account. */
export const merchantAccount = new Hono<SandboxEnv>()
  .get('/api/merchant/me', (c) => {
    merchantStoreOf(c);
    const { name, email, phone, updatedAt = 'first' } = caller(c).account;
    return c.json({ profile: { name, email, phone, updatedAt } });
  })
  .patch('/api/merchant/me', async (c) => {
    merchantStoreOf(c);
    const { account: own } = caller(c);
    const { world } = c.var;
    const { expectedUpdatedAt, currentPassword, newPassword, confirmPassword, ...person } = await readBody(c, account);
    const email = person.email.toLowerCase();
    // An account that was never saved has no updatedAt and counts as 'first' in both routes, so
    // its first change is checked like later ones.
    if (expectedUpdatedAt !== (own.updatedAt ?? 'first')) refuse(409, 'The account has changed.');
    if (newPassword !== confirmPassword) refuse(422, 'The passwords differ.', 'PASSWORD_MISMATCH');
    if (newPassword && newPassword.length < 8) refuse(422, 'The password is too short.');
    // A new name or phone alone needs no password. An empty newPassword leaves the old one in
    // place.
    if ((newPassword || email !== own.email) && currentPassword !== (own.password ?? PASSWORD)) {
      refuse(422, 'The current password is wrong.', 'INVALID_PASSWORD');
    }
    if (world.accounts.some((other) => other !== own && other.email === email)) {
      refuse(422, 'This address has an account.', 'ACCOUNT_ALREADY_EXISTS');
    }
    const { updatedAt = null } = own;
    // The email after person replaces the one typed, so the account keeps the lower-case form that
    // the duplicate check compares.
    Object.assign(own, person, { email, updatedAt: world.clock.version(updatedAt) });
    if (newPassword) own.password = newPassword;
    return c.json({ success: true });
  });
