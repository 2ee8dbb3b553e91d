import { StyleSheet, Text, TextInput, View } from 'react-native';
import { useFieldOrder } from '@/ui/input/fieldOrder';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeFieldDirection, localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { geoStyles } from './geoStyles';

type GeoFieldProps = {
  label: string;
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  numeric?: boolean;
  /** For a name in one certain language, whatever the app speaks. */
  direction?: 'rtl' | 'ltr';
  multiline?: boolean;
  /** For codes that are written in capitals. */
  capitals?: boolean;
  disabled?: boolean;
  maxLength?: number;
};

export function GeoField({
  label,
  value,
  onChange,
  placeholder,
  numeric = false,
  direction,
  multiline = false,
  capitals = false,
  disabled = false,
  maxLength = numeric ? 10 : 160,
}: GeoFieldProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const order = useFieldOrder();
  return (
    <View style={styles.field}>
      <Text style={[localeText(language), styles.label, { color: theme.text }]}>{label}</Text>
      <TextInput
        ref={disabled ? undefined : order.join}
        aria-label={label}
        value={value}
        onChangeText={onChange}
        placeholder={placeholder}
        placeholderTextColor={theme.textTertiary}
        keyboardType={numeric ? 'number-pad' : 'default'}
        multiline={multiline}
        autoCapitalize={capitals ? 'characters' : 'sentences'}
        {...(!multiline && order.movesOn)}
        editable={!disabled}
        maxLength={maxLength}
        style={[
          geoStyles.input,
          localeText(language, { writingDirection: localeFieldDirection(value, language) }),
          direction && directions[direction],
          { color: theme.text, backgroundColor: theme.surfaceSecondary, borderColor: theme.border },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 8 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});

// Unlike a text, a field has its left and right where they are, on every platform.
const directions = StyleSheet.create({
  rtl: { writingDirection: 'rtl', textAlign: 'right' },
  ltr: { writingDirection: 'ltr', textAlign: 'left' },
});
