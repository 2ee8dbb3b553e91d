import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type CheckoutConfirmBody, type CheckoutConfirmResult, normalizeCheckoutConfirm } from './confirmation';
import { rememberOrderGroupReceipt } from './orderGroups';

/** Refuses any other answer, such as the error page of a gateway, which says nothing about the order. */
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
    mayAnswerNo: true,
    answer: confirmAnswer,
  });
  if (answer.success === true) {
    // The orders exist, even if the device cannot store which of them belong together.
    await rememberOrderGroupReceipt(session, answer.orderGroup).catch(() => undefined);
  }
  return normalizeCheckoutConfirm(answer);
}
