import { z } from 'zod';
import { optionalText, textId } from '@/core/fields';
import { listOf } from '@/core/listOf';

const device = z.object({
  id: textId,
  deviceName: optionalText,
  merchant: z.object({ name: optionalText }).optional().catch(undefined),
  status: optionalText,
  operatingMode: optionalText,
  /** The last time that the device contacted the server. */
  lastSeenAt: optionalText,
});
export type TenantDevice = z.infer<typeof device>;

export const devicesSchema = z.object({ devices: listOf(device) });
export const activationCodeSchema = z.object({ activationCode: z.string().min(1) });

export const ownerships = ['COMPANY_OWNED', 'BYOD'] as const;
export type Ownership = (typeof ownerships)[number];

/** The store that the next device is for, and who owns the device. */
export type NewDevice = { merchantId: string; ownershipType: Ownership };

/** Counts devices by state. One that is merely offline needs no attention. */
export function countDevices(devices: TenantDevice[]) {
  const active = devices.filter(({ status }) => status === 'ACTIVE').length;
  const offline = devices.filter(({ status }) => status === 'OFFLINE').length;
  return { managed: devices.length, active, attention: devices.length - active - offline };
}
