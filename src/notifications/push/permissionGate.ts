import { asRecord, parseStored } from '@/core/coercion';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { signedInSession } from '@/core/session/revision';
import { foreground } from '@/platform/foreground';
import { openMobilePushSettings, type PushPermissionSnapshot } from '@/platform/push';
import { storage } from '@/platform/storage';
import { type PremiumDialogOptions, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { accountOf } from './binding';
import { permissionGateCopy } from './permissionGate.copy';
import {
  getMobilePushPermissionSnapshot,
  requestMobilePushPermissionAndSync,
  syncMobilePushToken,
} from './registration';

const RETRY_DELAYS = [5000, 15_000, 30_000];

const refusal = {
  title: 'deniedTitle',
  body: 'deniedBody',
  variant: 'warning',
  icon: 'notifications-off-outline',
} as const;

const dialogs = {
  prompt: { title: 'title', body: 'body', yes: 'enable', variant: 'info', icon: 'notifications-outline' },
  refused: { ...refusal, yes: 'retry' },
  refusedForGood: { ...refusal, yes: 'settings' },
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
  const deferral = `@nolto_sy_mobile_push_permission_deferred_v2:${accountOf(person)}`;
  let isOpen = true;
  let isBusy = false;
  let isAsking = false;
  let isDeferred = false;
  let retries = 0;
  let retryTimer: ReturnType<typeof setTimeout> | undefined;

  const session = () => signedInSession() ?? person;

  async function pass(): Promise<void> {
    if (!isOpen || isBusy || isAsking) return;
    isBusy = true;
    try {
      const permission = await getMobilePushPermissionSnapshot();
      isDeferred = await readDeferral(permission);
      const { registered } = await syncMobilePushToken(session(), language);
      const { granted, canAskAgain } = permission;
      if (isDeferred) return;
      if (!granted && canAskAgain) ask('prompt');
      else if (granted && !registered) tryLater();
      else if (granted) stopTrying();
    } catch {
      tryLater();
    } finally {
      isBusy = false;
    }
  }

  /** Whether the user has chosen "Not now". That counts until the permission changes in the phone's settings. */
  async function readDeferral(permission: PushPermissionSnapshot): Promise<boolean> {
    const stored = await storage.read(deferral);
    if (stored === null) return false;
    const { granted, canAskAgain } = asRecord(asRecord(parseStored(stored)).permission);
    if (typeof granted !== 'boolean' || typeof canAskAgain !== 'boolean') {
      await defer(permission);
      return true;
    }
    if (granted === permission.granted && canAskAgain === permission.canAskAgain) return true;
    await storage.remove(deferral);
    return false;
  }

  const defer = (permission: PushPermissionSnapshot | null) => storage.write(deferral, JSON.stringify({ permission }));

  function tryLater(): void {
    const delay = RETRY_DELAYS[retries];
    if (!isOpen || isDeferred || retryTimer || delay === undefined) return;
    retries += 1;
    retryTimer = setTimeout(() => {
      retryTimer = undefined;
      void pass();
    }, delay);
  }

  function stopTrying(): void {
    clearTimeout(retryTimer);
    retryTimer = undefined;
    retries = 0;
  }

  function ask(question: keyof typeof dialogs): void {
    if (!isOpen || isDeferred || isAsking) return;
    isAsking = true;
    const { title, body, yes, variant, icon } = dialogs[question];
    premiumAlert(
      copy[title],
      copy[body],
      [
        { text: copy.later, style: 'cancel', onPress: () => answer(later) },
        { text: copy[yes], onPress: () => answer(yes === 'settings' ? openSettings : request) },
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
    await defer(null);
    const permission = await getMobilePushPermissionSnapshot().catch(() => null);
    if (permission) await defer(permission);
  }

  async function request(): Promise<void> {
    try {
      await endDeferral();
      const { registered, permission } = await requestMobilePushPermissionAndSync(session(), language);
      if (!permission.granted) ask(permission.canAskAgain ? 'refused' : 'refusedForGood');
      else if (!registered) ask('failed');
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
    await storage.remove(deferral);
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
