/*
 * Draws the account part of the profile: a card with contact details and password, then the
 * choices of language and theme. The card keeps no state of its own: values, faults, the outcome
 * and the right to save come from `form`, and typing goes back through `form.change`. Language and
 * theme have their own controls and do not wait for the save button.
 */
import { Keyboard } from 'react-native';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { LanguageChoice } from '@/ui/language/LanguageChoice';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { accountCopy } from './profile.copy';
import type { AccountForm } from './useAccountForm';

/**
 * Keeps the keyboard from capitalising or correcting an address, which would change what is sent.
 */
const address = { keyboardType: 'email-address', autoCapitalize: 'none', autoCorrect: false } as const;
const secret = { secureTextEntry: true, autoCapitalize: 'none' } as const;

export function AccountSection({ form }: { form: AccountForm }) {
  const { language } = useI18n();
  const copy = accountCopy[language];

  // One name serves as the key of both the label and the value. Typing into `field('phone')` calls
  // `form.change({ phone: typed })`, so the names here must match those in the form and in
  // `accountCopy`.
  const field = (name: 'name' | 'email' | 'phone' | 'currentPassword' | 'newPassword' | 'confirmPassword') => ({
    label: copy[name],
    value: form[name],
    onChangeText: (typed: string) => form.change({ [name]: typed }),
  });

  function save() {
    // The keyboard would cover the message about the result.
    Keyboard.dismiss();
    // Returns the form's own result, so the button's press handler receives it as if it had called
    // `form.save` directly.
    return form.save();
  }

  return (
    <>
      <Card title={copy.profileSection} subtitle={copy.profileSectionHint}>
        <TextField {...field('name')} autoComplete="name" />
        <TextField {...field('email')} {...address} autoComplete="email" />
        <TextField {...field('phone')} keyboardType="phone-pad" autoComplete="tel" />
        <TextField {...field('currentPassword')} {...secret} autoComplete="current-password" />
        <TextField {...field('newPassword')} {...secret} autoComplete="new-password" error={form.faults.newPassword} />
        <TextField
          {...field('confirmPassword')}
          {...secret}
          autoComplete="new-password"
          error={form.faults.confirmPassword}
        />
        <CommandOutcome outcome={form.outcome} isEdited={form.isEdited} />
        <Button label={copy.saveProfile} disabled={!form.canSave} onPress={save} />
      </Card>
      <Card title={copy.language} subtitle={copy.languageHint}>
        <LanguageChoice />
      </Card>
      <ThemePreferenceSelector />
    </>
  );
}
