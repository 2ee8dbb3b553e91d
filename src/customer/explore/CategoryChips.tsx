/*
 * Draws a sideways scrolling row of filter chips: one for all categories, followed by one for each
 * category with its icon, label and count. The row keeps no state of its own. A press hands a
 * route key to onSelect, and the highlight moves once the caller passes that key back as selected.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { copyFor } from '@/catalogue/browse/explore.copy';
import { ALL_CATEGORIES, type CategoryChip } from '@/catalogue/browse/exploreFilters';
import { Text } from '@/ui/controls/Text';
import MaterialCommunityIcons from '@/ui/icons/MaterialCommunityIcons';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { inkOnTint } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

type CategoryChipsProps = {
  categories: readonly CategoryChip[];
  /**
   * Either ALL_CATEGORIES or the routeKey of a category. A value that matches neither leaves every
   * chip unselected.
   */
  selected: string;
  onSelect: (routeKey: string) => void;
};

export function CategoryChips({ categories, selected, onSelect }: CategoryChipsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { all } = copyFor(language);
  // Decides the fill and the ink together: the text takes the ink meant for a tinted ground only
  // while the chip is filled with the tint.
  const isAll = selected === ALL_CATEGORIES;

  return (
    <SteadyScroll
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.rail}
      contentContainerStyle={styles.chips}
    >
      <Chip label={all} isSelected={isAll} color={theme.tint} isFilled={isAll} onPress={() => onSelect(ALL_CATEGORIES)}>
        <Text style={[styles.label, { color: isAll ? inkOnTint(theme) : theme.text }]}>{all}</Text>
      </Chip>
      {categories.map(({ key, routeKey, label, count, accent }) => (
        <Chip
          key={key}
          label={`${label}, ${formatCount(count, language)}`}
          isSelected={routeKey === selected}
          color={accent.color}
          onPress={() => onSelect(routeKey)}
        >
          <MaterialCommunityIcons name={accent.icon} size={18} color={accent.color} />
          <Text numberOfLines={1} style={[styles.label, { color: theme.text }]}>
            {label}
          </Text>
          <Text style={[styles.count, { color: theme.textSecondary }]}>{formatCount(count, language)}</Text>
        </Chip>
      ))}
    </SteadyScroll>
  );
}

type ChipProps = {
  /**
   * The name of the whole chip for screen readers, such as "Toys, 1" for a category with one
   * store. The tests of the explore screen press chips by it.
   */
  label: string;
  isSelected: boolean;
  color: string;
  /** Fills the selected chip with its full colour instead of a light tint. */
  isFilled?: boolean;
  onPress: () => void;
  children: ReactNode;
};

function Chip({ label, isSelected, color, isFilled = false, onPress, children }: ChipProps) {
  const { theme } = useTheme();
  // The light tint is made by adding two hex digits for opacity, so color has to be a six-digit
  // hex value: #336699 becomes #33669920, which is 32/255 or about 13% opaque. A named or rgb()
  // colour would give an invalid background.
  const colors = isSelected
    ? { backgroundColor: isFilled ? color : `${color}20`, borderColor: color }
    : { backgroundColor: theme.surfaceSecondary, borderColor: theme.cardBorder };
  return (
    <ActionPressable label={label} aria-selected={isSelected} onPress={onPress} style={[styles.chip, colors]}>
      {children}
    </ActionPressable>
  );
}

/**
 * The negative margin of the rail and the padding of its content are equal, so the first chip
 * still lines up with the rest of the card. The maximum width of a label makes a long category
 * name end on its single line instead of stretching the chip.
 */
const styles = StyleSheet.create({
  // Lets the chips scroll to the edges of the card around them.
  rail: { flexGrow: 0, marginHorizontal: -spacing.lg },
  chips: { gap: spacing.sm, paddingHorizontal: spacing.lg },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: borderRadius.full,
  },
  label: { ...font.semibold, maxWidth: 170, fontSize: 13, lineHeight: 21 },
  count: { ...font.medium, fontSize: 12, lineHeight: 20 },
});
