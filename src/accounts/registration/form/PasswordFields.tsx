import { useState } from 'react';
import type { Language } from '@/core/market';
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { applicantCopy } from '../../applications/applicant.copy';
import { customerPassword, type PasswordRule, type Passwords } from './person';

type PasswordFieldsProps = {
  value: Passwords;
  /** Takes what changes, as Android fills in a suggested password into both fields before they are drawn again. */
  onChange: (change: (last: Passwords) => Passwords) => void;
  rule: PasswordRule;
  editable?: boolean;
};

const input = { secureTextEntry: true, autoCapitalize: 'none', autoComplete: 'new-password' } as const;

/**
 * What is wrong is said once the person has been in the field. The last field of a page may never be left, so there it is
 * said as soon as a second password as long as the first one differs, or once the keyboard has closed over a shorter one.
 */
export function PasswordFields({ value, onChange, rule, editable }: PasswordFieldsProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const [seen, setSeen] = useState({ password: false, confirmation: false });
  const errors = passwordErrors(value, rule, language);
  const isTyped = {
    password: seen.password,
    confirmation: seen.confirmation || (value.password !== '' && value.confirmation.length >= value.password.length),
  };

  const shown = (name: keyof Passwords) => (isTyped[name] ? errors[name] : undefined);
  const field = (name: keyof Passwords) => ({
    ...input,
    editable,
    maxLength: rule.most,
    value: value[name],
    error: shown(name),
    onBlur: () => setSeen((before) => ({ ...before, [name]: true })),
    onChangeText: (typed: string) => onChange((last) => ({ ...last, [name]: typed })),
  });

  return (
    <>
      <RegistrationField
        {...field('password')}
        label={text.password}
        hint={shown('password') ? undefined : hintOf(rule, language)}
      />
      <RegistrationField
        {...field('confirmation')}
        label={text.confirmPassword}
        faultWhenLeft={value.confirmation !== '' && errors.confirmation}
      />
    </>
  );
}

function hintOf(rule: PasswordRule, language: Language): string {
  return rule === customerPassword ? registrationCopy(language).passwordRule : applicantCopy[language].passwordHint;
}

export function passwordErrors({ password, confirmation }: Passwords, rule: PasswordRule, language: Language) {
  const text = registrationCopy(language);
  const tooShort = password === '' ? text.passwordRequired : hintOf(rule, language);
  const different = confirmation === '' ? text.confirmationRequired : text.passwordMismatch;
  return {
    password: password.length < rule.least ? tooShort : undefined,
    confirmation: confirmation === password && confirmation !== '' ? undefined : different,
  };
}
