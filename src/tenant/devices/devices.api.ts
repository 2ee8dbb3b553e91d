/*
 * Reads the tenant's devices and requests activation codes, handing http a schema for each answer
 * and returning the one field inside it.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { activationCodeSchema, devicesSchema, type NewDevice, type TenantDevice } from './devices';

export async function listDevices(session: MobileSession): Promise<TenantDevice[]> {
  const { devices } = await http({ path: '/api/tenant/devices', ...call(session), answer: devicesSchema });
  return devices;
}

export async function createActivationCode(session: MobileSession, device: NewDevice): Promise<string> {
  const { merchantId, ownershipType } = device;
  // The mode follows from the ownership, so callers cannot send a pair that disagrees:
  // COMPANY_OWNED gives KIOSK, and BYOD gives STANDARD.
  const operatingMode = ownershipType === 'COMPANY_OWNED' ? 'KIOSK' : 'STANDARD';
  const { activationCode } = await http({
    method: 'POST',
    path: '/api/tenant/devices/activation-codes',
    ...call(session),
    body: { merchantId, ownershipType, operatingMode, expiresInMinutes: 30 },
    answer: activationCodeSchema,
  });
  return activationCode;
}
