import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { hasFailed } from '@/core/queryCache';
import { leftToRight } from '@/ui/locale/locale';
import { useScreenEnd } from '@/ui/screenEnd';
import { spacing } from '@/ui/theme/commerceTokens';
import { useCustomerMarketplaceCategories } from '../categories/categories.queries';
import { useCustomerDeals } from '../home.queries';
import { ActiveOrderCard } from './ActiveOrderCard';
import { BasketCard } from './BasketCard';
import { HomeCategories } from './CategoriesRow';
import { HomeHero } from './HomeHero';
import { HomeSearchField } from './HomeSearchField';
import { HomeShortcuts } from './HomeShortcuts';
import { HomeSideRail } from './HomeSideRail';
import { AvailableStores, FeaturedStores } from './HomeStores';
import { categoryCardFromPlatform } from './homeCategories';
import { useHomeLook } from './homeLook';
import { PreviousOrders } from './PreviousOrders';
import { HomePromotionsCarousel } from './PromotionsCarousel';
import { useAddressPrompt } from './useAddressPrompt';

/** Each section reads what it shows, so that an answer redraws that section alone. */
export function CustomerHomeScreen() {
  const { palette, isTablet } = useHomeLook();
  const { top } = useSafeAreaInsets();
  const end = useScreenEnd();
  useAddressPrompt();

  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      style={{ backgroundColor: palette.background }}
      contentContainerStyle={{ paddingTop: top + spacing.md, paddingBottom: end }}
    >
      {isTablet && <HomeSideRail />}
      <View style={isTablet && styles.besideRail}>
        <View style={styles.page}>
          <HomeHero />
          <HomeSearchField />
          <Promotions />
          <Categories />
          <FeaturedStores />
          <AvailableStores />
          <View style={[styles.cards, isTablet && [styles.sideBySide, leftToRight]]}>
            <View style={isTablet && styles.half}>
              <BasketCard />
            </View>
            <View style={isTablet && styles.half}>
              <ActiveOrderCard />
            </View>
          </View>
          <PreviousOrders />
          <HomeShortcuts />
        </View>
      </View>
    </ScrollView>
  );
}

function Promotions() {
  const deals = useCustomerDeals({ serviceableOnly: true });
  const failed = hasFailed(deals);
  return (
    <HomePromotionsCarousel data={deals.data} loading={!deals.data && !failed} failed={failed} retry={deals.refetch} />
  );
}

function Categories() {
  const { language } = useHomeLook();
  const categories = useCustomerMarketplaceCategories(true);
  return (
    <HomeCategories
      categories={categories.data?.map((category) => categoryCardFromPlatform(category, language))}
      failed={hasFailed(categories)}
      retry={categories.refetch}
    />
  );
}

const styles = StyleSheet.create({
  besideRail: { paddingStart: 210 },
  page: { width: '100%', maxWidth: 1180, alignSelf: 'center', gap: spacing.xxl },
  cards: { gap: spacing.md, paddingHorizontal: spacing.xl },
  sideBySide: { flexDirection: 'row' },
  half: { flex: 1 },
});
