/*
 * Draws a card with the average, its stars and the number of reviews beside the bars of
 * RatingDistribution. All figures come from the summary that is passed in; the card keeps no state
 * and starts no request. Without a summary the layout stays the same, with stars and count at 0
 * and averageText deciding what to show for a missing average.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import type { RatingSummary } from '../reviews';
import { RatingDistribution } from './RatingDistribution';
import { averageText } from './ratings';
import { ratingsCopy } from './ratings.copy';
import { Stars } from './Stars';

/** Average and distribution of a driver's ratings, shown to the driver. */
export function DriverRatingSummary({ summary }: { summary: RatingSummary | undefined }) {
  const { language } = useI18n();
  // The tile behind the star appends 1C to colors.warning as alpha digits, about 11 percent
  // opacity (28 of 255). This relies on the colour being written as a six-digit hex value.
  const { theme, colors } = useTheme();
  const text = ratingsCopy[language];
  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <View style={styles.head}>
        <View style={[styles.tile, { backgroundColor: `${colors.warning}1C` }]}>
          <Ionicons name="star" size={20} color={colors.warning} />
        </View>
        <Text style={[styles.title, { color: theme.text }]}>{text.driverSummary}</Text>
      </View>
      <View style={styles.figures}>
        <View style={styles.score}>
          <Text style={[styles.average, { color: theme.text }]}>{averageText(summary?.average)}</Text>
          <Stars value={summary?.average ?? 0} size={13} />
          <Text style={[styles.count, { color: theme.textSecondary }]}>{`${summary?.count ?? 0} ${text.reviews}`}</Text>
        </View>
        <View style={styles.distribution}>
          <RatingDistribution summary={summary} theme={theme} barColor={colors.info} />
        </View>
      </View>
    </View>
  );
}

/**
 * The score is as wide as its content, and distribution takes the rest of the row. Without that
 * flex the bars would have no width to fill, since their tracks stretch too.
 */
const styles = StyleSheet.create({
  card: { gap: 18, padding: 20, borderWidth: 1, borderRadius: 26 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  tile: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: 15 },
  title: { ...font.bold, flex: 1, fontSize: 17, lineHeight: 26 },
  figures: { flexDirection: 'row', alignItems: 'center', gap: 20 },
  score: { alignItems: 'center', gap: 4 },
  average: { ...font.bold, fontSize: 40, lineHeight: 60 },
  count: { ...font.regular, fontSize: 12, lineHeight: 19, textAlign: 'center' },
  distribution: { flex: 1 },
});
