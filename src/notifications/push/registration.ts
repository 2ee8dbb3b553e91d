import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { sameMobileSession } from '@/core/session/revision';
import { appVersion } from '@/platform/appVersion';
import { foreground } from '@/platform/foreground';
import { network } from '@/platform/network';
import { oneAtATime } from '@/platform/oneAtATime';
import { loadNativeNotifications, type PushDevice, type PushPermissionSnapshot } from '@/platform/push';
import { accountOf, bindingFor, cancelRetry, currentBinding, isAtWork, isCurrent, type PushBinding } from './binding';
import {
  claimDeviceToken,
  isHeldByAnother,
  isRefusedForGood,
  registerDeviceToken,
  retireDeviceToken,
  serverCodeOf,
} from './deviceTokens.api';
import { forgetMessages, prepareForMessages } from './foregroundMessages';
import {
  isOfAccount,
  PENDING,
  type PushTokenReceipt,
  RECEIPT,
  readStoredToken,
  removeStoredToken,
  storeToken,
} from './receipts';
import { getMobilePushRegistrationState, type PushRegistrationStage, publishRegistration } from './registrationState';
import { forgetTaps } from './taps';

const RECEIPT_LASTS = 6 * 60 * 60_000;
const TOKEN_WAIT = 30_000;
const MOST_ATTEMPTS = 3;
const RETRY_DELAYS = [5000, 15_000, 30_000, 60_000];
const LATER_RETRIES = 300_000;

/** Registering and signing out must not overlap, or the next user would get the last user's messages. */
const inTokenQueue = oneAtATime();

/** `isSilenced` is true if the phone shows the app's messages without a sound, or hides them. */
export type MobilePushPermission = PushPermissionSnapshot & { isSilenced: boolean };

const notAvailable: MobilePushPermission = { granted: false, canAskAgain: false, isSilenced: false };

class RegistrationFailure extends Error {
  readonly code: string;
  readonly isFinal: boolean;
  readonly stage: PushRegistrationStage | undefined;

  constructor(reason: unknown, stage?: PushRegistrationStage) {
    super('Push registration failed', { cause: reason });
    this.code = codeOf(reason);
    this.isFinal = isRefusedForGood(reason);
    this.stage = stage;
  }
}

function codeOf(reason: unknown): string {
  const own = reason instanceof Error && 'code' in reason ? reason.code : undefined;
  const code = serverCodeOf(reason) ?? own;
  return typeof code === 'string' && /^[A-Z][A-Z0-9_]{1,79}$/.test(code) ? code : 'PUSH_PROVIDER_UNAVAILABLE';
}

const codedError = (message: string, code: string) => Object.assign(new Error(message), { code });

type Sync = { session: MobileSession; language: Language; token?: string; result: Promise<{ registered: boolean }> };
const syncs = new Set<Sync>();

/**
 * Registers this phone at the server if necessary. A failed registration is retried by itself, and also reported to the
 * caller.
 */
export function syncMobilePushToken(session: MobileSession, language: Language, token?: string): Sync['result'] {
  for (const sync of syncs) {
    const isSame = sync.language === language && sync.token === token && sameMobileSession(sync.session, session);
    if (isSame) return sync.result;
  }
  const result = attemptWhileBound(session, language, token).catch((error) => {
    const failure = error instanceof RegistrationFailure ? error : new RegistrationFailure(error);
    scheduleRegistrationRetry(session, language, failure);
    throw failure;
  });
  const sync: Sync = { session, language, token, result };
  syncs.add(sync);
  const end = () => void syncs.delete(sync);
  result.then(end, end);
  return result;
}

/**
 * Registers, and tries again if the binding was replaced meanwhile, which ends the attempt. That happens when the user
 * opens another area of the app.
 */
async function attemptWhileBound(session: MobileSession, language: Language, token?: string) {
  for (let attempt = 0; attempt < MOST_ATTEMPTS; attempt += 1) {
    const binding = bindingFor(session);
    if (!binding) break;
    const registered = await attemptRegistration(binding, language, token);
    const bound = bindingFor(session);
    if (registered || !bound || bound === binding) return { registered };
  }
  return { registered: false };
}

async function attemptRegistration(binding: PushBinding, language: Language, given?: string): Promise<boolean> {
  const permission = await getMobilePushPermissionSnapshot();
  if (!isCurrent(binding)) return false;
  if (!permission.granted) {
    await deactivateWithoutPermission(binding, permission);
    return false;
  }
  if (isPermissionDenied(binding.session)) publishRegistration(binding, { status: 'idle' });
  const device = await loadNativeNotifications();
  if (!device || !isCurrent(binding)) return false;

  const token = given?.trim() || (await acquireToken(device, binding));
  if (!isCurrent(binding)) return false;
  if (!token) throw codedError('Native push token unavailable', 'PUSH_TOKEN_UNAVAILABLE');

  const registered = await registerOrRotate(device, binding, language, token);
  const bound = bindingFor(binding.session);
  if (registered && bound) {
    cancelRetry(bound);
    bound.retryAttempt = 0;
    publishRegistration(bound, {
      status: permission.isSilenced && isAtWork(bound.session) ? 'silenced' : 'registered',
    });
  }
  return registered;
}

function isPermissionDenied(session: MobileSession): boolean {
  return getMobilePushRegistrationState(session).status === 'permission-denied';
}

async function deactivateWithoutPermission(
  binding: PushBinding,
  { canAskAgain }: PushPermissionSnapshot,
): Promise<void> {
  cancelRetry(binding);
  publishRegistration(binding, { status: 'permission-denied', canAskAgain });
  await deactivateMobilePushToken(binding.session);
}

async function acquireToken(device: PushDevice, binding: PushBinding): Promise<string> {
  binding.acquiringToken += 1;
  try {
    // A sign-out that is still running may be about to replace the token.
    await inTokenQueue(async () => undefined);
    return (await withTimeout(device.readToken())).trim();
  } catch (error) {
    throw new RegistrationFailure(error, 'native-token');
  } finally {
    binding.acquiringToken -= 1;
  }
}

/**
 * Limits the wait for the phone's push service. Without a network it may never answer, and the next user could not sign
 * in.
 */
async function withTimeout<Answer>(answer: Promise<Answer>): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<never>((_, reject) => {
    const late = codedError('Native push token timed out', 'PUSH_NATIVE_TOKEN_TIMEOUT');
    timer = setTimeout(() => reject(late), TOKEN_WAIT);
  });
  try {
    return await Promise.race([answer, timeout]);
  } finally {
    clearTimeout(timer);
  }
}

async function registerOrRotate(
  device: PushDevice,
  binding: PushBinding,
  language: Language,
  token: string,
): Promise<boolean> {
  try {
    return await register(binding, language, token);
  } catch (error) {
    if (!isHeldByAnother(error) || binding.tokenRotationAttempted || !isCurrent(binding)) {
      throw new RegistrationFailure(error, 'backend-registration');
    }
    // The last user could not be signed out at the server. With a new token, this phone no longer gets their messages.
    binding.tokenRotationAttempted = true;
    binding.retiredTokens.add(token);
    await withTimeout(device.unregister());
    if (!isCurrent(binding)) return false;
    const next = await acquireToken(device, binding);
    if (!next || next === token || !isCurrent(binding)) throw error;
    return register(binding, language, next);
  }
}

async function register(binding: PushBinding, language: Language, token: string): Promise<boolean> {
  binding.registeringTokens.add(token);
  try {
    return await inTokenQueue(() => registerToken(binding, language, token));
  } finally {
    binding.registeringTokens.delete(token);
  }
}

async function registerToken(binding: PushBinding, language: Language, token: string): Promise<boolean> {
  const { session, owner } = binding;
  if (!isCurrent(binding) || binding.retiredTokens.has(token)) return false;
  const receipt = await claimLegacyReceipt(binding, await readStoredToken(RECEIPT));
  if (!isCurrent(binding)) return false;
  if (receipt && isFresh(receipt, { token, owner, language })) return true;
  if (receipt && receipt.token !== token && isOfAccount(receipt, session)) {
    await retireDeviceToken(session, receipt.token);
    await removeStoredToken(RECEIPT, receipt);
  }
  if (!isCurrent(binding)) return false;

  const pending = { token, owner };
  await storeToken(PENDING, pending);
  if (!isCurrent(binding)) return false;
  await registerDeviceToken(session, token, language);
  if (!isCurrent(binding) && !bindingFor(session)) {
    await retireDeviceToken(session, token);
    await removeStoredToken(PENDING, pending);
    return false;
  }
  await storeToken(RECEIPT, { ...pending, registeredAt: Date.now(), locale: language, appVersion: appVersion ?? '' });
  await removeStoredToken(PENDING, pending);
  return true;
}

/**
 * Makes a stored token without an owner this user's, if the server confirms it. Returns null if the server does not
 * know it.
 */
async function claimLegacyReceipt(
  binding: PushBinding,
  receipt: PushTokenReceipt | null,
): Promise<PushTokenReceipt | null> {
  if (!receipt || receipt.owner !== null || !isCurrent(binding)) return receipt;
  if (!(await claimDeviceToken(binding.session, receipt.token))) {
    await removeStoredToken(RECEIPT, receipt);
    return null;
  }
  const own = { token: receipt.token, owner: binding.owner };
  await storeToken(RECEIPT, own);
  return own;
}

function isFresh(receipt: PushTokenReceipt, now: { token: string; owner: string; language: Language }): boolean {
  const age = Date.now() - Number(receipt.registeredAt ?? Number.NaN);
  return (
    receipt.token === now.token &&
    receipt.owner === now.owner &&
    receipt.locale === now.language &&
    receipt.appVersion === (appVersion ?? '') &&
    age >= 0 &&
    age < RECEIPT_LASTS
  );
}

function scheduleRegistrationRetry(session: MobileSession, language: Language, failure: RegistrationFailure): void {
  const binding = bindingFor(session);
  if (!binding) return;
  const { code, stage, isFinal } = failure;
  // Without the permission, only removing the token can have failed. The user should still read about the permission,
  // which they can change.
  if (!isPermissionDenied(session)) {
    publishRegistration(binding, { status: isFinal ? 'configuration-error' : 'retrying', code, stage });
  }
  if (isFinal || binding.retryTimer) return;

  const delay = RETRY_DELAYS[binding.retryAttempt] ?? LATER_RETRIES;
  binding.retryAttempt += 1;
  binding.retryTimer = setTimeout(() => {
    binding.retryTimer = undefined;
    if (!isCurrent(binding)) return;
    if (foreground.isActive()) syncMobilePushToken(session, language).catch(() => undefined);
    else scheduleRegistrationRetry(session, language, failure);
  }, delay);
}

export async function getMobilePushPermissionSnapshot(): Promise<MobilePushPermission> {
  const device = await loadNativeNotifications();
  if (!device) return notAvailable;
  const isSilenced = await prepareForMessages(device);
  return { ...(await device.readPermission()), isSilenced };
}

type PermissionAnswer = { permission: PushPermissionSnapshot; registered: Promise<boolean> };

/**
 * Shows Android's question, and resolves once Android has its answer. The phone is registered after that, which may take
 * long on a slow line. If the user has refused for good, Android answers by itself.
 */
export async function requestMobilePushPermissionAndSync(
  session: MobileSession,
  language: Language,
): Promise<PermissionAnswer> {
  const device = await loadNativeNotifications();
  let permission: PushPermissionSnapshot = await getMobilePushPermissionSnapshot();
  if (device && !permission.granted) permission = await device.askPermission();

  const binding = bindingFor(session);
  if (binding) binding.tokenRotationAttempted = false;
  binding?.retiredTokens.clear();
  // What was begun without the permission would not register the phone.
  syncs.clear();
  const registered = syncMobilePushToken(session, language).then(
    (answer) => answer.registered,
    () => false,
  );
  return { permission, registered };
}

/** Stops the push messages to this phone for the account of a session. All steps run, even if one of them fails. */
export async function deactivateMobilePushToken(session: MobileSession): Promise<void> {
  const binding = bindingFor(session);
  if (binding) cancelRetry(binding);
  await inTokenQueue(async () => {
    forgetMessages();
    const device = await loadNativeNotifications();
    const outcomes = await Promise.allSettled([
      retireTokens(session),
      forgetTaps(accountOf(session), device),
      device && unregisterDevice(device),
      device?.dismissAll(),
      device?.clearBadge(),
    ]);
    const failure = outcomes.find((outcome) => outcome.status === 'rejected');
    if (failure) throw failure.reason;
  });
}

/**
 * Gives up the phone's push token. Without a network this fails, and the phone would keep showing messages for a user
 * who has signed out. So it is tried again once the network is back.
 */
async function unregisterDevice(device: PushDevice): Promise<void> {
  try {
    await withTimeout(device.unregister());
  } catch (error) {
    const end = network.onChange((isConnected) => {
      if (!isConnected) return;
      end();
      if (!currentBinding()) inTokenQueue(() => unregisterDevice(device)).catch(() => undefined);
    });
    throw error;
  }
}

async function retireTokens(session: MobileSession): Promise<void> {
  const kept = [await readStoredToken(RECEIPT), await readStoredToken(PENDING)].filter((record) => record !== null);
  const own = kept.filter((record) => record.owner === null || isOfAccount(record, session));
  const failures: unknown[] = [];
  for (const token of new Set(own.map((record) => record.token))) {
    try {
      await retireDeviceToken(session, token);
      for (const record of own.filter((one) => one.token === token)) {
        await removeStoredToken(RECEIPT, record);
        await removeStoredToken(PENDING, record);
      }
    } catch (error) {
      failures.push(error);
    }
  }
  if (failures.length > 0) throw failures[0];
}
