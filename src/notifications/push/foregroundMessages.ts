import { asRecord, asString } from '@/core/coercion';
import type { PushChannel, PushDevice, PushMessage } from '@/platform/push';
import { randomUuid } from '@/platform/randomId';
import { shamCashNotificationCopy } from '../shamCashEvents';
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
const RETRY_DELAYS = [2000, 4000];

let prepared: PushDevice | undefined;
let shown = { account: '', ids: new Set<string>() };

/** Without the channel a message makes no sound, so it has to be there before the first one can come. */
export async function prepareForMessages(device: PushDevice): Promise<void> {
  if (prepared !== device) device.decideShowing(({ data }) => useProof(data));
  prepared = device;
  await device.setChannel(channel);
}

/**
 * The phone may still get messages for whoever used it before. While the app is open only its own are shown, and each
 * carries a proof that lets it be shown once.
 */
function useProof({ noltoForegroundProof: proof }: PushMessage['data']): boolean {
  return currentBinding()?.localProofs.delete(asString(proof)) ?? false;
}

/** Takes a message that has arrived while the app is open, and shows it in the server's words if it is this person's. */
export async function showMessage(
  device: PushDevice,
  message: PushMessage,
  binding: PushBinding,
  retries = 0,
): Promise<void> {
  const id = notificationIdOf(message.data);
  const { foregroundSeen, account } = binding;
  if (shown.account !== account) shown = { account, ids: new Set() };
  const isOwn = 'noltoForegroundProof' in message.data;
  if (isOwn || !id || foregroundSeen.has(id) || shown.ids.has(id) || !isCurrent(binding)) return;

  addTo(foregroundSeen, id, MOST_IDS);
  const isShown = await show(device, message, binding).catch(() => undefined);
  if (isShown) {
    addTo(shown.ids, id, MOST_IDS);
    return;
  }
  foregroundSeen.delete(id);
  const isForSomebodyElse = isShown === false && isCurrent(binding);
  const delay = RETRY_DELAYS[retries];
  if (isForSomebodyElse || delay === undefined) return;
  // Every return to the app renews the session, which ends the binding, and the message is not sent again.
  setTimeout(() => {
    const next = currentBinding();
    if (next?.account === account) void showMessage(device, message, next, retries + 1);
  }, delay);
}

async function show(device: PushDevice, { data }: PushMessage, binding: PushBinding): Promise<boolean> {
  const notification = await ownedNotification(data, binding);
  if (!notification) return false;
  refreshInboxes(binding);
  const { type, recipientType } = notification;
  const textOf = (part: 'title' | 'body') =>
    shamCashNotificationCopy(asString(type), part, binding.language) ?? asString(notification[part]).trim();
  const message = { title: textOf('title'), body: textOf('body') };
  if (!message.title && !message.body) return false;

  const noltoForegroundProof = randomUuid();
  addTo(binding.localProofs, noltoForegroundProof, MOST_PROOFS);
  const notificationId = notificationIdOf(data);
  const own = { ...asRecord(notification.data), notificationId, recipientType, type, noltoForegroundProof };
  try {
    const posted = await device.show({ ...message, data: own }, channel);
    if (isCurrent(binding)) return true;
    await device.dismiss(posted);
    return false;
  } catch (error) {
    binding.localProofs.delete(noltoForegroundProof);
    throw error;
  }
}

/** At the end of a session. */
export function forgetMessages(): void {
  shown = { account: '', ids: new Set() };
}

/** A phone that is never restarted must not remember every message for ever. */
function addTo(set: Set<string>, value: string, most: number): void {
  set.add(value);
  const [oldest] = set;
  if (set.size > most && oldest !== undefined) set.delete(oldest);
}
