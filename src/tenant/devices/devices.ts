import { z } from 'zod';
import { optionalText } from '@/core/fields';
import { listOf } from '@/core/listOf';

const device = z.object({
  id: z.string(),
  deviceName: optionalText,
  merchant: z.object({ name: optionalText }).optional().catch(undefined),
  status: optionalText,
  operatingMode: optionalText,
  /** When it was last in touch with the server. */
  lastSeenAt: optionalText,
});
export type TenantDevice = z.infer<typeof device>;

export const devicesSchema = z.object({ devices: listOf(device) });
export const activationCodeSchema = z.object({ activationCode: z.string().min(1) });

export const ownerships = ['COMPANY_OWNED', 'BYOD'] as const;
export type Ownership = (typeof ownerships)[number];

/** Whom the next device is for, and whose it is. */
export type NewDevice = { merchantId: string; ownershipType: Ownership };

/** A device that is only switched off needs nobody. */
export function countDevices(devices: TenantDevice[]) {
  const active = devices.filter(({ status }) => status === 'ACTIVE').length;
  const offline = devices.filter(({ status }) => status === 'OFFLINE').length;
  return { managed: devices.length, active, attention: devices.length - active - offline };
}
