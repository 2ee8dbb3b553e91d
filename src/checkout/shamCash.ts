import { z } from 'zod';
import { minorAmount } from '@/core/fields';

// An amount, a token or a receiving account that is not stated exactly is not shown and not paid: one wrong field
// refuses the whole record.

const id = z.string().min(1);
const minorNumber = z.int().nonnegative();
const currency = z.enum(['SYP', 'USD']);

/** Whether the wallet pays for everything, or the delivery is paid in cash at the door. */
export const shamCashModeSchema = z.enum(['FULL_SHAM_CASH', 'SHAM_CASH_PRODUCTS_CASH_DELIVERY']);
export type ShamCashMode = z.infer<typeof shamCashModeSchema>;

const offer = z.object({
  available: z.boolean(),
  sandbox: z.boolean(),
  livePaymentAvailable: z.boolean(),
  allowedModes: z.array(shamCashModeSchema),
  selectedMode: shamCashModeSchema.nullable(),
  currency: currency.nullable(),
  electronicMinor: minorNumber.nullable(),
  cashMinor: minorNumber.nullable(),
  totalMinor: minorNumber.nullable(),
  quoteToken: z.string().nullable(),
  requestBinding: z.string().nullable(),
  quoteExpiresAt: z.string().nullable(),
  reason: z.string().nullable(),
});

/** What a quote says of paying by wallet. Its amounts are in hundredths. */
export const originalShamCashQuoteSchema = offer.refine(
  (terms) => !terms.available || canBePaid(terms),
  'INVALID_SHAM_CASH_QUOTE',
);

function canBePaid(terms: z.infer<typeof offer>): boolean {
  const { selectedMode, electronicMinor, cashMinor, totalMinor } = terms;
  return (
    selectedMode !== null &&
    terms.allowedModes.includes(selectedMode) &&
    terms.currency !== null &&
    electronicMinor !== null &&
    cashMinor !== null &&
    electronicMinor + cashMinor === totalMinor &&
    Boolean(terms.quoteToken && terms.requestBinding) &&
    !Number.isNaN(Date.parse(terms.quoteExpiresAt ?? ''))
  );
}

/** The payment that an order by wallet waits for. */
export const originalShamCashPaymentSchema = z.object({
  collectionId: id,
  /** These two keys tell which confirmation the payment belongs to. */
  idempotencyKey: id,
  requestBinding: id,
  reference: z.string(),
  status: z.string(),
  currency,
  electronicMinor: minorAmount,
  cashMinor: minorAmount,
  receivedMinor: minorAmount,
  remainingMinor: minorAmount,
  refundedMinor: minorAmount,
  expiresAt: z.string(),
  sandbox: z.boolean(),
  livePaymentAvailable: z.boolean(),
  payment: z
    .object({
      available: z.boolean(),
      beneficiary: z.string().nullable(),
      holderName: z.string().nullable(),
      receivingAccount: z.string().nullable(),
      receivingQrUrl: z.string().nullable(),
    })
    .optional(),
});

/** The server has ended a confirmation before there was anything to pay. */
export const originalShamCashClosureSchema = z.object({
  disposition: z.literal('CLOSED_UNSTAGED'),
  closedUnstaged: z.literal(true),
  idempotencyKey: id,
  requestBinding: id,
  collectionId: z.null(),
  payment: z.object({
    available: z.literal(false),
    receivingAccount: z.null(),
    receivingQrUrl: z.null(),
  }),
});

export type OriginalShamCashPayment = z.infer<typeof originalShamCashPaymentSchema>;

export function hasRemainingShamCash(minor: unknown): minor is string {
  return typeof minor === 'string' && /^\d+$/.test(minor) && BigInt(minor) > 0n;
}

/** Whether a payment with this status still waits for money. */
export function isWaitingForMoney(status: string): boolean {
  return ['CREATED', 'AWAITING_PAYMENT', 'AWAITING_PROVIDER_CONFIRMATION', 'PARTIALLY_PAID'].includes(status);
}

/** What is left to pay while a payment is open, and its full amount after that. */
export function shamCashAmountToShow(collection: {
  status: string;
  electronicMinor: string;
  remainingMinor?: string;
}): string {
  return isWaitingForMoney(collection.status) ? (collection.remainingMinor ?? '0') : collection.electronicMinor;
}
