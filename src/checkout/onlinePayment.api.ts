/*
 * Requests an online payment for the basket and looks up an existing one by its id. Both answers
 * must be objects before the normalizers of `onlinePayment` give them their final form.
 */
import { z } from 'zod';
import { ApiError } from '@/core/apiError';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { CustomerSavedLocation } from './addresses';
import {
  type CustomerPaymentIntent,
  normalizePaymentIntent,
  normalizePaymentLookup,
  type OnlineMethod,
} from './onlinePayment';
import { placeOf } from './quote.api';

/**
 * Without this check an answer that is no object could pass as a found payment, since
 * `normalizePaymentLookup` denies one only on an explicit false.
 */
const answer = z.record(z.string(), z.unknown());

export async function requestCustomerPaymentIntent(
  session: MobileSession,
  methodId: OnlineMethod,
  deliveryLocation: CustomerSavedLocation | undefined,
): Promise<CustomerPaymentIntent> {
  try {
    // The `await` is needed: a promise returned without it would reject outside this `try`, and
    // the catch below would never see the refusal.
    return await http({
      method: 'POST',
      path: '/api/customer/payments/intent',
      ...call(session),
      body: { methodId, ...placeOf(deliveryLocation) },
      answer: answer.transform(normalizePaymentIntent),
    });
  } catch (error) {
    // The body of such a refusal is a payment intent that says why there can be no payment.
    if (error instanceof ApiError && (error.status === 409 || error.status === 501)) {
      return normalizePaymentIntent(error.details);
    }
    throw error;
  }
}

export function readCustomerPaymentStatus(session: MobileSession, paymentId: string) {
  return http({
    path: '/api/customer/payments/{paymentId}',
    values: { paymentId },
    ...call(session),
    answer: answer.transform(normalizePaymentLookup),
  });
}
