import Ionicons from '@expo/vector-icons/Ionicons';
import { type ComponentProps, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { borderRadius, fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { SecureTextInput } from '@/ui/widgets/SecureTextInput';

type AuthFieldProps = Omit<ComponentProps<typeof TextInput>, 'style'> & {
  label: string;
  icon: 'mail-outline' | 'lock-closed-outline';
};

/** A field for an email or a password. Its text runs left to right in both languages and stands at the reading start. */
export function AuthField({ label, icon, ...input }: AuthFieldProps) {
  const { theme } = useTheme();
  const [focused, setFocused] = useState(false);

  return (
    <View
      style={[
        styles.field,
        { backgroundColor: theme.surfaceSecondary, borderColor: focused ? theme.tint : theme.border },
      ]}
    >
      <SecureTextInput
        accessibilityLabel={label}
        placeholder={label}
        placeholderTextColor={theme.textSecondary}
        autoCapitalize="none"
        autoCorrect={false}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[styles.input, { color: theme.text }]}
        {...input}
      />
      <Ionicons name={icon} size={20} color={focused ? theme.tint : theme.textSecondary} style={styles.icon} />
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
  field: { minHeight: 56, justifyContent: 'center', borderWidth: 1, borderRadius: borderRadius.lg },
  // Lies on the field, so that a press anywhere in the box reaches it.
  icon: { position: 'absolute', start: spacing.lg, pointerEvents: 'none' },
  input: {
    textAlign: 'start',
    minHeight: 54,
    paddingVertical: spacing.sm,
    paddingStart: 48,
    paddingEnd: spacing.md,
    ...font.regular,
    fontSize: fontSize.md,
    writingDirection: 'ltr',
  },
});
