/*
 * Draws the cards of an order that tell its key facts, its amounts with the internal notes, and
 * who settles the pay of the store's own driver. Each card takes the whole order, reads the
 * language from useV2Look and turns the values into text while rendering, so none of them keeps
 * state or loads data. Section frame, store name and date format come from OrderCards, which keeps
 * them the same on every tab.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { FeatureCard, FeatureText, SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { Fact, Facts } from '../kit/Fact';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { orderReference } from '../orders/orderList';
import { paymentMethodLabel } from '../orders/orderList.copy';
import { formatDateTime, OrderSection, storeOf } from './OrderCards';
import { discountAndTax, type TenantOrderDetails } from './orderDetail';
import { orderDetailCopy, priorityLabel } from './orderDetail.copy';

type CardProps = { order: TenantOrderDetails };

/** Reference, store, status, driver and payment of the order. */
export function ReferenceCard({ order }: CardProps) {
  const { language } = useV2Look();
  // Missing values are replaced in two ways: an empty store text counts as missing because of ||,
  // while the driver's name is replaced only when it is null or undefined.
  const copy = orderDetailCopy[language];
  return (
    <OrderSection title={copy.operationalSummary} hint={copy.summaryHint}>
      <Facts>
        <Fact label={copy.orderReference} value={inOwnDirection(orderReference(order))} />
        <Fact label={copy.store} value={storeOf(order) || copy.notProvided} />
        <Fact label={copy.currentStatus} value={localizeTenantStatusLabel(order.status, language)} />
        <Fact label={copy.priority} value={priorityLabel(order.priority, language)} />
        <Fact label={copy.assignedDriver} value={order.driverName ?? copy.notProvided} />
        <Fact label={copy.paymentStatus} value={localizeTenantStatusLabel(order.paymentStatus, language)} />
        <Fact label={copy.paymentMethod} value={paymentMethodLabel(order.paymentMethod, language)} />
        <Fact label={copy.expectedDelivery} value={formatDateTime(order.expectedDeliveryAt, language)} />
      </Facts>
    </OrderSection>
  );
}

/**
 * Lists the amounts so that they add up to the total. With a subtotal of 10,000, a delivery fee of
 * 2,000 and a total of 11,500, the row for discount and tax reads -500.
 */
export function AmountsCard({ order }: CardProps) {
  const { language, palette } = useV2Look();
  const copy = orderDetailCopy[language];
  // Without such a remainder the row is left out, and the rows for subtotal and fee lead straight
  // to the total.
  const rest = discountAndTax(order);
  return (
    <OrderSection title={copy.totalsNotes} hint={copy.totalsHint}>
      <DataRow label={copy.subtotal} value={formatMoney(order.subtotal, language)} />
      <DataRow label={copy.deliveryFee} value={formatMoney(order.deliveryFee, language)} />
      {rest && <DataRow label={copy.discountAndTax} value={formatMoney(rest, language)} />}
      <DataRow last label={copy.grandTotal} value={formatMoney(order.total, language)} />
      <Text style={[styles.label, { color: palette.text }]}>{copy.internalNotes}</Text>
      <Text style={[styles.text, { color: palette.muted }]}>{order.notes ?? copy.noNotes}</Text>
    </OrderSection>
  );
}

/** Who pays the store's own driver. Hidden for other drivers, who are always paid by the platform. */
export function SettlementCard({ order: { settlementMode } }: CardProps) {
  // The hook has to run before the early return below, since React needs the same hooks at each
  // render.
  const { language } = useV2Look();
  // Besides hiding the card, this narrows the mode to the two values that go to SettlementNote. A
  // new mode stays hidden until it is added here.
  if (settlementMode !== 'DIRECT_TO_DRIVER' && settlementMode !== 'MERCHANT_MANAGED') return null;
  return (
    <FeatureCard>
      <FeatureText strong>{orderDetailCopy[language].settlement}</FeatureText>
      <SettlementNote mode={settlementMode} frozen />
    </FeatureCard>
  );
}

/**
 * Both texts share size and line height and differ in weight, so the heading of the notes stands
 * out without a section of its own.
 */
const styles = StyleSheet.create({
  label: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
