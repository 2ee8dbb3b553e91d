/*
 * Keeps one half-filled sign-up form for each role in the phone's storage, as JSON together with
 * the time of writing. A form comes back only within the hour; reading an older one, or one that
 * holds no record, also deletes it. Writing and deleting swallow storage failures, whereas
 * `readForm` passes its own on and the callers catch them.
 */
import { asRecord, isRecord, parseStored } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';
import type { RegistrationRole } from '@/ui/kits/registration/registrationCopy';

const roles: RegistrationRole[] = ['customer', 'driver', 'merchant', 'tenant'];
const LONGEST_MS = 60 * 60_000;

const keyOf = (role: RegistrationRole) => `@nolto_sy_sign_up:${role}`;

export async function readForm<Form>(role: RegistrationRole): Promise<Form | undefined> {
  const text = await storage.read(keyOf(role));
  const { form, keptAt } = asRecord(parseStored(text));
  // `Math.abs` also turns away a time that lies ahead, as after the phone's clock was set back: 59
  // minutes either way is fresh, 60 is not.
  const isFresh = typeof keptAt === 'number' && Math.abs(Date.now() - keptAt) < LONGEST_MS;
  // Nothing inside the form is checked, so fields may be absent; `useKeptForm` therefore lays it
  // over an empty form.
  if (isRecord(form) && isFresh) return form as Form;
  if (text !== null) await storage.remove(keyOf(role));
  return undefined;
}

export async function keepForm<Form>(role: RegistrationRole, form: Form): Promise<void> {
  await storage.write(keyOf(role), JSON.stringify({ form, keptAt: Date.now() })).catch(() => undefined);
}

export async function forgetForm(role: RegistrationRole): Promise<void> {
  await storage.remove(keyOf(role)).catch(() => undefined);
}

/**
 * Deletes the half-filled sign-up forms after somebody has signed in, since they may be another person's. An applicant
 * keeps the form of their own draft.
 */
export async function forgetFormsOfOthers({ applicationOnly, role, email }: MobileSession): Promise<void> {
  for (const formRole of roles) {
    const kept = await readForm<{ email?: string }>(formRole).catch(() => undefined);
    const isOwn = kept?.email?.trim().toLowerCase() === email.toLowerCase();
    // A form that could not be read has no email to compare, so it counts as another person's and
    // goes too.
    if (!(applicationOnly && formRole === role && isOwn)) await forgetForm(formRole);
  }
}
