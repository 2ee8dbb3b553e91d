/*
 * Draws the top row of the inbox: a way back, the title with the unread count beneath it, and a
 * button that marks everything as read. The row keeps no state. The caller supplies the count and
 * does the marking, while the words follow the current language and the colours the theme.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { BackButton } from '@/ui/widgets/BackButton';
import { notificationCenterCopy } from './notificationCenter.copy';

type InboxHeadingProps = {
  /** Undefined until the server has sent the count. */
  unread: number | undefined;
  /**
   * May return a promise. The one that `NotificationCenter` passes settles with the request and
   * doesn't reject, as the failure is told above the list.
   */
  onMarkAll: () => unknown;
};

/**
 * An unknown count and a count of zero differ here. Undefined gives "— unread" in English and
 * leaves the button enabled, as there may be something to mark. Only an exact 0 gives "0 unread"
 * and disables it.
 */
export function InboxHeading({ unread, onMarkAll }: InboxHeadingProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = notificationCenterCopy[language];
  return (
    <View style={styles.row}>
      <BackButton glyph="chevron" />
      <View style={styles.texts}>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {copy.title}
        </Text>
        <Text accessibilityLiveRegion="polite" style={[styles.unread, { color: theme.textSecondary }]}>
          {`${unread === undefined ? '—' : formatCount(unread, language)} ${copy.unreadCount}`}
        </Text>
      </View>
      <ActionPressable
        label={copy.markAll}
        disabled={unread === 0}
        onPress={onMarkAll}
        style={[styles.markAll, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
        blockedStyle={styles.blocked}
      >
        {({ busy }) =>
          busy ? (
            <ActivityIndicator size="small" color={theme.tint} />
          ) : (
            <Ionicons name="checkmark-done-outline" size={23} color={theme.tint} />
          )
        }
      </ActionPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 22, lineHeight: 34 },
  unread: { ...font.regular, fontSize: 13, lineHeight: 21 },
  markAll: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 15,
  },
  blocked: { opacity: 0.45 },
});
