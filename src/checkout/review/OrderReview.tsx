/*
 * Renders the review of an order from the server's quote: its lines, the address, the payment
 * method and the costs. OrderReview hands the quote to Line, Payment and Summary, while the saved
 * location feeds the address section. The basket serves just to fill in a line's choices where the
 * quote does not name them, so amounts come from the quote. Nothing here keeps state or places an
 * order; the two change links lead to other checkout pages.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useNavigation } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { addressGeoName } from '@/business/orders/addressNames';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { paymentCopy } from '@/payments/payment.copy';
import { Text } from '@/ui/controls/Text';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { PaymentBrand } from '@/ui/kits/v2/PaymentBrand';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { SectionLink, V2Section } from '@/ui/kits/v2/V2Section';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import { formatExactMoney, formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { Picture } from '@/ui/widgets/Picture';
import { backTo } from '@/ui/workspace/tabHistory';
import { deliveryAddressCopy } from '../address/deliveryAddress.copy';
import type { CustomerSavedLocation } from '../addresses';
import { CartLineChoices } from '../CartLineChoices';
import type { CustomerCartItem } from '../cart';
import { DeliveryQuoteBreakdown } from '../DeliveryQuoteBreakdown';
import { LineChoices } from '../LineChoices';
import { customerCheckoutAmountLabel, customerCheckoutLabel } from '../orderLabels';
import { shamCashModeName } from '../paymentMethods';
import type { CheckoutQuote, CheckoutQuoteLine } from '../quote';
import { freeItemsText, reviewCopy } from './review.copy';
import { type CheckoutMethod, orderTotal } from './terms';

/**
 * The basket may be undefined, for instance before it has been read. It then counts as empty, and
 * the lines fall back to the choices in the quote.
 */
type OrderReviewProps = {
  method: CheckoutMethod;
  basket: CustomerCartItem[] | undefined;
  quote: CheckoutQuote;
  location: CustomerSavedLocation;
};

/** What is ordered, where it goes, how it is paid and what it costs: all of it as the server has quoted it. */
export function OrderReview({ method, basket = [], quote, location }: OrderReviewProps) {
  const { palette, language } = useCodUI();
  const copy = reviewCopy[language];
  const navigation = useNavigation();
  // Both sections show the same short word as their link, so the spoken label adds the section's
  // title to tell them apart for a screen reader.
  const change = (title: string, open: () => void) => (
    <SectionLink label={copy.change} spokenLabel={`${copy.change}: ${title}`} onPress={open} />
  );

  // The two links navigate differently: the address page is opened with payment as its next step,
  // while the payment link dispatches an action built by backTo on the navigation object.
  return (
    <>
      <V2Section>
        {quote.items.map((line, position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a line of the basket may be quoted in parts that share its id.
          <Line key={`${line.cartItemId} ${position}`} line={line} basket={basket} />
        ))}
      </V2Section>
      <V2Section
        title={copy.address}
        action={change(copy.address, () =>
          openScreen({ pathname: '/(customer)/delivery-address', params: { next: 'payment' } }),
        )}
      >
        <Text style={[styles.text, { color: palette.text }]}>
          {addressLine(location, language) || copy.missingAddress}
        </Text>
        <Directions location={location} />
      </V2Section>
      <V2Section title={copy.payment} action={change(copy.payment, () => navigation.dispatch(backTo('payment')))}>
        <Payment method={method} quote={quote} />
      </V2Section>
      <Summary method={method} quote={quote} />
    </>
  );
}

/**
 * Shows one quoted line with its count, price and choices. The price is the net total where the
 * quote has one. Because the fallback uses ??, a net total of 0 is shown as 0 and does not turn
 * into the full line total.
 */
function Line({ line, basket }: { line: CheckoutQuoteLine; basket: CustomerCartItem[] }) {
  const { palette, language } = useCodUI();
  const copy = reviewCopy[language];
  const { quantity, freeQuantity = 0 } = line;
  // A quantity of 3 gives the number followed by the plural word. A quantity of 1 gives the
  // singular word, with the number in front except in Arabic, where the word stands alone.
  const count = quantity !== 1 ? `${quantity} ${copy.items}` : language === 'ar' ? copy.item : `1 ${copy.item}`;
  const small = [styles.small, { color: palette.muted }];
  // A quote may name a line by its product, which is no answer where the basket holds it twice.
  const [own, ...others] = basket.filter(({ id, productId }) => [id, productId].includes(line.cartItemId));
  // Choices named by the quote win over those in the basket. The basket is consulted only when the
  // quote names none and exactly one basket line matches. If two lines hold product P and the
  // quote says P, others has one entry, so LineChoices shows what the quote itself has.
  const isNamed = line.variantName !== null || line.selectedOptions.length > 0;
  return (
    <View style={styles.line}>
      <View style={styles.product}>
        <Picture
          uri={line.productImageUrl}
          fallback={<Ionicons name="bag-handle-outline" size={22} color={palette.muted} />}
          style={[styles.picture, { backgroundColor: palette.soft }]}
        />
        <View style={styles.texts}>
          <Text style={small}>{line.merchantName}</Text>
          <Text style={[styles.name, { color: palette.text }]}>{line.productName}</Text>
          <Text style={small}>{freeQuantity > 0 ? `${count} · ${freeItemsText[language](freeQuantity)}` : count}</Text>
        </View>
        <Text fits style={[styles.price, { color: palette.text }]}>
          {formatMoney(line.netLineTotal ?? line.lineTotal, language)}
        </Text>
      </View>
      {own && others.length === 0 && !isNamed ? <CartLineChoices line={own} /> : <LineChoices line={line} />}
    </View>
  );
}

/**
 * What tells the door from others in its street, and what the customer wrote for the driver. It is kept with the address,
 * and may not fit today's order.
 */
function Directions({ location: { address } }: { location: CustomerSavedLocation }) {
  const { palette, language } = useCodUI();
  // Missing text becomes an empty string and blanks are trimmed away, so a note made of spaces
  // shows neither its heading nor an empty row.
  const [details, notes] = [address?.extraDetails, address?.notes].map((text = '') => text.trim());
  const text = [styles.text, { color: palette.text }];
  return (
    <>
      {details !== '' && <Text style={text}>{details}</Text>}
      {notes !== '' && (
        <>
          <Text style={[styles.small, styles.notes, { color: palette.muted }]}>
            {deliveryAddressCopy[language].instructions}
          </Text>
          <Text style={text}>{notes}</Text>
        </>
      )}
    </>
  );
}

/**
 * Joins the parts of the address into one line. Without a structured address or its place names,
 * the stored deliveryAddress text is returned as it is. The result can be empty, in which case the
 * caller shows its text for a missing address.
 */
function addressLine({ address, deliveryAddress }: CustomerSavedLocation, language: Language): string {
  const names = address?.geography?.names;
  if (!address || !names) return deliveryAddress;
  // Runs from the narrowest place to the widest, and the joined line keeps this order.
  const places = [names.street, names.area, names.place, names.governorate].map((name) =>
    addressGeoName(name, language),
  );
  // Drops empty parts and repeats, keeping the first position of each. Street A, house 5 and the
  // place names A, B, B, C become A, 5, B, C. This happens before inOwnDirection, so the plain
  // texts are what is compared.
  const parts = new Set([address.street, address.houseNumber, ...places].filter(Boolean));
  // Each part keeps its own direction: a street may be written in Arabic in the English app.
  return localeList([...parts].map(inOwnDirection), language);
}

/**
 * Maps each method to the type that PaymentBrand takes. The Record type makes a method added to
 * CheckoutMethod a compile error until it has an entry here.
 */
const brands: Record<CheckoutMethod, string> = {
  COD: 'cash',
  SHAM_CASH: 'sham',
  CARD: 'card',
  BANCONTACT: 'bancontact',
  GOOGLE_PAY: 'google',
};

function Payment({ method, quote }: { method: CheckoutMethod; quote: CheckoutQuote }) {
  const { palette, language } = useCodUI();
  const copy = reviewCopy[language];

  // Cash and Sham Cash have their own words; the remaining methods share the general text for
  // online payment.
  function words(): [title: string, hint: string] {
    if (method === 'COD') return [copy.cod, copy.codHint];
    if (method !== 'SHAM_CASH') return [customerCheckoutLabel(language, 'onlinePayment'), copy.onlinePending];
    // The mode is taken from the quote, not from the route, so the hint names what was priced. A
    // quote without a selected mode is described as FULL_SHAM_CASH.
    const mode = quote.shamCash?.selectedMode ?? 'FULL_SHAM_CASH';
    return [paymentCopy('payWithShamCash', language), shamCashModeName(mode, language)];
  }
  const [title, hint] = words();

  return (
    <View style={styles.payment}>
      <PaymentBrand type={brands[method]} />
      <View style={styles.texts}>
        <Text style={[styles.name, { color: palette.text }]}>{title}</Text>
        <Text style={[styles.small, { color: palette.muted }]}>{hint}</Text>
      </View>
    </View>
  );
}

/**
 * Lists the costs in the order in which they lead to the total. The total comes from orderTotal,
 * which the checkout footer also uses, so both show the same amount for the same quote and method.
 */
function Summary({ method, quote }: { method: CheckoutMethod; quote: CheckoutQuote }) {
  const { palette, language } = useCodUI();
  const copy = reviewCopy[language];
  const { pricing, shamCash } = quote;
  const { currency } = pricing;
  // The split into an electronic and a cash part is shown only if Sham Cash is the chosen method
  // and the quote marks it as available. A quote may carry shamCash data while another method is
  // selected.
  const offer = method === 'SHAM_CASH' && shamCash?.available ? shamCash : undefined;
  // These two amounts arrive in minor units, so readMinor needs the currency of the quote to turn
  // them into money before they are formatted.
  const exact = (minor: number | null) => formatExactMoney(readMinor(minor, currency), language);
  // The Set removes equal reasons: if delivery and tax give the same text, it is listed once. This
  // also keeps the React keys below unique, since each note serves as its own key.
  const notes = new Set([pricing.deliveryFeeReason, pricing.taxReason, pricing.pricingReason].filter(Boolean));

  // The route breakdown appears only when the quote contains one. Its map has one name per
  // merchant, however many lines that merchant has, with a later line replacing an earlier entry.
  return (
    <V2Section title={copy.summary}>
      <DataRow label={copy.subtotal} value={formatMoney(pricing.subtotal, language)} />
      <DataRow label={copy.delivery} value={customerCheckoutAmountLabel(pricing.deliveryFee, language)} />
      {quote.deliveryRouteQuote && (
        <DeliveryQuoteBreakdown
          quote={quote.deliveryRouteQuote}
          breakdown={quote.deliveryPricingBreakdown}
          merchantNames={new Map(quote.items.map(({ merchantId, merchantName }) => [merchantId, merchantName]))}
          currency={currency}
          language={language}
        />
      )}
      <DataRow label={copy.discount} value={formatMoney(pricing.discount, language)} />
      <DataRow label={copy.tax} value={customerCheckoutAmountLabel(pricing.tax, language)} />
      <DataRow last label={copy.total} value={orderTotal(method, quote, language)} />
      {offer && (
        <>
          <DataRow label={paymentCopy('payViaShamCash', language)} value={exact(offer.electronicMinor)} />
          <DataRow label={paymentCopy('cashOnDelivery', language)} value={exact(offer.cashMinor)} />
        </>
      )}
      {[...notes].map((note) => (
        <Text key={note} style={[styles.small, { color: palette.muted }]}>
          {`• ${note}`}
        </Text>
      ))}
    </V2Section>
  );
}

/**
 * The flexible texts column takes the width left beside the picture and the price, so a long
 * product name wraps within it.
 */
const styles = StyleSheet.create({
  line: { paddingVertical: 6 },
  product: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12 },
  payment: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { width: 56, height: 56, borderRadius: 14 },
  texts: { flex: 1 },
  text: { ...font.regular, fontSize: 15, lineHeight: 25 },
  name: { ...font.bold, fontSize: 14, lineHeight: 22 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  notes: { marginTop: 8 },
  price: { ...font.bold, fontSize: 14, lineHeight: 22 },
});
