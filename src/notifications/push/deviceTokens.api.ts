import { hasStatus, refusalDetails } from '@/core/apiError';
import { getMobileDeviceId } from '@/core/auth/deviceId';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { appVersion } from '@/platform/appVersion';

const path = '/api/notifications/device-tokens';

export async function registerDeviceToken(session: MobileSession, token: string, language: Language): Promise<void> {
  const body = {
    token,
    platform: 'ANDROID',
    locale: language,
    appVersion: appVersion ?? null,
    deviceId: await getMobileDeviceId(),
    pushEnabled: true,
  };
  await http({ method: 'POST', path, session, body });
}

/** Confirms that the token belongs to this user. Returns false if the server does not know the token. */
export async function claimDeviceToken(session: MobileSession, token: string): Promise<boolean> {
  try {
    await http({ method: 'PATCH', path, session, body: { token } });
    return true;
  } catch (error) {
    if (hasStatus(error, 404) && serverCodeOf(error) === 'DEVICE_TOKEN_NOT_FOUND') return false;
    throw error;
  }
}

export async function retireDeviceToken(session: MobileSession, token: string): Promise<void> {
  try {
    await http({ method: 'DELETE', path, session, body: { token } });
  } catch (error) {
    // The server has already removed the token. Treating that as a failure would block every later registration.
    if (!hasStatus(error, 404, 422)) throw error;
  }
}

/** Whether the token is still registered for another user of this phone. */
export function isHeldByAnother(error: unknown): boolean {
  return hasStatus(error, 409) && serverCodeOf(error) === 'DEVICE_TOKEN_OWNERSHIP_CONFLICT';
}

/** Whether the server would refuse the same registration again, so that a retry is useless. */
export function isRefusedForGood(error: unknown): boolean {
  return hasStatus(error, 400, 403, 409, 422);
}

export function serverCodeOf(error: unknown): unknown {
  return refusalDetails(error).code;
}
