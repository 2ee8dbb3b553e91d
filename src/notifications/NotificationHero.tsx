/*
 * Draws the head of a notification's details: a gradient card with category, read state, title and
 * body, and below it two tiles for the day and the exact time. It holds no state and derives
 * everything from the event, the language and the theme. The category is worked out from the
 * event, and its entry in categoryCopy supplies both the icon and the name, so the two match.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { formatDate } from '@/ui/locale/formatDate';
import { commerceBrand, commerceRadius, commerceSpace } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { categoryCopy, notificationCategory } from './categories';
import { FactTile } from './FactTiles';
import { notificationDetailsCopy } from './notificationDetails.copy';
import type { InboxNotification } from './notifications';

/**
 * isShort only swaps the title style, from font size 21 to 17; the rest of the layout stays the
 * same.
 */
type NotificationHeroProps = { event: InboxNotification; language: Language; isShort: boolean };

/** Title, text and date of a notification. */
export function NotificationHero({ event, language, isShort }: NotificationHeroProps) {
  // The theme changes only the second gradient colour. The texts on the card have fixed light
  // colours, so both variants of that colour have to stay dark enough to read them on.
  const { isDark } = useTheme();
  // Whether readAt is set decides both the icon and the wording of the pill. An empty body is left
  // out altogether, because an empty text would still add a gap to the card.
  const { title, body, createdAt, readAt } = event;
  const copy = notificationDetailsCopy[language];
  const category = categoryCopy[notificationCategory(event)];
  // The gradient follows the reading direction. Its x values are fractions of the width counted
  // from the left, so Arabic gets start 1 and end 0, which puts the brand colour at the right
  // edge; otherwise it begins at the left.
  const [start, end] = language === 'ar' ? [1, 0] : [0, 1];

  return (
    <>
      <LinearGradient
        colors={[commerceBrand.secondary, isDark ? '#123353' : '#154779']}
        start={{ x: start, y: 0 }}
        end={{ x: end, y: 0 }}
        style={styles.hero}
      >
        <View style={styles.row}>
          <View style={styles.tile}>
            <Ionicons name={category.icon} size={21} color="#FFFFFF" />
          </View>
          <Text style={styles.category}>{category[language]}</Text>
          <View style={styles.pill}>
            {readAt ? (
              <Ionicons name="checkmark-circle" size={15} color="#8DE0CD" />
            ) : (
              <View style={styles.unreadDot} />
            )}
            <Text style={styles.state}>{readAt ? copy.read : copy.unread}</Text>
          </View>
        </View>
        <Text selectable role="heading" style={isShort ? styles.shortTitle : styles.title}>
          {title}
        </Text>
        {body !== '' && (
          <Text selectable style={styles.body}>
            {body}
          </Text>
        )}
      </LinearGradient>
      <View style={styles.times}>
        <View style={styles.time}>
          <FactTile label={copy.date} value={formatDate(createdAt, 'date', language)} language={language} />
        </View>
        <View style={styles.time}>
          <FactTile label={copy.time} value={formatDate(createdAt, 'toTheSecond', language)} language={language} />
        </View>
      </View>
    </>
  );
}

/**
 * In the row, category takes the free width and so pushes the pill to the far end. Its minWidth of
 * 90 makes the row wrap on narrow cards instead of squeezing the name further.
 */
const styles = StyleSheet.create({
  hero: { gap: commerceSpace.sm, padding: commerceSpace.lg, borderRadius: commerceRadius.large },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: commerceSpace.sm },
  tile: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: commerceRadius.medium,
    backgroundColor: 'rgba(255,255,255,0.14)',
  },
  category: { ...font.medium, flex: 1, minWidth: 90, color: '#DCE9FA', fontSize: 13, lineHeight: 21 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: commerceRadius.pill,
    backgroundColor: 'rgba(255,255,255,0.14)',
  },
  unreadDot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#BBD8FF' },
  state: { ...font.medium, color: '#FFFFFF', fontSize: 12, lineHeight: 19 },
  title: { ...font.bold, color: '#FFFFFF', fontSize: 21, lineHeight: 33 },
  shortTitle: { ...font.bold, color: '#FFFFFF', fontSize: 17, lineHeight: 27 },
  body: { ...font.regular, color: '#DCE9FA', fontSize: 14, lineHeight: 23 },
  time: { flex: 1 },
  times: { flexDirection: 'row', gap: commerceSpace.sm },
});
