/*
 * Reads and saves the registered address of the signed-in user at one endpoint.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type RegisteredAddress, registeredAddressSchema } from './registeredAddress';

export function getRegisteredAddress(session: MobileSession) {
  return http({ path: '/api/profile/geography', ...call(session), answer: registeredAddressSchema });
}

/**
 * Sends the version the change was based on as `expectedUpdatedAt`, so pass the `updatedAt` that
 * was read with the address. City and governorate names are not sent, and the new version is not
 * returned.
 */
export async function saveRegisteredAddress(session: MobileSession, address: RegisteredAddress): Promise<void> {
  const { cityId, street, details, updatedAt: expectedUpdatedAt } = address;
  await http({
    method: 'PATCH',
    path: '/api/profile/geography',
    ...call(session),
    body: { cityId, street, details, expectedUpdatedAt },
  });
}
