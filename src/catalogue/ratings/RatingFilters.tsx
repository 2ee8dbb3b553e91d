/*
 * Draws the controls that narrow a list of reviews to a number of stars and switch its order
 * between newest and oldest first. The parent holds both choices: a press only reports the new
 * value, and the chips change when it comes back as a prop. The order switch has two places,
 * beside a heading for drivers and at the end of the row of chips otherwise.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { baseColors, type ColorScheme } from '@/ui/theme/palettes';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { merchantPresentation } from '@/ui/widgets/pagePresentation';
import { type ReviewOrder, STARS } from './ratings';
import { ratingsCopy } from './ratings.copy';

/**
 * What each chip needs for its appearance, passed on as a whole.
 */
type Look = { theme: ColorScheme; commerce: boolean };

type RatingFiltersProps = Look & {
  language: Language;
  driver: boolean;
  /** Lists only reviews with this many stars. Undefined lists all. */
  stars: number | undefined;
  /**
   * Called with undefined by the chip for all reviews. Pressing a star that is already selected
   * reports the same star again and does not clear the filter.
   */
  onStars: (stars: number | undefined) => void;
  order: ReviewOrder;
  onOrder: (order: ReviewOrder) => void;
};

export function RatingFilters({ language, driver, stars, onStars, order, onOrder, ...look }: RatingFiltersProps) {
  const { theme } = look;
  const text = ratingsCopy[language];
  // There are only two orders, so one control is enough: it shows the current order and a press
  // asks for the other.
  const turnOrder = () => onOrder(order === 'newest' ? 'oldest' : 'newest');
  // Built once because both places for the switch show the same icon and text; only one of them is
  // rendered at a time.
  const orderLabel = (
    <>
      <Ionicons name="swap-vertical" size={16} color={theme.tint} />
      <Text style={[styles.label, { color: theme.text }]}>{text[order]}</Text>
    </>
  );

  return (
    <View style={styles.filters}>
      {driver && (
        <View style={styles.section}>
          <Text role="heading" style={[styles.title, { color: theme.text }]}>
            {text.customerReviews}
          </Text>
          <ActionPressable label={text[order]} onPress={turnOrder} style={styles.order}>
            {orderLabel}
          </ActionPressable>
        </View>
      )}
      <SteadyScroll
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.rail}
        contentContainerStyle={styles.chips}
      >
        <Chip {...look} label={text.all} selected={stars === undefined} onPress={() => onStars(undefined)}>
          <Text style={[styles.label, { color: theme.text }]}>{text.all}</Text>
        </Chip>
        {STARS.toReversed().map((star) => (
          <Chip {...look} key={star} label={`${star} / 5`} selected={stars === star} onPress={() => onStars(star)}>
            <Ionicons name="star" size={14} color={baseColors.warning} />
            <Text style={[styles.label, { color: theme.text }]}>{star}</Text>
          </Chip>
        ))}
        {!driver && (
          <Chip {...look} label={text[order]} onPress={turnOrder}>
            {orderLabel}
          </Chip>
        )}
      </SteadyScroll>
    </View>
  );
}

/**
 * Without selected, a chip looks unselected and passes no selected state on. The order switch uses
 * this, since it is an action and not one of the filter's choices.
 */
type ChipProps = Look & { label: string; selected?: boolean; onPress: () => void; children: ReactNode };

function Chip({ theme, commerce, label, selected, onPress, children }: ChipProps) {
  // These colours come last in the chip's styles, so they also apply over the look that commerce
  // adds. Selection therefore stays visible in both looks.
  const colors = selected
    ? { backgroundColor: theme.surfaceSecondary, borderColor: theme.tint }
    : { backgroundColor: theme.card, borderColor: theme.border };
  return (
    <ActionPressable
      label={label}
      aria-selected={selected}
      onPress={onPress}
      style={[styles.chip, commerce && merchantPresentation.chip, colors]}
    >
      {children}
    </ActionPressable>
  );
}

/**
 * The padding of 20 inside the row of chips offsets its margin of -20, so the first chip still
 * lines up with the rest of the page before scrolling. The two numbers have to change together.
 */
const styles = StyleSheet.create({
  filters: { gap: 12 },
  section: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { ...font.bold, flex: 1, fontSize: 18, lineHeight: 28 },
  order: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  // Stretches the chips over the page's margins, so that one cut off at the edge shows that there are more.
  rail: { marginHorizontal: -20 },
  chips: { gap: 8, paddingHorizontal: 20 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 22,
  },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});
