import { isLost, knownOrderStatus } from '@/business/orders/orderStatus';
import { asRecord, asString, normalizeCurrency, optionalString } from '@/core/coercion';
import { readAmount, readRoundedMinor } from '@/core/money';

/** An order in the operator's list. */
export type TenantOrderRow = ReturnType<typeof normalizeTenantOrderListRow>;

export function normalizeTenantOrderListRow(payload: unknown) {
  const order = asRecord(payload);
  const customer = asRecord(order.customer);
  const currency = normalizeCurrency(order.currency);
  const status = asString(order.status).toUpperCase();
  const known = knownOrderStatus(status);
  return {
    id: asString(order.id),
    orderNumber: optionalString(order.orderNumber),
    /** Names the basket, which may have led to an order at each of several stores. */
    orderGroupId: optionalString(order.orderGroupId),
    /** In capitals. A status that the app does not know is kept, so that the staff can see it. */
    status: known ?? status,
    createdAt: asString(order.createdAt),
    /** Also the version that an assignment names, so it is kept exactly as the server sent it. */
    updatedAt: asString(order.updatedAt),
    merchantId: asString(order.merchantId),
    merchantName: optionalString(order.merchantName),
    customerId: optionalString(order.customerId),
    customer: { name: optionalString(customer.name), phone: optionalString(customer.phone) },
    address: optionalString(order.address),
    addressLine2: optionalString(order.addressLine2),
    addressCity: optionalString(order.addressCity),
    addressZip: optionalString(order.addressZip),
    addressCountry: optionalString(order.addressCountry),
    driverId: optionalString(order.driverId),
    /** The name that the order has recorded, which is there even if the driver has left the operator. */
    driverName: optionalString(asRecord(order.driverSnapshot).name || asRecord(order.driverContactSnapshot).name),
    paymentMethod: optionalString(order.paymentMethod),
    paymentStatus: optionalString(order.paymentStatus),
    total:
      readRoundedMinor(order.totalCents, currency) ??
      readAmount(order, ['total', 'totalAmount'], ['totalMinor'], currency),
    deliveryFee: readRoundedMinor(order.deliveryFeeAppliedCents ?? order.deliveryFeeCents, currency),
    storeDecision: optionalString(order.storeDecision),
    storeDecisionAt: optionalString(order.storeDecisionAt),
    assignedAt: optionalString(order.assignedAt),
    driverAcceptedAt: optionalString(order.driverAcceptedAt),
    pickedUpAt: optionalString(order.pickedUpAt),
    /** Left out for cancelled and rejected orders, which will not arrive. */
    expectedDeliveryAt: known && isLost(known) ? undefined : optionalString(order.expectedDeliveryAt),
    deliveredAt: optionalString(order.deliveredAt),
  };
}

/** The id of who brings the order. After he has declined, the order is ready again but may still hold his id. */
export const driverIdOf = ({ status, driverId }: TenantOrderRow) => (status === 'READY' ? undefined : driverId);
