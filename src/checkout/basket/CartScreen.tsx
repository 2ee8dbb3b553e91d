/*
 * Shows the basket as the customer wants it, not only as the server last confirmed it. The lines
 * from the server are overlaid with the quantities that still wait in the change queue, and the
 * result decides which stores are named and whether the quote at hand is still about this basket.
 * The total and the obstacle follow from that, and both are withheld while a matching quote is
 * awaited. Steps, undo and clearing all go through that queue, which sends one request at a time
 * and has the cart read again after a failure.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { getCustomerStoreInitials } from '@/catalogue/browse/storeBrowse';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { localeArrow, localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useCustomerSavedLocation } from '../addresses.queries';
import { type CustomerCartItem, storesIn } from '../cart';
import { useCustomerBackendCart } from '../cart.queries';
import { OrderObstacle } from '../OrderObstacle';
import { customerCheckoutAmountLabel } from '../orderLabels';
import { useCustomerCheckoutQuote } from '../quote.queries';
import { obstacleIn, refusalOf } from '../review/terms';
import { StepPage } from '../StepPage';
import { CartLine } from './CartLine';
import { CartSummary } from './CartSummary';
import { currentCartQuotedLine, isQuoteOf } from './cartPrice';
import { cartCopy } from './cartScreen.copy';
import { EmptyBasket } from './EmptyBasket';
import { useCartChanges } from './useCartChanges';

export function CartScreen() {
  const { palette, language } = useV2Look();
  const copy = cartCopy[language];

  const cart = useCustomerBackendCart();
  const location = useCustomerSavedLocation();
  // No quote is requested until a valid saved address is known, so the basket has to make sense
  // without one.
  const quote = useCustomerCheckoutQuote({ enabled: location.data?.hasValidAddress === true });
  const changes = useCartChanges(cart.refetch);

  // A cart that is unread or not supported gives an empty list here, so what is derived below
  // needs no special case. `body` tells these states apart.
  const items: CustomerCartItem[] = cart.data?.supported ? cart.data.items : [];
  // A line stepped from 1 to 0 stays in this list with quantity 0 until its removal is confirmed.
  // A paid piece in the old quote then stands against none in the basket, so that quote stops
  // matching at once.
  const lines = items.map((line) => withQuantity(line, changes.quantityOf(line)));
  const [first] = lines;
  const stores = storesIn(lines);
  const storeNames = stores.map(({ name }) => name || copy.store).join(' · ');

  // A quote for 2 pieces stops counting as soon as the customer presses for 3, before a request
  // has left.
  const isQuoted = quote.data !== undefined && isQuoteOf(lines, quote.data.items);
  // Activity alone does not hide a price: while the quote matches, a refetch leaves the total in
  // place. With no match and nothing under way this is false, so the total does not stay at the
  // dots after a quote has failed.
  const isPricing = (changes.isBusy || quote.isFetching) && !isQuoted;
  // Without a quote `quoted` is empty and `every` is true for an empty list, so `waitsForAddress`
  // is true as well. That changes nothing, because `read.data` is undefined in either case.
  const { checkoutAvailable, deliveryAddress, reason, items: quoted = [] } = quote.data ?? {};
  // This quote names no address, so a server may leave the price incomplete, and refuse the order for that alone.
  const waitsForAddress = !deliveryAddress && !reason && quoted.every(({ available }) => available);
  // The quote is passed on as a possible obstacle only if it refuses the order for more than the
  // missing address.
  const read = {
    data: checkoutAvailable || waitsForAddress ? undefined : quote.data,
    // On a dead line, the last price still tells the total. The server's refusal is news.
    error: isQuoted ? refusalOf(quote) : quote.error,
  };
  // What stood in the way may just have been taken out.
  const obstacle = isPricing ? undefined : obstacleIn(read, undefined, language);
  // Dots while a price is on its way, the quoted total while the quote matches, and otherwise the
  // label for an amount that is not known. The total of an earlier quantity is not shown as the
  // present one.
  const total = isPricing
    ? '…'
    : customerCheckoutAmountLabel(isQuoted ? quote.data?.pricing.total : undefined, language);

  // Asks first, because a cleared basket cannot be brought back: the undo offer holds a single
  // removed line, and clearing withdraws it.
  function askClear() {
    const buttons = [
      { text: copy.cancel, style: 'cancel' as const },
      { text: copy.clear, style: 'destructive' as const, onPress: changes.clear },
    ];
    premiumAlert(copy.clearTitle, copy.clearMessage, buttons);
  }

  // The order of the checks matters. A cart that is unread or not supported has no lines either,
  // so testing `first` earlier would tell the customer that the basket is empty when nobody knows.
  function body() {
    const failure = { title: copy.unavailable, retry: copy.retry };
    if (!cart.data) return <ReadPlaceholder read={cart} failure={failure} />;
    // A server that answers NOT_FOUND for the cart ends up here, with the offer to try again.
    if (!cart.data.supported) {
      const action = { label: copy.retry, icon: 'refresh', onPress: () => cart.refetch() } as const;
      return <EmptyState icon="cloud-offline-outline" title={copy.unavailable} action={action} />;
    }
    // A line stepped to 0 still counts as `first`, so the empty basket appears only once the cart
    // has really lost its last line.
    if (!first) {
      return (
        <>
          <ReadNotice read={cart} failure={failure} />
          <EmptyBasket />
        </>
      );
    }
    // Each line looks for its own quoted line, so one that was not touched still finds it while
    // the quote as a whole no longer matches.
    return (
      <>
        <ReadNotice read={cart} failure={failure} />
        {/* With several stores, only the lines name them. */}
        {stores.length === 1 && <StoreRow storeId={first.storeId} name={storeNames} />}
        {lines.map((line) => (
          <CartLine
            key={line.id}
            line={line}
            quoted={currentCartQuotedLine(line, quote.data?.items)}
            isPricing={isPricing}
            onStep={(change) => changes.step(line, change)}
          />
        ))}
        <V2Button kind="secondary" icon="add" label={copy.add} onPress={() => openScreen('/(customer)/explore')} />
        {/* Said here, and not only two steps later. */}
        {obstacle && (
          <OrderObstacle obstacle={obstacle} title={copy.cannotBeOrdered} location={location.data} quote={quote.data} />
        )}
        <CartSummary
          quote={quote.data}
          subtotal={cart.data.subtotal}
          total={total}
          hasObstacle={obstacle !== undefined}
        />
      </>
    );
  }

  // The queue drops an undo or a clear that comes while it is running, so those buttons are marked
  // busy for that time. Steps are not lost: they are noted first and picked up by the run under
  // way.
  return (
    <StepPage
      title={copy.title}
      subtitle={first ? storeNames : copy.subtitle}
      banner={
        changes.removed && <UndoBanner name={changes.removed.name} isBusy={changes.isBusy} onUndo={changes.undo} />
      }
      footer={
        <>
          <V2Button
            icon={localeArrow(language)}
            label={first ? `${copy.continue}\u00a0·\u00a0${total}` : copy.continue}
            disabled={!first}
            loading={changes.isBusy}
            onPress={() => openScreen({ pathname: '/(customer)/delivery-address', params: { next: 'payment' } })}
            style={styles.continue}
          />
          <ActionPressable
            label={copy.clearTitle}
            disabled={!first}
            busy={changes.isBusy}
            onPress={askClear}
            style={[styles.clear, { backgroundColor: palette.card, borderColor: palette.border }]}
            blockedStyle={styles.blocked}
          >
            <Ionicons name="trash-outline" size={20} color={palette.red} />
          </ActionPressable>
        </>
      }
    >
      {body()}
    </StepPage>
  );
}

/** The line with the quantity that the customer has pressed, before the server has confirmed it. */
function withQuantity(line: CustomerCartItem, quantity: number): CustomerCartItem {
  // An unchanged line is returned as the same object. Otherwise `qty` has to move along with
  // `quantity`, and the old line total is taken away: the total of 2 pieces is wrong for 3. At 0
  // it is kept, since there is no new price to wait for.
  return quantity === line.quantity
    ? line
    : { ...line, quantity, qty: quantity, lineTotal: quantity > 0 ? undefined : line.lineTotal };
}

/**
 * Without a store id there is no page to open, so the row still names the store but cannot be
 * pressed.
 */
function StoreRow({ storeId, name }: { storeId: string; name: string }) {
  const { palette, language } = useV2Look();
  return (
    <ActionPressable
      label={name}
      role="link"
      disabled={!storeId}
      onPress={() => openScreen({ pathname: '/(customer)/store/[storeId]', params: { storeId } })}
      style={[styles.store, { backgroundColor: palette.card, borderColor: palette.border }]}
    >
      <View style={[styles.initials, { backgroundColor: palette.soft }]}>
        <Text style={[styles.initialsText, { color: palette.blue }]}>{getCustomerStoreInitials(name)}</Text>
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[styles.storeName, { color: palette.text }]}>
          {name}
        </Text>
        <Text style={[styles.small, { color: palette.muted }]}>{cartCopy[language].store}</Text>
      </View>
      <Ionicons name={localeChevron(language)} size={19} color={palette.muted} />
    </ActionPressable>
  );
}

/**
 * The live region lets a screen reader on Android announce the banner without moving the focus,
 * which matters for an offer that ends after 4.5 seconds.
 */
function UndoBanner({ name, isBusy, onUndo }: { name: string; isBusy: boolean; onUndo: () => unknown }) {
  const { palette, language } = useV2Look();
  const copy = cartCopy[language];
  return (
    <View accessibilityLiveRegion="polite" style={[styles.banner, { backgroundColor: palette.text }]}>
      <Text numberOfLines={1} style={[styles.bannerText, { color: palette.background }]}>
        {`${copy.removed} ${name}`}
      </Text>
      <ActionPressable
        label={copy.undo}
        busy={isBusy}
        onPress={onUndo}
        style={styles.undo}
        blockedStyle={styles.blocked}
      >
        <Text style={[styles.undoText, { color: palette.background }]}>{copy.undo}</Text>
      </ActionPressable>
    </View>
  );
}

/**
 * `paddingStart` and `paddingEnd` follow the writing direction, so the wider space of the banner
 * is beside the start of the text in right-to-left languages too.
 */
const styles = StyleSheet.create({
  store: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: 24, borderWidth: 1 },
  initials: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  initialsText: { ...font.bold, fontSize: 15, lineHeight: 24 },
  texts: { flex: 1 },
  storeName: { ...font.bold, fontSize: 15, lineHeight: 24 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  continue: { flex: 1 },
  clear: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center', borderRadius: 25, borderWidth: 1 },
  blocked: { opacity: 0.45 },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingStart: 18,
    paddingEnd: 8,
    borderRadius: 22,
  },
  bannerText: { ...font.medium, flex: 1, fontSize: 14, lineHeight: 22 },
  undo: { justifyContent: 'center', paddingHorizontal: 12 },
  undoText: { ...font.bold, fontSize: 14, lineHeight: 22, textDecorationLine: 'underline' },
});
