import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { CustomerPromotion } from '@/catalogue/marketplace';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeArrow } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, commerceBrand, commerceShadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { OfferPicture } from './OfferPicture';
import { customerOfferMinimum, customerOfferTarget, customerOfferValue } from './offerModel';
import { customerOffersCopy } from './offers.copy';

/** In a wide window, a picture as low as on a phone would lose its upper and lower part. */
const usePictureHeight = () => (useWindowDimensions().width >= 600 ? 275 : 180);

/**
 * Keeps no state: whatever changes on the card comes from `offer`, the language, the theme or the
 * window width.
 */
export function OfferCard({ offer }: { offer: CustomerPromotion }) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const copy = customerOffersCopy(language);
  // An empty string, not undefined, when the record does not tell its benefit, which is why the
  // badge is tested against ''. A percentage stands here without "OFF": 20 gives "20%", as the
  // added word belongs to `offerValueLine`.
  const value = customerOfferValue(offer, language);
  // Undefined for a missing minimum and for one of 0, and the line is then left out.
  const minimum = customerOfferMinimum(offer, language);
  // Follows the window as it is resized or turned: 599 wide gives 180, 600 gives 275.
  const pictureHeight = usePictureHeight();

  // An offer without a merchant has no target, so a press on its card does nothing.
  function open() {
    const target = customerOfferTarget(offer);
    if (target) openScreen(target);
  }

  // The badge shares a View with the picture alone, so its absolute position counts from the
  // picture's lower edge, not from that of the card. The end date's Text is drawn even without a
  // date: with `flex: 1` it fills the row and keeps the shop label at the far end. Appending 18 to
  // `theme.tint` adds an alpha of 24 in 255, about 9%, which works only for a six-digit hex
  // colour.
  return (
    <ActionPressable
      label={`${offer.title}, ${copy.shop}`}
      onPress={open}
      style={[!isDark && commerceShadows.elevated, styles.card, { backgroundColor: theme.card }]}
    >
      <View style={[styles.frame, { borderColor: theme.cardBorder }]}>
        <View>
          <OfferPicture uri={offer.imageUrl} height={pictureHeight} icon="pricetags-outline" />
          {value !== '' && (
            <View style={styles.badge}>
              <Text numberOfLines={1} style={styles.value}>
                {value}
              </Text>
            </View>
          )}
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={[styles.store, { color: theme.textSecondary }]}>
            {offer.merchantName}
          </Text>
          <Text numberOfLines={2} style={[styles.title, { color: theme.text }]}>
            {offer.title}
          </Text>
          {offer.body && (
            <Text numberOfLines={2} style={[styles.body, { color: theme.textSecondary }]}>
              {offer.body}
            </Text>
          )}
          {minimum && <Text style={[styles.body, { color: theme.textSecondary }]}>{minimum}</Text>}
          <View style={[styles.footer, { borderColor: theme.cardBorder }]}>
            <Text style={[styles.until, { color: theme.textSecondary }]}>
              {offer.endsAt && `${copy.until} ${formatDate(offer.endsAt, 'dayAndMonth', language)}`}
            </Text>
            <View style={[styles.shop, { backgroundColor: `${theme.tint}18` }]}>
              <Text style={[styles.shopText, { color: theme.tint }]}>{copy.shop}</Text>
              <Ionicons name={localeArrow(language)} size={15} color={theme.tint} />
            </View>
          </View>
        </View>
      </View>
    </ActionPressable>
  );
}

/**
 * `label` is what a screen reader gets, as the skeletons hold no text.
 */
export function LoadingOffers({ label }: { label: string }) {
  const { theme } = useTheme();
  const pictureHeight = usePictureHeight();
  return (
    <View role="status" aria-label={label} style={styles.loading}>
      {['first', 'second'].map((card) => (
        <View key={card} style={[styles.frame, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
          <Skeleton height={pictureHeight} radius={0} />
          <View style={styles.bars}>
            <Skeleton width="75%" height={18} />
            <Skeleton width="50%" height={14} />
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * The badge uses `start` instead of `left`, so it changes sides with the layout direction. Its
 * `maxWidth` together with the single line of text cuts a long value short within the picture.
 */
const styles = StyleSheet.create({
  card: { borderRadius: borderRadius.xl },
  // An inner frame with the rounded corners: on the card itself, `overflow` would cut off its shadow.
  frame: { borderWidth: 1, borderRadius: borderRadius.xl, overflow: 'hidden' },
  badge: {
    position: 'absolute',
    bottom: spacing.md,
    start: spacing.md,
    maxWidth: '90%',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: borderRadius.sm,
    backgroundColor: commerceBrand.promotion,
  },
  value: { ...font.bold, color: commerceBrand.onPrimary, fontSize: 15, lineHeight: 24 },
  texts: { padding: spacing.lg, gap: 2 },
  store: { ...font.medium, fontSize: 13, lineHeight: 21 },
  title: { ...font.bold, fontSize: 17, lineHeight: 27 },
  body: { ...font.regular, fontSize: 14, lineHeight: 22 },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    marginTop: spacing.md,
    paddingTop: spacing.md,
    borderTopWidth: 1,
  },
  until: { ...font.medium, flex: 1, fontSize: 13, lineHeight: 21 },
  shop: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.md,
    paddingVertical: 7,
    borderRadius: borderRadius.full,
  },
  shopText: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  loading: { gap: spacing.lg },
  bars: { gap: spacing.sm, padding: spacing.lg },
});
