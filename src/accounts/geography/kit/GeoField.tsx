/*
 * Dresses the shared TextField for the geography forms and derives its keyboard, capitals and
 * length limit from two flags. Colours are read from the theme at each render, while sizes come
 * from the fixed styles.
 */
import { StyleSheet } from 'react-native';
import { TextField, type TextFieldProps } from '@/ui/controls/TextField';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { geoStyles } from './geoStyles';

type GeoFieldProps = Pick<
  TextFieldProps,
  'label' | 'value' | 'placeholder' | 'hint' | 'direction' | 'multiline' | 'disabled' | 'maxLength' | 'faultWhenLeft'
> & {
  onChange: (text: string) => void;
  /**
   * Picks the digit keyboard and a limit of 10 characters instead of 160. The value stays a
   * string, and pasted text is not checked here for being a number.
   */
  numeric?: boolean;
  /** For codes that are written in capitals. */
  capitals?: boolean;
};

/**
 * The order of the props matters: a caller's `maxLength` replaces the default, even when it is
 * passed as undefined, whereas `look` and the change handler come last.
 */
export function GeoField({ onChange, numeric = false, capitals = false, ...field }: GeoFieldProps) {
  const { theme } = useTheme();
  return (
    <TextField
      maxLength={numeric ? 10 : 160}
      keyboardType={numeric ? 'number-pad' : 'default'}
      autoCapitalize={capitals ? 'characters' : 'sentences'}
      {...field}
      onChangeText={onChange}
      look={{
        label: { ...styles.label, color: theme.text },
        box: { ...geoStyles.input, backgroundColor: theme.surfaceSecondary, borderColor: theme.border },
        text: { ...styles.text, color: theme.text },
        placeholder: theme.textTertiary,
        focused: theme.tint,
      }}
    />
  );
}

const styles = StyleSheet.create({
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  text: { fontSize: 15 },
});
