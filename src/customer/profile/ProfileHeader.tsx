/*
 * Draws the card at the head of the profile page: the photo, a bell that leads to the
 * notifications, the name and email, and a panel that tells which theme is in use. The customer
 * comes from the session, and the texts follow the chosen language. `CurrentTheme` reads language
 * and theme from the same hooks by itself, so nothing has to be passed to it.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { EditableUserAvatar } from '@/ui/widgets/EditableUserAvatar';
import { screenCopy } from './profile.copy';
import { useCardStyle } from './useCardStyle';

/** Name, email and photo of the customer. Only the photo can be changed here. */
export function ProfileHeader() {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  // `user` can be missing. The fallbacks below use `||`, so an empty name or email is replaced as
  // well as a missing one: '' gives 'Customer' and '-'.
  const { user } = useAuth();
  const card = useCardStyle();
  const copy = screenCopy[language];

  // The bell shows an icon alone, so its `label` is the only text that names it. Name and email
  // are held to one line each, so that a long one is cut off and does not stretch the card.
  return (
    <View style={card}>
      <View style={styles.top}>
        <EditableUserAvatar size={62} showLabel={false} />
        <ActionPressable
          label={t('settings.notifications')}
          onPress={() => openScreen('/(customer)/notifications')}
          style={[styles.bell, { backgroundColor: theme.surfaceSecondary }]}
        >
          <Ionicons name="notifications-outline" size={22} color={theme.text} />
        </ActionPressable>
      </View>
      <Text role="heading" style={[styles.title, { color: theme.tint }]}>
        {copy.title}
      </Text>
      <Text numberOfLines={1} style={[styles.name, { color: theme.text }]}>
        {user?.name || 'Customer'}
      </Text>
      <Text numberOfLines={1} style={[styles.line, { color: theme.textSecondary }]}>
        {user?.email || '-'}
      </Text>
      <Text style={[styles.line, styles.subtitle, { color: theme.textSecondary }]}>{copy.subtitle}</Text>
      <CurrentTheme />
    </View>
  );
}

/**
 * Only reports the theme; the chips in `ProfileScreen` change it. Both read `useTheme`, so a
 * choice made there shows here too.
 */
function CurrentTheme() {
  const { language } = useI18n();
  // `themePreference` is what the customer chose, `isDark` what is drawn now. They are separate
  // because 'system' alone does not tell which of the two looks is on.
  const { theme, isDark, themePreference } = useTheme();
  const copy = screenCopy[language];
  // Counts only while the preference is 'system': on a dark device the panel then shows
  // `systemDark` and the moon.
  const systemTheme = isDark ? copy.systemDark : copy.systemLight;

  // Any preference but 'system' is used directly as a key of the copy, so 'light' reads
  // `copy.light`. A new preference needs a text of the same name.
  return (
    <View style={[styles.theme, { backgroundColor: theme.surfaceSecondary }]}>
      <View style={styles.themeTexts}>
        <Text style={[styles.small, { color: theme.textSecondary }]}>{copy.currentTheme}</Text>
        <Text style={[styles.themeName, { color: theme.text }]}>
          {themePreference === 'system' ? systemTheme : copy[themePreference]}
        </Text>
      </View>
      <Ionicons name={isDark ? 'moon-outline' : 'sunny-outline'} size={22} color={theme.tint} />
    </View>
  );
}

/**
 * `themeTexts` takes up the free width, which pushes the sun or moon to the far end of the panel.
 * `subtitle` only adds a margin and is used together with `line`.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: spacing.lg },
  bell: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.md },
  title: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  name: { ...font.bold, fontSize: 24, lineHeight: 38 },
  line: { ...font.regular, fontSize: 14, lineHeight: 22 },
  subtitle: { marginTop: spacing.sm },
  theme: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    marginTop: spacing.lg,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderRadius: borderRadius.md,
  },
  themeTexts: { flex: 1 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  themeName: { ...font.semibold, fontSize: 15, lineHeight: 24 },
});
