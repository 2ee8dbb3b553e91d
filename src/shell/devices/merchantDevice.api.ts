import { z } from 'zod';
import { flag, optionalFlag, optionalText, textId } from '@/core/fields';
import { http } from '@/core/http';
import { listOf } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import type { DeviceInfo } from '@/platform/merchantKiosk';

/**
 * The kiosk policy. The app reads only `kioskEnabled` and passes the whole object on to the native module. Without that
 * field the kiosk mode does not change.
 */
const policy = z.looseObject({ kioskEnabled: optionalFlag });
const optionalPolicy = policy.optional().catch(undefined);
const credential = z.string();

/** The code has been used up, so an answer that leaves one of these out counts all the same. */
const detail = z.string().catch('');

const activationSchema = z.object({
  credential,
  device: z.object({ id: detail, ownershipType: detail, operatingMode: detail }),
  merchant: z.object({ id: detail, tenantId: detail }),
  policy: policy.catch({ kioskEnabled: undefined }),
});

const configurationSchema = z
  .object({
    accessAllowed: flag,
    reactivationRequired: flag,
    updateRequired: flag,
    policy: optionalPolicy,
    device: z.object({ ownershipType: optionalText, status: optionalText }).nullish(),
  })
  // An answer without access has to name the device: an empty or damaged one must not sign the user out.
  .refine(({ accessAllowed, device }) => accessAllowed || device);

const commandsSchema = z.object({ commands: listOf(z.object({ id: textId, commandType: z.string() })) });
export type MerchantDeviceCommand = z.infer<typeof commandsSchema>['commands'][number];

const rotationSchema = z.object({ credential: credential.startsWith('ndv1_').min(40) });

/** The header that identifies the device. The credential is a secret and must not be sent anywhere else. */
const withCredential = (deviceCredential: string) => ({ headers: { 'x-nolto-device-credential': deviceCredential } });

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

/** Tells the server which user works on the device (POST), or that they have signed out (DELETE). */
export function changeLink(method: 'POST' | 'DELETE', deviceCredential: string, session: MobileSession) {
  return http({ method, path: '/api/merchant/devices/link-session', session, ...withCredential(deviceCredential) });
}

export function getConfiguration(deviceCredential: string) {
  return http({ path: '/api/merchant/devices/me', ...withCredential(deviceCredential), answer: configurationSchema });
}

export function sendHeartbeat(deviceCredential: string, info: DeviceInfo) {
  const { batteryLevel, chargingStatus, networkStatus, storageAvailableBytes, appVersion, androidVersion } = info;
  const { kioskEnabled, lockTaskEnabled, deviceOwnerEnabled } = info;
  return http({
    method: 'POST',
    path: '/api/merchant/devices/heartbeat',
    ...withCredential(deviceCredential),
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
    // Some servers answer without content.
    answer: z.object({ policy: optionalPolicy }).catch({}),
  });
}

export async function getCommands(deviceCredential: string): Promise<MerchantDeviceCommand[]> {
  const answer = await http({
    path: '/api/merchant/devices/commands',
    ...withCredential(deviceCredential),
    answer: commandsSchema,
  });
  return answer.commands;
}

export function updateCommand(
  deviceCredential: string,
  commandId: string,
  status: 'ACKNOWLEDGED' | 'EXECUTED' | 'FAILED',
) {
  return http({
    method: 'POST',
    path: '/api/merchant/devices/commands/{commandId}',
    values: { commandId },
    ...withCredential(deviceCredential),
    body: { status, ...(status === 'FAILED' && { failureReason: 'DEVICE_COMMAND_FAILED' }) },
  });
}

export function rotateMerchantDeviceCredential(deviceCredential: string, commandId: string) {
  return http({
    method: 'POST',
    path: '/api/merchant/devices/rotate-credential',
    ...withCredential(deviceCredential),
    body: { commandId },
    answer: rotationSchema,
  });
}

/** Ends the kiosk mode. The server checks the PIN, which is not stored on the device. */
export function requestKioskExit(deviceCredential: string, pin: string) {
  return http({
    method: 'POST',
    path: '/api/merchant/devices/exit-kiosk',
    ...withCredential(deviceCredential),
    body: { pin },
  });
}
