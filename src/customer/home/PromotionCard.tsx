/*
 * Draws one offer as a picture card and opens the target of the offer when pressed. The picture
 * and a darkening gradient fill the card from behind, with the store, the badge and the scope at
 * the top and the terms and the call to action at the bottom. Whether the offer still holds is
 * checked again at the moment of the press, so a card that has been on view for a while cannot
 * lead to an ended offer. The language comes in as a prop and picks both the fixed words and the
 * formats.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import type { CustomerPromotion } from '@/catalogue/marketplace';
import type { Language } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { localeArrow, localeView } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Picture } from '@/ui/widgets/Picture';
import {
  activeCustomerOffers,
  customerOfferHeadline,
  customerOfferMinimum,
  customerOfferTarget,
  offerValueLine,
} from '../offers/offerModel';

/**
 * Fixed words only: the title, the body and the scope label come from the offer itself.
 * `fromStore` stands in when an offer has no scope label.
 */
const copy = copyByLanguage({
  special: { ar: 'عرض خاص', en: 'Special offer' },
  fromStore: { ar: 'عرض من المتجر', en: 'Store promotion' },
  until: { ar: 'صالح حتى', en: 'Until' },
  code: { ar: 'رمز العرض:', en: 'Code:' },
  explore: { ar: 'اكتشف العرض', en: 'Explore offer' },
});

/**
 * The owner sets `width`, because the rail computes its scroll offsets from the same card width. A
 * card that chose its own width would no longer fit its slot.
 */
type PromotionCardProps = { offer: CustomerPromotion; language: Language; width: number };

export function PromotionCard({ offer, language, width }: PromotionCardProps) {
  const text = copy[language];

  // Does nothing, and shows no message, when the offer has no target or is no longer active. The
  // whole card is the pressable, so the "Explore offer" bar at the bottom is only a picture of a
  // button without a handler of its own.
  function open() {
    // The target is worked out from the offer alone, and time plays no part in it, which is why
    // the check below is needed as well.
    const target = customerOfferTarget(offer);
    // The offer may have ended while the card was on view.
    const isActive = activeCustomerOffers({ generatedAt: undefined, featuredDeals: [offer], deals: [] }, serverNow());
    // Despite its name, `isActive` is a list holding this offer or nothing. Its length must be
    // tested, since an empty array counts as true.
    if (target && isActive.length > 0) openScreen(target);
  }

  // The order of the children is the order of drawing: picture, gradient, then text. The gradient
  // goes from nearly clear at the top to solid at the bottom, so white text stays readable over a
  // bright picture. Without a picture, the dark background of the card shows through.
  return (
    <ActionPressable
      label={`${offer.merchantName ?? ''}, ${customerOfferHeadline(offer, language)}`}
      onPress={open}
      style={[styles.card, localeView(language), { width }]}
    >
      <Picture uri={offer.imageUrl} fallback={null} style={StyleSheet.absoluteFill} />
      <LinearGradient
        colors={['rgba(3, 10, 22, 0.12)', 'rgba(3, 10, 22, 0.2)', 'rgba(3, 10, 22, 0.82)', '#030A16']}
        locations={[0, 0.32, 0.62, 1]}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.top}>
        <View style={styles.store}>
          <Ionicons name="storefront" size={20} color={commerceBrand.primary} />
          <Text numberOfLines={3} style={styles.storeName}>
            {offer.merchantName}
          </Text>
        </View>
        <View style={styles.badge}>
          <Ionicons name={offer.type === 'FREE_DELIVERY' ? 'bicycle' : 'pricetag'} size={13} color="#FFFFFF" />
          <Text style={styles.badgeText}>{text.special}</Text>
        </View>
      </View>
      <Text numberOfLines={1} style={styles.scope}>
        {offer.scopeLabel ?? text.fromStore}
      </Text>
      <View style={styles.space} />
      <Content offer={offer} language={language} />
      <View style={styles.action}>
        <Text style={styles.actionText}>{text.explore}</Text>
        <Ionicons name={localeArrow(language)} size={17} color={commerceBrand.onPrimary} />
      </View>
    </ActionPressable>
  );
}

/**
 * The lower half of the card: the value of the offer, its body, its end date and title, and its
 * conditions. Parts that the offer lacks are left out and take up no line, so cards differ in how
 * much text they hold.
 */
function Content({ offer, language }: Omit<PromotionCardProps, 'width'>) {
  const { body, title, endsAt, couponCode } = offer;
  const text = copy[language];
  // The line comes in three parts so that the figure alone can have another colour. The spaces are
  // added with the outer parts: "Save" and "20%" without a third part give "Save 20%", with no
  // space at the end.
  const { before, figure, after } = offerValueLine(offer, language);
  // `filter` removes a missing minimum or code, so an offer with only the code LUNCH gives the
  // single line "Code: LUNCH". Each line also serves as its own React key.
  const terms = [customerOfferMinimum(offer, language), couponCode && `${text.code} ${couponCode}`].filter(Boolean);

  return (
    <View style={styles.content}>
      <Text numberOfLines={2} style={styles.value}>
        {before && `${before} `}
        <Text style={styles.figure}>{figure}</Text>
        {after && ` ${after}`}
      </Text>
      {body && (
        <Text numberOfLines={2} style={styles.body}>
          {body}
        </Text>
      )}
      <View style={styles.facts}>
        {endsAt && (
          <Fact icon="calendar-outline" text={`${text.until} ${formatDate(endsAt, 'dayAndMonth', language)}`} />
        )}
        <Fact icon="pricetag-outline" text={title} />
      </View>
      {terms.map((term) => (
        <Text key={term} numberOfLines={1} style={styles.fact}>
          {term}
        </Text>
      ))}
    </View>
  );
}

/**
 * An icon with one line of text. The row may be as wide as the card but no wider, and the text
 * shrinks inside it, so a long title is cut off at its end and the icon stays whole.
 */
function Fact({ icon, text }: { icon: IconName; text: string }) {
  return (
    <View style={styles.factRow}>
      <Ionicons name={icon} size={14} color="#C9DAF2" />
      <Text numberOfLines={1} style={[styles.fact, styles.factText]}>
        {text}
      </Text>
    </View>
  );
}

/**
 * `space` grows to fill what is left over, which keeps the action at the bottom when cards are
 * stretched to one height, and its minimum keeps some of the picture free of text. `overflow`
 * clips the picture to the rounded corners. `figure` sets only a colour, because nested text
 * inherits its font and size from `value`.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    minHeight: 310,
    padding: spacing.lg,
    borderWidth: 1,
    borderColor: '#1B3050',
    borderRadius: borderRadius.xl,
    backgroundColor: commerceBrand.secondary,
    overflow: 'hidden',
  },
  top: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between' },
  store: {
    width: 76,
    alignItems: 'center',
    gap: 2,
    paddingHorizontal: 6,
    paddingVertical: spacing.sm,
    borderRadius: borderRadius.md,
    backgroundColor: '#FFFFFF',
  },
  storeName: { ...font.semibold, color: commerceBrand.secondary, fontSize: 10, lineHeight: 16, textAlign: 'center' },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: borderRadius.full,
    backgroundColor: commerceBrand.promotion,
  },
  badgeText: { ...font.semibold, color: '#FFFFFF', fontSize: 12, lineHeight: 20 },
  scope: {
    ...font.semibold,
    alignSelf: 'flex-start',
    maxWidth: '100%',
    marginTop: spacing.sm,
    paddingHorizontal: spacing.sm,
    borderRadius: borderRadius.sm,
    backgroundColor: 'rgba(3, 10, 22, 0.6)',
    color: '#FFFFFF',
    fontSize: 12,
    lineHeight: 22,
  },
  space: { flexGrow: 1, minHeight: 46 },
  content: { gap: 3 },
  value: { ...font.bold, color: '#FFFFFF', fontSize: 23, lineHeight: 36 },
  figure: { color: '#8FC2FF' },
  body: { ...font.regular, color: '#E3ECF9', fontSize: 13, lineHeight: 21 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md },
  factRow: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 5 },
  factText: { flexShrink: 1 },
  fact: { ...font.medium, color: '#C9DAF2', fontSize: 12, lineHeight: 20 },
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    minHeight: 44,
    marginTop: spacing.md,
    borderRadius: borderRadius.md,
    backgroundColor: commerceBrand.primary,
  },
  actionText: { ...font.bold, color: commerceBrand.onPrimary, fontSize: 15, lineHeight: 24 },
});
