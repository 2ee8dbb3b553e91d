/*
 * Turns the server's loosely shaped order into the one that the customer's screens use.
 * `mapCustomerOrder` settles the currency, maps the items with it and gives both to
 * `readOrderRecord`; the status is then derived from that record. Missing fields become undefined,
 * null or a default made from the position in the list. The exported types are taken from the
 * mappers' results, so changing what a mapper returns changes the types for whoever uses them.
 */
import { asArray, asRecord, asString, firstPresent, type JsonRecord, optionalString } from '@/core/coercion';
import { readAmount, readMajor, readRoundedMinor } from '@/core/money';
import { normalizePaymentMethod as normalizeSharedPaymentMethod, type PaymentMethod } from './orderPayment';
import { orderCurrency, readOrderLine, readOrderRecord } from './orderRecord';
import { customerOrderPresentationStatus } from './orderStatus';

/** An order as the customer who placed it sees it. */
export type CustomerOrder = ReturnType<typeof mapCustomerOrder>;
type CustomerOrderItem = ReturnType<typeof mapItem>;
export type OrderLineChoices = ReturnType<typeof readOrderLineChoices>;
export type OrderItemSelection = CustomerOrderItem['selectedOptions'][number];
type CustomerPaymentMethod = PaymentMethod | 'GOOGLE_PAY';

/**
 * The order of the steps matters: prices in minor units need the currency, and the record needs
 * the mapped items to work out sums that weren't sent. Two items of 2 × 5 pounds give a subtotal
 * of 20.
 */
export function mapCustomerOrder(payload: unknown) {
  const order = asRecord(payload);
  const currency = orderCurrency(order);
  const items = asArray(order.items).map((item, position) => mapItem(item, position, currency));
  const record = readOrderRecord(order, items, currency);

  // The shared record is spread first so that the fields below replace its own, such as `status`
  // with the one meant for customers. Names joined by `??` give way only at null or undefined, not
  // at empty text.
  return {
    ...record,
    status: customerOrderPresentationStatus(record),
    items,
    assignedDriverId: optionalString(order.driverId ?? order.assignedDriverId ?? order.driver_id),
    discount: readAmount(order, ['discount', 'discountAmount'], ['discountCents', 'discountMinor'], currency),
    taxes: readAmount(order, ['taxes', 'taxAmount'], ['taxCents', 'taxMinor'], currency),
    paymentMethod: normalizePaymentMethod(order.paymentMethod ?? order.payment_method),
    merchantAcceptedAt: record.merchantAcceptedAt ?? record.storeDecisionAt,
    timeline: mapTimeline(order.timeline, record.createdAt),
  };
}

function mapItem(payload: unknown, position: number, currency: string) {
  const item = asRecord(payload);
  // Minor units are tried before pounds: `priceCents` of 700 gives 7 pounds without a look at
  // `price`. The position supplies the ids and the name where the item has none.
  return {
    ...readOrderLine(item, position),
    unitPrice:
      readRoundedMinor(firstPresent(item, 'priceCents', 'unitPriceCents', 'unitPriceMinor'), currency) ??
      readMajor(firstPresent(item, 'price', 'unitPrice'), currency),
    variantId: asString(item.variantId) || null,
    ...readOrderLineChoices(item),
    /** Distinguishes two lines of the same product with different options. */
    selectionFingerprint: optionalString(item.selectionFingerprint),
  };
}

/** The size and the extras of a line, as a basket, its quote and an order name them. */
export function readOrderLineChoices({ variantName, selectedOptions }: JsonRecord) {
  // `flatMap` removes what `mapSelection` rejects, since that returns an empty list for it.
  return {
    variantName: asString(variantName) || null,
    selectedOptions: asArray(selectedOptions).flatMap(mapSelection),
  };
}

/**
 * Gives one choice, or an empty list for a choice of unknown kind or without its group or id. An
 * add-on that has only an id is therefore left out.
 */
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
  };
}

/**
 * An event without a time of its own takes `createdAt`, which for an order is the time it was
 * placed. The default is the moment of the call. A made-up id such as "event_0" depends on the
 * position and holds only within one list.
 */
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

/** Reads the customer's payment method, which may also be Google Pay. The other workspaces do not know that one. */
export function normalizePaymentMethod(value: unknown): CustomerPaymentMethod | undefined {
  // Small letters count as well, so "google_pay" is recognised here; any other value goes on
  // unchanged to the shared reader.
  return asString(value).toUpperCase() === 'GOOGLE_PAY' ? 'GOOGLE_PAY' : normalizeSharedPaymentMethod(value);
}
