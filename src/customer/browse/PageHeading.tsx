/*
 * Draws a back button beside a title with a subtitle. Both texts come from the caller, already in
 * the right language; here the language decides the button's label, its icon and the style of the
 * texts.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeBackChevron, localeText } from '@/ui/locale/locale';
import { leaveScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/themePreference';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

/** The head of a screen that was opened from another one, with the way back. */
export function PageHeading({ title, subtitle }: { title: string; subtitle: string }) {
  // The button shows an icon without words, so `common.back` is what names it. The icon depends on
  // the language, since back points the other way in right-to-left text.
  const { language, t } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={styles.row}>
      <ActionPressable
        label={t('common.back')}
        onPress={() => leaveScreen()}
        style={[styles.back, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
      >
        <Ionicons name={localeBackChevron(language)} size={22} color={theme.text} />
      </ActionPressable>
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
 * `flex: 1` gives the texts the width that the button and the gap leave, so a long title wraps
 * instead of running past the edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  back: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 22, lineHeight: 34 },
  subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
