import Ionicons from '@expo/vector-icons/Ionicons';
import { Keyboard, StyleSheet } from 'react-native';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';
import { TextField } from './TextField';

const copy = copyByLanguage({ clear: { ar: 'مسح البحث', en: 'Clear search' } });

type SearchFieldProps = {
  text: string;
  onChange: (text: string) => void;
  placeholder: string;
  /** Text for screen readers, if it differs from the placeholder. */
  label?: string;
  maxLength?: number;
  /** For a search that starts with the return key, instead of with every letter. The key always closes the keyboard. */
  onSubmit?: () => void;
  /** Called with true when the field gets the focus, and with false when it loses it. */
  onTyping?: (isTyping: boolean) => void;
};

export function SearchField({
  text,
  onChange,
  placeholder,
  label = placeholder,
  maxLength,
  onSubmit = Keyboard.dismiss,
  onTyping,
}: SearchFieldProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <TextField
      hidesLabel
      label={label}
      placeholder={placeholder}
      icon="search"
      autoCorrect={false}
      value={text}
      maxLength={maxLength}
      onChangeText={onChange}
      onSubmit={onSubmit}
      returnKeyType="search"
      onFocus={() => onTyping?.(true)}
      onBlur={() => onTyping?.(false)}
      trailing={
        text.trim() !== '' && (
          <ActionPressable label={copy[language].clear} onPress={() => onChange('')} style={styles.clear}>
            <Ionicons name="close-circle" size={20} color={theme.textTertiary} />
          </ActionPressable>
        )
      }
    />
  );
}

const styles = StyleSheet.create({ clear: { alignItems: 'center', justifyContent: 'center', marginEnd: -5 } });
