import {
  asArray,
  asNumber,
  asRecord,
  asString,
  asStrings,
  isRecord,
  type JsonRecord,
  normalizeCurrency,
  optionalBoolean,
  optionalString,
} from '@/core/coercion';
import type { MissionNavigation, MissionOffer } from '../drivers/mission';
import { createMerchantAcceptanceClockAnchor } from './acceptanceCountdown';
import { addressSnapshotGeographyNames } from './addressNames';
import { isPriceBreakdown, numeric, readOrderMoney } from './orderMoney';
import { normalizeDeliverySettlement, normalizePaymentMethod, normalizePaymentStatus } from './orderPayment';
import { normalizeOrderStatus } from './orderStatus';

/** The order as merchants and drivers see it. */
export type Order = ReturnType<typeof mapOrder>;
export type OrderItem = ReturnType<typeof mapOrderItem>;

/** A mission comes from the server as the driver's screens read it, and is handed on unchanged. */
type OrderPayload = JsonRecord & { offer?: MissionOffer | null; navigation?: MissionNavigation | null };

/**
 * Reads an order from whatever request it came with. Each of them has its own names for the same things, so `??` picks
 * the first one that is there; 0, false and an empty text are there.
 */
export function mapOrder(payload: unknown) {
  const order: OrderPayload = asRecord(payload);
  const customer = asRecord(order.customer);
  const address = asRecord(order.deliveryAddressSnapshot ?? order.addressSnapshot);
  const contact = asRecord(order.driverContactSnapshot);
  const driver = asRecord(order.driverSnapshot);
  const items = asArray(order.items).map(mapOrderItem);
  const createdAt = asString(order.createdAt, new Date().toISOString());

  return {
    id: asString(order.id),
    orderGroupId: optionalString(order.orderGroupId),
    navigation: order.navigation ?? undefined,
    offer: order.offer ?? undefined,
    tenantId: asString(order.tenantId ?? order.tenant_id),
    customerId: asString(order.customerId ?? order.customer_id),
    customerName: optionalString(order.customerName ?? customer.name),
    customerPhone: optionalString(order.customerPhone ?? customer.phone),
    driverId: optionalString(order.driverId ?? order.driver_id),
    assignedDriverId: optionalString(order.assignedDriverId ?? order.driverId ?? order.driver_id),
    rejectedDrivers: asStrings(order.rejectedDrivers),
    storeId: asString(order.merchantId ?? order.storeId ?? order.store_id),
    merchantName: optionalString(order.merchantName ?? order.storeName),
    merchantLogoUrl: optionalString(order.merchantLogoUrl ?? order.logoUrl),
    merchantAddress: optionalString(order.merchantAddress ?? order.storeAddress),
    merchantPhone: optionalString(order.merchantPhone ?? order.storePhone),
    status: normalizeOrderStatus(order.status),
    items,
    ...readOrderMoney(order, items),
    payoutToStoreCents:
      order.payoutToStoreCents === undefined ? undefined : Math.round(asNumber(order.payoutToStoreCents)),
    customerPriceBreakdown: isPriceBreakdown(order.customerPriceBreakdown) ? order.customerPriceBreakdown : undefined,
    currency: normalizeCurrency(order.currency),
    deliveryGeographyNames: addressSnapshotGeographyNames(order) ?? addressSnapshotGeographyNames(address),
    deliveryAddress: optionalString(
      order.deliveryAddress ??
        address.address ??
        (typeof order.deliveryAddressSnapshot === 'string' ? order.deliveryAddressSnapshot : order.address),
    ),
    deliveryAddressLine2: optionalString(order.deliveryAddressLine2 ?? order.addressLine2 ?? address.addressLine2),
    deliveryCity: optionalString(
      order.deliveryCity ?? order.addressCity ?? address.addressCity ?? address.cityName ?? address.city,
    ),
    deliveryZip: optionalString(order.deliveryZip ?? order.addressZip ?? address.addressZip ?? address.zipCode),
    deliveryCountry: optionalString(
      order.deliveryCountry ?? order.addressCountry ?? address.addressCountry ?? address.countryCode,
    ),
    zoneId: optionalString(order.zoneId),
    notes: optionalString(order.notes),
    paymentMethod: normalizePaymentMethod(order.paymentMethod ?? order.payment_method),
    paymentStatus: normalizePaymentStatus(order),
    paymentReference: optionalString(order.paymentReference ?? order.paymentIntentId),
    merchantAcceptedAt: optionalString(order.merchantAcceptedAt),
    paymentCapturedAt: optionalString(order.paymentCapturedAt),
    paymentReleasedAt: optionalString(order.paymentReleasedAt),
    storeDecisionAt: optionalString(order.storeDecisionAt),
    storeDecisionBy: optionalString(order.storeDecisionBy),
    storeDecisionDeadlineAt: optionalString(order.storeDecisionDeadlineAt),
    storeDecisionTimeoutSeconds: wholeSeconds(order.storeDecisionTimeoutSeconds),
    storeDecisionRemainingSeconds: wholeSeconds(order.storeDecisionRemainingSeconds),
    storeDecisionRuleSource: optionalString(order.storeDecisionRuleSource),
    storeDecisionState: optionalString(order.storeDecisionState),
    storeDecisionLegacy: optionalBoolean(order.storeDecisionLegacy),
    storeDecisionReason: optionalString(order.storeDecisionReason),
    acceptanceClock: createMerchantAcceptanceClockAnchor(optionalString(order.serverNow)),
    prepTimeMinutes: Math.max(0, asNumber(order.prepTimeMinutes)) || undefined,
    assignedAt: optionalString(order.assignedAt),
    driverAcceptedAt: optionalString(order.driverAcceptedAt),
    pickedUpAt: optionalString(order.pickedUpAt),
    deliveredAt: optionalString(order.deliveredAt),
    deliveredByDriverAt: optionalString(order.deliveredByDriverAt),
    expectedDeliveryAt: optionalString(order.expectedDeliveryAt),
    driverName: optionalString(order.driverName ?? contact.name ?? driver.name),
    driverPhone: optionalString(order.driverPhone ?? contact.phone ?? driver.phone),
    driverVehicle: optionalString(order.driverVehicle ?? contact.vehicle ?? driver.vehicleType),
    driverAvatarUrl: optionalString(order.driverAvatarUrl ?? contact.avatar ?? driver.avatarUrl ?? driver.avatar),
    driverContactSnapshot: recordWithMembers(order.driverContactSnapshot),
    driverSnapshot: recordWithMembers(order.driverSnapshot),
    driverConfirmed: Boolean(order.driverConfirmed),
    customerDeliveredConfirmed: Boolean(order.customerDeliveredConfirmed),
    driverDeliveredConfirmed: Boolean(order.driverDeliveredConfirmed ?? order.driverConfirmed),
    deliverySettlement: normalizeDeliverySettlement(order.deliverySettlement),
    signatureUrl: optionalString(order.signatureUrl),
    deliveryPhotoUrl: optionalString(order.deliveryPhotoUrl),
    financialCompleted: Boolean(order.financialCompleted),
    missedAt: optionalString(order.missedAt),
    dispatchExpiresAt: optionalString(order.dispatchExpiresAt),
    createdAt,
    updatedAt: asString(order.updatedAt, createdAt),
  };
}

export function mapOrderItem(payload: unknown, position: number) {
  const item = asRecord(payload);
  return {
    id: asString(item.id, `item_${position}`),
    productId: asString(item.productId ?? item.product_id, `product_${position}`),
    merchantId: optionalString(item.merchantId ?? item.storeId ?? item.store_id),
    storeId: optionalString(item.storeId ?? item.merchantId ?? item.store_id),
    merchantName: optionalString(item.merchantName ?? item.storeName),
    merchantAddress: optionalString(item.merchantAddress ?? item.storeAddress),
    merchantPhone: optionalString(item.merchantPhone ?? item.storePhone),
    name: asString(item.name ?? item.title, `Item ${position + 1}`),
    quantity: Math.max(1, asNumber(item.quantity, 1)),
    paidQuantity: typeof item.paidQuantity === 'number' ? item.paidQuantity : undefined,
    freeQuantity: typeof item.freeQuantity === 'number' ? item.freeQuantity : undefined,
    unitPrice: readUnitPrice(item),
  };
}

/** In pounds. A price of null is a price: the item is free. */
function readUnitPrice(item: JsonRecord): number {
  const { unitPrice, unit_price, price } = item;
  if (unitPrice !== undefined || unit_price !== undefined || price !== undefined) {
    return asNumber(unitPrice ?? unit_price ?? price);
  }
  return asNumber(item.unitPriceMinor ?? item.unitPriceCents ?? item.priceCents) / 100;
}

function wholeSeconds(value: unknown): number | undefined {
  const seconds = Math.trunc(numeric(value));
  return Number.isNaN(seconds) ? undefined : Math.max(0, seconds);
}

function recordWithMembers(value: unknown): JsonRecord | undefined {
  return isRecord(value) && Object.keys(value).length > 0 ? value : undefined;
}
