import Ionicons from '@expo/vector-icons/Ionicons';
import { ScrollView, StyleSheet, Text } from 'react-native';
import type { StoreCategory } from '@/core/business/storeCategoriesQuery';
import type { Language } from '@/core/market';
import { repairText } from '@/ui/language/repairText';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/themePreference';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { storefrontCopy } from './storefront.copy';

type CategoryChipsProps = {
  language: Language;
  categories: StoreCategory[];
  /** Nothing stands for all products. */
  selected: string | undefined;
  onSelect: (categoryId: string | undefined) => void;
};

export function CategoryChips({ language, categories, selected, onSelect }: CategoryChipsProps) {
  const { theme } = useTheme();
  const all = { id: undefined, name: storefrontCopy[language].allProducts };

  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
      {[all, ...categories].map(({ id, name }) => {
        const isSelected = id === selected;
        const ink = isSelected ? commerceBrand.onPrimary : theme.textSecondary;
        const colors = isSelected
          ? { backgroundColor: commerceBrand.primary, borderColor: commerceBrand.primary }
          : { backgroundColor: theme.card, borderColor: theme.cardBorder };
        return (
          <ActionPressable
            key={id ?? 'all'}
            role="tab"
            label={repairText(name)}
            aria-selected={isSelected}
            onPress={() => onSelect(id)}
            style={[styles.chip, colors]}
          >
            <Ionicons name={id ? 'restaurant-outline' : 'grid-outline'} size={16} color={ink} />
            <Text style={[styles.name, { color: ink }]}>{repairText(name)}</Text>
          </ActionPressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { gap: 8, paddingHorizontal: 14 },
  chip: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 14, borderWidth: 1, borderRadius: 22 },
  name: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});
