import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { foreground } from '@/platform/foreground';
import { network } from '@/platform/network';
import { loadNativeNotifications, type PushDevice, supportsNativeNotifications } from '@/platform/push';
import { bind, currentBinding, isAtWork, isCurrent, type PushBinding, unbind } from './binding';
import {
  dismissOldMessages,
  prepareForMessages,
  queueMessage,
  showMessage,
  showQueuedMessages,
  showUnannounced,
} from './foregroundMessages';
import { latestNotifications } from './ownedNotification.api';
import { ringForNews, whenInboxIsRead } from './readInbox';
import { syncMobilePushToken } from './registration';
import { replayResponse, routeResponse } from './taps';

/** Receives push messages for a session, until the returned function is called. */
export function subscribeToMobilePush(
  session: MobileSession,
  language: Language,
  navigationReady: boolean,
): () => void {
  if (!supportsNativeNotifications()) return () => undefined;
  const binding = bind(session, language, navigationReady);
  void start(binding);
  return () => unbind(binding);
}

/** Starts to listen before a user is signed in, and queues what arrives until then. */
export async function expectMobilePush(): Promise<void> {
  const device = await loadNativeNotifications();
  if (device) listen(device);
}

async function start(binding: PushBinding): Promise<void> {
  const device = await loadNativeNotifications();
  if (!device || !isCurrent(binding)) return;
  listen(device);
  await prepareForMessages(device).catch(() => undefined);
  if (!isCurrent(binding)) return;
  sync(binding);
  showQueuedMessages(device);
  replayResponse(device, binding);
  if (!hasMissedNothing && isAtWork(binding.session)) await showMissed(binding);
}

let hasMissedNothing = false;

/** Looks once for what came while the app was starting: Android leaves it to the app, which could not take it yet. */
async function showMissed({ session }: PushBinding): Promise<void> {
  const inbox = await latestNotifications(session).catch(() => undefined);
  if (!inbox) return;
  hasMissedNothing = true;
  ringForNews(inbox);
}

/** Errors are ignored here: the registration is retried by itself, and `DeviceAlerts` shows its state. */
function sync({ session, language }: PushBinding, token?: string): void {
  syncMobilePushToken(session, language, token).catch(() => undefined);
}

let listening: PushDevice | undefined;

/**
 * Adds all listeners once, for as long as the app runs. Bindings are replaced with every renewal of the session. If
 * each had listeners of its own, a message that arrives in between would be lost.
 */
function listen(device: PushDevice): void {
  if (listening === device) return;
  listening = device;
  void dismissOldMessages(device);
  const whenBound = (act: (binding: PushBinding) => void) => {
    const binding = currentBinding();
    if (binding) act(binding);
  };

  device.onReceived((message) => {
    const binding = currentBinding();
    if (binding) void showMessage(device, message, binding);
    else queueMessage(message);
  });
  whenInboxIsRead((inbox) => whenBound((binding) => showUnannounced(device, inbox, binding)));
  device.onTap((message) => whenBound((binding) => void routeResponse(message, binding).catch(() => undefined)));
  device.onToken((token) =>
    whenBound((binding) => {
      const isKnown = binding.registeringTokens.has(token) || binding.retiredTokens.has(token);
      if (token.trim() && binding.acquiringToken === 0 && !isKnown) sync(binding, token);
    }),
  );
  network.onChange((isConnected) =>
    whenBound((binding) => {
      if (!isConnected) return;
      showQueuedMessages(device);
      replayResponse(device, binding);
    }),
  );
  foreground.onReturn(() => {
    void dismissOldMessages(device);
    whenBound((binding) => {
      sync(binding);
      showQueuedMessages(device);
      replayResponse(device, binding);
    });
  });
}
