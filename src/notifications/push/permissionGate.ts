import { asRecord, parseStored } from '@/core/coercion';
import type { Language } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import { signedInSession } from '@/core/session/revision';
import { foreground } from '@/platform/foreground';
import { openMobilePushSettings } from '@/platform/push';
import { storage } from '@/platform/storage';
import { type PremiumDialogOptions, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { accountOf, isAtWork } from './binding';
import { permissionGateCopy } from './permissionGate.copy';
import {
  getMobilePushPermissionSnapshot,
  type MobilePushPermission,
  requestMobilePushPermissionAndSync,
  syncMobilePushToken,
} from './registration';
import { getMobilePushRegistrationState } from './registrationState';

const RETRY_DELAYS = [5000, 15_000, 30_000];
/** In a rush, a store presses "Not now" unread, and then hears none of its orders. */
const STORE_IS_ASKED_AGAIN_AFTER = 12 * 60 * 60_000;

const refusal = {
  title: 'deniedTitle',
  body: 'deniedBody',
  variant: 'warning',
  icon: 'notifications-off-outline',
} as const;

const dialogs = {
  prompt: { title: 'title', body: 'body', yes: 'enable', variant: 'info', icon: 'notifications-outline' },
  refused: { ...refusal, yes: 'retry' },
  off: { ...refusal, yes: 'settings' },
  silenced: { ...refusal, body: 'silencedBody', yes: 'settings' },
  failed: { title: 'errorTitle', body: 'errorBody', yes: 'retry', variant: 'error', icon: 'alert-circle-outline' },
} as const satisfies Record<
  string,
  Pick<PremiumDialogOptions, 'variant' | 'icon'> & Record<'title' | 'body' | 'yes', keyof typeof permissionGateCopy.en>
>;

export type PermissionGate = ReturnType<typeof openPermissionGate>;

/**
 * Asks a user for the permission in the app's own dialog, before Android asks: Android does so only once or twice. The
 * gate stays open until the user signs out, also when their session is renewed.
 */
export function openPermissionGate(person: MobileSession, language: Language) {
  const copy = permissionGateCopy[language];
  const deferralKey = `@nolto_sy_mobile_push_permission_deferred_v2:${accountOf(person)}`;
  let isOpen = true;
  let isBusy = false;
  let isAsking = false;
  let isDeferred = false;
  let retries = 0;
  let nextPass: ReturnType<typeof setTimeout> | undefined;

  const session = () => signedInSession() ?? person;

  async function pass(): Promise<void> {
    if (!isOpen || isBusy || isAsking) return;
    isBusy = true;
    clearTimeout(nextPass);
    try {
      const permission = await getMobilePushPermissionSnapshot();
      isDeferred = await readDeferral(permission);
      const sync = syncMobilePushToken(session(), language);
      if (!permission.granted) {
        // Only takes the phone off the server, and tries again by itself.
        sync.catch(() => undefined);
        if (permission.canAskAgain) ask('prompt');
        else if (isAtWork(person)) ask('off');
      } else if (!(await sync).registered) tryLater();
      else {
        retries = 0;
        if (getMobilePushRegistrationState(session()).status === 'silenced') ask('silenced');
      }
    } catch {
      tryLater();
    } finally {
      isBusy = false;
    }
  }

  /** "Not now" counts until the phone's settings change, and the first time for a store only for half a day. */
  async function readDeferral(permission: MobilePushPermission): Promise<boolean> {
    const stored = await storage.read(deferralKey);
    if (stored === null) return false;
    const { permission: known, askAgainAt } = asRecord(parseStored(stored));
    const { granted, canAskAgain, isSilenced } = asRecord(known);
    if (typeof granted !== 'boolean' || typeof canAskAgain !== 'boolean') {
      await defer({ permission });
      return true;
    }
    const isSame = granted === permission.granted && canAskAgain === permission.canAskAgain;
    if (isSame && isSilenced === permission.isSilenced) {
      if (typeof askAgainAt !== 'number') return true;
      const left = askAgainAt - serverNow();
      if (left > 0) passIn(left);
      return left > 0;
    }
    await storage.remove(deferralKey);
    return false;
  }

  const defer = (deferral: { permission: MobilePushPermission | null; askAgainAt?: number }) =>
    storage.write(deferralKey, JSON.stringify(deferral));

  function tryLater(): void {
    const delay = RETRY_DELAYS[retries];
    if (!isOpen || isDeferred || delay === undefined) return;
    retries += 1;
    passIn(delay);
  }

  function passIn(delay: number): void {
    nextPass = setTimeout(pass, delay);
  }

  function stopTrying(): void {
    clearTimeout(nextPass);
    retries = 0;
  }

  function ask(question: keyof typeof dialogs): void {
    if (!isOpen || isDeferred || isAsking) return;
    isAsking = true;
    const { title, body, yes, variant, icon } = dialogs[question];
    // Android may still ask after a refusal, and does not say so. The settings come after it has refused once more.
    const ifRefused = question === 'refused' ? 'off' : 'refused';
    premiumAlert(
      copy[title],
      copy[body],
      [
        { text: copy.later, style: 'cancel', onPress: () => answer(later) },
        { text: copy[yes], onPress: () => answer(yes === 'settings' ? openSettings : () => request(ifRefused)) },
      ],
      { variant, icon, cancelable: false },
    );
  }

  async function answer(act: () => Promise<void>): Promise<void> {
    if (!isOpen) return;
    stopTrying();
    isAsking = false;
    isBusy = true;
    try {
      await act();
    } finally {
      isBusy = false;
    }
  }

  async function later(): Promise<void> {
    isDeferred = true;
    const isFirst = (await storage.read(deferralKey)) === null;
    const askAgainAt = isFirst && person.role === 'merchant' ? serverNow() + STORE_IS_ASKED_AGAIN_AFTER : undefined;
    await defer({ permission: null, askAgainAt });
    const permission = await getMobilePushPermissionSnapshot().catch(() => null);
    if (permission) await defer({ permission, askAgainAt });
    // A store's tablet may stay open all day.
    if (askAgainAt) passIn(STORE_IS_ASKED_AGAIN_AFTER);
  }

  /** The dialog closes once Android has its answer, and not only when the server has registered the phone. */
  async function request(ifRefused: 'refused' | 'off'): Promise<void> {
    try {
      await endDeferral();
      const { permission, registered } = await requestMobilePushPermissionAndSync(session(), language);
      if (!permission.granted) ask(ifRefused);
      else void registered.then((isRegistered) => isRegistered || ask('failed'));
    } catch {
      ask('failed');
    }
  }

  async function openSettings(): Promise<void> {
    try {
      await endDeferral();
      await openMobilePushSettings();
    } catch {
      ask('failed');
    }
  }

  async function endDeferral(): Promise<void> {
    isDeferred = false;
    await storage.remove(deferralKey);
  }

  const endReturns = foreground.onReturn(pass);

  return {
    pass,
    /** A change of route drops the open dialog without an answer, so the user is asked again. */
    onRouteChange(): void {
      if (!isAsking) return;
      isAsking = false;
      void pass();
    },
    close(): void {
      isOpen = false;
      stopTrying();
      endReturns();
    },
  };
}
