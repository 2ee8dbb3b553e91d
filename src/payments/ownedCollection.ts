import { z } from 'zod';
import { isGivenBack, normalizePaymentStatus } from '@/business/orders/orderPayment';
import { normalizeOrderStatus, phaseOf } from '@/business/orders/orderStatus';
import { hasRemainingShamCash } from '@/checkout/shamCash';
import { minorAmount, textId } from '@/core/fields';
import { needsPaymentInstructions } from './paymentDisplay';

// A payment by wallet, as its customer follows it. One wrong field refuses the whole record, since half of it could
// lead money to the wrong place.

const time = z.string().nullable();
const currency = z.enum(['SYP', 'USD']);
const amounts = {
  electronicMinor: minorAmount,
  cashMinor: minorAmount,
  receivedMinor: minorAmount,
  refundedMinor: minorAmount,
};

const receivingAccount = z.object({ holderName: z.string(), receivingIdentifier: textId });

/** The account to which the customer sends the money, in the wallet's own app. */
const receiver = z
  .object({
    available: z.boolean(),
    receivingQrUrl: z.string().nullable(),
    holderName: z.string().nullish(),
    beneficiary: z.string().nullish(),
    receivingAccount: z.union([textId, receivingAccount, z.null()]),
  })
  .transform(({ receivingAccount: account, ...payment }) => ({
    ...payment,
    receivingAccount:
      typeof account === 'string' ? { holderName: payment.holderName ?? '', receivingIdentifier: account } : account,
  }));

const order = z.object({
  orderId: z.string(),
  orderNumber: z.string().nullish(),
  tenantId: z.string(),
  merchantId: z.string(),
  merchantName: z.string(),
  mode: z.string(),
  ...amounts,
  status: z.string(),
  paymentStatus: z.string(),
});

const collection = z.object({
  id: z.string(),
  reference: z.string(),
  status: z.string(),
  currency,
  ...amounts,
  /** Some servers write less than nothing once too much was paid. */
  remainingMinor: z.preprocess((minor) => (String(minor).startsWith('-') ? '0' : minor), minorAmount),
  createdAt: z.string(),
  expiresAt: z.string(),
  reportedAt: time,
  verifiedAt: time,
  reconciledAt: time,
  orders: z.array(order),
});

export const ownedCollectionSchema = z.object({
  success: z.literal(true),
  sandbox: z.boolean(),
  livePaymentAvailable: z.boolean(),
  payment: receiver,
  /** Null when there is no payment, as for a renewal whose outcome is open. */
  collection: collection.nullable(),
});

export type OwnedCollectionAnswer = z.infer<typeof ownedCollectionSchema>;
export type OwnedCollection = z.infer<typeof collection>;

/**
 * Whether money can be sent for the payment now. A second transfer, or one after the deadline, would have to be
 * refunded.
 */
export function isOpenForPayment(
  { status, remainingMinor, expiresAt }: Pick<OwnedCollection, 'status' | 'remainingMinor' | 'expiresAt'>,
  now: number,
): boolean {
  return needsPaymentInstructions(status) && hasRemainingShamCash(remainingMinor) && Date.parse(expiresAt) > now;
}

type PaidOrder = OwnedCollection['orders'][number];

/** The fields of an order that tell whether it arrives. */
type OrderState = { status: string; paymentStatus?: string | undefined };

/**
 * Whether an order of the payment may still arrive. One that the store has not accepted in time can keep its status;
 * then only the refund shows that it is over. After that, a refund may be for a part of the order.
 */
export function goesOn({ status, paymentStatus }: OrderState): boolean {
  const phase = phaseOf(normalizeOrderStatus(status));
  return phase === 'placed' ? !isGivenBack(normalizePaymentStatus({ paymentStatus })) : phase !== 'lost';
}

/** Whether the money for an order has arrived, even if it goes back. */
export function isPaid({ paymentStatus }: OrderState): boolean {
  const status = normalizePaymentStatus({ paymentStatus });
  return status === 'PAID' || status === 'CAPTURED' || isGivenBack(status);
}

/** Cash that the driver collects for one order, in minor units. Zero for an order that will not arrive. */
export function cashDueFor(order: OrderState & Pick<PaidOrder, 'cashMinor'>): string {
  return goesOn(order) ? order.cashMinor : '0';
}

export function cashDueOf({ orders, cashMinor }: Pick<OwnedCollection, 'orders' | 'cashMinor'>): string {
  const isWhole = orders.every((order) => cashDueFor(order) === order.cashMinor);
  return isWhole ? cashMinor : String(orders.reduce((sum, order) => sum + BigInt(cashDueFor(order)), 0n));
}
