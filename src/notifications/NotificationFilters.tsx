/*
 * Renders one row of chips for the read state and, below it, a horizontally scrolling row of
 * category chips. It keeps no selection of its own: the chosen values come in as props and a press
 * only calls the matching callback, so the highlighted chip changes once the parent passes the new
 * value back.
 */
import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { spacing } from '@/ui/theme/commerceTokens';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { CommerceFilterChip } from '@/ui/widgets/CommerceFilterChip';
import { categoryCopy, type NotificationCategory } from './categories';
import { notificationCenterCopy } from './notificationCenter.copy';

/**
 * The order here is the order of the chips. Each entry also serves as a key into the copy for its
 * label, so a new filter needs a text under the same name.
 */
const readFilters = ['all', 'unread', 'read'] as const;
export type ReadFilter = (typeof readFilters)[number];

type NotificationFiltersProps = {
  readFilter: ReadFilter;
  onReadFilter: (filter: ReadFilter) => void;
  /** Categories that occur in the inbox. The filter is hidden if there is only one. */
  categories: NotificationCategory[];
  /**
   * 'all' means that no category is singled out. It is also the key of the chip put in front of
   * the categories.
   */
  category: NotificationCategory | 'all';
  onCategory: (category: NotificationCategory | 'all') => void;
};

export function NotificationFilters(props: NotificationFiltersProps) {
  const { readFilter, onReadFilter, categories, category, onCategory } = props;
  const { language } = useI18n();
  const copy = notificationCenterCopy[language];
  return (
    <View style={styles.rows}>
      <View style={styles.row}>
        {readFilters.map((filter) => (
          <CommerceFilterChip
            key={filter}
            label={copy[filter]}
            selected={filter === readFilter}
            onPress={() => onReadFilter(filter)}
          />
        ))}
      </View>
      {categories.length > 1 && (
        <SteadyScroll
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.rail}
          contentContainerStyle={styles.chips}
        >
          <ChoiceChips
            label={copy.allTypes}
            choices={[
              { key: 'all', label: copy.allTypes },
              ...categories.map((key) => ({ key, label: categoryCopy[key][language], icon: categoryCopy[key].icon })),
            ]}
            chosen={category}
            onChoose={onCategory}
          />
        </SteadyScroll>
      )}
    </View>
  );
}

/**
 * The rail's negative margin widens it by spacing.lg on both sides and the chips' padding gives
 * the same amount back. The first chip thus lines up with the row above, while the chips scroll
 * across the wider strip.
 */
const styles = StyleSheet.create({
  rows: { gap: spacing.sm },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  rail: { flexGrow: 0, marginHorizontal: -spacing.lg },
  chips: { paddingHorizontal: spacing.lg },
});
