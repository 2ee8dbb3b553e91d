/*
 * Draws the offers of the explore screen in three forms: the rail of cards, a row of placeholders
 * while loading, and a notice when there are none. The caller picks the form. The rail draws only
 * the beginning of the list and extends it as the customer scrolls; a press on a card opens the
 * store that makes the offer. Cards and placeholders share their styles, so the layout holds still
 * when the answer arrives.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { copyFor } from '@/catalogue/browse/explore.copy';
import { exploreOfferValue } from '@/catalogue/browse/exploreFilters';
import type { CustomerPromotion } from '@/catalogue/marketplace';
import { scrolledFromStart } from '@/platform/scrolledFromStart';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { repairText } from '@/ui/language/repairText';
import { openScreen } from '@/ui/openScreen';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { OfferPicture } from '../offers/OfferPicture';

/**
 * Used both to draw a card and to work out how many fit on a screen, so the two cannot drift
 * apart.
 */
const CARD_WIDTH = 290;
/**
 * A minimum for real cards, which grow with longer texts, and the exact height of a placeholder.
 */
const CARD_HEIGHT = 212;

/** A horizontal list of offers. There may be hundreds, so it renders only those that the next swipe can reach. */
export function OffersRail({ offers }: { offers: readonly CustomerPromotion[] }) {
  const { width } = useWindowDimensions();
  // The furthest screen reached so far. It only grows, so cards stay mounted when the customer
  // scrolls back.
  const [seenScreens, setSeenScreens] = useState(1);
  // Rounded up, so that a partly visible card counts. With a gap of 10, a window 390 wide gives
  // 390 / 300 = 1.3, so 2 cards a screen, and the first render draws (1 + 1) * 2 = 4.
  const perScreen = Math.ceil(width / (CARD_WIDTH + spacing.md));

  return (
    <SteadyScroll
      horizontal
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={100}
      onScroll={({ nativeEvent }) => {
        // Any distance from the start counts the next screen as reached: 100 of 390 gives 1 + 1 =
        // 2, and three screens of cards are then drawn. One screen is thus ready ahead of the
        // swipe.
        const screen = 1 + Math.ceil(scrolledFromStart(nativeEvent) / width);
        // Sets state only for a new furthest screen, since scroll events arrive many times during
        // a swipe.
        if (screen > seenScreens) setSeenScreens(screen);
      }}
      style={styles.rail}
      contentContainerStyle={styles.cards}
    >
      {offers.slice(0, (seenScreens + 1) * perScreen).map((offer) => (
        <OfferCard key={offer.id} offer={offer} />
      ))}
    </SteadyScroll>
  );
}

function OfferCard({ offer }: { offer: CustomerPromotion }) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  // An offer without a store name gets an empty string, which the filter in the label below drops,
  // so that no stray comma is read out.
  const { merchantId, merchantName = '', imageUrl } = offer;
  // Undefined when the offer has no percentage or amount to show; it is then left out of both the
  // card and its label.
  const value = exploreOfferValue(offer, language);
  const title = repairText(offer.title);

  function open() {
    // Without a merchant there is no store to open. The card is disabled in that case too, and the
    // check also narrows the type for the route parameter.
    if (merchantId) openScreen({ pathname: '/(customer)/store/[storeId]', params: { storeId: merchantId } });
  }

  return (
    <ActionPressable
      label={[title, value, merchantName].filter(Boolean).join(', ')}
      disabled={!merchantId}
      onPress={open}
      style={[styles.card, !isDark && shadows.sm, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <OfferPicture uri={imageUrl} height={118} icon="pricetag" />
      <View style={styles.texts}>
        <View style={styles.row}>
          <Text numberOfLines={1} style={[styles.store, { color: theme.textSecondary }]}>
            {merchantName}
          </Text>
          {value && <Text style={[styles.value, { color: theme.tint }]}>{value}</Text>}
        </View>
        <Text numberOfLines={2} style={[styles.title, { color: theme.text }]}>
          {title}
        </Text>
        {offer.body && (
          <Text numberOfLines={2} style={[styles.body, { color: theme.textSecondary }]}>
            {repairText(offer.body)}
          </Text>
        )}
      </View>
    </ActionPressable>
  );
}

/**
 * A plain view instead of a scrolling one: four cards are laid out in a row, and what passes the
 * edge is clipped.
 */
export function LoadingOffers() {
  const { theme } = useTheme();
  const colors = { backgroundColor: theme.card, borderColor: theme.cardBorder };
  return (
    <View style={[styles.rail, styles.loading]}>
      {['first', 'second', 'third', 'fourth'].map((card) => (
        <View key={card} style={[styles.card, colors]}>
          <Skeleton height={CARD_HEIGHT} radius={0} />
        </View>
      ))}
    </View>
  );
}

export function NoOffers() {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={[styles.none, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Ionicons name="pricetag-outline" size={20} color={theme.textSecondary} />
      <Text style={[styles.noneText, { color: theme.textSecondary }]}>{copyFor(language).offersEmpty}</Text>
    </View>
  );
}

/**
 * The clipping on a card gives the picture and the square placeholder its rounded corners. In a
 * card's row the store name takes the free width and is cut when too long, so that the value
 * beside it stays whole.
 */
const styles = StyleSheet.create({
  // Stretches the list over the margins of the page to the edges of the screen.
  rail: { flexGrow: 0, marginHorizontal: -spacing.lg },
  cards: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingBottom: spacing.xs },
  card: {
    width: CARD_WIDTH,
    minHeight: CARD_HEIGHT,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
    overflow: 'hidden',
  },
  texts: { padding: spacing.md, gap: 2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  store: { ...font.medium, flex: 1, fontSize: 12, lineHeight: 20 },
  value: { ...font.bold, fontSize: 14, lineHeight: 22 },
  title: { ...font.bold, fontSize: 15, lineHeight: 24 },
  body: { ...font.regular, fontSize: 13, lineHeight: 20 },
  loading: { flexDirection: 'row', gap: spacing.md, paddingHorizontal: spacing.lg, overflow: 'hidden' },
  none: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  noneText: { ...font.regular, flex: 1, fontSize: 14, lineHeight: 22 },
});
