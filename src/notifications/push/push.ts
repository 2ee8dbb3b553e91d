import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { foreground } from '@/platform/foreground';
import { network } from '@/platform/network';
import { loadNativeNotifications, type PushDevice, supportsNativeNotifications } from '@/platform/push';
import { bind, currentBinding, isCurrent, type PushBinding, unbind } from './binding';
import { keepMessage, prepareForMessages, showMessage, showWaiting } from './foregroundMessages';
import { syncMobilePushToken } from './registration';
import { replayTaps, routeTap } from './taps';

/** Ties the phone's messages to a session until the returned function is called. */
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

/** For the time until somebody is bound: what arrives meanwhile is kept for them. */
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
  showWaiting(device);
  replayTaps(device, binding);
}

/** Its failures are tried again by themselves, and the notification centre tells of them. */
function sync({ session, language }: PushBinding, token?: string): void {
  syncMobilePushToken(session, language, token).catch(() => undefined);
}

let listening: PushDevice | undefined;

/**
 * Once for the life of the app. A person is bound anew with every renewal of the session, and a message that comes at that
 * moment must not fall between two listeners: nobody would hear it.
 */
function listen(device: PushDevice): void {
  if (listening === device) return;
  listening = device;
  const whenBound = (act: (binding: PushBinding) => void) => {
    const binding = currentBinding();
    if (binding) act(binding);
  };

  device.onReceived((message) => {
    const binding = currentBinding();
    if (binding) void showMessage(device, message, binding);
    else keepMessage(message);
  });
  device.onTap((message) => whenBound((binding) => void routeTap(message, binding).catch(() => undefined)));
  device.onToken((token) =>
    whenBound((binding) => {
      const isKnown = binding.registeringTokens.has(token) || binding.retiredTokens.has(token);
      if (token.trim() && binding.acquiringToken === 0 && !isKnown) sync(binding, token);
    }),
  );
  network.onChange((isConnected) =>
    whenBound((binding) => {
      if (!isConnected) return;
      showWaiting(device);
      replayTaps(device, binding);
    }),
  );
  foreground.onReturn(() =>
    whenBound((binding) => {
      sync(binding);
      showWaiting(device);
      replayTaps(device, binding);
    }),
  );
}
