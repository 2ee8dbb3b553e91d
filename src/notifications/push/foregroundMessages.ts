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
export async function showMessage(device: PushDevice, { data }: PushMessage, binding: PushBinding): Promise<void> {
  const id = notificationIdOf(data);
  const { foregroundSeen, localProofs } = binding;
  if (shown.account !== binding.account) shown = { account: binding.account, ids: new Set() };
  const isOwn = 'noltoForegroundProof' in data;
  if (isOwn || !id || foregroundSeen.has(id) || shown.ids.has(id) || !isCurrent(binding)) return;

  addTo(foregroundSeen, id, MOST_IDS);
  const isShown = await show().catch(() => false);
  // Sent again, it gets another chance.
  if (!isShown) foregroundSeen.delete(id);

  async function show(): Promise<boolean> {
    const notification = await ownedNotification(data, binding);
    if (!notification) return false;
    refreshInboxes(binding);
    const { type, recipientType } = notification;
    const textOf = (part: 'title' | 'body') =>
      shamCashNotificationCopy(asString(type), part, binding.language) ?? asString(notification[part]).trim();
    const message = { title: textOf('title'), body: textOf('body') };
    if (!message.title && !message.body) return false;

    const noltoForegroundProof = randomUuid();
    addTo(localProofs, noltoForegroundProof, MOST_PROOFS);
    const own = { ...asRecord(notification.data), notificationId: id, recipientType, type, noltoForegroundProof };
    try {
      const posted = await device.show({ ...message, data: own }, channel);
      if (!isCurrent(binding)) await device.dismiss(posted);
    } catch (error) {
      localProofs.delete(noltoForegroundProof);
      throw error;
    }
    if (shown.account === binding.account) addTo(shown.ids, id, MOST_IDS);
    return true;
  }
}

/** A phone that is never restarted must not remember every message for ever. */
function addTo(set: Set<string>, value: string, most: number): void {
  set.add(value);
  const [oldest] = set;
  if (set.size > most && oldest !== undefined) set.delete(oldest);
}
