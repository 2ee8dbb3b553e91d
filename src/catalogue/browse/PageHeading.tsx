/*
 * Sets a back button beside a bold title and a quieter subtitle. Both texts are shown just as the
 * caller passes them, so they have to arrive in the right language: the language read here only
 * picks the text style through `localeText`.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { BackButton } from '@/ui/widgets/BackButton';

/** The head of a screen that was opened from another one, with the way back. */
export function PageHeading({ title, subtitle }: { title: string; subtitle: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={styles.row}>
      <BackButton glyph="chevron" />
      <View style={styles.texts}>
        <Text role="heading" style={[styles.title, localeText(language), { color: theme.text }]}>
          {title}
        </Text>
        <Text style={[styles.subtitle, localeText(language), { color: theme.textSecondary }]}>{subtitle}</Text>
      </View>
    </View>
  );
}

/**
 * `flex: 1` gives the texts the width that the button leaves, so a long title wraps within the
 * row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 22, lineHeight: 34 },
  subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
