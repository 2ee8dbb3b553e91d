import { isEmail } from '@/core/email';
import type { Language } from '@/core/market';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';

/** The applicant's details that may be stored on the phone: everything but the password. */
export type PersonForm = { firstName: string; lastName: string; email: string; phone: string };

export const emptyPerson: PersonForm = { firstName: '', lastName: '', email: '', phone: '' };

export type Passwords = { password: string; confirmation: string };

export const noPasswords: Passwords = { password: '', confirmation: '' };

/** Longer than a customer's password, since these accounts handle other people's orders and money. */
export const applicantPassword = { least: 12, most: 128 };
export const customerPassword = { least: 8, most: undefined };
export type PasswordRule = typeof applicantPassword | typeof customerPassword;

export function arePasswordsRight({ password, confirmation }: Passwords, { least, most = Infinity }: PasswordRule) {
  return password.length >= least && password.length <= most && password === confirmation;
}

export const isFilled = (text: string) => text.trim().length >= 2;

export const isPhone = (text: string) => text.trim().length >= 6;

/** What is wrong with a required answer, for a field that says so once it has been left. */
export const shortFault = (answer: string, language: Language) =>
  answer !== '' && !isFilled(answer) && registrationCopy(language).tooShort;

export const phoneFault = (phone: string, language: Language) =>
  phone !== '' && !isPhone(phone) && registrationCopy(language).phoneTooShort;

export function isPersonComplete({ firstName, email, phone }: PersonForm, passwords: Passwords): boolean {
  return isFilled(firstName) && isEmail(email) && isPhone(phone) && arePasswordsRight(passwords, applicantPassword);
}

export function personOf({ firstName, lastName, email, phone }: PersonForm, { password }: Passwords) {
  return { firstName, lastName, email, phone, password };
}

export const fullName = ({ firstName, lastName }: PersonForm) => `${firstName} ${lastName}`.trim();
