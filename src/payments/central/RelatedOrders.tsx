/*
 * Lists the orders of a payment in one card, each with its store, number, payment status,
 * electronic and cash parts, and a button to its tracking screen. The component keeps no state:
 * what it shows follows from the `collection` it is given. The currency belongs to the payment and
 * applies to the amounts of each order.
 */
import { StyleSheet, View } from 'react-native';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { cashDueFor, type OwnedCollection } from '../ownedCollection';
import { PaymentMoney } from '../PaymentAmounts';
import { paymentCopy } from '../payment.copy';
import { shortPaymentReference } from '../paymentDisplay';
import { customerPaymentStatus } from '../paymentStatus';

/** The orders that one payment pays for: one for each store in the basket. */
export function RelatedOrders({ collection: { orders, currency } }: { collection: OwnedCollection }) {
  const { palette, language } = useCodUI();
  // `index > 0` puts the dividing line between orders only, so a single order has none. An order
  // without a number falls back to a labelled short form of its `orderId`; the button passes the
  // full id. Its spoken label adds the store name, since several buttons would otherwise sound
  // alike.
  return (
    <CodCard compact title={paymentCopy('relatedOrders', language)}>
      {orders.map((order, index) => (
        <View
          key={order.orderId}
          style={[styles.order, index > 0 && { ...styles.next, borderTopColor: palette.border }]}
        >
          <CodText>{order.merchantName}</CodText>
          <CodText muted>
            {order.orderNumber
              ? inOwnDirection(order.orderNumber)
              : `${paymentCopy('orderReference', language)} · ${inOwnDirection(shortPaymentReference(order.orderId))}`}
          </CodText>
          <CodText>{customerPaymentStatus(order.paymentStatus, language)}</CodText>
          <PaymentMoney
            compact
            label={paymentCopy('electronicComponent', language)}
            value={order.electronicMinor}
            currency={currency}
          />
          <PaymentMoney
            compact
            label={paymentCopy('cashComponent', language)}
            value={cashDueFor(order)}
            currency={currency}
          />
          <CodButton
            secondary
            label={paymentCopy('viewOrder', language)}
            spokenLabel={`${paymentCopy('viewOrder', language)}: ${order.merchantName}`}
            onPress={() =>
              openScreen({ pathname: '/(customer)/order-tracking/[orderId]', params: { orderId: order.orderId } })
            }
          />
        </View>
      ))}
    </CodCard>
  );
}

/**
 * The border colour is added while rendering, because these styles are created once at load,
 * before the palette of the hook is known.
 */
const styles = StyleSheet.create({
  order: { gap: 6 },
  next: { marginTop: 6, paddingTop: 14, borderTopWidth: StyleSheet.hairlineWidth },
});
