import Ionicons from '@expo/vector-icons/Ionicons';
import { type ComponentProps, type ReactNode, useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeTextAlign } from '@/ui/locale/locale';
import { borderRadius, fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

type AuthFieldProps = Omit<ComponentProps<typeof TextInput>, 'style'> & {
  label: string;
  icon: 'mail-outline' | 'lock-closed-outline';
  /** A control at the end of the field. */
  children?: ReactNode;
};

/** A field for an email or a password. Its text runs left to right in both languages and stands at the reading start. */
export function AuthField({ label, icon, children, ...input }: AuthFieldProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const [focused, setFocused] = useState(false);

  return (
    <View
      style={[
        styles.field,
        { backgroundColor: theme.surfaceSecondary, borderColor: focused ? theme.tint : theme.border },
      ]}
    >
      <Ionicons name={icon} size={20} color={focused ? theme.tint : theme.textSecondary} />
      <TextInput
        accessibilityLabel={label}
        placeholder={label}
        placeholderTextColor={theme.textSecondary}
        autoCapitalize="none"
        autoCorrect={false}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[styles.input, { color: theme.text, textAlign: localeTextAlign(language) }]}
        {...input}
      />
      {children}
    </View>
  );
}

/** What every field for an account's email asks of the keyboard and of the phone's autofill. */
export const emailInput = {
  icon: 'mail-outline',
  keyboardType: 'email-address',
  autoComplete: 'email',
  textContentType: 'emailAddress',
} as const;

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 56,
    paddingStart: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  input: {
    flex: 1,
    // A browser gives a field a width of its own, which would push out the control beside it.
    minWidth: 0,
    minHeight: 54,
    paddingVertical: spacing.sm,
    paddingEnd: spacing.md,
    ...font.regular,
    fontSize: fontSize.md,
    writingDirection: 'ltr',
  },
});
