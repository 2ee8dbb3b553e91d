import { TextField, type TextFieldProps } from '@/ui/controls/TextField';

type AuthFieldProps = Omit<TextFieldProps, 'hidesLabel' | 'placeholder' | 'look'> & {
  icon: 'mail-outline' | 'lock-closed-outline';
};

/** A field for an email or a password, which says inside what it is for. */
export function AuthField(field: AuthFieldProps) {
  return <TextField autoCapitalize="none" autoCorrect={false} {...field} hidesLabel placeholder={field.label} />;
}

/** What every field for an account's email asks of the keyboard and of the phone's autofill. */
export const emailInput = {
  icon: 'mail-outline',
  keyboardType: 'email-address',
  autoComplete: 'email',
  textContentType: 'emailAddress',
} as const;
