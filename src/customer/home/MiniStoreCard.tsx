/*
 * Draws one store as a pressable card with picture, availability pill, name, category and a footer
 * of rating and delivery price. The availability is worked out once and then selects both the
 * pill's text and its colour. The card has a narrow and a wide form, chosen from the look and
 * passed on to the footer. The footer also uses the measured store width to decide whether the
 * price fits beside the rating.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { getCustomerStoreInitials, getCustomerStoreSurfaceImage } from '@/catalogue/browse/storeBrowse';
import { availabilityOf } from '@/catalogue/browse/storeCardTexts';
import { getCustomerCategoryAccent } from '@/catalogue/categories/accents';
import { localizeCustomerCategory, normalizeCustomerCategoryKey } from '@/catalogue/categories/vocabulary';
import type { CustomerStore } from '@/catalogue/marketplace';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { repairText } from '@/ui/language/repairText';
import { formatCount } from '@/ui/locale/formatCount';
import { localeArrow } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, commerceBrand, shadows } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Picture } from '@/ui/widgets/Picture';
import { useHomeLook } from './homeLook';

/**
 * The keys open, closed and unavailable are the values by which the card looks up its status text.
 * A further availability would need an entry here and in pillColors.
 */
const copy = copyByLanguage({
  unavailable: { ar: 'غير متاح', en: 'Unavailable' },
  open: { ar: 'متاح الآن', en: 'Available now' },
  closed: { ar: 'مغلق', en: 'Closed' },
  delivery: { ar: 'التوصيل', en: 'Delivery' },
});

/**
 * Keyed by availability like the texts above, so pill colour and wording cannot disagree.
 */
const pillColors = {
  open: commerceBrand.success,
  closed: commerceBrand.warning,
  unavailable: commerceBrand.error,
};

/** A store in a row of the home, a quarter of a phone wide. */
export function MiniStoreCard({ store }: { store: CustomerStore }) {
  const { language, theme, isDark, isTablet, isCompact } = useHomeLook();
  // The card is wide on a tablet, and on the smallest phones, where it has a row of its own.
  const isWide = isTablet || isCompact;
  // The picture's background is this colour with 16 appended as a hexadecimal alpha, about 9%
  // opaque: #336699 would become #33669916. That works only while the accent is a six-digit hex
  // colour, not a name or an rgb() value.
  const accent = getCustomerCategoryAccent(store.storeCategoryId);
  const availability = availabilityOf(store);
  // Also added to the card's label after the name, so the state is not told by the pill alone.
  const status = copy[language][availability];

  return (
    <ActionPressable
      label={`${store.name}, ${status}`}
      onPress={() => openScreen({ pathname: '/(customer)/store/[storeId]', params: { storeId: store.id } })}
      style={[
        styles.tile,
        isWide && styles.wideTile,
        !isDark && shadows.sm,
        { backgroundColor: theme.card, borderColor: theme.cardBorder },
      ]}
      pressedStyle={styles.pressed}
    >
      <Picture
        uri={getCustomerStoreSurfaceImage(store)}
        fallback={
          <Text style={[styles.initials, { color: accent.color }]}>{getCustomerStoreInitials(store.name)}</Text>
        }
        style={[styles.picture, isWide && styles.widePicture, { backgroundColor: `${accent.color}16` }]}
      />
      <View style={[styles.pill, isWide && styles.widePill, { backgroundColor: pillColors[availability] }]}>
        <Text fits style={styles.pillText}>
          {status}
        </Text>
      </View>
      <View style={styles.body}>
        <Text numberOfLines={2} style={[styles.name, isWide && styles.wideName, { color: theme.text }]}>
          {store.name}
        </Text>
        <Text numberOfLines={1} style={[styles.detail, isWide && styles.wideDetail, { color: theme.textSecondary }]}>
          {categoryOf(store, language)}
        </Text>
        <Footer store={store} isWide={isWide} />
      </View>
    </ActionPressable>
  );
}

/** Card width from which the delivery price fits beside the rating. */
const ROOM_FOR_BOTH = 170;

/**
 * Shows the price in exactly one of two places, beside the rating or on a line below it. The arrow
 * is in the first line either way.
 */
function Footer({ store, isWide }: { store: CustomerStore; isWide: boolean }) {
  const { language, theme, storeWidth } = useHomeLook();
  const { rating, reviewCount, deliveryFee } = store;
  // An array, so that the rating can add its own shrinking style after it without changing the
  // price's style.
  const textStyle = [styles.detail, isWide && styles.wideDetail, { color: theme.textSecondary }];
  // A missing fee shows the plain word for delivery instead of an amount. A fee of 0 takes the
  // same path, because it is falsy too.
  const delivery = deliveryFee ? formatMoney(deliveryFee, language) : copy[language].delivery;
  // Built once and placed by isPriceBelow, so both positions show the same text in the same style.
  const price = (
    <Text fits style={textStyle}>
      {delivery}
    </Text>
  );
  // A rated store 169 points wide gets the price on its own line, while at 170 it stays beside the
  // rating. Without a rating the price has the line to itself and stays there at any width. The
  // test is against undefined, so a rating of 0 counts as a rating and is shown as 0.0. A rating
  // of 4 with 12 reviews reads 4.0 followed by the count in brackets; without reviews the brackets
  // are left out.
  const isPriceBelow = rating !== undefined && storeWidth < ROOM_FOR_BOTH;

  return (
    <View style={styles.footer}>
      <View style={styles.facts}>
        {rating !== undefined && (
          <View style={[styles.rating, !isPriceBelow && styles.apart]}>
            <Ionicons name="star" size={11} color="#F5B544" />
            <Text fits style={[textStyle, styles.shrinking]}>
              {rating.toFixed(1) + (reviewCount ? ` (${formatCount(reviewCount, language)})` : '')}
            </Text>
          </View>
        )}
        {!isPriceBelow && <View style={styles.shrinking}>{price}</View>}
        <Ionicons name={localeArrow(language)} size={12} color={theme.textTertiary} style={styles.arrow} />
      </View>
      {isPriceBelow && price}
    </View>
  );
}

/**
 * Prefers the store's own label and falls back to the localised name of its category. Either text
 * passes through repairText.
 */
function categoryOf({ storeCategoryLabel, storeCategoryId }: CustomerStore, language: Language): string {
  // A label of spaces alone trims to an empty string, which || treats as missing, so the category
  // name is used. When the category id gives no key, 'other' takes its place.
  const label = storeCategoryLabel?.trim();
  return repairText(
    label || localizeCustomerCategory(normalizeCustomerCategoryKey(storeCategoryId) ?? 'other', language),
  );
}

/**
 * The tile, body and footer all grow, and the footer aligns its content to the bottom, so footers
 * line up across a row even if one name takes two lines. Hiding the tile's overflow cuts the
 * picture to the rounded corners. The automatic start margin pushes the arrow to the end of the
 * line, and the texts before it may shrink to make room. The wide styles come after the narrow
 * ones in each array and override only the sizes they name.
 */
const styles = StyleSheet.create({
  tile: { flexGrow: 1, minHeight: 170, borderWidth: 1, borderRadius: borderRadius.md, overflow: 'hidden' },
  wideTile: { minHeight: 184 },
  pressed: { opacity: 0.97 },
  picture: { height: 82 },
  widePicture: { height: 108 },
  initials: { ...font.bold, fontSize: 20, lineHeight: 32 },
  pill: {
    position: 'absolute',
    top: 6,
    start: 6,
    minWidth: 42,
    maxWidth: 68,
    alignItems: 'center',
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderRadius: borderRadius.full,
  },
  widePill: { maxWidth: 96 },
  pillText: { ...font.semibold, color: '#FFFFFF', fontSize: 10, lineHeight: 16 },
  body: { flexGrow: 1, padding: 6 },
  name: { ...font.semibold, fontSize: 12, lineHeight: 18 },
  wideName: { fontSize: 13, lineHeight: 20 },
  detail: { ...font.regular, fontSize: 10, lineHeight: 16 },
  wideDetail: { fontSize: 11, lineHeight: 17 },
  footer: { flexGrow: 1, justifyContent: 'flex-end' },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  rating: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 2 },
  apart: { marginEnd: 6 },
  shrinking: { flexShrink: 1 },
  arrow: { marginStart: 'auto' },
});
