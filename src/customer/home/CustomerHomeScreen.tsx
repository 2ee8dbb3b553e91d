/*
 * Lays out the customer's home as one scrolling page, with a navigation rail beside the content on
 * a tablet. The screen itself holds the page frame, the safe-area padding and whether the user is
 * typing, while the sections below it call the hooks that read their data. An address obstacle
 * changes two places at once: the promotions give way to a notice, and the store rows are not
 * mounted. The sections from the stores down are wrapped in BelowTheFold, and the active order has
 * a place both above the offers and next to the basket.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AddressNotice } from '@/checkout/address/AddressNotice';
import { useBottomPadding } from '@/ui/bottomInset';
import { leftToRight } from '@/ui/locale/locale';
import { BelowTheFold } from '@/ui/page/BelowTheFold';
import { pageWidths } from '@/ui/page/pageFrame';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { spacing } from '@/ui/theme/commerceTokens';
import { ActiveOrderCard } from './ActiveOrderCard';
import { BasketCard } from './BasketCard';
import { HomeCategories } from './CategoriesRow';
import { HomeHero } from './HomeHero';
import { HomeSearchField } from './HomeSearchField';
import { HomeShortcuts } from './HomeShortcuts';
import { HomeSideRail } from './HomeSideRail';
import { AvailableStores, FeaturedStores } from './HomeStores';
import { BESIDE_RAIL, useHomeLook } from './homeLook';
import { useHomeCategories, useHomeDeals } from './homeReads';
import { PreviousOrders } from './PreviousOrders';
import { HomePromotionsCarousel } from './PromotionsCarousel';
import { useAddressPrompt } from './useAddressPrompt';
import { useHomeObstacle } from './useHomeObstacle';

/** The customer's home. Each section reads its own data, so that an answer renders that section alone. */
export function CustomerHomeScreen() {
  const { palette, isTablet } = useHomeLook();
  const { top } = useSafeAreaInsets();
  const end = useBottomPadding();
  // Held here because two parts need it: the search field reports typing through setTyping, and
  // the address prompt takes the value as its argument.
  const [isTyping, setTyping] = useState(false);
  useAddressPrompt(isTyping);

  return (
    <SteadyScroll
      showsVerticalScrollIndicator={false}
      style={{ backgroundColor: palette.background }}
      contentContainerStyle={{ paddingTop: top + spacing.md, paddingBottom: end }}
    >
      {isTablet && <HomeSideRail />}
      <View style={isTablet && styles.besideRail}>
        <View style={styles.page}>
          <HomeHero />
          <HomeSearchField onTyping={setTyping} />
          <ActiveOrderCard isAboveOffers style={styles.cards} />
          <Promotions />
          <Categories />
          <BelowTheFold>
            <Stores />
            <View style={[styles.cards, isTablet && [styles.sideBySide, leftToRight]]}>
              <View style={[styles.card, isTablet && styles.half]}>
                <BasketCard />
              </View>
              <ActiveOrderCard style={[styles.card, isTablet && styles.half]} />
            </View>
            <PreviousOrders />
            <HomeShortcuts />
          </BelowTheFold>
        </View>
      </View>
    </SteadyScroll>
  );
}

/**
 * Both hooks run before the branch, so their order stays the same when an obstacle appears or goes
 * away. The deals are therefore also requested while the notice stands in their place.
 */
function Promotions() {
  const deals = useHomeDeals();
  const obstacle = useHomeObstacle();
  if (!obstacle) return <HomePromotionsCarousel read={deals} />;
  return (
    <View style={styles.notice}>
      <AddressNotice obstacle={obstacle} />
    </View>
  );
}

/**
 * With an obstacle neither row is mounted, so their store hooks do not run. Returning null leaves
 * no unexplained gap, as the promotions show the notice for the same obstacle further up.
 */
function Stores() {
  if (useHomeObstacle()) return null;
  return (
    <>
      <FeaturedStores />
      <AvailableStores />
    </>
  );
}

/**
 * Unlike the promotions and the stores, the categories do not depend on the address obstacle.
 */
function Categories() {
  return <HomeCategories read={useHomeCategories()} />;
}

/**
 * On a tablet sideBySide and half turn the basket and the order into two equal columns. On a phone
 * the same views stack, with the gap of cards between them.
 */
const styles = StyleSheet.create({
  // A margin, as with a padding this view would lie over the rail and take its presses.
  besideRail: { marginStart: BESIDE_RAIL },
  page: { width: '100%', maxWidth: pageWidths.wide, alignSelf: 'center', gap: spacing.xxl },
  notice: { paddingHorizontal: spacing.xl },
  cards: { gap: spacing.md, paddingHorizontal: spacing.xl },
  sideBySide: { flexDirection: 'row' },
  card: { gap: spacing.md },
  half: { flex: 1 },
});
