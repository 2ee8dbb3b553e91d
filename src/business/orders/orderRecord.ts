import { z } from 'zod';
import {
  asQuantity,
  asRecord,
  asString,
  asStrings,
  isRecord,
  type JsonRecord,
  normalizeCurrency,
  optionalBoolean,
  optionalNumber,
  optionalString,
} from '@/core/coercion';
import type { Money } from '@/core/money';
import { createMerchantAcceptanceClockAnchor } from './acceptanceCountdown';
import { addressSnapshotGeographyNames } from './addressNames';
import { readOrderMoney } from './orderMoney';
import { normalizePaymentStatus } from './orderPayment';
import { normalizeOrderStatus } from './orderStatus';

export const orderCurrency = (order: JsonRecord) => normalizeCurrency(order.currencyCode ?? order.currency);

/**
 * Reads the fields of an order that all roles use. Requests name the same field differently, so `??` takes the first
 * name that is present, even if its value is 0, false or an empty text.
 */
export function readOrderRecord(
  order: JsonRecord,
  items: { quantity: number; unitPrice: Money | undefined }[],
  currency: string,
) {
  const createdAt = asString(order.createdAt, new Date().toISOString());
  return {
    id: asString(order.id),
    orderNumber: optionalString(order.orderNumber),
    /** Shared by the orders that a customer placed together, one for each store. */
    orderGroupId: optionalString(order.orderGroupId),
    tenantId: asString(order.tenantId ?? order.tenant_id),
    customerId: asString(order.customerId ?? order.customer_id),
    driverId: optionalString(order.driverId ?? order.driver_id),
    rejectedDrivers: asStrings(order.driverRejectedIds ?? order.rejectedDrivers),
    storeId: asString(order.merchantId ?? order.storeId ?? order.store_id),
    merchantName: optionalString(order.merchantName ?? order.storeName),
    merchantLogoUrl: optionalString(order.merchantLogoUrl ?? order.logoUrl),
    status: normalizeOrderStatus(order.status),
    ...readOrderMoney(order, items, currency),
    currency,
    ...readDelivery(order),
    paymentStatus: normalizePaymentStatus(order),
    merchantAcceptedAt: optionalString(order.merchantAcceptedAt),
    paymentCapturedAt: optionalString(order.paymentCapturedAt),
    paymentReleasedAt: optionalString(order.paymentReleasedAt),
    ...readStoreDecision(order),
    assignedAt: optionalString(order.assignedAt),
    driverAcceptedAt: optionalString(order.driverAcceptedAt),
    pickedUpAt: optionalString(order.pickedUpAt),
    deliveredAt: optionalString(order.deliveredAt),
    deliveredByDriverAt: optionalString(order.deliveredByDriverAt),
    expectedDeliveryAt: optionalString(order.expectedDeliveryAt),
    ...readDriver(order),
    driverConfirmed: Boolean(order.driverConfirmed),
    signatureUrl: optionalString(order.signatureUrl),
    deliveryPhotoUrl: optionalString(order.deliveryPhotoUrl),
    financialCompleted: Boolean(order.financialCompleted),
    missedAt: optionalString(order.missedAt),
    dispatchExpiresAt: optionalString(order.dispatchExpiresAt),
    createdAt,
    /** Also serves as the version that a change of the order has to name. */
    updatedAt: asString(order.updatedAt, createdAt),
  };
}

/**
 * Reads the delivery address. The order's own fields come first, since its snapshot may predate a correction by the
 * customer. `deliveryAddress` may be the whole record that was sent with the order, or an entry of the address book.
 * With a street, it takes the place of the snapshot. A wish, which may be an allergy, and the names of places are still
 * read there if it has none.
 */
function readDelivery(order: JsonRecord) {
  const { deliveryAddress: own } = order;
  const older = order.deliveryAddressSnapshot ?? order.addressSnapshot;
  const isAddress = isRecord(own) && Boolean(own.street || own.address);
  const snapshot = isAddress ? own : (older ?? own);
  const address = asRecord(snapshot);
  return {
    deliveryGeographyNames:
      addressSnapshotGeographyNames(order) ??
      addressSnapshotGeographyNames(own) ??
      addressSnapshotGeographyNames(older),
    deliveryAddress: optionalString(
      (isRecord(own) ? undefined : own) ??
        (typeof snapshot === 'string' ? snapshot : order.address) ??
        address.address ??
        address.street ??
        // Without a street, it may still be another place than the customer's home.
        own ??
        asRecord(order.customer).address,
    ),
    deliveryHouseNumber: optionalString(
      order.deliveryHouseNumber ?? order.addressHouseNumber ?? address.addressHouseNumber ?? address.houseNumber,
    ),
    deliveryAddressLine2: optionalString(
      order.deliveryAddressLine2 ?? order.addressLine2 ?? address.addressLine2 ?? address.extraDetails,
    ),
    deliveryCity: optionalString(
      order.deliveryCity ?? order.addressCity ?? address.addressCity ?? address.cityName ?? address.city,
    ),
    deliveryRegion: optionalString(
      order.deliveryRegion ?? order.addressRegion ?? address.addressRegion ?? address.regionName ?? address.region,
    ),
    deliveryZip: optionalString(
      order.deliveryZip ?? order.addressZip ?? address.addressZip ?? address.zipCode ?? address.postalCode,
    ),
    deliveryCountry: optionalString(
      order.deliveryCountry ?? order.addressCountry ?? address.addressCountry ?? address.countryCode ?? address.country,
    ),
    notes: optionalString(order.notes ?? order.addressNotes ?? wishIn(asRecord(own)) ?? wishIn(asRecord(older))),
  };
}

const wishIn = ({ addressNotes, notes, deliveryInstructions }: JsonRecord) =>
  addressNotes ?? notes ?? deliveryInstructions;

/**
 * Reads the driver's contact data. Uses `||` because the snapshots are taken at different times: what is empty in one
 * may be filled in the next.
 */
export function readDriver(order: JsonRecord) {
  const contact = asRecord(order.driverContactSnapshot);
  const driver = asRecord(order.driverSnapshot);
  return {
    driverName: optionalString(order.driverName || contact.name || driver.name),
    driverPhone: optionalString(order.driverPhone || contact.phone || driver.phone),
    driverVehicle: optionalString(order.driverVehicle || contact.vehicle || driver.vehicleType || driver.plate),
    driverAvatarUrl: optionalString(order.driverAvatarUrl || contact.avatar || driver.avatarUrl || driver.avatar),
  };
}

/**
 * Schema of the answer to a command on an order: the changed order, or undefined when the server only confirms. An order
 * without its lines counts as a confirmation, as it would empty the screens that show the whole one.
 */
export function orderAfterCommand<Order>(order: z.ZodType<Order>) {
  const whole = z.custom<unknown>((answer) => Array.isArray(asRecord(answer).items)).pipe(order);
  return z
    .union([z.object({ order: whole }).transform((answer) => answer.order), whole])
    .optional()
    .catch(undefined);
}

/**
 * What the store has decided about an order, and until when it may decide. Orders and their tracking share these
 * fields.
 */
export function readStoreDecision(record: JsonRecord) {
  return {
    storeDecisionDeadlineAt: optionalString(record.storeDecisionDeadlineAt),
    storeDecisionTimeoutSeconds: wholeSeconds(record.storeDecisionTimeoutSeconds),
    storeDecisionRemainingSeconds: wholeSeconds(record.storeDecisionRemainingSeconds),
    storeDecisionRuleSource: optionalString(record.storeDecisionRuleSource),
    storeDecisionState: optionalString(record.storeDecisionState),
    storeDecisionLegacy: optionalBoolean(record.storeDecisionLegacy),
    storeDecisionAt: optionalString(record.storeDecisionAt),
    storeDecisionBy: optionalString(record.storeDecisionBy),
    storeDecisionReason: optionalString(record.storeDecisionReason),
    acceptanceClock: createMerchantAcceptanceClockAnchor(optionalString(record.serverNow)),
  };
}

function wholeSeconds(value: unknown): number | undefined {
  const seconds = optionalNumber(value);
  return seconds === undefined ? undefined : Math.max(0, Math.trunc(seconds));
}

export function readOrderLine(item: JsonRecord, position: number) {
  return {
    id: asString(item.id, `item_${position}`),
    productId: asString(item.productId ?? item.product_id, `product_${position}`),
    name: asString(item.name ?? item.productName ?? item.title, `Item ${position + 1}`),
    quantity: asQuantity(item.quantity),
  };
}
