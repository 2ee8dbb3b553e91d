import { asNumber, isRecord, isWholeNumber, type JsonRecord } from '@/core/coercion';

/** The amounts of an order in pounds, and again in hundredths for exact sums. */
export function readOrderMoney(order: JsonRecord, items: { quantity: number; unitPrice: number }[]) {
  const itemsSum = items.reduce((sum, { quantity, unitPrice }) => sum + quantity * unitPrice, 0);
  const subtotal = asNumber(
    order.subtotal ??
      order.subtotalAmount ??
      order.subtotal_amount ??
      inPounds(order.subtotalMinor, order.subtotalCents),
    itemsSum,
  );
  const deliveryFee = asNumber(
    order.deliveryFee ??
      order.deliveryFeeApplied ??
      order.deliveryFeeAmount ??
      order.delivery_fee ??
      inPounds(order.deliveryFeeMinor, order.deliveryFeeCents),
  );
  const total = asNumber(
    order.total ?? order.totalAmount ?? order.total_amount ?? inPounds(order.totalMinor, order.totalCents),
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

/** A field that holds null says nothing is owed; only a missing one makes way for the next. */
function inPounds(minor: unknown, cents: unknown): number | undefined {
  const hundredths = minor === undefined ? cents : minor;
  return hundredths === undefined ? undefined : numeric(hundredths) / 100;
}

function inHundredths(cents: unknown, pounds: number): number {
  return Math.round(cents === undefined ? pounds * 100 : asNumber(cents));
}

/** Null is 0, and what is no number is NaN. */
export function numeric(value: unknown): number {
  return value === null ? 0 : asNumber(value, Number.NaN);
}

export type CustomerPriceBreakdown = { itemsSubtotalMinor: number; discountMinor: number; taxMinor: number };

export function isPriceBreakdown(value: unknown): value is CustomerPriceBreakdown {
  return isRecord(value) && [value.itemsSubtotalMinor, value.discountMinor, value.taxMinor].every(isWholeNumber);
}
