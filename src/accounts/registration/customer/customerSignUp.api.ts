import { hasApiErrorCode, hasStatus } from '@/core/apiError';
import { getMobileDeviceId } from '@/core/auth/deviceId';
import { http } from '@/core/http';
import { type CustomerRegistrationRequest, customerSignupReceiptSchema, doorOf } from './customerSignUp';

/** Asks the server whether anybody delivers to the address, and rejects when nobody does. */
async function requireDelivery(request: CustomerRegistrationRequest): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/auth/customer/signup/preview',
    headers: { 'x-locale': request.locale },
    body: doorOf(request),
    // The sign-up itself decides about the address.
    mayAnswerNo: true,
  });
}

/**
 * Says whether the account is there now, or whether nobody knows. It is never asked for again by itself: whoever may
 * have an account signs in. Rejects when the server has refused it, or was never asked.
 */
export async function submitCustomerRegistration(request: CustomerRegistrationRequest): Promise<'created' | 'unknown'> {
  await requireDelivery(request);
  const deviceId = await getMobileDeviceId();
  try {
    await http({
      method: 'POST',
      path: '/api/auth/customer/signup',
      headers: { 'x-locale': request.locale },
      body: { ...request, deviceId },
      answer: customerSignupReceiptSchema(request.email),
    });
    return 'created';
  } catch (error) {
    const isRefused = hasStatus(error, 429) || !hasApiErrorCode(error, 'NETWORK', 'TIMEOUT', 'SERVER', 'UNKNOWN');
    if (isRefused) throw error;
    return 'unknown';
  }
}
