/*
 * Gathers the facts of one order into a header and a list of rows, using label and formatting
 * helpers for the customer's language. It holds no state: the colour, payment text, cash amount
 * and expected time are all worked out from the order on each render, and the rows for the last
 * two appear only when there is something to show.
 */
import { StyleSheet, View } from 'react-native';
import { isFinished, isLost } from '@/business/orders/orderStatus';
import { customerCheckoutLabel, describeCustomerPaymentStatus } from '@/checkout/orderLabels';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { OrderStatusPill } from '../OrderStatusPill';
import { useCashAtDoor } from '../orderPayments';
import { expectedTime } from '../orderRules';
import type { TrackedOrder } from './trackedOrder';

/** The order's number, store, status and total. */
export function OrderHeadCard({ order }: { order: TrackedOrder }) {
  const { language, palette } = useV2Look();
  // Loss is tested first, so an order that counts as both lost and finished is red, not green.
  // Anything still under way is blue.
  const color = isLost(order.status) ? palette.red : isFinished(order.status) ? palette.green : palette.blue;
  // The key type is taken from the label function itself, so a key that it does not accept fails
  // to compile.
  const label = (key: Parameters<typeof customerCheckoutLabel>[1]) => customerCheckoutLabel(language, key);
  const payment = describeCustomerPaymentStatus(order.paymentStatus, language, order.paymentMethod);
  // The hook takes a list of orders, hence the array of one. Its row is left out when the payment
  // method is COD, whatever the hook returns.
  const cashAtDoor = useCashAtDoor([order]);
  // An empty string means that there is no time to show, and the row is dropped.
  const expected = expectedTime(order, language);

  return (
    <V2Section>
      <View style={styles.head}>
        <View style={styles.texts}>
          <Text style={[styles.line, { color: palette.muted }]}>{label('orderId')}</Text>
          <Text selectable style={[styles.id, { color: palette.text }]}>
            {inOwnDirection(order.id)}
          </Text>
          <Text style={[styles.line, { color: palette.muted }]}>
            {`${label('merchant')}: ${order.merchantName ?? inOwnDirection(order.storeId)}`}
          </Text>
        </View>
        <LiveRegion>
          <OrderStatusPill status={order.status} color={color} />
        </LiveRegion>
      </View>
      {expected !== '' && <DataRow label={label('expected')} value={expected} />}
      <DataRow label={label('orderDate')} value={formatDate(order.createdAt, 'dateAndTime', language)} />
      <DataRow label={label('payment')} value={payment || '-'} />
      {cashAtDoor && order.paymentMethod !== 'COD' && <DataRow label={label('cashAtDoor')} value={cashAtDoor} />}
      <DataRow last label={label('total')} value={formatMoney(order.total, language)} />
    </V2Section>
  );
}

/**
 * Wrapping lets the status pill move below the texts on a narrow screen, while the texts keep a
 * width of at least 160.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 12, marginBottom: 8 },
  texts: { flexGrow: 1, flexShrink: 1, minWidth: 160 },
  line: { ...font.regular, fontSize: 13, lineHeight: 21 },
  id: { ...font.bold, fontSize: 20, lineHeight: 31 },
});
