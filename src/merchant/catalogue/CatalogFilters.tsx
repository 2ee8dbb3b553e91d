/*
 * Draws the card with which a merchant narrows the product list by text, status and category. It
 * keeps no filter state of its own: the chosen values come in through `filters`, and each change
 * goes out through `onChange` as a complete new set. The parent must pass that set back in, or the
 * controls keep showing the old choice.
 */
import { StyleSheet, View } from 'react-native';
import type { StoreCategory } from '@/business/catalogue/categories.api';
import { CategoryChips } from '@/catalogue/storefront/CategoryChips';
import { Card } from '@/ui/controls/Card';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { filterCopy } from './catalogue.copy';
import { isNarrowed, NO_FILTERS, type ProductFilters } from './productFilters';

type CatalogFiltersProps = {
  filters: ProductFilters;
  /** Number of products that match the filters. */
  count: number;
  /** Categories that contain products, with names in the current language. */
  categories: StoreCategory[];
  /**
   * Receives the whole set of filters, not just the changed one.
   */
  onChange: (filters: ProductFilters) => void;
};

export function CatalogFilters({ filters, count, categories, onChange }: CatalogFiltersProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = filterCopy[language];
  // Lays the changed field over the current ones. With status "active" chosen, typing "tea" gives
  // a set with both the search "tea" and the status "active".
  const change = (changed: Partial<ProductFilters>) => onChange({ ...filters, ...changed });
  // `as const` keeps the keys as literal types, so that a chosen key fits the `status` of the
  // filters without a cast.
  const statuses = [
    { key: 'all', label: copy.all, icon: 'grid-outline' },
    { key: 'active', label: copy.active, icon: 'checkmark-circle-outline' },
    { key: 'inactive', label: copy.inactive, icon: 'pause-circle-outline' },
  ] as const;

  // Reset is offered only while something is narrowed. It passes `NO_FILTERS` directly instead of
  // going through `change`, because no earlier field may survive. Without categories the chip row
  // is left out together with its wrapper.
  return (
    <Card
      title={`${copy.title} · ${formatCount(count, language)}`}
      action={
        isNarrowed(filters) && (
          <ActionPressable label={copy.reset} onPress={() => onChange(NO_FILTERS)} style={styles.reset}>
            <Text style={[styles.resetText, { color: theme.tint }]}>{copy.reset}</Text>
          </ActionPressable>
        )
      }
    >
      <SearchField
        text={filters.search}
        onChange={(search) => change({ search })}
        label={copy.searchLabel}
        placeholder={copy.search}
      />
      <ChoiceChips
        label={copy.status}
        choices={statuses}
        chosen={filters.status}
        onChoose={(status) => change({ status })}
      />
      {categories.length > 0 && (
        <View style={styles.bleed}>
          <CategoryChips
            language={language}
            categories={categories}
            selected={filters.categoryId}
            onSelect={(categoryId) => change({ categoryId })}
          />
        </View>
      )}
    </Card>
  );
}

/**
 * The margin of -9 above and below takes 18 off the height that the button claims in the layout.
 * The -14 of the chip row has to go with the side padding of the card: if one changes, so must the
 * other.
 */
const styles = StyleSheet.create({
  // The reset button appears with the first typed letter. Its height must not move the search field.
  reset: { justifyContent: 'center', marginVertical: -9, paddingHorizontal: 8 },
  resetText: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  // Lets the category chips scroll across the full width of the card.
  bleed: { marginHorizontal: -14 },
});
