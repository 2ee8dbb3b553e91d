import { stripeClientSchema } from '@/business/orders/orderRevision';
import { asRecord, asString, firstPresent, optionalNumber } from '@/core/coercion';
import { DEFAULT_CURRENCY } from '@/core/market';

// Online payments are switched off in this market: nothing that starts one leaves the device. A payment that exists can
// be looked up.

export const onlineMethods = ['CARD', 'BANCONTACT', 'GOOGLE_PAY'] as const;
export type OnlineMethod = (typeof onlineMethods)[number];

export type CustomerPaymentIntent = ReturnType<typeof normalizePaymentIntent>;
export type CustomerPaymentLookup = ReturnType<typeof normalizePaymentLookup>;

const textOrNull = (value: unknown) => asString(value) || null;
const amountOrNull = (value: unknown) => optionalNumber(value) ?? null;

export function normalizePaymentIntent(payload: unknown) {
  const intent = asRecord(payload);
  const environment = asString(intent.environment).toLowerCase();
  const methodId = asString(intent.methodId).toUpperCase();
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
    paymentId: textOrNull(intent.paymentId),
    providerPaymentId: textOrNull(intent.providerPaymentId),
    checkoutUrl: textOrNull(intent.checkoutUrl),
    clientSecret: textOrNull(intent.clientSecret),
    quoteFingerprint: textOrNull(intent.quoteFingerprint),
    deliveryAddressId: textOrNull(intent.deliveryAddressId),
    deliveryAddressFingerprint: textOrNull(intent.deliveryAddressFingerprint),
    status: asString(intent.status, 'UNAVAILABLE'),
    state: asString(intent.state, 'UNAVAILABLE'),
    amount: amountOrNull(intent.amount),
    amountMinor: amountOrNull(intent.amountMinor),
    currency: asString(intent.currency, DEFAULT_CURRENCY),
    stripeClient: stripeClientSchema.safeParse(intent.stripeClient).data ?? null,
    reason: asString(firstPresent(intent, 'reason', 'error')),
  };
}

export function normalizePaymentLookup(payload: unknown) {
  const payment = asRecord(payload);
  return {
    success: payment.success === true,
    paymentFound: payment.paymentFound !== false,
    paymentId: textOrNull(payment.paymentId),
    orderId: textOrNull(payment.orderId),
    methodId: textOrNull(payment.methodId),
    state: asString(payment.state),
    status: asString(payment.status),
  };
}
