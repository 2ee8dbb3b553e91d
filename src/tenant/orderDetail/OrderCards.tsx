/*
 * Draws the summary of an order that stands above the tabs' own cards, and the cards for its
 * people and items, its destination and its timeline. All get the order as a prop and turn it into
 * text in the language of useV2Look; the amount due at the door is the one thing fetched through
 * another hook, useCashAtDoor. Small helpers for dates, the store's name and the section frame are
 * exported too, and AboutCards builds on them. Missing values are replaced here, close to where
 * they are drawn, so the order itself keeps its gaps.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { Fact, Facts } from '../kit/Fact';
import { PhoneFact } from '../kit/PhoneFact';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { useCashAtDoor } from '../orders/cashAtDoor';
import { customerNameOf, orderAddress } from '../orders/orderList';
import { discountAndTax, orderLocation, type TenantOrderDetails } from './orderDetail';
import { deliveryRateLabel, orderDetailCopy, priorityLabel } from './orderDetail.copy';
import { timelineFor } from './orderEvents';

type CardProps = { order: TenantOrderDetails };

/**
 * Gives a dash when formatDate returns an empty text, so that a fact without a time does not look
 * unfinished.
 */
export const formatDateTime = (value: string | undefined, language: Language) =>
  formatDate(value, 'dateAndTime', language) || '-';

/**
 * An empty name counts as missing, too, and gives way to the id. The result can still be empty, so
 * callers add their own text for that case.
 */
export const storeOf = ({ merchantName, merchantId }: TenantOrderDetails) => merchantName || merchantId;

type OrderSectionProps = { title: string; hint: string; children: ReactNode };

/**
 * The common frame of the order's sections. It sets the gap between the children, which therefore
 * need no outer margins.
 */
export function OrderSection({ title, hint, children }: OrderSectionProps) {
  return (
    <V2Section title={title} subtitle={hint} style={styles.section}>
      {children}
    </V2Section>
  );
}

/** Status, driver and total, shown above every tab. */
export function SummaryCards({ order }: CardProps) {
  const { language } = useV2Look();
  const copy = orderDetailCopy[language];
  // Calls formatDate itself and not formatDateTime: the dash of the latter would count as a time,
  // and the sentence for a missing arrival time would never show.
  const eta = formatDate(order.expectedDeliveryAt, 'dateAndTime', language);
  // What is to be collected in cash, as a ready sentence such as "Paid" or the sum due at the
  // door. It stands out in the card of the total, for whoever is called about the order.
  const cash = useCashAtDoor(order);
  // Undefined when there is nothing to explain between the parts and the total; the note is then
  // dropped by SummaryCard.
  const rest = discountAndTax(order);
  return (
    <Facts>
      <SummaryCard
        label={copy.currentStatus}
        value={localizeTenantStatusLabel(order.status, language)}
        notes={[`${copy.priority}: ${priorityLabel(order.priority, language)}`]}
      />
      <SummaryCard
        label={copy.assignedDriver}
        value={order.driverName ?? copy.notProvided}
        notes={[eta ? `${copy.expectedDelivery}: ${eta}` : copy.etaMissing]}
      />
      <SummaryCard
        label={copy.total}
        value={formatMoney(order.total, language)}
        notes={[
          `${copy.deliveryFee}: ${formatMoney(order.deliveryFee, language)}`,
          rest && `${copy.discountAndTax}: ${formatMoney(rest, language)}`,
        ]}
        strong={cash}
      />
    </Facts>
  );
}

/**
 * Notes may hold undefined, so that a caller can list a conditional note in place without
 * filtering the list first.
 */
type SummaryCardProps = { label: string; value: string; notes: (string | undefined)[]; strong?: string };

/**
 * One figure with its label above and its notes below. The notes are keyed by their own text, so
 * two equal notes in one card would clash.
 */
function SummaryCard({ label, value, notes, strong }: SummaryCardProps) {
  const { palette } = useV2Look();
  // The basis of the card grows with the reader's text size, from 130 at scale 1 to 195 at scale
  // 1.5, so that larger text gets more room before the card may shrink.
  const { fontScale } = useWindowDimensions();
  const quiet = [styles.note, { color: palette.muted }];
  return (
    <View
      style={[
        tenantPresentation.metric,
        styles.summary,
        { flexBasis: 130 * fontScale, backgroundColor: palette.card, borderColor: palette.border },
      ]}
    >
      <Text style={quiet}>{label}</Text>
      <Text style={[styles.value, { color: palette.text }]}>{value}</Text>
      {notes.map(
        (note) =>
          note && (
            <Text key={note} style={quiet}>
              {note}
            </Text>
          ),
      )}
      {strong && <Text style={[styles.note, { color: palette.text }]}>{strong}</Text>}
    </View>
  );
}

/**
 * Names who is involved, then lists the items. Store and customer always have an entry, whereas
 * the driver gets one as soon as either a name or a phone is known, so an order without a driver
 * shows no empty contact. An item without a quantity keeps the label but shows no number, since a
 * missing count is not zero.
 */
export function ItemsCard({ order }: CardProps) {
  const { language, palette } = useV2Look();
  const copy = orderDetailCopy[language];
  return (
    <OrderSection title={copy.orderPayload} hint={copy.payloadHint}>
      <Facts>
        <Contact label={copy.store} name={storeOf(order)} phone={order.merchantPhone} />
        <Contact label={copy.customer} name={customerNameOf(order)} phone={order.customer.phone} />
        {(order.driverName || order.driverPhone) && (
          <Contact label={copy.assignedDriver} name={order.driverName} phone={order.driverPhone} />
        )}
        <Fact
          wide
          label={copy.email}
          value={order.customerEmail ? inOwnDirection(order.customerEmail) : copy.notProvided}
        />
      </Facts>
      {order.items.map(({ id, name, isFromCatalogue, quantity, amount }) => (
        <View key={id} style={[styles.item, { borderColor: palette.border }]}>
          <View style={styles.rest}>
            <Text style={[styles.name, { color: palette.text }]}>{name}</Text>
            <Text style={[styles.note, { color: palette.muted }]}>
              {`${isFromCatalogue ? copy.catalogItem : copy.customLine} · ${copy.qty} ${quantity === undefined ? '' : formatCount(quantity, language)}`}
            </Text>
          </View>
          <Text fits style={[styles.name, { color: palette.text }]}>
            {formatMoney(amount, language)}
          </Text>
        </View>
      ))}
    </OrderSection>
  );
}

type ContactProps = { label: string; name: string | undefined; phone: string | undefined };

/** Somebody who has to do with the order. */
function Contact({ label, name, phone }: ContactProps) {
  const { language } = useV2Look();
  const copy = orderDetailCopy[language];
  // Says which thing is missing, as in "Phone: Not provided", because the name standing beside it
  // may well be known.
  const missing = `${copy.phone}: ${copy.notProvided}`;
  return <PhoneFact label={label} name={name || copy.notProvided} phone={phone} missing={missing} />;
}

export function DestinationCard({ order }: CardProps) {
  const { language } = useV2Look();
  const copy = orderDetailCopy[language];
  // One label serves both the delivery settings and the store policy below, so these two facts
  // cannot differ.
  const rate = deliveryRateLabel(order.deliveryRate, language);
  return (
    <OrderSection title={copy.destinationCard} hint={copy.destinationHint}>
      <Facts>
        <Fact label={copy.address} value={orderAddress(order, language) || copy.notProvided} />
        <Fact label={copy.location} value={orderLocation(order, language) || copy.notProvided} />
        <Fact label={copy.deliveryConfig} value={rate} />
        <Fact label={copy.storePolicy} value={rate} />
        <Fact label={copy.created} value={formatDateTime(order.createdAt, language)} />
        <Fact label={copy.updated} value={formatDateTime(order.updatedAt, language)} />
      </Facts>
    </OrderSection>
  );
}

/**
 * Numbers the events from 1 in the order in which timelineFor returns them; nothing is sorted
 * here. The number is only a position, while the event's id is the key, so rows keep their
 * identity when an event is added before them.
 */
export function TimelineCard({ order }: CardProps) {
  const { language, palette } = useV2Look();
  const copy = orderDetailCopy[language];
  const note = [styles.note, { color: palette.muted }];
  return (
    <OrderSection title={copy.executionTimeline} hint={copy.timelineHint}>
      {timelineFor(order, language).map((event, position) => (
        <View key={event.id} style={styles.event}>
          <View style={[styles.marker, { backgroundColor: palette.soft }]}>
            <Text style={[styles.name, { color: palette.blueText }]}>{formatCount(position + 1, language)}</Text>
          </View>
          <View style={styles.rest}>
            <Text style={[styles.name, { color: palette.text }]}>{event.title}</Text>
            <Text style={note}>{event.note}</Text>
            <Text style={note}>{formatDateTime(event.at, language)}</Text>
          </View>
        </View>
      ))}
    </OrderSection>
  );
}

/**
 * The style named rest takes the width that the marker or the amount leaves over, so long names
 * wrap inside their row. The marker's radius is half its side of 34, which makes it a circle.
 */
const styles = StyleSheet.create({
  section: { gap: 10 },
  summary: { flexGrow: 1, flexShrink: 1, gap: 2, borderWidth: 1 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  value: { ...font.bold, fontSize: 17, lineHeight: 28 },
  name: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  item: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 12,
    paddingTop: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  rest: { flex: 1 },
  event: { flexDirection: 'row', gap: 12 },
  marker: { width: 34, height: 34, alignItems: 'center', justifyContent: 'center', borderRadius: 17 },
});
