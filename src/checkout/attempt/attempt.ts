import { z } from 'zod';
import { serverNow } from '@/core/serverClock';
import { type CheckoutConfirmRequest, checkoutConfirmRequestSchema, filledText } from '../confirmation';

/** The attempt could not be read or written, or does not belong to what the server answered. */
export class CheckoutAttemptStorageError extends Error {
  override name = 'CheckoutAttemptStorageError';
  constructor() {
    super('Checkout recovery storage is unavailable.');
  }
}

const owner = z.object({ userId: z.string().min(1), tenantId: z.string().nullable() });

/** The customer whose attempt it is. Each customer of a phone has an attempt of their own. */
export type CheckoutAttemptOwner = z.infer<typeof owner>;

const storedAttempt = z
  .object({
    version: z.literal(1),
    owner,
    // Sent again exactly as it was written, so it must not pass through a schema that arranges its fields anew.
    request: z.custom<CheckoutConfirmRequest>((request) => checkoutConfirmRequestSchema.safeParse(request).success),
    cartId: filledText,
    cartUpdatedAt: filledText,
    quoteFingerprint: filledText,
    deliveryAddressFingerprint: filledText,
    createdAt: filledText,
    state: z.enum(['pending', 'confirmed', 'closed']),
    closedReason: z.enum(['CANCELLED', 'REFUNDED', 'CLOSED_UNSTAGED']).optional().catch(undefined),
    stage: z
      .enum(['payment', 'confirm'])
      .nullish()
      .transform((stage) => stage ?? 'confirm'),
    orderId: z.unknown().optional(),
    shamCashCollectionId: filledText.optional(),
    shamCashOrderId: z.unknown().optional(),
    shamCashRequestBinding: filledText.optional(),
  })
  .transform((attempt, context) => {
    const { state, orderId, shamCashCollectionId: collectionId, shamCashOrderId } = attempt;
    const isSound =
      (state !== 'closed' || attempt.closedReason !== undefined) &&
      (state !== 'confirmed' || isFilled(orderId)) &&
      (attempt.stage !== 'payment' || isOnline(attempt.request)) &&
      (collectionId === undefined || isFilled(shamCashOrderId));
    if (!isSound) context.addIssue('The parts of the record contradict each other.');
    return {
      ...attempt,
      closedReason: state === 'closed' ? attempt.closedReason : undefined,
      orderId: state === 'confirmed' && isFilled(orderId) ? orderId : null,
      shamCashOrderId: collectionId && isFilled(shamCashOrderId) ? shamCashOrderId : undefined,
    };
  });

function isFilled(value: unknown): value is string {
  return filledText.safeParse(value).success;
}

/**
 * One confirmation of an order: the request, and its outcome as far as it is known. It is stored on the device before
 * the request is sent, so that neither a lost answer nor a restart leads to a second order.
 */
export type CheckoutAttempt = Readonly<z.infer<typeof storedAttempt>>;

/** Whether the order is paid online before it is confirmed. Cash and wallet orders are confirmed in one step. */
export function isOnline({ methodId }: Pick<CheckoutConfirmRequest, 'methodId'>): boolean {
  return methodId !== 'COD' && methodId !== 'SHAM_CASH';
}

export function parseCheckoutAttempt(value: unknown, expected: CheckoutAttemptOwner): CheckoutAttempt {
  const attempt = storedAttempt.safeParse(value).data;
  const isOwn = attempt?.owner.userId === expected.userId && attempt.owner.tenantId === expected.tenantId;
  if (!attempt || !isOwn) throw new CheckoutAttemptStorageError();
  return deepFreeze(attempt);
}

function deepFreeze<Value>(value: Value): Value {
  if (typeof value === 'object' && value !== null) Object.values(Object.freeze(value)).forEach(deepFreeze);
  return value;
}

type NewAttempt = Pick<
  CheckoutAttempt,
  'cartId' | 'cartUpdatedAt' | 'quoteFingerprint' | 'deliveryAddressFingerprint'
> & {
  owner: CheckoutAttemptOwner;
  request: CheckoutConfirmRequest;
  /** Request binding of the wallet offer that the customer accepted. */
  shamCashRequestBinding?: string;
};

export function newCustomerCheckoutAttempt(input: NewAttempt): CheckoutAttempt {
  const attempt = {
    ...input,
    version: 1,
    state: 'pending',
    orderId: null,
    createdAt: new Date(serverNow()).toISOString(),
    stage: isOnline(input.request) ? 'payment' : 'confirm',
  };
  return parseCheckoutAttempt(JSON.parse(JSON.stringify(attempt)), input.owner);
}

export function checkoutAttemptOwnerKey(of: CheckoutAttemptOwner): string {
  const { data } = owner.safeParse(of);
  if (!data) throw new CheckoutAttemptStorageError();
  return JSON.stringify([data.userId, data.tenantId]);
}
