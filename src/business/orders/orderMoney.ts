import { asNumber, firstPresent, isRecord, isWholeNumber, type JsonRecord } from '@/core/coercion';

/** The amounts of an order in pounds, and again in hundredths for exact sums. */
export function readOrderMoney(order: JsonRecord, items: { quantity: number; unitPrice: number }[]) {
  const itemsSum = items.reduce((sum, { quantity, unitPrice }) => sum + quantity * unitPrice, 0);
  const subtotal = readAmount(
    order,
    ['subtotal', 'subtotalAmount', 'subtotal_amount'],
    ['subtotalMinor', 'subtotalCents'],
    itemsSum,
  );
  const deliveryFee = readAmount(
    order,
    ['deliveryFee', 'deliveryFeeApplied', 'deliveryFeeAmount', 'delivery_fee'],
    ['deliveryFeeMinor', 'deliveryFeeCents', 'deliveryFeeAppliedCents'],
  );
  const total = readAmount(
    order,
    ['total', 'totalAmount', 'total_amount'],
    ['totalMinor', 'totalCents'],
    subtotal + deliveryFee,
  );
  return {
    subtotal,
    deliveryFee,
    total,
    subtotalCents: inHundredths(order.subtotalCents, subtotal),
    deliveryFeeCents: inHundredths(order.deliveryFeeCents, deliveryFee),
    totalCents: inHundredths(order.totalCents, total),
  };
}

/** In pounds. Requests name an amount differently, and some send it in hundredths alone. */
export function readAmount(order: JsonRecord, names: string[], minorNames: string[], fallback = 0): number {
  const amount = firstPresent(order, ...names);
  if (amount !== undefined) return asNumber(amount, fallback);
  return asNumber(firstPresent(order, ...minorNames), fallback * 100) / 100;
}

export function inHundredths(minor: unknown, pounds: number): number {
  return Math.max(0, Math.round(asNumber(minor, pounds * 100)));
}

type CustomerPriceBreakdown = { itemsSubtotalMinor: number; discountMinor: number; taxMinor: number };

export function isPriceBreakdown(value: unknown): value is CustomerPriceBreakdown {
  return isRecord(value) && [value.itemsSubtotalMinor, value.discountMinor, value.taxMinor].every(isWholeNumber);
}
