/*
 * Draws a pressable card that sums up the customer reviews in an average and a count and leads to
 * the full list. The parent supplies the data, the loading flag and the action, so the card itself
 * neither reads nor navigates. Average and count follow different conditions: the first depends on
 * loading, the second only on whether there is data.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { localeChevron } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { baseColors, type ColorScheme } from '@/ui/theme/palettes';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { RatingsPage } from '../reviews';
import { averageText } from './ratings';
import { ratingsCopy } from './ratings.copy';

type PublicRatingPreviewProps = {
  language: Language;
  theme: ColorScheme;
  /**
   * Can be undefined even when loading is false; the card then shows no count and leaves the
   * average to averageText.
   */
  data: RatingsPage | undefined;
  loading: boolean;
  /** Opens the list of all reviews. */
  onPress: () => void;
};

export function PublicRatingPreview({ language, theme, data, loading, onPress }: PublicRatingPreviewProps) {
  const text = ratingsCopy[language];
  // Loading wins over data, so an average that is already known gives way to the ellipsis while
  // loading is true. The count stays visible in that case.
  const average = loading ? '…' : averageText(data?.summary.average);
  // No number until the reviews have been read: 0 would be wrong.
  const count = data ? `(${data.summary.count})` : '';
  // The whole card is one press target, so its label joins heading, figures and link text into a
  // single string.
  return (
    <ActionPressable
      label={`${text.customerReviews}: ${average} ${count}. ${text.viewAll}`}
      onPress={onPress}
      style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <View style={styles.texts}>
        <Text style={[styles.title, { color: theme.text }]}>{text.customerReviews}</Text>
        <View style={styles.figures}>
          <Ionicons name="star" size={17} color={baseColors.warning} />
          <Text style={[styles.average, { color: theme.text }]}>{average}</Text>
          <Text style={[styles.count, { color: theme.textSecondary }]}>{count}</Text>
        </View>
        <Text style={[styles.link, { color: theme.tint }]}>{text.viewAll}</Text>
      </View>
      <Ionicons name={localeChevron(language)} size={20} color={theme.textTertiary} />
    </ActionPressable>
  );
}

/**
 * The texts take up the free width, which pushes the chevron to the far edge of the card.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, borderWidth: 1, borderRadius: 22 },
  texts: { flex: 1, gap: 4 },
  title: { ...font.bold, fontSize: 16, lineHeight: 25 },
  figures: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  average: { ...font.bold, fontSize: 15, lineHeight: 23 },
  count: { ...font.regular, fontSize: 13, lineHeight: 21 },
  link: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});
