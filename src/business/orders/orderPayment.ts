import { z } from 'zod';
import { asString, type JsonRecord } from '@/core/coercion';
import { currencyCode } from '@/core/fields';
import { minorUnits, withMoney } from '@/core/money';

const PAYMENT_METHODS = ['COD', 'ONLINE', 'PAYPAL', 'BANK_TRANSFER', 'SHAM_CASH', 'BANCONTACT', 'CARD'] as const;
export type PaymentMethod = (typeof PAYMENT_METHODS)[number];

const PAYMENT_STATUSES = [
  'UNPAID',
  'PENDING',
  'HELD',
  'PAID',
  'COD',
  'CANCELED',
  'AUTHORIZED',
  'CAPTURED',
  'VOIDED',
  'REFUND_PENDING',
  'REFUNDING',
  'REFUNDED',
  'FAILED',
] as const;
export type PaymentStatus = (typeof PAYMENT_STATUSES)[number];

/** Whether the customer gets the money back, or has it already. */
export function isGivenBack(status: PaymentStatus | undefined): boolean {
  return status === 'REFUND_PENDING' || status === 'REFUNDING' || status === 'REFUNDED';
}

export function normalizePaymentMethod(value: unknown): PaymentMethod | undefined {
  const text = asString(value).toUpperCase();
  if (text === 'CASH' || text === 'CASH_ON_DELIVERY') return 'COD';
  return PAYMENT_METHODS.find((method) => method === text);
}

export function normalizePaymentStatus(order: JsonRecord): PaymentStatus | undefined {
  const text = asString(order.paymentStatus ?? order.payment_state).toUpperCase();
  // The server uses both spellings.
  if (text === 'CANCELLED') return 'CANCELED';
  const known = PAYMENT_STATUSES.find((status) => status === text);
  if (known) return known;
  return normalizePaymentMethod(order.paymentMethod ?? order.payment_method) === 'COD' ? 'COD' : undefined;
}

/**
 * How the store's own driver is paid: with the customer's delivery fee directly, or by the store, which then keeps the
 * fee. Only one of the two may be above zero, so that no money counts twice.
 */
const deliverySettlementSchema = z
  .object({
    mode: z.enum(['DIRECT_TO_DRIVER', 'MERCHANT_MANAGED']),
    merchantName: z.string(),
    currencyCode,
    driverEarningMinor: minorUnits,
    merchantDeliveryFeeMinor: minorUnits,
  })
  .refine(({ mode, driverEarningMinor, merchantDeliveryFeeMinor }) => {
    const mustBeNothing = mode === 'MERCHANT_MANAGED' ? driverEarningMinor : merchantDeliveryFeeMinor;
    return mustBeNothing === 0n;
  })
  .transform(withMoney);
export type DeliverySettlement = z.infer<typeof deliverySettlementSchema>;

export function normalizeDeliverySettlement(value: unknown): DeliverySettlement | undefined {
  return value ? deliverySettlementSchema.safeParse(value).data : undefined;
}
