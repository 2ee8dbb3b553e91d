import { addressSnapshotGeographyNames, snapshotGeographyLine } from '@/business/orders/addressNames';
import { readDriver } from '@/business/orders/orderRecord';
import {
  asArray,
  asNumber,
  asQuantity,
  asRecord,
  asString,
  isRecord,
  normalizeCurrency,
  optionalNumber,
  optionalString,
} from '@/core/coercion';
import type { Language } from '@/core/market';
import { beyondParts, readMajor, readRoundedMinor, times } from '@/core/money';
import { localeList } from '@/ui/locale/locale';
import { normalizeTenantOrderListRow } from '../orders/tenantOrders';

/** The order with its details, which the list of orders does not have. */
export function normalizeTenantOrderDetails(payload: unknown) {
  const order = asRecord(payload);
  const currency = normalizeCurrency(order.currency);
  const snapshot = order.deliveryAddressSnapshot ?? order.addressSnapshot;
  return {
    ...normalizeTenantOrderListRow(payload),
    customerEmail: optionalString(asRecord(order.customer).email),
    merchantPhone: optionalString(order.merchantPhone ?? order.storePhone),
    driverPhone: readDriver(order).driverPhone,
    /** Usually "low", "medium" or "high". */
    priority: optionalString(order.priority) ?? 'medium',
    items: asArray(order.items).map((item, position) => readItem(item, position, currency)),
    subtotal: readRoundedMinor(order.subtotalCents, currency),
    deliveryFee: readRoundedMinor(order.deliveryFeeCents, currency),
    deliveryRate: readRate(order.deliveryConfig ?? order.deliveryFeePolicySnapshot),
    geographyNames: addressSnapshotGeographyNames(order) ?? addressSnapshotGeographyNames(snapshot),
    notes: optionalString(order.notes),
    settlementMode: optionalString(asRecord(order.deliverySettlement).mode),
    deliveryPhotoUrl: optionalString(order.deliveryPhotoUrl),
    signatureUrl: optionalString(order.signatureUrl),
    deliveredByDriverAt: optionalString(order.deliveredByDriverAt),
  };
}

export type TenantOrderDetails = ReturnType<typeof normalizeTenantOrderDetails>;

/** What the total has beyond the goods and the delivery. Undefined if that is nothing, or cannot be told. */
export const discountAndTax = ({ total, subtotal, deliveryFee }: TenantOrderDetails) =>
  beyondParts(total, [subtotal, deliveryFee]);

function readItem(payload: unknown, position: number, currency: string) {
  const item = asRecord(payload);
  const price = readRoundedMinor(item.priceCents, currency) ?? readMajor(item.price, currency);
  return {
    id: asString(item.id) || String(position),
    name: asString(item.name),
    isFromCatalogue: Boolean(item.productId),
    quantity: optionalNumber(item.quantity),
    amount: times(price, asQuantity(item.quantity)),
  };
}

function readRate(rate: unknown) {
  if (!isRecord(rate)) return undefined;
  return {
    type: asString(rate.type).toUpperCase(),
    value: asNumber(rate.value),
    currency: normalizeCurrency(rate.currency),
  };
}

export function orderLocation(order: TenantOrderDetails, language: Language): string {
  const place = snapshotGeographyLine(order.geographyNames, language) || order.addressCity;
  return localeList([place, order.addressZip, order.addressCountry], language);
}
