import { isLost, knownOrderStatus } from '@/business/orders/orderStatus';
import { asRecord, asString, normalizeCurrency, optionalString } from '@/core/coercion';
import { readAmount, readMinor } from '@/core/money';

/** An order as the operator's staff see it. */
export type TenantOrderRow = ReturnType<typeof normalizeTenantOrderListRow>;

export function normalizeTenantOrderListRow(payload: unknown) {
  const order = asRecord(payload);
  const customer = asRecord(order.customer);
  const currency = normalizeCurrency(order.currency);
  const status = asString(order.status).toUpperCase();
  const known = knownOrderStatus(status);
  return {
    id: asString(order.id),
    /** In capitals. Not narrowed to the statuses that the app knows: staff see when there is another. */
    status,
    createdAt: asString(order.createdAt),
    /** Also the version that an assignment names, so it stays letter for letter as it came. */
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
    /** As the order recorded it, so it is there for a driver who has left since. */
    driverName: optionalString(asRecord(order.driverSnapshot).name || asRecord(order.driverContactSnapshot).name),
    paymentMethod: optionalString(order.paymentMethod),
    paymentStatus: optionalString(order.paymentStatus),
    total:
      readMinor(order.totalCents, currency) ?? readAmount(order, ['total', 'totalAmount'], ['totalMinor'], currency),
    deliveryFee: readMinor(order.deliveryFeeAppliedCents ?? order.deliveryFeeCents, currency),
    storeDecision: optionalString(order.storeDecision),
    storeDecisionAt: optionalString(order.storeDecisionAt),
    assignedAt: optionalString(order.assignedAt),
    driverAcceptedAt: optionalString(order.driverAcceptedAt),
    pickedUpAt: optionalString(order.pickedUpAt),
    /** What was cancelled or refused arrives nowhere, whatever was planned. */
    expectedDeliveryAt: known && isLost(known) ? undefined : optionalString(order.expectedDeliveryAt),
    deliveredAt: optionalString(order.deliveredAt),
  };
}
