/*
 * Asks for an applicant's name, email, phone and passwords, and offers the email field for use on
 * its own. The values stay with the caller: each field of the person hands back only its own part,
 * while the passwords have a callback of their own. Once the server knows the applicant, or while
 * the form is being sent, email and passwords are locked.
 */
import type { ComponentProps } from 'react';
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { PasswordFields } from './PasswordFields';
import { applicantPassword, type Passwords, type PersonForm, phoneFault, shortFault } from './person';

type PersonFieldsProps = {
  person: PersonForm;
  onChange: (changes: Partial<PersonForm>) => void;
  passwords: Passwords;
  /**
   * Borrowed from `PasswordFields`, as it passes a function from the last passwords to the next
   * ones, not the new values themselves.
   */
  onChangePasswords: ComponentProps<typeof PasswordFields>['onChange'];
  /** The server knows the applicant by email and password already. */
  isKnown?: boolean;
  /** The form is being sent. */
  isBusy?: boolean;
};

/** Who applies. Drivers, stores and operators are asked the same. */
export function PersonFields({
  person,
  onChange,
  passwords,
  onChangePasswords,
  isKnown = false,
  isBusy = false,
}: PersonFieldsProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  // Name and phone do not take this flag, so they can still be corrected after a draft was opened.
  const editable = !isKnown && !isBusy;
  return (
    <>
      <RegistrationField
        label={text.firstName}
        value={person.firstName}
        onChangeText={(firstName) => onChange({ firstName })}
        faultWhenLeft={shortFault(person.firstName, language)}
        autoCapitalize="words"
        autoComplete="given-name"
      />
      <RegistrationField
        optional
        label={text.lastName}
        value={person.lastName}
        onChangeText={(lastName) => onChange({ lastName })}
        autoCapitalize="words"
        autoComplete="family-name"
      />
      <EmailField
        value={person.email}
        onChange={(email) => onChange({ email })}
        editable={editable}
        hint={isKnown ? text.emailKnown : undefined}
      />
      <RegistrationField
        label={text.phone}
        value={person.phone}
        onChangeText={(phone) => onChange({ phone })}
        faultWhenLeft={phoneFault(person.phone, language)}
        keyboardType="phone-pad"
        autoComplete="tel"
      />
      <PasswordFields value={passwords} onChange={onChangePasswords} rule={applicantPassword} editable={editable} />
    </>
  );
}

/**
 * Only these props of the field can be set from outside; label, keyboard and capitals stay those
 * of an email.
 */
type EmailFieldProps = Pick<
  ComponentProps<typeof RegistrationField>,
  'editable' | 'autoComplete' | 'error' | 'hint' | 'spokenLabel'
> & {
  value: string;
  onChange: (email: string) => void;
};

/**
 * The address is handed on as it was typed. Turning off capitals and correction only steers the
 * keyboard, so capitals or spaces that are typed or pasted still reach `onChange`.
 */
export function EmailField({ value, onChange, autoComplete = 'email', ...field }: EmailFieldProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  return (
    <RegistrationField
      {...field}
      label={text.email}
      value={value}
      onChangeText={onChange}
      keyboardType="email-address"
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete={autoComplete}
    />
  );
}
