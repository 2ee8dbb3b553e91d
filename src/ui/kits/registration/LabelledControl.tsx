import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import { useI18n } from '../../language/I18nProvider';
import { localeText } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';

type LabelledControlProps = {
  label: string;
  /** A word in small print after the label. */
  tag?: string;
  error?: string;
  children: ReactNode;
};

/** The bone of fields, pickers and choices: a label above, and below what is wrong with the value. */
export function LabelledControl({ label, tag, error, children }: LabelledControlProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  return (
    <View style={styles.control}>
      <View style={styles.labelRow}>
        <Text style={[localeText(language), styles.label, { color: theme.text }]}>{label}</Text>
        {tag ? <Text style={[styles.tag, { color: theme.textTertiary }]}>{tag}</Text> : null}
      </View>
      {children}
      {error ? (
        <Text
          role="alert"
          accessibilityLiveRegion="polite"
          style={[localeText(language), styles.error, { color: colors.error }]}
        >
          {error}
        </Text>
      ) : null}
    </View>
  );
}

/** The box of a field or a picker. Its icon lies on it, so that a press anywhere in the box reaches the control. */
export const boxStyles = StyleSheet.create({
  box: { minHeight: 54, borderWidth: 1, borderRadius: 16, justifyContent: 'center' },
  icon: { position: 'absolute', start: 15, pointerEvents: 'none' },
});

const styles = StyleSheet.create({
  control: { gap: 8 },
  labelRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  label: { ...font.semibold, flexShrink: 1, fontSize: 13, lineHeight: 21 },
  tag: { ...font.regular, fontSize: 11, lineHeight: 18 },
  error: { ...font.medium, fontSize: 11, lineHeight: 18 },
});
