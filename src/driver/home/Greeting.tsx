/*
 * Draws the top row of the driver's home: the avatar opens the profile, the name comes from the
 * signed-in user, and the bell is set to the driver's role.
 */
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { NotificationBell } from '@/notifications/NotificationBell';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { UserAvatar } from '@/ui/widgets/UserAvatar';

/** The driver's name, with links to the profile and the notifications. */
export function Greeting() {
  const { t } = useI18n();
  const { theme } = useTheme();
  // There may be no user, for instance around signing out. The heading is then empty, and the row
  // keeps its other parts.
  const { user } = useAuth();
  return (
    <View style={styles.row}>
      <ActionPressable label={t('driver.profile')} onPress={() => openScreen('/(driver)/profile')}>
        <UserAvatar size={46} />
      </ActionPressable>
      <View style={styles.texts}>
        <Text style={[styles.welcome, { color: theme.textSecondary }]}>{t('common.welcome')}</Text>
        <Text role="heading" numberOfLines={2} style={[styles.name, { color: theme.text }]}>
          {user?.name}
        </Text>
      </View>
      <NotificationBell role="driver" />
    </View>
  );
}

/**
 * `texts` takes the width left between the avatar and the bell, so a long name wraps within it, to
 * two lines at most, instead of pushing the bell off the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  welcome: { ...font.medium, fontSize: 14, lineHeight: 22 },
  name: { ...font.bold, fontSize: 20, lineHeight: 30 },
});
