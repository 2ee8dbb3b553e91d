import { z } from 'zod';
import { readPart } from '@/core/answers';
import { asArray, asRecord, asString, optionalBoolean } from '@/core/coercion';
import { normalizeCheckoutQuote } from './quote';
import { originalShamCashClosureSchema, originalShamCashPaymentSchema } from './shamCash';

export const filledText = z.string().refine((text) => text.trim() !== '');

const text = z.string().optional();
const deliveryAddress = z.strictObject({
  coordinates: z.strictObject({ lat: z.number(), lng: z.number() }).optional(),
  street: text,
  houseNumber: text,
  addressLine2: text,
  cityName: text,
  regionName: text,
  postalCode: text,
  countryCode: text,
  notes: text,
});

const common = {
  /** Idempotency key: the server carries out one confirmation under a key, however often it arrives. */
  idempotencyKey: z.string().regex(/^[A-Za-z0-9][A-Za-z0-9._:-]{7,199}$/),
  deliveryAddress,
  deliveryAddressId: filledText.optional(),
  deliveryQuoteToken: filledText.optional(),
  customerNote: text,
};

/** The request that places an order. The server refuses it for any unknown field, so the schema is strict. */
export const checkoutConfirmRequestSchema = z.discriminatedUnion('methodId', [
  z.strictObject({ methodId: z.literal('COD'), paymentId: filledText.optional(), ...common }),
  z.strictObject({ methodId: z.literal('SHAM_CASH'), shamCashQuoteToken: filledText, ...common }),
  z.strictObject({ methodId: z.enum(['CARD', 'BANCONTACT', 'GOOGLE_PAY']), paymentId: filledText, ...common }),
]);

export type CheckoutConfirmRequest = z.infer<typeof checkoutConfirmRequestSchema>;
/** The body that is sent. `CLOSE_UNSTAGED` asks the server to close a request whose wallet payment was never opened. */
export type CheckoutConfirmBody = CheckoutConfirmRequest & { shamCashAction?: 'CLOSE_UNSTAGED' };
export type CheckoutConfirmResult = ReturnType<typeof normalizeCheckoutConfirm>;

/** Money depends on these answers, so only true and false themselves count. */
const exactFlag = (value: unknown) => (typeof value === 'boolean' ? value : undefined);

export function normalizeCheckoutConfirm(payload: unknown) {
  const answer = asRecord(payload);
  // An order at several stores may be named by its group only.
  const [firstOfGroup] = asArray(asRecord(answer.orderGroup).orderIds);
  const { shamCash } = answer;
  // A request that was closed for good has another record there than a payment.
  const isClosure = asRecord(shamCash).disposition === 'CLOSED_UNSTAGED';
  const orderId = asString(answer.orderId ?? asRecord(answer.order).id ?? firstOfGroup) || null;
  return {
    success: answer.success === true,
    /** Whether the answer says no. Any other one may only word its success in another way. */
    isRefusal: [answer.success, answer.ok, answer.orderCreated].some((said) => optionalBoolean(said) === false),
    orderConfirmed: exactFlag(answer.orderConfirmed),
    paymentRequired: exactFlag(answer.paymentRequired),
    shamCash: isClosure ? undefined : readPart('shamCash', originalShamCashPaymentSchema, shamCash),
    shamCashClosure: isClosure ? readPart('shamCash', originalShamCashClosureSchema, shamCash) : undefined,
    confirmAvailable: answer.confirmAvailable === true,
    // The answer to a repeated request may say that this one has created nothing, and name the order of the first.
    orderCreated: answer.orderCreated === true || (answer.idempotentReplay === true && orderId !== null),
    cartCleared: answer.cartCleared === true,
    idempotentReplay: answer.idempotentReplay === true,
    // A refusal with a status of success may give its reason like any other one.
    code: asString(answer.code ?? asRecord(answer.error).code ?? answer.error),
    reason: asString(answer.reason ?? asRecord(answer.error).message ?? answer.message ?? answer.error),
    quote: answer.quote ? normalizeCheckoutQuote(answer.quote) : null,
    orderId,
  };
}
