import { asArray, asNumber, asRecord, asString, optionalString } from '@/core/coercion';
import { inHundredths, readAmount } from './orderMoney';
import { normalizePaymentMethod as normalizeSharedPaymentMethod, type PaymentMethod } from './orderPayment';
import { readOrderLine, readOrderRecord } from './orderRecord';
import { customerOrderPresentationStatus } from './orderStatus';

/** The order as the customer who placed it sees it. */
export type CustomerOrder = ReturnType<typeof mapCustomerOrder>;
type CustomerOrderItem = ReturnType<typeof mapItem>;
export type OrderItemSelection = CustomerOrderItem['selectedOptions'][number];
type CustomerPaymentMethod = PaymentMethod | 'GOOGLE_PAY';

export function mapCustomerOrder(payload: unknown) {
  const order = asRecord(payload);
  const items = asArray(order.items).map(mapItem);
  const record = readOrderRecord(order, items);
  const discount = readAmount(order, ['discount', 'discountAmount'], ['discountCents', 'discountMinor']);
  const taxes = readAmount(order, ['taxes', 'taxAmount'], ['taxCents', 'taxMinor']);

  return {
    ...record,
    status: customerOrderPresentationStatus(record),
    items,
    assignedDriverId: optionalString(order.driverId ?? order.assignedDriverId ?? order.driver_id),
    discount,
    taxes,
    discountCents: inHundredths(order.discountCents, discount),
    taxCents: inHundredths(order.taxCents, taxes),
    paymentAuthorizedMinor: Math.max(0, asNumber(order.paymentAuthorizedMinor)),
    paymentCapturedMinor: Math.max(0, asNumber(order.paymentCapturedMinor)),
    paymentMethod: normalizePaymentMethod(order.paymentMethod ?? order.payment_method),
    merchantAcceptedAt: record.merchantAcceptedAt ?? record.storeDecisionAt,
    timeline: mapTimeline(order.timeline, record.createdAt),
  };
}

function mapItem(payload: unknown, position: number) {
  const item = asRecord(payload);
  const line = readOrderLine(item, position);
  const unitPriceMinor = asNumber(
    item.priceCents ?? item.unitPriceCents ?? item.unitPriceMinor,
    Math.round(asNumber(item.price ?? item.unitPrice) * 100),
  );
  return {
    ...line,
    unitPrice: Math.max(0, unitPriceMinor / 100),
    unitPriceMinor: Math.max(0, unitPriceMinor),
    lineTotalMinor: Math.max(0, asNumber(item.lineTotalMinor ?? item.lineTotalCents, unitPriceMinor * line.quantity)),
    discountMinor: Math.max(0, asNumber(item.discountMinor)),
    variantId: asString(item.variantId) || null,
    variantName: asString(item.variantName) || null,
    selectedOptions: asArray(item.selectedOptions).flatMap(mapSelection),
    /** Tells two lines of the same product apart that were configured differently. */
    selectionFingerprint: optionalString(item.selectionFingerprint),
  };
}

function mapSelection(payload: unknown) {
  const selection = asRecord(payload);
  const kind = asString(selection.kind).toUpperCase();
  const groupId = asString(selection.groupId);
  const id = asString(selection.id);
  if ((kind !== 'OPTION' && kind !== 'ADD_ON') || !groupId || !id) return [];
  return {
    kind,
    groupId,
    groupName: optionalString(selection.groupName),
    id,
    name: optionalString(selection.name),
    priceDeltaMinor: asNumber(selection.priceDeltaMinor),
  };
}

export function mapTimeline(payload: unknown, createdAt = new Date().toISOString()) {
  return asArray(payload).map((entry, position) => {
    const event = asRecord(entry);
    return {
      id: asString(event.id, `event_${position}`),
      eventType: asString(event.eventType, 'ORDER_UPDATED'),
      fromStatus: asString(event.fromStatus) || null,
      toStatus: asString(event.toStatus) || null,
      actorType: optionalString(event.actorType),
      note: asString(event.note) || null,
      createdAt: asString(event.createdAt, createdAt),
    };
  });
}

/** Customers also pay with a wallet that the other workspaces know nothing of. */
export function normalizePaymentMethod(value: unknown): CustomerPaymentMethod | undefined {
  return asString(value).toUpperCase() === 'GOOGLE_PAY' ? 'GOOGLE_PAY' : normalizeSharedPaymentMethod(value);
}
