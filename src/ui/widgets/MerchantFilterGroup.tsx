/*
 * Lays out filter chips under an optional heading, either wrapped over several lines or on one
 * rail that scrolls sideways. It keeps no state: the caller says which items are active, and each
 * press goes to that item's own handler, so whether one or several filters may be active at once
 * is up to the caller.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '../controls/Text';
import { SteadyScroll } from '../page/SteadyScroll';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { CommerceFilterChip } from './CommerceFilterChip';

type FilterItem = { key: string; label: string; active: boolean; onPress: () => unknown };

type MerchantFilterGroupProps = {
  title?: string;
  items: FilterItem[];
  /** Puts the filters on one line that scrolls sideways. */
  compact?: boolean;
};

const WIDE_WINDOW = 1180;

export function MerchantFilterGroup({ title, items, compact = false }: MerchantFilterGroupProps) {
  const { theme } = useTheme();
  const { width } = useWindowDimensions();
  // At exactly 1180 the chips already get their own width. Below that, three bases of 28% make 84%
  // and leave the rest for two gaps of 8, while a fourth would need 112% and wraps. As these chips
  // also grow, one left alone on the last line fills it.
  const chipInGrid = width >= WIDE_WINDOW ? styles.ownWidth : styles.third;
  const chips = items.map(({ key, label, active, onPress }) => (
    <CommerceFilterChip
      key={key}
      label={label}
      selected={active}
      onPress={onPress}
      style={compact ? styles.inRail : chipInGrid}
    />
  ));

  return (
    <View style={styles.group}>
      {title ? <Text style={[styles.title, { color: theme.textSecondary }]}>{title}</Text> : null}
      {compact ? (
        <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.rail}>
          {chips}
        </SteadyScroll>
      ) : (
        <View style={styles.grid}>{chips}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { width: '100%', gap: 8 },
  title: { ...font.semibold, fontSize: 12, lineHeight: 19 },
  rail: { gap: 8, paddingVertical: 2 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 2 },
  inRail: {
    flexGrow: 0,
    flexShrink: 0,
    minHeight: 44,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 14,
  },
  ownWidth: { minWidth: 96 },
  // Three chips fill a line.
  third: { flexBasis: '28%', flexGrow: 1 },
});
