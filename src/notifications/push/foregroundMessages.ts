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
/** For a connection that is there and yet gets no answer. */
const RETRY_DELAYS = [2000, 4000, 8000, 16_000, 30_000];
/** After that a sound tells of nothing new; the message stands in the inbox. */
const LATEST = 10 * 60_000;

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
export async function showMessage(device: PushDevice, message: PushMessage, binding: PushBinding): Promise<void> {
  const id = notificationIdOf(message.data);
  const { foregroundSeen, account } = binding;
  if (shown.account !== account) shown = { account, ids: new Set() };
  if (isOwn(message) || !id || foregroundSeen.has(id) || shown.ids.has(id) || !isCurrent(binding)) return;

  addTo(foregroundSeen, id, MOST_IDS);
  const isShown = await show(device, message, binding).catch(() => undefined);
  if (isShown) addTo(shown.ids, id, MOST_IDS);
  else foregroundSeen.delete(id);
  const isForSomebodyElse = isShown === false && isCurrent(binding);
  if (isShown || isForSomebodyElse) {
    waiting.delete(id);
    return;
  }
  const delay = RETRY_DELAYS[keepMessage(message)];
  if (delay) setTimeout(() => showWaiting(device), delay);
}

const isOwn = ({ data }: PushMessage) => 'noltoForegroundProof' in data;

/** The phone does not send a message again, so one that comes while the session or the network is away is kept. */
const waiting = new Map<string, { message: PushMessage; since: number; times: number }>();

/** Says how many times it has been kept before. */
export function keepMessage(message: PushMessage): number {
  const id = notificationIdOf(message.data);
  const { since, times } = waiting.get(id) ?? { since: Date.now(), times: 0 };
  if (id && !isOwn(message)) waiting.set(id, { message, since, times: times + 1 });
  return times;
}

/** For whenever the session or the network may be back. */
export function showWaiting(device: PushDevice): void {
  const binding = currentBinding();
  if (!binding) return;
  for (const [id, { message, since }] of [...waiting]) {
    if (Date.now() - since > LATEST) waiting.delete(id);
    else void showMessage(device, message, binding);
  }
}

async function show(device: PushDevice, { data }: PushMessage, binding: PushBinding): Promise<boolean> {
  const notification = await ownedNotification(data, binding);
  // What has been read meanwhile, perhaps on another phone, is no news.
  if (!notification || notification.readAt) return false;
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
  waiting.clear();
}

/** A phone that is never restarted must not remember every message for ever. */
function addTo(set: Set<string>, value: string, most: number): void {
  set.add(value);
  const [oldest] = set;
  if (set.size > most && oldest !== undefined) set.delete(oldest);
}
