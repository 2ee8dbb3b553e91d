/*
 * Draws a sideways scrolling row of filters for a store's products: one chip for all products,
 * then one for each category. It keeps no state of its own. The caller passes the selection in and
 * hears of a press through `onSelect`, where `undefined` means that no category limits the
 * products.
 */
import { StyleSheet } from 'react-native';
import type { StoreCategory } from '@/business/catalogue/categories.api';
import type { Language } from '@/core/market';
import { repairText } from '@/ui/language/repairText';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { CommerceFilterChip } from '@/ui/widgets/CommerceFilterChip';
import { storefrontCopy } from './storefront.copy';

type CategoryChipsProps = {
  language: Language;
  categories: StoreCategory[];
  /** Undefined for all products. */
  selected: string | undefined;
  onSelect: (categoryId: string | undefined) => void;
};

export function CategoryChips({ language, categories, selected, onSelect }: CategoryChipsProps) {
  // Has the `id` and `name` of a category, so it can go through the same map. Its undefined id
  // equals `selected` when no category is chosen, which marks this chip.
  const all = { id: undefined, name: storefrontCopy[language].allProducts };
  return (
    <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
      {[all, ...categories].map(({ id, name }) => (
        <CommerceFilterChip
          key={id ?? 'all'}
          role="tab"
          icon={id ? 'restaurant-outline' : 'grid-outline'}
          label={repairText(name)}
          selected={id === selected}
          onPress={() => onSelect(id)}
        />
      ))}
    </SteadyScroll>
  );
}

const styles = StyleSheet.create({ row: { gap: 8, paddingHorizontal: 14, paddingBottom: 4 } });
