/*
 * Renders the price of a delivery as labelled rows: the fee before any discount, a framed block
 * for each trip, then the discount and the final fee, and the expiry time last. Amounts stay in
 * minor units until moneyIn reads them in the given currency and formats them, and lengths stay in
 * metres until distanceText turns them into kilometres. What the quote does not know gets no row,
 * rather than a zero or a dash.
 */
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import type { DeliveryPricingBreakdown, DeliveryRouteQuote, DeliveryRouteTask } from './deliveryPricing';
import { deliveryCopy, deliveryTexts } from './deliveryPricing.copy';

type MerchantNames = ReadonlyMap<string, string>;

type DeliveryQuoteBreakdownProps = {
  quote: DeliveryRouteQuote;
  currency: string;
  language: Language;
  /** Store names by store id. A store without a name is numbered instead. */
  merchantNames?: MerchantNames;
  /** Delivery fee before and after an offer's discount, if the server has stated it. */
  breakdown?: DeliveryPricingBreakdown | null;
};

/** Lists what each driver's trip of a delivery costs, and until when the price holds. */
export function DeliveryQuoteBreakdown({
  quote,
  currency,
  language,
  merchantNames = new Map(),
  breakdown,
}: DeliveryQuoteBreakdownProps) {
  const copy = deliveryCopy[language];
  const { tasks, distanceMeters, routeStatus, expiresAt } = quote;
  // Amounts are printed in the currency passed in, so a breakdown in another one would appear
  // under the wrong name. It is ignored, just as a missing one is, and the first row falls back to
  // the quote's total.
  const offer = breakdown?.currency === currency ? breakdown : undefined;
  const money = moneyIn(currency, language);

  // The distance and the fallback note of the whole quote appear only when there are no trips,
  // because each trip prints its own. A distance of 0 is still printed, as only null leaves it
  // out.
  return (
    <View style={styles.list}>
      <Note text={tasks.length > 1 ? copy.separateTrips : copy.oneTrip} />
      <Row strong label={copy.gross} value={money(offer?.grossDeliveryFeeMinor ?? quote.totalMinor)} />
      {tasks.map((task, index) => (
        <Trip
          key={task.taskId}
          position={index + 1}
          task={task}
          currency={currency}
          language={language}
          merchantNames={merchantNames}
        />
      ))}
      {tasks.length === 0 && distanceMeters !== null && (
        <Row label={copy.distance} value={distanceText(distanceMeters, language)} />
      )}
      {tasks.length === 0 && routeStatus === 'CONFIGURED_FALLBACK' && <Note text={copy.fallback} />}
      {offer && (
        <>
          <Row label={copy.discount} value={money(offer.deliveryDiscountMinor)} />
          <Row strong label={copy.net} value={money(offer.netDeliveryFeeMinor)} />
        </>
      )}
      {expiresAt && <Row label={copy.validUntil} value={formatDate(expiresAt, 'time', language)} />}
    </View>
  );
}

type TripProps = {
  task: DeliveryRouteTask;
  /**
   * Counted from 1, as it is printed in the heading of the trip.
   */
  position: number;
  currency: string;
  language: Language;
  merchantNames: MerchantNames;
};

function Trip({ task, position, currency, language, merchantNames }: TripProps) {
  const { palette } = useV2Look();
  const copy = deliveryCopy[language];
  const money = moneyIn(currency, language);
  // An empty name counts as missing too. The number is the place in the list given, so the same
  // unnamed store can have different numbers among the merchants and the pickups.
  const namesOf = (ids: string[], unnamed: (position: number) => string) =>
    ids.map((id, index) => inOwnDirection(merchantNames.get(id) || unnamed(index + 1)));
  // Arabic runs from right to left, so the arrow to the next pickup points left.
  const arrow = language === 'ar' ? ' ← ' : ' → ';
  // An undefined amount gets no row. The first four are printed even at 0, while the adjustments
  // and the trip discount turn 0 into undefined: -50,000 is printed, 0 is not. The labels also
  // serve as keys, so no two may read the same within a language.
  const fees = [
    [copy.baseFee, task.baseFeeMinor],
    [copy.additionalDistance, task.additionalDistanceFeeMinor],
    [copy.additionalStops, task.additionalMerchantStopFeeMinor],
    [copy.additionalPickups, task.additionalPickupFeeMinor],
    [copy.city, task.cityAdjustmentMinor || undefined],
    [copy.zone, task.zoneAdjustmentMinor || undefined],
    [copy.rounding, task.roundingAdjustmentMinor || undefined],
    [copy.tripDiscount, task.discountMinor || undefined],
  ] as const;

  // A single pickup has no order to tell, so that row needs at least two, while the merchants are
  // listed from the first one on.
  return (
    <View style={[styles.trip, { borderColor: palette.border }]}>
      <Row strong label={deliveryTexts.trip[language](position)} value={money(task.totalMinor)} />
      {task.merchantIds.length > 0 && (
        <Row label={copy.merchants} value={namesOf(task.merchantIds, deliveryTexts.merchant[language]).join(' · ')} />
      )}
      {task.pickupOrder.length > 1 && (
        <Row label={copy.pickupOrder} value={namesOf(task.pickupOrder, deliveryTexts.pickup[language]).join(arrow)} />
      )}
      {task.distanceMeters !== null && (
        <Row label={copy.distance} value={distanceText(task.distanceMeters, language)} />
      )}
      {task.legDistancesMeters?.map((length, index) => {
        // The number in the label tells the legs apart, so that it can serve as the key even when
        // two legs are equally long.
        const label = deliveryTexts.leg[language](index + 1);
        return <Row key={label} label={label} value={distanceText(length, language)} />;
      })}
      {fees.map(([label, amount]) => amount !== undefined && <Row key={label} label={label} value={money(amount)} />)}
      {task.routeStatus === 'CONFIGURED_FALLBACK' && <Note text={copy.tripFallback} />}
      {task.policyVersion !== undefined && <Row label={copy.policyVersion} value={String(task.policyVersion)} />}
    </View>
  );
}

function moneyIn(currency: string, language: Language) {
  return (minor: number) => formatMoney(readMinor(minor, currency), language);
}

/** Length in kilometres, with Latin digits in both languages. */
function distanceText(metres: number, language: Language): string {
  // Rounds to ten metres first, which leaves at most two decimals: 1254 m becomes 125, then 1.25.
  // Below 5 m the result is 0.
  return deliveryTexts.kilometres[language](Math.round(metres / 10) / 100);
}

/**
 * Takes its language from the look, whereas the label and the value arrive already written in the
 * language passed to the breakdown.
 */
function Row({ label, value, strong = false }: { label: string; value: string; strong?: boolean }) {
  const { palette, language } = useV2Look();
  return (
    <View style={styles.row}>
      <Text style={[styles.text, styles.label, { color: palette.muted }]}>{label}</Text>
      <Text style={[styles.text, styles.value, strong && styles.strong, { color: palette.text }]}>
        {localeValue(value, language)}
      </Text>
    </View>
  );
}

function Note({ text }: { text: string }) {
  const { palette } = useV2Look();
  return <Text style={[styles.text, { color: palette.muted }]}>{text}</Text>;
}

/**
 * The label takes the width that the value leaves, and the limit of 62% keeps a long list of
 * stores from squeezing it out.
 */
const styles = StyleSheet.create({
  list: { gap: 8, paddingVertical: 10 },
  trip: { gap: 6, padding: 12, borderWidth: 1, borderRadius: 14 },
  row: { flexDirection: 'row', gap: 10 },
  text: { ...font.regular, fontSize: 12, lineHeight: 20 },
  label: { flex: 1 },
  value: { maxWidth: '62%' },
  strong: font.bold,
});
