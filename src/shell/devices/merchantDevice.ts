import { asStrings, parseStored } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { type KioskPolicy, type MerchantKiosk, merchantKiosk } from '@/platform/merchantKiosk';
import { oneAtATime } from '@/platform/oneAtATime';
import { secureStorage } from '@/platform/secureStorage';
import { activate, changeLink, requestKioskExit } from './merchantDevice.api';

const CREDENTIAL = 'nolto.sy.merchant_device_credential.v1';
const ENROLLMENT = 'nolto.sy.merchant_device_enrollment.v1';
/** Key under which the ids of the last executed commands are stored. */
const COMMANDS = 'nolto.sy.merchant_device_commands.v1';
const marks = {
  /** Set when the company's device was lost, stolen or locked by the operator. */
  locked: 'nolto.sy.merchant_device_locked.v1',
  /** Set when the device needs a new activation code from its operator. */
  reactivation: 'nolto.sy.merchant_device_reactivation.v1',
};

export type MerchantDeviceEnrollment = {
  deviceId: string;
  merchantId: string;
  tenantId: string;
  /** "COMPANY_OWNED" for a tablet that belongs to a company. Any other value means a user's own phone. */
  ownershipType: string;
  operatingMode: string;
  policy: KioskPolicy;
};

export const BUILD_REQUIRED = 'MERCHANT_DEVICE_ANDROID_BUILD_REQUIRED';

export function requireKiosk(): MerchantKiosk {
  if (!merchantKiosk) throw new Error(BUILD_REQUIRED);
  return merchantKiosk;
}

export function isCompanyOwned(enrollment: MerchantDeviceEnrollment | null): boolean {
  return enrollment?.ownershipType === 'COMPANY_OWNED';
}

/**
 * Grows when the kiosk mode is ended on purpose and when the device is activated. A policy that was requested before
 * that is out of date and is not applied.
 */
let lockRevision = 0;

export const currentLockRevision = () => lockRevision;

/** Ends the kiosk mode. Policies that were requested before no longer apply. */
export async function exitKiosk(): Promise<void> {
  lockRevision += 1;
  await requireKiosk().exitKiosk();
}

/**
 * Starts or ends the kiosk mode as the policy says. `revision` is the value of `currentLockRevision` when the policy
 * was requested. A policy without `kioskEnabled` changes nothing, and a user's own phone is never locked.
 */
export async function applyKioskPolicy(
  policy: KioskPolicy | undefined,
  enrollment: MerchantDeviceEnrollment,
  revision: number,
): Promise<void> {
  if (revision !== lockRevision || typeof policy?.kioskEnabled !== 'boolean') return;
  if (policy.kioskEnabled && isCompanyOwned(enrollment)) await requireKiosk().applyKioskPolicy(policy);
  else await requireKiosk().exitKiosk();
}

const inTurn = oneAtATime();

export async function activateMerchantDevice(activationCode: string): Promise<MerchantDeviceEnrollment> {
  const info = await requireKiosk().getDeviceInfo();
  const { credential, device, merchant, policy } = await activate(activationCode, info);
  lockRevision += 1;
  const enrollment = {
    deviceId: device.id,
    merchantId: merchant.id,
    tenantId: merchant.tenantId,
    ownershipType: device.ownershipType,
    operatingMode: device.operatingMode,
    policy,
  };
  await inTurn(async () => {
    await secureStorage.write(CREDENTIAL, credential);
    await secureStorage.write(ENROLLMENT, JSON.stringify(enrollment));
    await secureStorage.remove(marks.locked);
    await secureStorage.remove(marks.reactivation);
  });
  const lock = isCompanyOwned(enrollment) ? policy : { kioskEnabled: false };
  // A failure is ignored: the device is enrolled and the code used up. The next synchronisation tries again.
  await applyKioskPolicy(lock, enrollment, lockRevision).catch(() => undefined);
  return enrollment;
}

export function loadDeviceCredential(): Promise<string | null> {
  return secureStorage.read(CREDENTIAL);
}

export async function loadMerchantDeviceEnrollment(): Promise<MerchantDeviceEnrollment | null> {
  return (parseStored(await secureStorage.read(ENROLLMENT)) as MerchantDeviceEnrollment | undefined) ?? null;
}

export async function isMerchantDeviceLocked(): Promise<boolean> {
  return isCompanyOwned(await loadMerchantDeviceEnrollment()) && (await secureStorage.read(marks.locked)) === 'true';
}

export async function isMerchantDeviceReactivationRequired(): Promise<boolean> {
  return (await secureStorage.read(marks.reactivation)) === 'true';
}

/** The device was activated again during a synchronisation, so the answers to its old credential no longer apply. */
export class CredentialReplaced extends Error {}

type Changes = { credential?: string; enrollment?: MerchantDeviceEnrollment; mark?: keyof typeof marks };

/** Stores the results of a synchronisation, unless the device has got another credential than `known` meanwhile. */
export function storeForDevice(known: string, { credential, enrollment, mark }: Changes): Promise<void> {
  return inTurn(async () => {
    if ((await loadDeviceCredential()) !== known) throw new CredentialReplaced();
    if (credential) await secureStorage.write(CREDENTIAL, credential);
    if (enrollment) await secureStorage.write(ENROLLMENT, JSON.stringify(enrollment));
    if (mark) await secureStorage.write(marks[mark], 'true');
  });
}

async function executedCommands(): Promise<string[]> {
  return asStrings(parseStored(await secureStorage.read(COMMANDS).catch(() => null)));
}

/** Whether the command has been executed already. The server lists a command again if the report about it got lost. */
export async function wasExecuted(commandId: string): Promise<boolean> {
  return (await executedCommands()).includes(commandId);
}

export async function rememberExecuted(commandId: string): Promise<void> {
  const latest = [...(await executedCommands()), commandId].slice(-20);
  await secureStorage.write(COMMANDS, JSON.stringify(latest));
}

export function linkMerchantDeviceSession(session: MobileSession): Promise<boolean> {
  return linkAs('POST', session);
}

export function unlinkMerchantDeviceSession(session: MobileSession): Promise<boolean> {
  return linkAs('DELETE', session);
}

/** Resolves to false if there was nothing to tell the server: the user is no merchant or the device is not enrolled. */
async function linkAs(method: 'POST' | 'DELETE', session: MobileSession): Promise<boolean> {
  const credential = session.role === 'merchant' && (await loadDeviceCredential());
  if (!credential) return false;
  await changeLink(method, credential, session);
  return true;
}

export async function requestAdministrativeKioskExit(pin: string): Promise<void> {
  const credential = await loadDeviceCredential();
  if (!credential || !isCompanyOwned(await loadMerchantDeviceEnrollment())) {
    throw new Error('KIOSK_EXIT_NOT_APPLICABLE');
  }
  await requestKioskExit(credential, pin);
  await exitKiosk();
}
