/*
 * Shows the store categories as a grid of cards with a search field, and opens the stores of a
 * pressed category. The list comes from one query, and storeCategories filters it by the typed
 * text while rendering, so typing sends no request. The unfiltered list also tells whether every
 * category is without stores for the address. If useAddressObstacle then returns an obstacle,
 * AddressNotice shows it in the head of the grid and the cards leave out their counts.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { BrowseGrid, LoadingCells } from '@/catalogue/browse/BrowseGrid';
import { AddressNotice } from '@/checkout/address/AddressNotice';
import { useAddressObstacle } from '@/checkout/address/addressObstacle';
import { EmptyState } from '@/ui/controls/EmptyState';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import MaterialCommunityIcons from '@/ui/icons/MaterialCommunityIcons';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { copyFor } from './categories.copy';
import { useCustomerMarketplaceCategories } from './categories.queries';
import { type CategoryGridItem, storeCategories } from './categoryGrid';

/**
 * Shared by the loading cells and the cards, so that the grid hardly moves when the categories
 * arrive. For a card it is the least height, so a longer label can still make it taller.
 */
const CARD_HEIGHT = 137;

/**
 * Widths of 759, 760, 1039 and 1040 give 2, 3, 3 and 4 columns.
 */
function columnsIn(width: number): number {
  if (width >= 1040) return 4;
  return width >= 760 ? 3 : 2;
}

export function AllCategoriesScreen() {
  const { language } = useI18n();
  const copy = copyFor(language);
  const columns = columnsIn(useWindowDimensions().width);

  const categories = useCustomerMarketplaceCategories(true);
  // The argument is undefined until the list has been read, then true if every count is 0, which
  // also holds for an empty list. It comes from the whole list, so a search does not change it.
  const obstacle = useAddressObstacle(categories.data?.every(({ count }) => count === 0));

  const [search, setSearch] = useState('');

  return (
    <BrowseGrid
      title={copy.title}
      subtitle={copy.subtitle}
      read={categories}
      failure={{ title: copy.errorTitle, body: copy.emptyBody, retry: copy.retry }}
      loading={<LoadingCells columns={columns} height={CARD_HEIGHT} />}
      empty={<EmptyState icon="grid-outline" title={copy.emptyTitle} body={copy.emptyBody} />}
      head={
        <>
          <SearchField text={search} onChange={setSearch} placeholder={copy.search} />
          {obstacle && <AddressNotice obstacle={obstacle} />}
        </>
      }
      items={storeCategories(categories.data ?? [], search)}
      columns={columns}
      keyOf={({ key }) => key}
      renderItem={(category) => <CategoryCard category={category} hidesCount={obstacle !== undefined} />}
    />
  );
}

type CategoryCardProps = {
  category: CategoryGridItem;
  /** Hides the number of stores while none delivers to the address: it would be 0 for every category. */
  hidesCount: boolean;
};

function CategoryCard({ category, hidesCount }: CategoryCardProps) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const { routeKey, kind, label, accent } = category;
  // The result is text, so a category with 0 stores still shows its number when there is no
  // obstacle. Only undefined leaves it out, from the card and from the spoken label alike.
  const count = hidesCount ? undefined : `${formatCount(category.count, language)} ${copyFor(language).stores}`;

  function open() {
    // `collection` fills the bracket in the path. The others travel as route parameters, which are
    // text, hence '1' instead of true.
    const params = { collection: routeKey, categoryKind: kind, label, availableOnly: '1' };
    openScreen({ pathname: '/(customer)/stores/[collection]', params });
  }

  // The two digits after the accent colour are its opacity in hex: 20 is 32 of 255, about 13 %. So
  // `accent.color` has to have the form #RRGGBB.
  return (
    <ActionPressable
      label={count ? `${label}, ${count}` : label}
      onPress={open}
      style={[styles.card, !isDark && shadows.sm, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <View style={[styles.tile, { backgroundColor: `${accent.color}20` }]}>
        <MaterialCommunityIcons name={accent.icon} size={24} color={accent.color} />
      </View>
      <Text numberOfLines={2} style={[styles.label, { color: theme.text }]}>
        {label}
      </Text>
      {count && <Text style={[styles.count, { color: theme.textSecondary }]}>{count}</Text>}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1, minHeight: CARD_HEIGHT, padding: spacing.lg, borderWidth: 1, borderRadius: borderRadius.lg },
  tile: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: spacing.md,
    borderRadius: borderRadius.md,
  },
  label: { ...font.bold, fontSize: 15, lineHeight: 24 },
  count: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
