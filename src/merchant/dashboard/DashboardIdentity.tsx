/*
 * Shows who is signed in and offers a way to the notifications screen. The name comes from the
 * auth context and the unread count from the notifications query, so neither is passed in as a
 * prop. An absent or empty name gives way to the greeting.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { openScreen } from '@/ui/openScreen';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { UserAvatar } from '@/ui/widgets/UserAvatar';
import { useMerchantNotifications } from '../merchantNotifications.queries';
import { merchantDanger } from '../workspace/merchantColors';
import { dashboardCopy, shortcutCopy } from './dashboard.copy';

/** The signed-in merchant, and a bell that shows whether there are unread notifications. */
export function DashboardIdentity() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { user } = useAuth();
  // The count feeds both the dot and the spoken label, so they agree. With 3 unread the English
  // label is "Notifications, 3"; with 0 it is plain "Notifications" and the dot is left out.
  const { unreadCount } = useMerchantNotifications();
  const copy = dashboardCopy[language];
  const { notifications } = shortcutCopy[language];

  return (
    <View style={styles.row}>
      <UserAvatar size={42} />
      <View style={styles.names}>
        <Text style={[styles.eyebrow, { color: theme.textSecondary }]}>{`NOLTO DEVID / ${copy.section}`}</Text>
        <Text numberOfLines={1} style={[styles.name, { color: theme.text }]}>
          {user?.name || copy.greeting}
        </Text>
      </View>
      <ActionPressable
        label={unreadCount > 0 ? `${notifications}, ${formatCount(unreadCount, language)}` : notifications}
        onPress={() => openScreen('/(merchant)/notifications')}
        style={[styles.bell, { backgroundColor: theme.card, borderColor: theme.border }]}
      >
        <Ionicons name="notifications-outline" size={21} color={theme.text} />
        {unreadCount > 0 && <View style={[styles.dot, { borderColor: theme.card }]} />}
      </ActionPressable>
    </View>
  );
}

/**
 * The dot lies over the bell icon. It is placed with `end` rather than `right`, so it changes
 * sides in a right-to-left layout. Its border takes the card colour and looks like a gap between
 * dot and icon; 11 points less 2 on either side leave 7 of red.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  names: { flex: 1 },
  eyebrow: { ...font.semibold, fontSize: 11, lineHeight: 18 },
  name: { ...font.bold, fontSize: 16, lineHeight: 26 },
  bell: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 23 },
  dot: {
    position: 'absolute',
    top: 10,
    end: 11,
    width: 11,
    height: 11,
    borderWidth: 2,
    borderRadius: 6,
    backgroundColor: merchantDanger,
  },
});
