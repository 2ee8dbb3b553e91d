import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { sameMobileSession } from '@/core/session/revision';
import { appVersion } from '@/platform/appVersion';
import { foreground } from '@/platform/foreground';
import { network } from '@/platform/network';
import { oneAtATime } from '@/platform/oneAtATime';
import { loadNativeNotifications, type PushDevice, type PushPermissionSnapshot } from '@/platform/push';
import { accountOf, bindingFor, cancelRetry, currentBinding, isCurrent, type PushBinding } from './binding';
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
  forgetToken,
  isOfAccount,
  keepToken,
  PENDING,
  type PushTokenReceipt,
  RECEIPT,
  readKeptToken,
} from './receipts';
import { getMobilePushRegistrationState, type PushRegistrationStage, publishRegistration } from './registrationState';
import { forgetTaps } from './taps';

const RECEIPT_LASTS = 6 * 60 * 60_000;
const TOKEN_WAIT = 30_000;
const MOST_ATTEMPTS = 3;
const RETRY_DELAYS = [5000, 15_000, 30_000, 60_000];
const LATER_RETRIES = 300_000;

/** Registering and signing out never overlap: the last person's messages would reach the next one. */
const inTurn = oneAtATime();

const notAvailable: PushPermissionSnapshot = { granted: false, canAskAgain: false };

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

/** Keeps the server's idea of this phone up to date. A failure is tried again by itself, and reported to the caller. */
export function syncMobilePushToken(session: MobileSession, language: Language, token?: string): Sync['result'] {
  for (const sync of syncs) {
    const isSame = sync.language === language && sync.token === token && sameMobileSession(sync.session, session);
    if (isSame) return sync.result;
  }
  const result = attemptWhileBound(session, language, token).catch((error) => {
    const failure = error instanceof RegistrationFailure ? error : new RegistrationFailure(error);
    scheduleRetry(session, language, failure);
    throw failure;
  });
  const sync: Sync = { session, language, token, result };
  syncs.add(sync);
  const end = () => void syncs.delete(sync);
  result.then(end, end);
  return result;
}

/** A person who moves through the app is bound anew on the way, which ends the attempt under way. */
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
    await silence(binding, permission);
    return false;
  }
  if (isKnownAsRefused(binding.session)) publishRegistration(binding, { status: 'idle' });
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
    publishRegistration(bound, { status: 'registered' });
  }
  return registered;
}

function isKnownAsRefused(session: MobileSession): boolean {
  return getMobilePushRegistrationState(session).status === 'permission-denied';
}

async function silence(binding: PushBinding, { canAskAgain }: PushPermissionSnapshot): Promise<void> {
  cancelRetry(binding);
  publishRegistration(binding, { status: 'permission-denied', canAskAgain });
  await deactivateMobilePushToken(binding.session);
}

async function acquireToken(device: PushDevice, binding: PushBinding): Promise<string> {
  binding.acquiringToken += 1;
  try {
    // Whoever is being signed out may be about to give up the old one.
    await inTurn(async () => undefined);
    return (await inTime(device.readToken())).trim();
  } catch (error) {
    throw new RegistrationFailure(error, 'native-token');
  } finally {
    binding.acquiringToken -= 1;
  }
}

/** Without a network the phone's push service may never answer, and the next person waits for it to sign in. */
async function inTime<Answer>(answer: Promise<Answer>): Promise<Answer> {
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
    // Whoever used the phone before could not be signed out at the server. Under a new token their messages end here.
    binding.tokenRotationAttempted = true;
    binding.retiredTokens.add(token);
    await inTime(device.unregister());
    if (!isCurrent(binding)) return false;
    const next = await acquireToken(device, binding);
    if (!next || next === token || !isCurrent(binding)) throw error;
    return register(binding, language, next);
  }
}

async function register(binding: PushBinding, language: Language, token: string): Promise<boolean> {
  binding.registeringTokens.add(token);
  try {
    return await inTurn(() => registerToken(binding, language, token));
  } finally {
    binding.registeringTokens.delete(token);
  }
}

async function registerToken(binding: PushBinding, language: Language, token: string): Promise<boolean> {
  const { session, owner } = binding;
  if (!isCurrent(binding) || binding.retiredTokens.has(token)) return false;
  const receipt = await claimed(binding, await readKeptToken(RECEIPT));
  if (!isCurrent(binding)) return false;
  if (receipt && isFresh(receipt, { token, owner, language })) return true;
  if (receipt && receipt.token !== token && isOfAccount(receipt, session)) {
    await retireDeviceToken(session, receipt.token);
    await forgetToken(RECEIPT, receipt);
  }
  if (!isCurrent(binding)) return false;

  const pending = { token, owner };
  await keepToken(PENDING, pending);
  if (!isCurrent(binding)) return false;
  await registerDeviceToken(session, token, language);
  if (!isCurrent(binding) && !bindingFor(session)) {
    await retireDeviceToken(session, token);
    await forgetToken(PENDING, pending);
    return false;
  }
  await keepToken(RECEIPT, { ...pending, registeredAt: Date.now(), locale: language, appVersion: appVersion ?? '' });
  await forgetToken(PENDING, pending);
  return true;
}

/** A receipt without an owner becomes this person's, if the server agrees that the token is theirs. */
async function claimed(binding: PushBinding, receipt: PushTokenReceipt | null): Promise<PushTokenReceipt | null> {
  if (!receipt || receipt.owner !== null || !isCurrent(binding)) return receipt;
  if (!(await claimDeviceToken(binding.session, receipt.token))) {
    await forgetToken(RECEIPT, receipt);
    return null;
  }
  const own = { token: receipt.token, owner: binding.owner };
  await keepToken(RECEIPT, own);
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

function scheduleRetry(session: MobileSession, language: Language, failure: RegistrationFailure): void {
  const binding = bindingFor(session);
  if (!binding) return;
  const { code, stage, isFinal } = failure;
  // Without the permission only signing off can have failed, and the person is to read what they can change.
  if (!isKnownAsRefused(session)) {
    publishRegistration(binding, { status: isFinal ? 'configuration-error' : 'retrying', code, stage });
  }
  if (isFinal || binding.retryTimer) return;

  const delay = RETRY_DELAYS[binding.retryAttempt] ?? LATER_RETRIES;
  binding.retryAttempt += 1;
  binding.retryTimer = setTimeout(() => {
    binding.retryTimer = undefined;
    if (!isCurrent(binding)) return;
    if (foreground.isActive()) syncMobilePushToken(session, language).catch(() => undefined);
    else scheduleRetry(session, language, failure);
  }, delay);
}

export async function getMobilePushPermissionSnapshot(): Promise<PushPermissionSnapshot> {
  const device = await loadNativeNotifications();
  if (!device) return notAvailable;
  await prepareForMessages(device);
  return device.readPermission();
}

type PermissionAnswer = { registered: boolean; permission: PushPermissionSnapshot };

/** Lets the phone ask its own question, where it still would. */
export async function requestMobilePushPermissionAndSync(
  session: MobileSession,
  language: Language,
): Promise<PermissionAnswer> {
  const ended: PermissionAnswer = { registered: false, permission: notAvailable };
  const isBound = () => bindingFor(session) !== undefined;
  const device = await loadNativeNotifications();
  if (!device || !isBound()) return ended;
  let permission = await getMobilePushPermissionSnapshot();
  if (!permission.granted && permission.canAskAgain && isBound()) permission = await device.askPermission();

  const binding = bindingFor(session);
  if (!binding) return ended;
  if (!permission.granted) {
    await silence(binding, permission);
    return { registered: false, permission };
  }
  binding.tokenRotationAttempted = false;
  binding.retiredTokens.clear();
  return { ...(await syncMobilePushToken(session, language)), permission };
}

/** Ends the messages to this phone for the account of a session. Every step runs, whatever becomes of the others. */
export async function deactivateMobilePushToken(session: MobileSession): Promise<void> {
  const binding = bindingFor(session);
  if (binding) cancelRetry(binding);
  await inTurn(async () => {
    forgetMessages();
    const device = await loadNativeNotifications();
    const outcomes = await Promise.allSettled([
      retireTokens(session),
      forgetTaps(accountOf(session), device),
      device && giveUpToken(device),
      device?.dismissAll(),
      device?.clearBadge(),
    ]);
    const failure = outcomes.find((outcome) => outcome.status === 'rejected');
    if (failure) throw failure.reason;
  });
}

/** Without a network the phone keeps its token, and would go on showing messages for whoever has signed out. */
async function giveUpToken(device: PushDevice): Promise<void> {
  try {
    await inTime(device.unregister());
  } catch (error) {
    const end = network.onChange((isConnected) => {
      if (!isConnected) return;
      end();
      if (!currentBinding()) inTurn(() => giveUpToken(device)).catch(() => undefined);
    });
    throw error;
  }
}

async function retireTokens(session: MobileSession): Promise<void> {
  const kept = [await readKeptToken(RECEIPT), await readKeptToken(PENDING)].filter((record) => record !== null);
  const own = kept.filter((record) => record.owner === null || isOfAccount(record, session));
  const failures: unknown[] = [];
  for (const token of new Set(own.map((record) => record.token))) {
    try {
      await retireDeviceToken(session, token);
      for (const record of own.filter((one) => one.token === token)) {
        await forgetToken(RECEIPT, record);
        await forgetToken(PENDING, record);
      }
    } catch (error) {
      failures.push(error);
    }
  }
  if (failures.length > 0) throw failures[0];
}
