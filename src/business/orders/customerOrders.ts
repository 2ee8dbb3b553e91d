import {
  asArray,
  asNumber,
  asRecord,
  asString,
  asStrings,
  type JsonRecord,
  optionalBoolean,
  optionalNumber,
  optionalString,
} from '@/core/coercion';
import { DEFAULT_CURRENCY } from '@/core/market';
import { createMerchantAcceptanceClockAnchor } from './acceptanceCountdown';
import { addressSnapshotGeographyNames } from './addressNames';
import {
  normalizePaymentStatus,
  normalizePaymentMethod as normalizeSharedPaymentMethod,
  type PaymentMethod,
} from './orderPayment';
import { customerOrderPresentationStatus, normalizeOrderStatus } from './orderStatus';

/** The order as the customer who placed it sees it. */
export type CustomerOrder = ReturnType<typeof mapCustomerOrder>;
export type CustomerOrderItem = ReturnType<typeof mapItem>;
export type OrderItemSelection = CustomerOrderItem['selectedOptions'][number];
export type CustomerOrderEvent = ReturnType<typeof mapTimeline>[number];
export type CustomerPaymentMethod = PaymentMethod | 'GOOGLE_PAY';

export function mapCustomerOrder(payload: unknown) {
  const order = asRecord(payload);
  const address = asRecord(order.deliveryAddressSnapshot);
  const contact = asRecord(order.driverContactSnapshot);
  const driver = asRecord(order.driverSnapshot);
  const items = asArray(order.items).map(mapItem);
  const createdAt = asString(order.createdAt, new Date().toISOString());

  return {
    id: asString(order.id),
    /** The orders that were placed in one go, one for each store. */
    orderGroupId: optionalString(order.orderGroupId),
    tenantId: asString(order.tenantId ?? order.tenant_id),
    customerId: asString(order.customerId ?? order.customer_id),
    driverId: optionalString(order.driverId ?? order.driver_id),
    assignedDriverId: optionalString(order.driverId ?? order.assignedDriverId ?? order.driver_id),
    rejectedDrivers: asStrings(order.driverRejectedIds ?? order.rejectedDrivers),
    storeId: asString(order.merchantId ?? order.storeId ?? order.store_id),
    merchantName: optionalString(order.merchantName),
    merchantLogoUrl: optionalString(order.merchantLogoUrl),
    items,
    ...mapAmounts(order, items),
    paymentAuthorizedMinor: Math.max(0, asNumber(order.paymentAuthorizedMinor)),
    paymentCapturedMinor: Math.max(0, asNumber(order.paymentCapturedMinor)),
    currency: asString(order.currencyCode ?? order.currency, DEFAULT_CURRENCY).toUpperCase(),
    ...mapDelivery(order, address),
    notes: optionalString(order.notes ?? order.addressNotes ?? address.addressNotes ?? address.notes),
    paymentMethod: normalizePaymentMethod(order.paymentMethod ?? order.payment_method),
    paymentStatus: normalizePaymentStatus(order),
    merchantAcceptedAt: optionalString(order.merchantAcceptedAt ?? order.storeDecisionAt),
    paymentCapturedAt: optionalString(order.paymentCapturedAt),
    paymentReleasedAt: optionalString(order.paymentReleasedAt),
    driverConfirmed: Boolean(order.driverConfirmed),
    signatureUrl: optionalString(order.signatureUrl),
    deliveryPhotoUrl: optionalString(order.deliveryPhotoUrl),
    financialCompleted: Boolean(order.financialCompleted),
    missedAt: optionalString(order.missedAt),
    dispatchExpiresAt: optionalString(order.dispatchExpiresAt),
    timeline: mapTimeline(order.timeline, createdAt),
    ...mapProgress(order),
    assignedAt: optionalString(order.assignedAt),
    driverAcceptedAt: optionalString(order.driverAcceptedAt),
    pickedUpAt: optionalString(order.pickedUpAt),
    deliveredAt: optionalString(order.deliveredAt),
    deliveredByDriverAt: optionalString(order.deliveredByDriverAt),
    expectedDeliveryAt: optionalString(order.expectedDeliveryAt),
    // An empty text gives way here: the snapshots are taken at different times, and the first may know less.
    driverName: optionalString(contact.name || driver.name),
    driverPhone: optionalString(contact.phone || driver.phone),
    driverVehicle: optionalString(contact.vehicle || driver.vehicleType || driver.plate),
    driverAvatarUrl: optionalString(contact.avatar || driver.avatar),
    createdAt,
    /** Also the version that a change of the order names. */
    updatedAt: asString(order.updatedAt, createdAt),
  };
}

function mapItem(payload: unknown, position: number) {
  const item = asRecord(payload);
  const unitPriceMinor = asNumber(
    item.priceCents ?? item.unitPriceCents ?? item.unitPriceMinor,
    Math.round(asNumber(item.price ?? item.unitPrice) * 100),
  );
  const quantity = Math.max(1, asNumber(item.quantity, 1));
  return {
    id: asString(item.id, `item_${position}`),
    productId: asString(item.productId ?? item.product_id, `product_${position}`),
    name: asString(item.name ?? item.productName ?? item.title, `Item ${position + 1}`),
    quantity,
    unitPrice: Math.max(0, unitPriceMinor / 100),
    unitPriceMinor: Math.max(0, unitPriceMinor),
    lineTotalMinor: Math.max(0, asNumber(item.lineTotalMinor ?? item.lineTotalCents, unitPriceMinor * quantity)),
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

/** In pounds, and again in hundredths for exact sums. */
function mapAmounts(order: JsonRecord, items: CustomerOrderItem[]) {
  const itemsSum = items.reduce((sum, { quantity, unitPrice }) => sum + quantity * unitPrice, 0);
  const subtotalMinor = order.subtotalCents ?? order.subtotalMinor;
  const feeMinor = order.deliveryFeeCents ?? order.deliveryFeeAppliedCents;
  const discountMinor = order.discountCents ?? order.discountMinor;
  const taxMinor = order.taxCents ?? order.taxMinor;
  const totalMinor = order.totalCents ?? order.totalMinor;

  const subtotal = asNumber(order.subtotal ?? order.subtotalAmount, asNumber(subtotalMinor, itemsSum * 100) / 100);
  const deliveryFee = asNumber(
    order.deliveryFee ?? order.deliveryFeeApplied ?? order.deliveryFeeAmount,
    asNumber(feeMinor) / 100,
  );
  const discount = asNumber(order.discount ?? order.discountAmount, asNumber(discountMinor) / 100);
  const taxes = asNumber(order.taxes ?? order.taxAmount, asNumber(taxMinor) / 100);
  const total = asNumber(
    order.total ?? order.totalAmount,
    asNumber(totalMinor, Math.round((subtotal + deliveryFee) * 100)) / 100,
  );
  return {
    subtotal,
    deliveryFee,
    discount,
    taxes,
    total,
    subtotalCents: inHundredths(subtotalMinor, subtotal),
    deliveryFeeCents: inHundredths(feeMinor, deliveryFee),
    discountCents: inHundredths(discountMinor, discount),
    taxCents: inHundredths(taxMinor, taxes),
    totalCents: inHundredths(totalMinor, total),
  };
}

function inHundredths(minor: unknown, pounds: number): number {
  return Math.max(0, asNumber(minor, Math.round(pounds * 100)));
}

function mapDelivery(order: JsonRecord, address: JsonRecord) {
  return {
    deliveryGeographyNames: addressSnapshotGeographyNames(order) ?? addressSnapshotGeographyNames(address),
    deliveryAddress: optionalString(
      order.deliveryAddress ?? order.address ?? address.address ?? asRecord(order.customer).address,
    ),
    deliveryHouseNumber: optionalString(
      order.addressHouseNumber ?? order.deliveryHouseNumber ?? address.addressHouseNumber ?? address.houseNumber,
    ),
    deliveryAddressLine2: optionalString(order.addressLine2 ?? order.deliveryAddressLine2 ?? address.addressLine2),
    deliveryCity: optionalString(
      order.addressCity ?? order.deliveryCity ?? address.addressCity ?? address.cityName ?? address.city,
    ),
    deliveryRegion: optionalString(
      order.addressRegion ?? order.deliveryRegion ?? address.addressRegion ?? address.regionName ?? address.region,
    ),
    deliveryZip: optionalString(
      order.addressZip ?? order.deliveryZip ?? address.addressZip ?? address.zipCode ?? address.postalCode,
    ),
    deliveryCountry: optionalString(
      order.addressCountry ?? order.deliveryCountry ?? address.addressCountry ?? address.countryCode ?? address.country,
    ),
  };
}

/** How far the order is and what the store has decided: the same in an order and in its tracking. */
export function mapProgress(record: JsonRecord) {
  const decision = {
    storeDecisionDeadlineAt: optionalString(record.storeDecisionDeadlineAt),
    storeDecisionTimeoutSeconds: wholeSeconds(record.storeDecisionTimeoutSeconds),
    storeDecisionRemainingSeconds: wholeSeconds(record.storeDecisionRemainingSeconds),
    storeDecisionRuleSource: optionalString(record.storeDecisionRuleSource),
    storeDecisionState: optionalString(record.storeDecisionState),
    storeDecisionLegacy: optionalBoolean(record.storeDecisionLegacy),
    storeDecisionAt: optionalString(record.storeDecisionAt),
    storeDecisionBy: optionalString(record.storeDecisionBy),
    storeDecisionReason: optionalString(record.storeDecisionReason),
  };
  return {
    status: customerOrderPresentationStatus({ status: normalizeOrderStatus(record.status), ...decision }),
    ...decision,
    acceptanceClock: createMerchantAcceptanceClockAnchor(optionalString(record.serverNow)),
  };
}

function wholeSeconds(value: unknown): number | undefined {
  const seconds = optionalNumber(value);
  return seconds === undefined ? undefined : Math.max(0, Math.trunc(seconds));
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
