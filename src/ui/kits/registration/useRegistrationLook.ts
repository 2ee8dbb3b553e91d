import { StyleSheet } from 'react-native';
import type { FieldLook } from '../../controls/look';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';

/** Look of the text fields and pickers in a sign-up. */
export function useRegistrationLook(): FieldLook {
  const { theme } = useTheme();
  return {
    label: { ...styles.label, color: theme.text },
    box: { ...styles.box, backgroundColor: theme.surfaceSecondary, borderColor: theme.border },
    text: { ...styles.text, color: theme.text },
    placeholder: theme.textTertiary,
    focused: theme.tint,
  };
}

const styles = StyleSheet.create({
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  box: { minHeight: 54, borderRadius: 16 },
  text: { fontSize: 14 },
});
