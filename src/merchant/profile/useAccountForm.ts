/*
 * Keeps only what the user has typed into the account form, and lays it over the session's user
 * for display. Saving sends just those values, reads the session again, and then drops the ones
 * that were sent. Password rules are checked on each render, and their messages are returned
 * beside the values. A refusal by the server is explained from what was being changed.
 */
import { useState } from 'react';
import { refusalReason } from '@/accounts/registration/registrationErrorMessage';
import { hasApiErrorCode } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { isFaultyEmail } from '@/core/email';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useI18n } from '@/ui/language/I18nProvider';
import type { AccountChanges } from './profile.api';
import { accountCopy } from './profile.copy';
import { useSaveAccount } from './profile.queries';
import { typedSince } from './typedSince';

const MIN_PASSWORD_LENGTH = 8;

export type AccountForm = ReturnType<typeof useAccountForm>;

/** Form of the merchant's own account. Fields that the user has not changed show the session's values. */
export function useAccountForm() {
  const { language } = useI18n();
  const copy = accountCopy[language];
  const { user, refreshProfileInTurn } = useAuth();
  const { mutateAsync } = useSaveAccount();
  const [changes, setChanges] = useState<AccountChanges>({});
  const { attempt, outcome } = useOutcome(copy.saveProfile, (refusal) => {
    const hasNewEmail = changes.email !== undefined;
    // A duplicate is put down to the address only if the user typed a new one.
    if (hasNewEmail && refusalReason(refusal) === 'duplicate') return copy.emailTaken;
    const needsPassword = hasNewEmail || Boolean(changes.newPassword);
    // Servers refuse a wrong password in different ways, also as a missing right.
    const isAboutInput = hasApiErrorCode(refusal, 'VALIDATION', 'UNAUTHORIZED', 'FORBIDDEN');
    // The password hint comes last, and only if the email or password was being changed. A refused
    // change of name alone never blames the password.
    return reasonBesidesChange(refusal, language) ?? (needsPassword && isAboutInput ? copy.checkPassword : undefined);
  });

  async function save() {
    const command = async () => {
      await mutateAsync(changes);
      // The account is saved at this point, so a failure to read the session again is not reported as a failure to
      // save.
      await refreshProfileInTurn().catch(() => undefined);
    };
    // Values typed during the request stay: if "Ann" was sent and the field now says "Anna", the
    // name remains as a change. Password fields left as they were sent become empty again. After a
    // failure everything stays for another attempt.
    if (await attempt(command, copy.profileSaved)) setChanges((now) => typedSince(now, changes));
  }

  const { newPassword = '', confirmPassword } = changes;
  const isTooShort = newPassword !== '' && newPassword.length < MIN_PASSWORD_LENGTH;
  const confirmationFault = () => {
    // Undefined means that the confirmation was not touched yet, so no message shows. Saving is
    // blocked all the same, as the new password differs from an empty confirmation.
    if (newPassword === '' || confirmPassword === undefined) return undefined;
    if (confirmPassword === '') return copy.confirmationRequired;
    return confirmPassword === newPassword ? undefined : copy.passwordMismatch;
  };

  return {
    name: changes.name ?? user?.name ?? '',
    email: changes.email ?? user?.email ?? '',
    phone: changes.phone ?? user?.phone ?? '',
    currentPassword: changes.currentPassword ?? '',
    newPassword,
    confirmPassword: confirmPassword ?? '',
    faults: {
      newPassword: isTooShort ? copy.passwordTooShort : undefined,
      confirmPassword: confirmationFault(),
    },
    canSave: !isTooShort && newPassword === (confirmPassword ?? '') && !isFaultyEmail(changes.email),
    isEdited: Object.values(changes).some((typed) => typed !== ''),
    // Merges into the latest state, so two changes before the next render are both kept.
    change: (changed: AccountChanges) => setChanges((now) => ({ ...now, ...changed })),
    outcome,
    save,
  };
}
