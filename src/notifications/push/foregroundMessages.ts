import { asRecord, asString, type JsonRecord } from '@/core/coercion';
import { serverNow } from '@/core/serverClock';
import { signedInAt } from '@/core/session/revision';
import { foreground } from '@/platform/foreground';
import type { PushChannel, PushDevice, PushMessage } from '@/platform/push';
import { randomUuid } from '@/platform/randomId';
import { canonicalNotificationMatches } from '../notifications';
import { withDisplayTexts } from '../presentation';
import { shamCashEvent } from '../shamCashEvents';
import { currentBinding, isCurrent, type PushBinding } from './binding';
import { refreshInboxes } from './inboxRefresh';
import { notificationIdOf, ownedNotification } from './ownedNotification.api';

const channel: PushChannel = {
  id: 'nolto_updates_chime_609f023e',
  name: 'NOLTO Devid notifications',
  sound: 'nolto_chime.wav',
  vibrationPattern: [0, 90, 70, 90],
  lightColor: '#168BFF',
};

const MOST_IDS = 100;
const MOST_PROOFS = 33;
/** Pauses between the retries when the phone is connected but the server does not answer. */
const RETRY_DELAYS = [2000, 4000, 8000, 16_000, 30_000];
/** An older message is no longer shown with a sound. The user finds it in the inbox. */
const MAX_AGE_MS = 10 * 60_000;
/** Android shows at most 50 notifications of an app, and drops further ones without a sound. */
const MOST_ON_VIEW = 8;

let shown = { account: '', ids: new Set<string>() };

/**
 * Sets up the notification channel, without which messages make no sound, and the rule for messages that arrive while
 * the app is open. Resolves to whether the user has silenced the channel.
 */
export async function prepareForMessages(device: PushDevice): Promise<boolean> {
  device.decideShowing(({ data }) => consumeProof(data));
  return device.setChannel(channel);
}

/**
 * Decides whether the phone shows a message while the app is open. Messages from the push service are not shown
 * directly, as they may be for the last user of this phone. The app creates its own notification for them, with a proof
 * that lets it be shown once.
 */
function consumeProof({ noltoForegroundProof: proof }: PushMessage['data']): boolean {
  return currentBinding()?.localProofs.delete(asString(proof)) ?? false;
}

/**
 * Handles a message that arrives while the app is open. If it is for the signed-in user, it is shown with the text that
 * it has in the inbox. There it is looked up, unless the caller has just read it.
 */
export async function showMessage(
  device: PushDevice,
  message: PushMessage,
  binding: PushBinding,
  justRead?: JsonRecord,
): Promise<void> {
  const id = notificationIdOf(message.data);
  const { foregroundSeen, account } = binding;
  if (shown.account !== account) shown = { account, ids: new Set() };
  if (isOwn(message) || !id || foregroundSeen.has(id) || shown.ids.has(id) || !isCurrent(binding)) return;

  addTo(foregroundSeen, id, MOST_IDS);
  const isShown = await show(device, message, binding, justRead).catch(() => undefined);
  if (isShown) addTo(shown.ids, id, MOST_IDS);
  else foregroundSeen.delete(id);
  const isForSomebodyElse = isShown === false && isCurrent(binding);
  if (isShown || isForSomebodyElse) {
    queuedMessages.delete(id);
    return;
  }
  const delay = RETRY_DELAYS[queueMessage(message)];
  if (delay) setTimeout(() => showQueuedMessages(device), delay);
}

const isOwn = ({ data }: PushMessage) => 'noltoForegroundProof' in data;

/** Messages that arrived without a session or a connection. The push service does not send them again. */
const queuedMessages = new Map<string, { message: PushMessage; since: number; times: number }>();

/** Keeps a message for later, and returns how often it has been kept before. */
export function queueMessage(message: PushMessage): number {
  const id = notificationIdOf(message.data);
  const { since, times } = queuedMessages.get(id) ?? { since: Date.now(), times: 0 };
  if (id && !isOwn(message)) queuedMessages.set(id, { message, since, times: times + 1 });
  return times;
}

/** Tries the queued messages again. Called when the session or the connection may be back. */
export function showQueuedMessages(device: PushDevice): void {
  const binding = currentBinding();
  if (!binding) return;
  for (const [id, { message, since }] of [...queuedMessages]) {
    if (Date.now() - since > MAX_AGE_MS) queuedMessages.delete(id);
    else void showMessage(device, message, binding);
  }
}

async function show(
  device: PushDevice,
  { data }: PushMessage,
  binding: PushBinding,
  justRead?: JsonRecord,
): Promise<boolean> {
  const notification = justRead ?? (await ownedNotification(data, binding));
  // The user may have read it already on another phone. The phones of a store share one account: what its owner has read
  // at home still rings at the counter.
  if (!notification || (notification.readAt && binding.session.role !== 'merchant')) return false;
  const { type, recipientType } = notification;
  refreshInboxes(binding, type);
  const sent = {
    type: asString(type),
    title: asString(notification.title).trim(),
    body: asString(notification.body).trim(),
    data: asRecord(notification.data),
  };
  if (!sent.title && !sent.body && !shamCashEvent(sent.type)) return false;
  const { title, body } = withDisplayTexts(sent, binding.language, (key) => key);

  const noltoForegroundProof = randomUuid();
  addTo(binding.localProofs, noltoForegroundProof, MOST_PROOFS);
  const notificationId = notificationIdOf(data);
  const own = { ...sent.data, notificationId, recipientType, type, noltoForegroundProof };
  try {
    const posted = await device.show({ title, body, data: own }, channel);
    void dismissOldMessages(device);
    if (isCurrent(binding)) return true;
    await device.dismiss(posted);
    return false;
  } catch (error) {
    binding.localProofs.delete(noltoForegroundProof);
    throw error;
  }
}

/** Ids of the notifications that `showUnannounced` has taken from the inbox. */
const taken = new Set<string>();

/**
 * Shows the new notifications of an inbox whose push message is late, or was lost while the app was starting. While the
 * app is not in view, Android shows the messages.
 */
export function showUnannounced(device: PushDevice, inbox: JsonRecord[], binding: PushBinding): void {
  if (!foreground.isActive()) return;
  const inView = Date.now() - Math.max(foreground.inViewSince(), signedInAt());
  const oldest = serverNow() - Math.min(inView, MAX_AGE_MS);
  const opened = device.lastTap();
  for (const notification of [...inbox].reverse()) {
    const data = { notificationId: notification.id };
    const id = notificationIdOf(data);
    const isNew = Date.parse(asString(notification.createdAt)) > oldest && !taken.has(id);
    if (!isNew || !canonicalNotificationMatches(notification, id, binding.session)) continue;
    addTo(taken, id, MOST_IDS);
    if (!opened || notificationIdOf(opened.data) !== id) void showMessage(device, { id, data }, binding, notification);
  }
}

/** Leaves only the latest messages on view, so that Android has room for the next ones. */
export async function dismissOldMessages(device: PushDevice): Promise<void> {
  const messages = await device.readShown().catch(() => []);
  await Promise.allSettled(messages.slice(MOST_ON_VIEW).map(device.dismiss));
}

/** Forgets all messages at the end of a session. */
export function forgetMessages(): void {
  shown = { account: '', ids: new Set() };
  queuedMessages.clear();
}

/** Adds a value to a set, and removes the oldest one if the set gets too large. */
function addTo(set: Set<string>, value: string, most: number): void {
  set.add(value);
  const [oldest] = set;
  if (set.size > most && oldest !== undefined) set.delete(oldest);
}
