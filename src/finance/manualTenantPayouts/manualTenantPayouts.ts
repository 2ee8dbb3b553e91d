/*
 * Describes a page of manual payouts as the server sends it, and turns its minor units into money
 * values while parsing. Small schemas for ids, times and accounts are shared by the larger ones,
 * so a change to one of them affects several places. The types for the rest of the app are
 * inferred from the parsed result. Actions are a plain union that is not checked at run time.
 */
import { z } from 'zod';
import { minorUnits, money } from '@/core/money';

// Payouts that the platform owes an operator and transfers by hand. An answer with any unexpected field is an error as
// a whole, because operators request and confirm money on the basis of it.

const id = z.string().trim().min(1).max(191);
/**
 * Accepts UTC times that end in Z. Zod refuses a numeric offset here unless the option for it is
 * set.
 */
const time = z.iso.datetime();
const currencyCode = z.enum(['SYP', 'USD']);
const method = z.enum(['SHAM_CASH', 'BANK_TRANSFER']);
/**
 * Null is allowed, but the field itself must be present, unless `optional` is added as in
 * `account`.
 */
const text = z.string().nullable();

const account = z.strictObject({
  displayName: z.string(),
  accountHolderName: text.optional(),
  bankAccountNumber: text.optional(),
  iban: text.optional(),
  bankName: text.optional(),
  receivingAddress: z.string(),
  verification: z.literal('MANUALLY_VERIFIED'),
  providerVerified: z.literal(false),
});

/**
 * `action` is a closed list, so an unknown action fails the whole page, while `status` may be any
 * string.
 */
const event = z.strictObject({
  id,
  action: z.enum([
    'REQUESTED',
    'TRANSFER_REPORTED',
    'RECEIPT_CONFIRMED',
    'RECEIPT_REJECTED',
    'RECEIPT_DISPUTED',
    'REQUEST_CANCELED',
    'TRANSFER_RETURNED',
  ]),
  status: z.string(),
  actorId: z.string(),
  occurredAt: time,
  reference: text,
  proofReference: text,
  reason: text,
  providerVerified: z.literal(false),
});

/**
 * Kept as a value and not just a type, so that code can also go through the statuses at run time.
 */
export const payoutStatuses = ['REQUESTED', 'PROCESSING', 'IN_TRANSFER', 'PAID', 'CANCELED', 'RETURNED'] as const;

/**
 * Refuses an amount of zero or less. The transform then replaces `amountMinor` with `amount`, so
 * parsed payouts no longer have the raw field.
 */
const payout = z
  .strictObject({
    id,
    amountMinor: minorUnits.refine((amount) => amount > 0n),
    currencyCode,
    status: z.enum(payoutStatuses),
    method,
    requestedAt: time.nullable(),
    paidAt: time.nullable(),
    providerVerified: z.literal(false),
    receivingAccount: account.nullable(),
    events: z.array(event),
  })
  .transform(({ amountMinor, ...rest }) => ({ ...rest, amount: money(amountMinor, rest.currencyCode) }));

/**
 * The accounts in `receivingAccounts` carry four more fields than the one inside a payout. As both
 * are strict, neither form is accepted in place of the other.
 */
export const manualTenantPayoutModelSchema = z.strictObject({
  total: z.int().min(0),
  page: z.int().min(1),
  pageSize: z.int().min(1),
  providerVerified: z.literal(false),
  balances: z.array(
    z
      .strictObject({ currencyCode, availableMinor: minorUnits })
      .transform((balance) => money(balance.availableMinor, balance.currencyCode)),
  ),
  receivingAccounts: z.array(account.extend({ id, method, currencyCode, updatedAt: time })),
  items: z.array(payout),
});
export type ManualTenantPayoutPage = z.infer<typeof manualTenantPayoutModelSchema>;
/**
 * The page before the transforms, with `amountMinor` and `availableMinor` still in it.
 */
export type ManualTenantPayoutPageAnswer = z.input<typeof manualTenantPayoutModelSchema>;
export type ManualTenantPayout = ManualTenantPayoutPage['items'][number];
export type ManualPayoutReceivingAccount = ManualTenantPayoutPage['receivingAccounts'][number];
export type ManualTenantPayoutEvent = ManualTenantPayout['events'][number];

export type ManualTenantPayoutAction =
  | {
      action: 'REQUEST';
      /**
       * Digits without leading zeros, because the new payout is later found by comparing this text
       * with its amount.
       */
      amountMinor: string;
      currencyCode: ManualPayoutReceivingAccount['currencyCode'];
      receivingAccountId: string;
      expectedAccountUpdatedAt: string;
    }
  | { action: 'CONFIRM_RECEIPT'; payoutId: string; actualAmountMinor: string; reason: string }
  | { action: 'CANCEL_REQUEST' | 'REJECT_RECEIPT' | 'DISPUTE_RECEIPT'; payoutId: string; reason: string };

/**
 * Any of these events ends the wait. A payout IN_TRANSFER with only REQUESTED and
 * TRANSFER_REPORTED still awaits an answer; with RECEIPT_REJECTED added it does not.
 */
const answersToTransfer = ['RECEIPT_CONFIRMED', 'RECEIPT_REJECTED', 'RECEIPT_DISPUTED'];

/** Whether the platform has reported the transfer and the operator has not answered yet. */
export const awaitsReceipt = ({ status, events }: ManualTenantPayout) =>
  status === 'IN_TRANSFER' && !events.some(({ action }) => answersToTransfer.includes(action));
