import { z } from 'zod';
import { asRecord, asString, firstPresent, optionalBoolean } from '@/core/coercion';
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
  /** The server carries out one confirmation under a key, however often it comes. */
  idempotencyKey: z.string().regex(/^[A-Za-z0-9][A-Za-z0-9._:-]{7,199}$/),
  deliveryAddress,
  deliveryAddressId: filledText.optional(),
  deliveryQuoteToken: filledText.optional(),
  customerNote: text,
};

/** What places an order. A field that the server does not know refuses the whole request, so none is added here. */
export const checkoutConfirmRequestSchema = z.discriminatedUnion('methodId', [
  z.strictObject({ methodId: z.literal('COD'), paymentId: filledText.optional(), ...common }),
  z.strictObject({ methodId: z.literal('SHAM_CASH'), shamCashQuoteToken: filledText, ...common }),
  z.strictObject({ methodId: z.enum(['CARD', 'BANCONTACT', 'GOOGLE_PAY']), paymentId: filledText, ...common }),
]);

export type CheckoutConfirmRequest = z.infer<typeof checkoutConfirmRequestSchema>;
/** What is sent: a request for a payment that may never have been opened can ask to be closed. */
export type CheckoutConfirmBody = CheckoutConfirmRequest & { shamCashAction?: 'CLOSE_UNSTAGED' };
export type CheckoutConfirmResult = ReturnType<typeof normalizeCheckoutConfirm>;

export function normalizeCheckoutConfirm(payload: unknown) {
  const answer = asRecord(payload);
  return {
    success: answer.success === true,
    orderConfirmed: optionalBoolean(answer.orderConfirmed),
    paymentRequired: optionalBoolean(answer.paymentRequired),
    shamCash: originalShamCashPaymentSchema.safeParse(answer.shamCash).data,
    shamCashClosure: originalShamCashClosureSchema.safeParse(answer.shamCash).data,
    confirmAvailable: answer.confirmAvailable === true,
    orderCreated: answer.orderCreated === true,
    cartCleared: answer.cartCleared === true,
    idempotentReplay: answer.idempotentReplay === true,
    code: asString(answer.code),
    reason: asString(answer.reason),
    quote: answer.quote ? normalizeCheckoutQuote(answer.quote) : null,
    orderId: asString(firstPresent(answer, 'orderId') ?? asRecord(answer.order).id) || null,
  };
}
