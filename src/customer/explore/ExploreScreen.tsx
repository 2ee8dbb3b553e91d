/*
 * Reads stores, categories and deals separately, so that each part of the screen loads, fails and
 * retries by itself. The search text and the chosen category form one filter, which is applied to
 * the stores and the offers again on each render; no filtered list is kept in state. The search
 * card, the chips and the offers rail are built as one head and handed to StoreGrid together with
 * the filtered stores.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { copyFor } from '@/catalogue/browse/explore.copy';
import { ALL_CATEGORIES, categoryFromPlatform, visibleOffers, visibleStores } from '@/catalogue/browse/exploreFilters';
import { LoadingStores, StoreGrid } from '@/catalogue/browse/StoreGrid';
import { sortCustomerStoresForBrowse } from '@/catalogue/browse/storeBrowse';
import type { MarketplaceCategory } from '@/catalogue/marketplace';
import { useStores } from '@/catalogue/stores.queries';
import { NothingDelivered } from '@/checkout/address/AddressNotice';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { EmptyState } from '@/ui/controls/EmptyState';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { copyFor as categoriesCopyFor } from '../categories/categories.copy';
import { useCustomerMarketplaceCategories } from '../categories/categories.queries';
import { useCustomerDeals } from '../home.queries';
import { customerOffersCopy } from '../offers/offers.copy';
import { CategoryChips } from './CategoryChips';
import { LoadingOffers, NoOffers, OffersRail } from './OffersRail';

/** All stores and offers of the marketplace, filtered by a search text and a category. */
export function ExploreScreen() {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const copy = copyFor(language);
  const { retry, errorBody, errorTitle: offersErrorTitle } = customerOffersCopy(language);

  const { q } = useLocalSearchParams<{ q?: string | string[] }>();

  const stores = useStores();
  const categories = useCustomerMarketplaceCategories();
  const deals = useCustomerDeals();
  // Offers begin and end while the screen is open, without a new answer of the server.
  const now = useClock(serverNow, 30_000);

  // The address supplies only the first text; afterwards the field owns it, and a later change of
  // q has no effect here. A repeated parameter such as ?q=a&q=b arrives as an array and is
  // ignored, so the screen opens unfiltered.
  const [search, setSearch] = useState(typeof q === 'string' ? q : '');
  const [category, setCategory] = useState(ALL_CATEGORIES);

  // The chips select by key, but a store may name its category by id, so the filter carries both.
  // For the key lutes and the record { id: 'category-7', key: 'lutes' } this gives category-7. It
  // is undefined for all categories and while the categories are still loading.
  const { id: categoryId } = categories.data?.find(({ key }) => key === category) ?? {};
  const filter = { search, category, categoryId };
  // An empty list stands in until the stores arrive. The count in the head therefore checks
  // stores.data and shows a dash instead of 0.
  const inBrowseOrder = sortCustomerStoresForBrowse(stores.data ?? []);
  const shownStores = visibleStores(inBrowseOrder, filter, language);
  // Stays undefined until the deals have been answered, which hides the count beside the heading.
  // Whether the rail is empty is judged by this filtered list, so a filter without matches shows
  // NoOffers even when the answer holds offers.
  const shownOffers = deals.data && visibleOffers(deals.data, filter, now);
  // Judged by the list before filtering: with no stores at all the address is the likely reason,
  // while stores that the filter has hidden call for the ordinary empty state. The capital letter
  // lets JSX treat the variable as a component.
  const Nothing = inBrowseOrder.length === 0 ? NothingDelivered : EmptyState;

  const head = (
    <>
      <View
        style={[styles.card, !isDark && shadows.sm, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
      >
        <View style={styles.row}>
          <View style={styles.texts}>
            <Text style={[styles.caption, { color: theme.textSecondary }]}>{copy.filterLabel}</Text>
            <Text accessibilityLiveRegion="polite" style={[styles.unit, { color: theme.textSecondary }]}>
              <Text style={[styles.count, { color: theme.text }]}>
                {stores.data ? formatCount(shownStores.length, language) : '–'}
              </Text>
              {` ${copy.countLabel}`}
            </Text>
          </View>
          <Ionicons name="compass-outline" size={30} color={theme.tint} />
        </View>
        <SearchField text={search} onChange={setSearch} placeholder={copy.search} />
        <ReadView
          read={categories}
          failure={{ title: categoriesCopyFor(language).errorTitle, retry, Notice: FailureNotice }}
          loading={chips([])}
        >
          {chips}
        </ReadView>
      </View>
      <View style={styles.row}>
        <Text role="heading" style={[styles.title, styles.texts, { color: theme.text }]}>
          {copy.offersTitle}
        </Text>
        {shownOffers && (
          <Text style={[styles.caption, { color: theme.textSecondary }]}>
            {formatCount(shownOffers.length, language)}
          </Text>
        )}
      </View>
      <ReadView
        read={deals}
        failure={{ title: offersErrorTitle, retry, Notice: FailureNotice }}
        loading={<LoadingOffers />}
        empty={<NoOffers />}
        isEmpty={() => shownOffers?.length === 0}
      >
        {() => shownOffers && <OffersRail offers={shownOffers} />}
      </ReadView>
    </>
  );

  // A function declaration, because the head above already uses it. It serves twice: with an empty
  // list it draws only the chip for all categories while the read is loading, and later ReadView
  // calls it with the records.
  function chips(records: MarketplaceCategory[]) {
    const categories = records.map((record) => categoryFromPlatform(record, language));
    return <CategoryChips categories={categories} selected={category} onSelect={setCategory} />;
  }

  // The grid gets the filtered stores to draw and the query itself as read, which carries the
  // loading and failure states that the filtered list cannot show.
  return (
    <StoreGrid
      stores={shownStores}
      title={copy.title}
      subtitle={copy.subtitle}
      read={stores}
      failure={{ title: copy.errorTitle, body: errorBody, retry }}
      loading={<LoadingStores />}
      empty={<Nothing icon="search-outline" title={copy.emptyTitle} body={copy.emptyBody} />}
      head={head}
    />
  );
}

/**
 * The count and its unit share a line height of 40 despite their different font sizes. The texts
 * style takes the free width of a row, which pushes the icon or the number of offers to the far
 * end.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.lg, borderWidth: 1, borderRadius: borderRadius.xl },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  caption: { ...font.medium, fontSize: 13, lineHeight: 21 },
  count: { ...font.bold, fontSize: 26, lineHeight: 40 },
  unit: { ...font.medium, fontSize: 14, lineHeight: 40 },
  title: { ...font.bold, fontSize: 18, lineHeight: 29 },
});
