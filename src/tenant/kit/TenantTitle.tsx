/*
 * Draws a heading with a short bar in the tint colour below it, announced to screen readers as a
 * header.
 */
import { StyleSheet, Text, type TextProps, View } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from './tenantPresentation';

/** The heading of a screen of the console. */
export function TenantTitle({ style, ...text }: TextProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // The role stands before the spread, so a caller can replace it. The caller's style can replace
  // the text colour, but what `localeText` sets comes last and wins.
  return (
    <View style={styles.heading}>
      <Text
        accessibilityRole="header"
        {...text}
        style={[{ color: theme.text }, style, tenantPresentation.title, localeText(language)]}
      />
      <View style={[styles.accent, { backgroundColor: theme.tint }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flexShrink: 1, minWidth: 0, gap: 10, marginBottom: 8 },
  accent: { alignSelf: 'flex-start', width: 36, height: 4, borderRadius: 2 },
});
