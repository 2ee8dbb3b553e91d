/*
 * Shows one review: the reviewer's initial and name, the date and order reference, the stars and
 * the comment. The date, the reference and the comment may each be missing, and the card then
 * closes up without leaving a gap or a stray separator.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import type { ColorScheme } from '@/ui/theme/palettes';
import type { RatingReview } from '../reviews';
import { Stars } from './Stars';

type ReviewCardProps = { review: RatingReview; language: Language; theme: ColorScheme; frame: ViewStyle };

export function ReviewCard({ review, language, theme, frame }: ReviewCardProps) {
  const { reviewerName, createdAt, orderReference, comment, rating } = review;
  // Destructuring takes a whole code point, so an emoji at the start of a name is not cut in half.
  // A blank name has no first character, and the default keeps `toUpperCase` from failing on
  // undefined.
  const [initial = ''] = reviewerName.trim();
  // A word joiner at the hyphen keeps the reference on one line.
  const reference = orderReference?.replaceAll('-', '\u2060-\u2060');
  // An unreadable date gives an empty text and the reference may be undefined. Both are dropped
  // before joining, so the dot appears only between two parts: "1 Jan 2026 · 4711", but just
  // "4711" without a date.
  const origin = [formatDate(createdAt, 'date', language), reference].filter(Boolean).join(' · ');
  return (
    <View style={[styles.card, frame]}>
      <View style={styles.head}>
        <View style={[styles.avatar, { backgroundColor: theme.surfaceSecondary }]}>
          <Text allowFontScaling={false} style={[styles.initial, { color: theme.tint }]}>
            {initial.toUpperCase()}
          </Text>
        </View>
        <View style={styles.person}>
          <Text numberOfLines={2} style={[styles.name, { color: theme.text }]}>
            {reviewerName}
          </Text>
          <DottedText style={[styles.origin, { color: theme.textSecondary }]}>{origin}</DottedText>
        </View>
        <Stars value={rating} size={14} />
      </View>
      {comment ? (
        // Comments may be in either language. Their own direction keeps the full stop at the end.
        <Text style={[styles.comment, { color: theme.text }]}>{inOwnDirection(comment)}</Text>
      ) : null}
    </View>
  );
}

/**
 * The avatar's radius is half its side of 42, which makes it a circle. Its size is fixed, which is
 * why the initial does not scale with the system's font size.
 */
const styles = StyleSheet.create({
  card: { gap: 12, padding: 16 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  avatar: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: 21 },
  initial: { ...font.bold, fontSize: 16, lineHeight: 25 },
  person: { flex: 1, gap: 1 },
  name: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  origin: { ...font.regular, fontSize: 12, lineHeight: 19 },
  comment: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
