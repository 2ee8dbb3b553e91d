/*
 * Draws a search box with an icon, a text input and a button that empties it. The text lives with
 * the parent: each keystroke goes out through `onChange` and comes back as `text`, and the clear
 * button takes the same path with an empty string. Focus and blur are reported as the start and
 * end of typing.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, TextInput, View } from 'react-native';
import type { Language } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

/**
 * Typed by `Language`, so that a language added there does not compile until it has a label here.
 */
const clearLabel: Record<Language, string> = { ar: 'مسح البحث', en: 'Clear search' };

type SearchFieldProps = {
  text: string;
  /**
   * Has to store the new text and pass it back as `text`. Otherwise the input falls back to the
   * old value.
   */
  onChange: (text: string) => void;
  placeholder: string;
  /** What a screen reader says, where that is not the placeholder. */
  label?: string;
  /** For a search that begins with the return key. Without it, every letter narrows what is on view. */
  onSubmit?: () => void;
  /** The person has begun to type here, or has turned to something else. */
  onTyping?: (isTyping: boolean) => void;
};

/**
 * Without `onSubmit` the return key keeps its default look, since `returnKeyType` is then
 * undefined.
 */
export function SearchField({
  text,
  onChange,
  placeholder,
  label = placeholder,
  onSubmit,
  onTyping,
}: SearchFieldProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // The clear button depends on the trimmed text, so a field that holds only spaces does not show
  // it. Clearing calls `onChange` but not `onSubmit`: a parent that searches on submit has to
  // react to the empty text itself.
  return (
    <View style={[styles.field, { backgroundColor: theme.surfaceSecondary, borderColor: theme.cardBorder }]}>
      <Ionicons name="search" size={19} color={theme.textSecondary} />
      <TextInput
        value={text}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        onFocus={() => onTyping?.(true)}
        onBlur={() => onTyping?.(false)}
        returnKeyType={onSubmit && 'search'}
        autoCorrect={false}
        aria-label={label}
        placeholder={placeholder}
        placeholderTextColor={theme.textTertiary}
        style={[styles.input, localeText(language), { color: theme.text }]}
      />
      {text.trim() !== '' && (
        <ActionPressable label={clearLabel[language]} onPress={() => onChange('')} style={styles.clear}>
          <Ionicons name="close-circle" size={20} color={theme.textTertiary} />
        </ActionPressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingStart: spacing.lg,
    paddingEnd: spacing.xs,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  input: { ...font.regular, flex: 1, minWidth: 0, minHeight: 50, paddingVertical: 0, fontSize: 14, lineHeight: 22 },
  clear: { alignItems: 'center', justifyContent: 'center' },
});
