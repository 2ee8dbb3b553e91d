import { z } from 'zod';
import { flag, optionalFlag, optionalText } from '@/core/fields';
import { http } from '@/core/http';
import { listOf } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import type { DeviceInfo } from '@/platform/merchantKiosk';

/**
 * The server's own object. The app reads one field of it and hands the whole to the device. Without that field the lock of
 * the device stays as it is.
 */
const policy = z.looseObject({ kioskEnabled: optionalFlag });
const credential = z.string();

const activationSchema = z.object({
  credential,
  device: z.object({ id: z.string(), ownershipType: z.string(), operatingMode: z.string() }),
  merchant: z.object({ id: z.string(), tenantId: z.string() }),
  policy: policy.catch({ kioskEnabled: undefined }),
});

const configurationSchema = z
  .object({
    accessAllowed: flag,
    reactivationRequired: flag,
    updateRequired: flag,
    policy: policy.optional(),
    device: z.object({ ownershipType: optionalText, status: optionalText }).optional(),
  })
  // Nobody is signed out because of an answer that says nothing.
  .refine(({ accessAllowed, device }) => accessAllowed || device);

const commandsSchema = z.object({ commands: listOf(z.object({ id: z.string(), commandType: z.string() })) });
export type MerchantDeviceCommand = z.infer<typeof commandsSchema>['commands'][number];

const rotationSchema = z.object({ credential: credential.startsWith('ndv1_').min(40) });

/** The one proof of a device. It goes nowhere else. */
const as = (deviceCredential: string) => ({ headers: { 'x-nolto-device-credential': deviceCredential } });

export function activate(activationCode: string, info: DeviceInfo) {
  const { deviceUuid, deviceName, manufacturer, model, androidVersion, appVersion, ...state } = info;
  const { deviceOwnerEnabled, kioskEnabled, lockTaskEnabled } = state;
  return http({
    method: 'POST',
    path: '/api/merchant/devices/activate',
    body: {
      activationCode,
      device: {
        deviceUuid,
        deviceName,
        manufacturer,
        model,
        androidVersion,
        appVersion,
        deviceOwnerEnabled,
        kioskEnabled,
        lockTaskEnabled,
      },
    },
    timeoutMs: 20_000,
    answer: activationSchema,
  });
}

/** Tells the server who works on the device now, or that they have gone. */
export function changeLink(method: 'POST' | 'DELETE', deviceCredential: string, session: MobileSession) {
  return http({ method, path: '/api/merchant/devices/link-session', session, ...as(deviceCredential) });
}

export function getConfiguration(deviceCredential: string) {
  return http({ path: '/api/merchant/devices/me', ...as(deviceCredential), answer: configurationSchema });
}

export function sendHeartbeat(deviceCredential: string, info: DeviceInfo) {
  const { batteryLevel, chargingStatus, networkStatus, storageAvailableBytes, appVersion, androidVersion } = info;
  const { kioskEnabled, lockTaskEnabled, deviceOwnerEnabled } = info;
  return http({
    method: 'POST',
    path: '/api/merchant/devices/heartbeat',
    ...as(deviceCredential),
    body: {
      batteryLevel,
      chargingStatus,
      networkStatus,
      storageAvailableBytes,
      appVersion,
      androidVersion,
      kioskEnabled,
      lockTaskEnabled,
      deviceOwnerEnabled,
    },
    answer: z.object({ policy: policy.optional() }),
  });
}

export async function getCommands(deviceCredential: string): Promise<MerchantDeviceCommand[]> {
  const answer = await http({
    path: '/api/merchant/devices/commands',
    ...as(deviceCredential),
    answer: commandsSchema,
  });
  return answer.commands;
}

export function reportCommand(
  deviceCredential: string,
  commandId: string,
  status: 'ACKNOWLEDGED' | 'EXECUTED' | 'FAILED',
) {
  return http({
    method: 'POST',
    path: '/api/merchant/devices/commands/{commandId}',
    values: { commandId },
    ...as(deviceCredential),
    body: { status, ...(status === 'FAILED' && { failureReason: 'DEVICE_COMMAND_FAILED' }) },
  });
}

export function rotateCredential(deviceCredential: string, commandId: string) {
  return http({
    method: 'POST',
    path: '/api/merchant/devices/rotate-credential',
    ...as(deviceCredential),
    body: { commandId },
    answer: rotationSchema,
  });
}

/** Only the server knows the code. */
export function requestKioskExit(deviceCredential: string, pin: string) {
  return http({ method: 'POST', path: '/api/merchant/devices/exit-kiosk', ...as(deviceCredential), body: { pin } });
}
