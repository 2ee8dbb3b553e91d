/*
 * Draws one row per number of stars, from the highest down, each with a bar for its share of all
 * reviews and the plain count. A missing summary gives the same rows with empty bars and zeros.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { baseColors, type ColorScheme } from '@/ui/theme/palettes';
import type { RatingSummary } from '../reviews';
import { STARS } from './ratings';

type RatingDistributionProps = {
  summary: RatingSummary | undefined;
  theme: ColorScheme;
  barColor: string;
  /** Shows a small star beside each row's number of stars. */
  hasStars?: boolean;
};

/** Bars for the share of reviews with five stars, four stars and so on. */
export function RatingDistribution({ summary, theme, barColor, hasStars = false }: RatingDistributionProps) {
  // The shares are measured against this total and not against the sum of the rows.
  const all = summary?.count ?? 0;
  return (
    <View style={styles.rows}>
      {STARS.toReversed().map((star) => {
        const count = summary?.distribution[star] ?? 0;
        // With 3 of 12 reviews the share is 0.25 and the bar 25% wide. The check for 0 avoids
        // dividing by zero, which would give a width of NaN%, and the cap keeps a bar within its
        // track if a row's count exceeds the total.
        const share = all > 0 ? Math.min(1, count / all) : 0;
        return (
          <View key={star} style={styles.row}>
            <Text style={[styles.star, { color: theme.textSecondary }]}>{star}</Text>
            {hasStars && <Ionicons name="star" size={12} color={baseColors.warning} />}
            <View style={[styles.track, { backgroundColor: theme.surfaceSecondary }]}>
              <View style={[styles.bar, { width: `${share * 100}%`, backgroundColor: barColor }]} />
            </View>
            <Text style={[styles.count, { color: theme.textSecondary }]}>{count}</Text>
          </View>
        );
      })}
    </View>
  );
}

/**
 * The fixed width of the star number and the minimum width of the count keep the tracks equally
 * long from row to row.
 */
const styles = StyleSheet.create({
  rows: { alignSelf: 'stretch', gap: 6 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  star: { ...font.semibold, width: 10, fontSize: 12, lineHeight: 18, textAlign: 'center' },
  track: { flex: 1, height: 7, borderRadius: 4, overflow: 'hidden' },
  bar: { height: '100%', borderRadius: 4 },
  count: { ...font.regular, minWidth: 26, fontSize: 12, lineHeight: 18, textAlign: 'center' },
});
