import { storage } from '@/platform/storage';
import type { Language } from '../market';
import { pause } from '../pause';
import type { MobileSession } from '../session/record';

/** `isBasketPaid` is true for a message that a payment by wallet has arrived. */
export type MessageListener = (isBasketPaid: boolean) => void;

/**
 * What other areas do on the device for the signed-in user. `src/core` must not import those areas, so the shell passes
 * their functions in.
 */
export type DeviceWork = {
  endDriverShift?: (session: MobileSession) => Promise<unknown>;
  stopDriverOnlineBackground?: (ownerId: string) => Promise<unknown>;
  stopDriverBackgroundLocationForUser?: (userId: string) => Promise<unknown>;
  unlinkMerchantDeviceSession?: (session: MobileSession) => Promise<unknown>;
  deactivateMobilePushToken?: (session: MobileSession) => Promise<unknown>;
  expectMobilePush?: () => Promise<void>;
  subscribeToMobilePush?: (session: MobileSession, language: Language, navigationReady: boolean) => () => void;
  subscribeToMobileNotificationRefresh?: (session: MobileSession, refresh: MessageListener) => () => void;
  observeMobilePushRoute?: (segments: readonly string[], parameters: Record<string, string | string[]>) => void;
};

/** How long a sign-out waits for the end of the shift. On a slow line, the request goes on after that. */
const SHIFT_ENDS_WITHIN_MS = 3000;

/**
 * Takes a driver who signs out off the list for offers, which nobody would read. It is no part of `tearDownSession`,
 * which also runs when drivers sign in again in the middle of a shift.
 */
export async function endShift(session: MobileSession, work: DeviceWork): Promise<void> {
  if (session.role !== 'driver') return;
  await Promise.race([attempt(() => work.endDriverShift?.(session)), pause(SHIFT_ENDS_WITHIN_MS)]);
}

/** Ends everything that a session has started on the device. Every step runs, even if an earlier one has failed. */
export async function tearDownSession(session: MobileSession, work: DeviceWork): Promise<void> {
  const ownerId = session.authUserId || session.id;
  if (session.role === 'driver') {
    await attempt(() => work.stopDriverOnlineBackground?.(ownerId));
    await attempt(() => work.stopDriverBackgroundLocationForUser?.(ownerId));
    await attempt(() => storage.remove(`@nolto_sy_driver_live_location_order:${session.id}`));
  }
  if (session.role === 'merchant') await attempt(() => work.unlinkMerchantDeviceSession?.(session));
  await attempt(() => work.deactivateMobilePushToken?.(session));
}

async function attempt(step: () => Promise<unknown> | undefined): Promise<void> {
  try {
    await step();
  } catch {
    // Ignored: the sign-out goes on, and the server stops the notifications itself once the session has ended.
  }
}
