/*
 * Shows search, status and category filters for the products in one card, with the number of
 * matches in its title. The parent owns the filters: every control reads its value from the props
 * and reports a full replacement, so the next render shows whatever the parent has kept.
 */
import { StyleSheet, View } from 'react-native';
import type { StoreCategory } from '@/business/catalogue/categories.api';
import { CategoryChips } from '@/catalogue/storefront/CategoryChips';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { SearchField } from '@/ui/controls/SearchField';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { isNarrowed, NO_FILTERS, type ProductFilters } from './catalogue';
import { filterCopy } from './catalogue.copy';

type CatalogueFiltersProps = {
  filters: ProductFilters;
  /** How many products they leave. */
  count: number;
  /** Those that hold products, by the names on view. */
  categories: StoreCategory[];
  /**
   * Called for every edit of the search text as well, so it should stay cheap.
   */
  onChange: (filters: ProductFilters) => void;
};

export function CatalogueFilters({ filters, count, categories, onChange }: CatalogueFiltersProps) {
  const { language } = useI18n();
  const copy = filterCopy[language];
  // Later keys win in the spread, so only the given fields are replaced. `{ categoryId }` changes
  // the category and leaves search and status as they were.
  const change = (changed: Partial<ProductFilters>) => onChange({ ...filters, ...changed });
  // The keys are the values stored in `filters.status`, while the labels follow the language.
  // Renaming a key therefore affects the filtering, not just the display.
  const statuses = [
    { key: 'all', label: copy.all, icon: 'grid-outline' },
    { key: 'active', label: copy.active, icon: 'checkmark-circle-outline' },
    { key: 'inactive', label: copy.inactive, icon: 'pause-circle-outline' },
  ] as const;

  // The reset button exists only while `isNarrowed` finds a filter in use, and it replaces all of
  // them at once. The category row depends on `categories`, not on the chosen category, so it
  // disappears when that list is empty even if `categoryId` is still set.
  return (
    <Card
      title={`${copy.title} · ${formatCount(count, language)}`}
      action={
        isNarrowed(filters) && <Button kind="secondary" label={copy.reset} onPress={() => onChange(NO_FILTERS)} />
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

// The row scrolls from edge to edge of the card.
const styles = StyleSheet.create({ bleed: { marginHorizontal: -14 } });
