import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type CheckoutConfirmBody, type CheckoutConfirmResult, normalizeCheckoutConfirm } from './confirmation';
import { rememberOrderGroupReceipt } from './orderGroups';

/** A page that some gateway sends in place of an answer says nothing about the order. */
const confirmAnswer = z.record(z.string(), z.unknown());

export async function confirmCustomerCheckout(
  session: MobileSession,
  body: CheckoutConfirmBody,
): Promise<CheckoutConfirmResult> {
  const answer = await http({
    method: 'POST',
    path: '/api/customer/checkout/confirm',
    ...call(session),
    body,
    answer: confirmAnswer,
  });
  if (answer.success === true) {
    // The orders exist, whether or not the device can note that they belong together.
    await rememberOrderGroupReceipt(session, answer.orderGroup).catch(() => undefined);
  }
  return normalizeCheckoutConfirm(answer);
}
