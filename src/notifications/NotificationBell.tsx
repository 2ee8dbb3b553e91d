/*
 * Shows a bell that opens the notification centre of the given role. One unread count feeds both
 * the spoken label and the badge, but by different rules: the label tells the exact number, zero
 * included, while the badge is shortened and disappears at zero.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { MobileRole } from '@/core/session/record';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { inkOnTint } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { notificationBellCopy } from './notificationBell.copy';
import { notificationCentres } from './notifications';
import { useNotificationUnreadCount } from './notifications.queries';

/**
 * Button that opens the notification centre of a workspace. A badge shows the number of unread notifications, for roles
 * that have such a count.
 */
export function NotificationBell({ role }: { role: MobileRole }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = notificationBellCopy[language];
  // Undefined as long as there is no usable count. The label is then the bare word, without "0
  // unread", which would claim something unknown.
  const { data: count } = useNotificationUnreadCount(role);
  // For a count of 100 the badge reads "99+" while the label still says "100 unread".
  const badge = unreadBadgeLabel(count);

  return (
    <ActionPressable
      testID={`${role}:home:notifications`}
      label={count === undefined ? copy.label : `${copy.label}${copy.comma} ${count} ${copy.unread}`}
      accessibilityHint={copy.hint}
      onPress={() => openScreen(notificationCentres[role])}
      style={[styles.button, { backgroundColor: theme.surfaceSecondary, borderColor: theme.cardBorder }]}
      pressedStyle={styles.pressed}
    >
      <Ionicons name="notifications-outline" size={23} color={theme.text} />
      {badge && (
        <View
          pointerEvents="none"
          style={[styles.badge, { backgroundColor: theme.tint, borderColor: theme.background }]}
        >
          <Text style={[styles.count, { color: inkOnTint(theme) }]}>{inOwnDirection(badge)}</Text>
        </View>
      )}
    </ActionPressable>
  );
}

/**
 * The default turns an unknown count into 0, so it draws no badge, just as a real zero does.
 */
function unreadBadgeLabel(count = 0): string | undefined {
  // Must not return 0 here: `badge && …` would then render a bare number outside a `Text`, which
  // React Native doesn't accept. Undefined renders nothing.
  if (count <= 0) return undefined;
  // 99 stays "99" and 100 becomes "99+", so the text has three characters at most.
  return count > 99 ? '99+' : String(count);
}

/**
 * The badge is a circle for one digit, as its least width equals its height of 22, and grows into
 * a pill for "99+". `end` instead of `right` puts it on the other side in a right-to-left layout.
 */
const styles = StyleSheet.create({
  button: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 16 },
  pressed: { opacity: 0.7 },
  badge: {
    position: 'absolute',
    top: -4,
    end: -3,
    minWidth: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderWidth: 2,
    borderRadius: 11,
  },
  count: { ...font.bold, fontSize: 10, lineHeight: 15 },
});
