import { asStrings, parseStored } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { type KioskPolicy, type MerchantKiosk, merchantKiosk } from '@/platform/merchantKiosk';
import { oneAtATime } from '@/platform/oneAtATime';
import { secureStorage } from '@/platform/secureStorage';
import { activate, changeLink, requestKioskExit } from './merchantDevice.api';

const CREDENTIAL = 'nolto.sy.merchant_device_credential.v1';
const ENROLLMENT = 'nolto.sy.merchant_device_enrollment.v1';
/** Ids of the last commands that were carried out. */
const COMMANDS = 'nolto.sy.merchant_device_commands.v1';
const marks = {
  /** The company's device was lost, stolen or locked. */
  locked: 'nolto.sy.merchant_device_locked.v1',
  /** The device needs a new code from its operator. */
  reactivation: 'nolto.sy.merchant_device_reactivation.v1',
};

export type MerchantDeviceEnrollment = {
  deviceId: string;
  merchantId: string;
  tenantId: string;
  /** Whatever is not "COMPANY_OWNED" belongs to a person. */
  ownershipType: string;
  operatingMode: string;
  policy: KioskPolicy;
};

export const BUILD_REQUIRED = 'MERCHANT_DEVICE_ANDROID_BUILD_REQUIRED';

export function kioskOfDevice(): MerchantKiosk {
  if (!merchantKiosk) throw new Error(BUILD_REQUIRED);
  return merchantKiosk;
}

export function isCompanyOwned(enrollment: MerchantDeviceEnrollment | null): boolean {
  return enrollment?.ownershipType === 'COMPANY_OWNED';
}

/** Rises when the kiosk mode is ended on purpose and when the device is activated: policies from before no longer count. */
let lockRevision = 0;

export const currentLockRevision = () => lockRevision;

/** Ends the kiosk mode, against every policy that was asked for before. */
export async function exitKiosk(): Promise<void> {
  lockRevision += 1;
  await kioskOfDevice().exitKiosk();
}

/**
 * Locks the device into the app or lifts that lock, as a policy says that was asked for at `revision`. One that does not
 * speak of the lock changes nothing. A personal phone is never locked, whatever the server asks for.
 */
export async function applyKioskPolicy(
  policy: KioskPolicy | undefined,
  enrollment: MerchantDeviceEnrollment,
  revision: number,
): Promise<void> {
  if (revision !== lockRevision || typeof policy?.kioskEnabled !== 'boolean') return;
  if (policy.kioskEnabled && isCompanyOwned(enrollment)) await kioskOfDevice().applyKioskPolicy(policy);
  else await kioskOfDevice().exitKiosk();
}

const inTurn = oneAtATime();

export async function activateMerchantDevice(activationCode: string): Promise<MerchantDeviceEnrollment> {
  const info = await kioskOfDevice().getDeviceInfo();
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
  // The code is spent and the device enrolled. The next synchronisation tries the lock again.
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

/** The device was activated anew: what was learnt under its old credential no longer concerns it. */
export class CredentialReplaced extends Error {}

type Changes = { credential?: string; enrollment?: MerchantDeviceEnrollment; mark?: keyof typeof marks };

/** Stores what a synchronisation has learnt, if the device still has the credential that it went by. */
export function keepForDevice(known: string, { credential, enrollment, mark }: Changes): Promise<void> {
  return inTurn(async () => {
    if ((await loadDeviceCredential()) !== known) throw new CredentialReplaced();
    if (credential) await secureStorage.write(CREDENTIAL, credential);
    if (enrollment) await secureStorage.write(ENROLLMENT, JSON.stringify(enrollment));
    if (mark) await secureStorage.write(marks[mark], 'true');
  });
}

async function carriedOutCommands(): Promise<string[]> {
  return asStrings(parseStored(await secureStorage.read(COMMANDS).catch(() => null)));
}

/** The server lists a command again when it has not heard what became of it. */
export async function wasCarriedOut(commandId: string): Promise<boolean> {
  return (await carriedOutCommands()).includes(commandId);
}

export async function rememberCarriedOut(commandId: string): Promise<void> {
  const latest = [...(await carriedOutCommands()), commandId].slice(-20);
  await secureStorage.write(COMMANDS, JSON.stringify(latest));
}

export function linkMerchantDeviceSession(session: MobileSession): Promise<boolean> {
  return linkAs('POST', session);
}

export function unlinkMerchantDeviceSession(session: MobileSession): Promise<boolean> {
  return linkAs('DELETE', session);
}

/** Says whether there was anything to tell the server. */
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
