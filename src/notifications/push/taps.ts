import { hasApiErrorCode, hasStatus } from '@/core/apiError';
import { asString, type JsonRecord } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import type { PushDevice, PushMessage } from '@/platform/push';
import { storage } from '@/platform/storage';
import { openScreen } from '@/ui/openScreen';
import { type NotificationTarget, notificationCentres, notificationDataSchema } from '../notifications';
import { shamCashEvent, shamCashNotificationAction } from '../shamCashEvents';
import { currentBinding, isCurrent, type PushBinding } from './binding';
import { refreshInboxes } from './inboxRefresh';
import { isOnView, type Route, whenRouteChanges } from './observedRoute';
import { ownedNotification } from './ownedNotification.api';

/** Storage key of the last opened message. Android may report the same tap again after a restart. */
const LAST_OPENED = '@nolto_sy_last_push_response';

/**
 * Pauses between the retries when the phone is connected but the server does not answer. When the network itself was
 * lost, its return starts a retry.
 */
const LOOKUP_DELAYS = [2000, 4000, 8000, 16_000, 30_000];
const MOST_NAVIGATIONS = 3;
const RECHECK_AFTER = 3500;
const SECOND_REPLAY_AFTER = 1500;

type Tap = { message: PushMessage; account: string; key: string };

/** The last tapped message. Undefined once its screen is visible. */
let pending: Tap | undefined;
let dispatched: (Tap & Route & { attempts: number; at: number }) | undefined;
let lookup: { key: string; attempts: number; timer?: ReturnType<typeof setTimeout> } | undefined;
const keysInFlight = new Set<string>();
let lastOpened: string | undefined;
let secondReplay: ReturnType<typeof setTimeout> | undefined;

whenRouteChanges(() => void acknowledgeRoute());

function keyOf(account: string, { id }: PushMessage): string {
  return JSON.stringify([account, id]);
}

export async function routeResponse(message: PushMessage, binding: PushBinding): Promise<void> {
  if (!isCurrent(binding) || !message.id) return;
  const { account } = binding;
  const key = keyOf(account, message);
  if (key === lastOpened) return;
  const tap: Tap = { message, account, key };
  pending = tap;
  if (lookup?.key !== key) cancelLookup();
  if (!binding.navigationReady || lookup?.timer || keysInFlight.has(key) || isBeingOpened(key)) return;

  keysInFlight.add(key);
  try {
    await openNotification(tap, binding);
  } finally {
    keysInFlight.delete(key);
  }
  // The session was renewed during this attempt, which stopped it.
  const next = currentBinding();
  if (next && next !== binding && next.account === account && pending?.key === key) await routeResponse(message, next);
}

/**
 * Whether the message needs no further navigation: its screen is visible, may still appear, or has failed to appear too
 * often.
 */
function isBeingOpened(key: string): boolean {
  if (dispatched?.key !== key) return false;
  if (isOnView(dispatched)) {
    void acknowledgeRoute();
    return true;
  }
  if (dispatched.attempts < MOST_NAVIGATIONS) return Date.now() - dispatched.at < RECHECK_AFTER - 500;
  // Given up. Marking it as opened keeps the phone from reporting it again with every return to the app.
  lastOpened = key;
  dispatched = undefined;
  if (pending?.key === key) pending = undefined;
  return true;
}

async function openNotification(tap: Tap, binding: PushBinding): Promise<void> {
  if ((await storage.read(LAST_OPENED)) === tap.key) {
    if (pending?.key === tap.key) pending = undefined;
    return;
  }
  const notification = await findNotification(tap, binding);
  if (!notification || !isCurrent(binding)) return;
  cancelLookup();
  refreshInboxes(binding, notification.type);
  const target = notificationDestination(notification, binding.session);
  if (!target) return;

  const attempts = dispatched?.key === tap.key ? dispatched.attempts + 1 : 1;
  dispatched = { ...tap, path: target.pathname.slice(1), params: target.params ?? {}, attempts, at: Date.now() };
  setTimeout(() => {
    if (dispatched?.key === tap.key) routeAgain(tap);
  }, RECHECK_AFTER);
  try {
    openScreen(target);
  } catch (error) {
    dispatched = undefined;
    throw error;
  }
  await acknowledgeRoute();
}

function routeAgain({ message }: Tap): void {
  const binding = currentBinding();
  if (binding) routeResponse(message, binding).catch(() => undefined);
}

async function findNotification(tap: Tap, binding: PushBinding): Promise<JsonRecord | undefined> {
  try {
    return await ownedNotification(tap.message.data, binding);
  } catch (error) {
    const mayFindIt =
      hasApiErrorCode(error, 'TIMEOUT', 'NETWORK', 'SERVER', 'SESSION_CHANGED') || hasStatus(error, 429);
    if (mayFindIt && pending?.key === tap.key) lookAgainLater(tap);
    return undefined;
  }
}

function lookAgainLater(tap: Tap): void {
  const { attempts } = lookup ?? { attempts: 0 };
  const delay = LOOKUP_DELAYS[attempts];
  if (delay === undefined) return;
  const next = { key: tap.key, attempts: attempts + 1, timer: setTimeout(lookAgain, delay) };
  lookup = next;

  function lookAgain() {
    if (lookup !== next) return;
    lookup = { key: tap.key, attempts: next.attempts };
    if (pending?.key === tap.key && currentBinding()?.account === tap.account) routeAgain(tap);
    else cancelLookup();
  }
}

function cancelLookup(): void {
  clearTimeout(lookup?.timer);
  lookup = undefined;
}

/** The screen for a tapped message. Undefined for a payment message that does not fit the user's role. */
function notificationDestination(
  { id, type, data }: JsonRecord,
  { role }: Pick<MobileSession, 'role'>,
): NotificationTarget | undefined {
  const name = asString(type);
  if (shamCashEvent(name)) return shamCashNotificationAction(name, notificationDataSchema.safeParse(data).data, role);
  return { pathname: notificationCentres[role], params: { notificationId: asString(id).trim() } };
}

/** Marks a message as opened once its screen is visible. If the screen did not appear, the message is opened again. */
async function acknowledgeRoute(): Promise<void> {
  if (!dispatched || !isOnView(dispatched) || currentBinding()?.account !== dispatched.account) return;
  const { key } = dispatched;
  lastOpened = key;
  if (lookup?.key === key) cancelLookup();
  if (pending?.key === key) pending = undefined;
  dispatched = undefined;
  try {
    await storage.write(LAST_OPENED, key);
  } catch {
    lastOpened = undefined;
  }
}

/** Opens a message that was tapped while the app was closed, or before the user had signed in. */
export function replayResponse(device: PushDevice, binding: PushBinding): void {
  clearTimeout(secondReplay);
  // The network or the user is back, so there is no need to wait for the next planned retry.
  cancelLookup();
  void replay();
  // A slow phone reports the tap that has started the app a little late.
  secondReplay = setTimeout(replay, SECOND_REPLAY_AFTER);

  async function replay() {
    try {
      if (pending?.account === binding.account) await routeResponse(pending.message, binding);
      const last = device.lastTap();
      if (last) await routeResponse(last, binding);
    } catch {
      // The phone still reports it as the last tap, so the next return to the app tries again.
    }
  }
}

/** Forgets the taps at the end of a session. A tap that has not been opened yet stays for the next sign-in. */
export async function forgetTaps(account: string, device: PushDevice | undefined): Promise<void> {
  if (pending?.account === account) pending = undefined;
  if (dispatched?.account === account) dispatched = undefined;
  cancelLookup();
  const last = device?.lastTap();
  const opened = [lastOpened, await storage.read(LAST_OPENED)];
  if (last && opened.includes(keyOf(account, last))) device?.forgetLastTap();
  await storage.remove(LAST_OPENED);
}
