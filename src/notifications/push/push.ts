import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { foreground } from '@/platform/foreground';
import { network } from '@/platform/network';
import { loadNativeNotifications, supportsNativeNotifications } from '@/platform/push';
import { bind, isCurrent, type PushBinding, unbind } from './binding';
import { prepareForMessages, showMessage } from './foregroundMessages';
import { refreshInboxes } from './inboxRefresh';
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
  const ends: (() => void)[] = [];
  void listen(binding, ends);
  return () => {
    unbind(binding);
    for (const end of ends.splice(0)) end();
  };
}

async function listen(binding: PushBinding, ends: (() => void)[]): Promise<void> {
  const { session, language } = binding;
  const device = await loadNativeNotifications();
  if (!device || !isCurrent(binding)) return;
  // Its failures are tried again by themselves, and the notification centre tells of them.
  const sync = (token?: string) => syncMobilePushToken(session, language, token).catch(() => undefined);

  await prepareForMessages(device).catch(() => undefined);
  if (!isCurrent(binding)) return;
  ends.push(
    device.onReceived((message) => void showMessage(device, message, binding)),
    device.onTap((message) => void routeTap(message, binding).catch(() => undefined)),
    device.onToken((token) => {
      const isKnown = binding.registeringTokens.has(token) || binding.retiredTokens.has(token);
      if (token.trim() && binding.acquiringToken === 0 && !isKnown) void sync(token);
    }),
    network.onChange((isConnected) => {
      if (isConnected) replayTaps(device, binding);
    }),
    foreground.onReturn(() => {
      refreshInboxes(binding);
      void sync();
      replayTaps(device, binding);
    }),
  );
  void sync();
  replayTaps(device, binding);
}
