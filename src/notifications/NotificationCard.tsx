/*
 * Draws one notification of the inbox as a card that can be pressed. Its category decides the icon
 * and the word above the title, and `readAt` decides whether it looks and sounds unread. The card
 * changes nothing itself: opening the notification and marking it as read are up to the caller.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeList } from '@/ui/locale/locale';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { categoryCopy, notificationCategory } from './categories';
import { notificationCenterCopy } from './notificationCenter.copy';
import type { InboxNotification } from './notifications';

/**
 * `onPress` gets no argument, so the caller binds the id of the notification itself.
 */
type NotificationCardProps = { notification: InboxNotification; onPress: () => void };

export function NotificationCard({ notification, onPress }: NotificationCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { title, body, createdAt, readAt } = notification;
  // The entry holds the icon of the category and its name in each language, hence `category.icon`
  // beside `category[language]` below.
  const category = categoryCopy[notificationCategory(notification)];
  // Formatted once for both the label and the last line of the card, so what is heard and what is
  // seen agree.
  const date = formatDate(createdAt, 'dateToTheSecond', language);
  // An empty array adds nothing to the label when spread. An unread card is therefore announced as
  // "Unread, Order, Your order is on the way, …" and a read one starts with "Order".
  const state = readAt ? [] : [notificationCenterCopy[language].unread];

  // The label carries in words what the dot and the tinted border show by colour alone, and the
  // title and body in full, though they are cut to three and two lines on the screen. Adding `18`
  // to the tint gives it an alpha of 24/255, about 9%, which works only while the tint is a
  // six-digit hex colour.
  return (
    <ActionPressable
      label={localeList([...state, category[language], title, body, date], language)}
      onPress={onPress}
      style={[styles.card, { backgroundColor: theme.card, borderColor: readAt ? theme.cardBorder : theme.tint }]}
    >
      <View style={[styles.tile, { backgroundColor: `${theme.tint}18` }]}>
        <Ionicons name={category.icon} size={21} color={theme.tint} />
      </View>
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={[styles.category, { color: theme.textSecondary }]}>{category[language]}</Text>
          {!readAt && <View style={[styles.dot, { backgroundColor: theme.tint }]} />}
        </View>
        <Text numberOfLines={3} style={[styles.title, { color: theme.text }]}>
          {title}
        </Text>
        <Text numberOfLines={2} style={[styles.body, { color: theme.textSecondary }]}>
          {body}
        </Text>
        <Text style={[styles.date, { color: theme.textSecondary }]}>{date}</Text>
      </View>
    </ActionPressable>
  );
}

/**
 * `texts` takes the width that the tile of 42 leaves, so that long titles wrap inside the card.
 * `category` does the same in its row, which keeps the dot at the far end.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: spacing.md,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  tile: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.md },
  texts: { flex: 1, gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.sm },
  category: { ...font.medium, flex: 1, fontSize: 12, lineHeight: 19 },
  dot: { width: 9, height: 9, borderRadius: borderRadius.full },
  title: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  body: { ...font.regular, fontSize: 13, lineHeight: 21 },
  date: { ...font.regular, marginTop: 2, fontSize: 12, lineHeight: 19 },
});
