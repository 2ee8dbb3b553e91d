/*
 * Turns raw payment answers into objects with a fixed set of fields, one form for a payment intent
 * and one for the lookup of a payment. Neither function rejects a payload for a wrong field: what
 * cannot be used becomes false, null or a fallback value, so callers must look at the flags before
 * they act on a result.
 */
import { stripeClientSchema } from '@/business/orders/orderRevision';
import { asRecord, asString, firstPresent, numberOrNull, stringOrNull } from '@/core/coercion';
import { DEFAULT_CURRENCY } from '@/core/market';

// Online payments are switched off in this market: nothing that starts one leaves the device. A payment that exists can
// be looked up.

export const onlineMethods = ['CARD', 'BANCONTACT', 'GOOGLE_PAY'] as const;
/**
 * Derived from the list, so the type and the methods recognized at run time cannot drift apart.
 */
export type OnlineMethod = (typeof onlineMethods)[number];

/**
 * Follows the return value of the normalizer, so a field added there appears here by itself.
 */
export type CustomerPaymentIntent = ReturnType<typeof normalizePaymentIntent>;
export type CustomerPaymentLookup = ReturnType<typeof normalizePaymentLookup>;

export function normalizePaymentIntent(payload: unknown) {
  const intent = asRecord(payload);
  const environment = asString(intent.environment).toLowerCase();
  // Upper case matches the spelling in `onlineMethods`: 'card' is found as CARD, while a method
  // outside the list ends as null.
  const methodId = asString(intent.methodId).toUpperCase();
  // The flags need a real `true`; the text 'true' or the number 1 counts as false. An environment
  // other than test or live, such as 'staging', becomes 'offline', and a `stripeClient` that fails
  // its schema becomes null as a whole.
  return {
    success: intent.success === true,
    paymentAvailable: intent.paymentAvailable === true,
    orderCreated: intent.orderCreated === true,
    paymentVerified: intent.paymentVerified === true,
    provider: asString(intent.provider, 'disabled'),
    environment: environment === 'test' || environment === 'live' ? environment : ('offline' as const),
    methodId: onlineMethods.find((method) => method === methodId) ?? null,
    flowType: asString(intent.flowType),
    captureStrategy: asString(intent.captureStrategy),
    code: asString(intent.code),
    paymentId: stringOrNull(intent.paymentId),
    providerPaymentId: stringOrNull(intent.providerPaymentId),
    checkoutUrl: stringOrNull(intent.checkoutUrl),
    clientSecret: stringOrNull(intent.clientSecret),
    quoteFingerprint: stringOrNull(intent.quoteFingerprint),
    deliveryAddressId: stringOrNull(intent.deliveryAddressId),
    deliveryAddressFingerprint: stringOrNull(intent.deliveryAddressFingerprint),
    status: asString(intent.status, 'UNAVAILABLE'),
    state: asString(intent.state, 'UNAVAILABLE'),
    amount: numberOrNull(intent.amount),
    amountMinor: numberOrNull(intent.amountMinor),
    currency: asString(intent.currency, DEFAULT_CURRENCY),
    stripeClient: stripeClientSchema.safeParse(intent.stripeClient).data ?? null,
    reason: asString(firstPresent(intent, 'reason', 'error')),
  };
}

export function normalizePaymentLookup(payload: unknown) {
  const payment = asRecord(payload);
  // The two flags lean in opposite ways: `success` needs an explicit true, but `paymentFound` is
  // lost only by an explicit false. An empty answer therefore reads as unsuccessful yet found.
  return {
    success: payment.success === true,
    paymentFound: payment.paymentFound !== false,
    paymentId: stringOrNull(payment.paymentId),
    orderId: stringOrNull(payment.orderId),
    methodId: stringOrNull(payment.methodId),
    state: asString(payment.state),
    status: asString(payment.status),
  };
}
