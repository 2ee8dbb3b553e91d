/*
 * Stacks the average as a number, the same average as stars, the number of reviews and their
 * distribution in a frame that the caller supplies. A missing summary still renders: the average
 * becomes a dash, no star is filled and the count reads 0.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { baseColors, type ColorScheme } from '@/ui/theme/palettes';
import type { RatingSummary } from '../reviews';
import { RatingDistribution } from './RatingDistribution';
import { averageText } from './ratings';
import { ratingsCopy } from './ratings.copy';
import { Stars } from './Stars';

type RatingSummaryCardProps = {
  summary: RatingSummary | undefined;
  language: Language;
  theme: ColorScheme;
  frame: ViewStyle;
};

/**
 * `frame` comes after the card's own style, so its values win where both set one. Number and stars
 * round separately: 4.25 reads "4.3" but fills four stars.
 */
export function RatingSummaryCard({ summary, language, theme, frame }: RatingSummaryCardProps) {
  return (
    <View style={[styles.card, frame]}>
      <Text style={[styles.average, { color: theme.text }]}>{averageText(summary?.average)}</Text>
      <Stars value={summary?.average ?? 0} size={22} />
      <Text style={[styles.count, { color: theme.textSecondary }]}>
        {`${summary?.count ?? 0} ${ratingsCopy[language].reviews}`}
      </Text>
      <RatingDistribution summary={summary} theme={theme} barColor={baseColors.warning} hasStars />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 6, padding: 20 },
  average: { ...font.bold, fontSize: 44, lineHeight: 66 },
  count: { ...font.regular, marginBottom: 10, fontSize: 13, lineHeight: 21 },
});
