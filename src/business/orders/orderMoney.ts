import { asRecord, type JsonRecord } from '@/core/coercion';
import { type Money, readAmount, readPriceMinor, sumOf, times } from '@/core/money';

/**
 * Reads an order's amounts. One that the server does not state is calculated from the others, or undefined if one of
 * those is missing.
 */
export function readOrderMoney(
  order: JsonRecord,
  items: { quantity: number; unitPrice: Money | undefined }[],
  currency: string,
) {
  const subtotal =
    readAmount(
      order,
      ['subtotal', 'subtotalAmount', 'subtotal_amount'],
      ['subtotalMinor', 'subtotalCents'],
      currency,
    ) ?? sumOf(items.map(({ unitPrice, quantity }) => times(unitPrice, quantity)));
  const deliveryFee = readAmount(
    order,
    ['deliveryFee', 'deliveryFeeApplied', 'deliveryFeeAmount', 'delivery_fee'],
    ['deliveryFeeMinor', 'deliveryFeeCents', 'deliveryFeeAppliedCents'],
    currency,
  );
  const total =
    readAmount(order, ['total', 'totalAmount', 'total_amount'], ['totalMinor', 'totalCents'], currency) ??
    sumOf([subtotal, deliveryFee]);
  return { subtotal, deliveryFee, total };
}

/**
 * What the goods cost before and after an offer. Undefined when one of the amounts is not a whole number of minor
 * units.
 */
export function readPriceBreakdown(value: unknown, currency: string) {
  const { itemsSubtotalMinor, discountMinor, taxMinor } = asRecord(value);
  const [itemsSubtotal, discount, tax] = [itemsSubtotalMinor, discountMinor, taxMinor].map((amount) =>
    readPriceMinor(amount, currency),
  );
  return itemsSubtotal && discount && tax && { itemsSubtotal, discount, tax };
}
