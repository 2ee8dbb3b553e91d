import { StyleSheet, type TextInputProps } from 'react-native';
import { TextField, type TextFieldProps } from '../../controls/TextField';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';

type RegistrationFieldProps = Omit<TextFieldProps, 'disabled' | 'look' | 'style' | 'textStyle'> &
  Pick<TextInputProps, 'editable' | 'style'>;

export function RegistrationField({ editable = true, style, ...field }: RegistrationFieldProps) {
  const { theme } = useTheme();
  return (
    <TextField
      {...field}
      disabled={!editable}
      textStyle={style}
      look={{
        label: { ...styles.label, color: theme.text },
        box: { ...styles.box, backgroundColor: theme.surfaceSecondary, borderColor: theme.border },
        text: { ...styles.text, color: theme.text },
        placeholder: theme.textTertiary,
      }}
    />
  );
}

const styles = StyleSheet.create({
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  box: { minHeight: 54, borderRadius: 16 },
  text: { fontSize: 14 },
});
