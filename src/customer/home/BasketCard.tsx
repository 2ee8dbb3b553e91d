/*
 * Sums up the customer's basket on a card: how many items, from which stores, for what total, with
 * a picture. `BasketCard` handles the read of the cart and passes a loaded one to `KnownBasket`,
 * which adds names and pictures from a second read, that of the stores. That second read may be
 * late or fail without holding up the card, because the cart's own data fills in.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { getCustomerStoreSurfaceImage } from '@/catalogue/browse/storeBrowse';
import { useCustomerStores } from '@/catalogue/stores.queries';
import { type CustomerBackendCart, storesIn } from '@/checkout/cart';
import { useCustomerBackendCart } from '@/checkout/cart.queries';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { ReadView } from '@/ui/reads/ReadView';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { Picture } from '@/ui/widgets/Picture';
import { basketCount } from './basket';
import { CardStrip, HomeCard, PendingCard } from './HomeCard';
import { HomeFailure } from './HomeNotice';
import { useHomeLook } from './homeLook';

export function BasketCard() {
  const { marketCopy } = useHomeLook();
  return (
    <ReadView
      read={useCustomerBackendCart()}
      failure={{ title: marketCopy.cartFailed, Notice: HomeFailure }}
      loading={<PendingCard />}
    >
      {(cart) => <KnownBasket cart={cart} />}
    </ReadView>
  );
}

function KnownBasket({ cart }: { cart: CustomerBackendCart }) {
  const { language, copy, marketCopy, palette, isCompact } = useHomeLook();
  // An empty list stands in until the stores are read. As only available stores are asked for, a
  // store in the basket can also be absent from the answer.
  const { data: stores = [] } = useCustomerStores({ availableOnly: true });
  const count = basketCount(cart);
  // Decides between the two forms of the card. An empty basket shows an explanation in place of
  // stores and total, has no picture and cannot be pressed.
  const isFilled = count > 0;

  // Pairs the name that the cart gives a store with the store's full record, which is undefined if
  // the list doesn't hold it. The order of the cart is kept, so the first entry below is the
  // basket's first store.
  const known = storesIn(cart.items).map(({ id, name }) => ({ name, store: stores.find((one) => one.id === id) }));
  const store = known[0]?.store;
  // The name in the store's record goes before the one in the cart. A store with neither yields an
  // empty array, which `flatMap` drops, so no separator is left standing alone; if no name
  // remains, the card shows a general text.
  const names = known.flatMap((one) => one.store?.name || one.name || []);
  // The first item with an image gives the picture, and an empty `imageUrl` is passed over. Only
  // if no item has one does the first store's image serve, provided that the store was found.
  const picture =
    cart.items.find(({ imageUrl }) => imageUrl)?.imageUrl ?? (store && getCustomerStoreSurfaceImage(store));
  const title = isFilled ? marketCopy.cartTitle : marketCopy.cartEmptyTitle;

  return (
    <HomeCard
      label={`${title}, ${formatCount(count, language)}`}
      disabled={!isFilled}
      onPress={() => openScreen('/(customer)/cart')}
    >
      <View style={styles.top}>
        <View style={styles.texts}>
          <View style={styles.heading}>
            <Text style={[styles.title, { color: palette.text }]}>{title}</Text>
            <View style={[styles.badge, { backgroundColor: palette.blueSoft }]}>
              <Text style={[styles.badgeText, { color: palette.cyan }]}>{formatCount(count, language)}</Text>
            </View>
          </View>
          {isFilled ? (
            <>
              <Text numberOfLines={1} style={[styles.line, { color: palette.muted }]}>
                {names.join(' · ') || copy.shortcuts.explore}
              </Text>
              <Text style={[styles.total, { color: palette.text }]}>
                {totalOf(cart, language) ?? marketCopy.cartWithoutTotal}
              </Text>
            </>
          ) : (
            <Text numberOfLines={4} style={[styles.line, { color: palette.muted }]}>
              {marketCopy.cartEmpty}
            </Text>
          )}
        </View>
        <Picture
          uri={isFilled ? picture : undefined}
          fallback={<Ionicons name="bag-handle-outline" size={26} color={palette.cyan} />}
          style={[styles.picture, isCompact && styles.centred, { backgroundColor: palette.blueSoft }]}
        />
      </View>
      <CardStrip text={marketCopy.cartAction} look={isFilled ? 'filled' : 'off'} />
    </HomeCard>
  );
}

/** The basket's total. Undefined while the price of a line is unknown: a sum without it would be too low. */
function totalOf(cart: CustomerBackendCart, language: Language): string | undefined {
  // `subtotal` is compared with undefined and not tested for truth, so a sum of 0 still counts as
  // known. Two lines at 150,000 minor units each read as 3,000 SYP; if one of them has no price,
  // the caller shows its text for a missing total.
  if (!cart.supported || cart.subtotal === undefined) return undefined;
  return formatMoney(cart.subtotal, language);
}

const styles = StyleSheet.create({
  top: { flexGrow: 1, flexDirection: 'row', gap: spacing.md },
  texts: { flex: 1, gap: 2 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { ...font.bold, fontSize: 16, lineHeight: 26 },
  badge: { minWidth: 24, alignItems: 'center', paddingHorizontal: 7, borderRadius: borderRadius.full },
  badgeText: { ...font.bold, fontSize: 12, lineHeight: 22 },
  line: { ...font.regular, fontSize: 13, lineHeight: 21 },
  total: { ...font.bold, fontSize: 15, lineHeight: 24 },
  picture: { width: 56, height: 56, borderRadius: borderRadius.md },
  centred: { alignSelf: 'center' },
});
