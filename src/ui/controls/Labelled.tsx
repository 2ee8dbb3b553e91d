import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { type FieldLook, useLook } from './look';
import { Text } from './Text';

export const labelledCopy = copyByLanguage({ optional: { ar: 'اختياري', en: 'Optional' } });

export type LabelledProps = {
  label: string;
  optional?: boolean;
  /** Leaves the label to screen readers, where the control shows its purpose by itself. */
  hidesLabel?: boolean;
  /** Help below the control, one line for each text. */
  hint?: string | string[];
  /** Says what is wrong with the value. */
  error?: string;
  style?: StyleProp<ViewStyle>;
  /** Replaces the look of the workspace. */
  look?: FieldLook;
};

/** Base of fields, pickers and choices: the label above the control, and the help and the error below it. */
export function Labelled({
  label,
  optional = false,
  hidesLabel = false,
  hint = [],
  error,
  style,
  look,
  children,
}: LabelledProps & { children: ReactNode }) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const { field } = useLook();
  const shown = look ?? field;
  return (
    <View style={[styles.control, style]}>
      {!hidesLabel && (
        <View style={styles.labelRow}>
          <Text style={[styles.label, shown.label]}>{label}</Text>
          {optional && (
            <Text style={[styles.tag, { color: theme.textTertiary }]}>{labelledCopy[language].optional}</Text>
          )}
        </View>
      )}
      {children}
      {[hint].flat().map((line) => (
        <Text key={line} style={[styles.note, { color: theme.textSecondary }]}>
          {line}
        </Text>
      ))}
      {error ? (
        <Text role="alert" style={[styles.note, { color: colors.error }]}>
          {error}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  control: { gap: 6 },
  labelRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  label: { flexShrink: 1 },
  tag: { ...font.regular, fontSize: 11, lineHeight: 18 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
