import type { DeviceWork } from '@/core/auth/deviceWork';
import { whenIdle } from '@/platform/whenIdle';

const loadPush = () => import('@/notifications/push/push');
const loadRoute = () => import('@/notifications/push/observedRoute');
const loadRefresh = () => import('@/notifications/push/inboxRefresh');
const loadRegistration = () => import('@/notifications/push/registration');
const loadAvailability = () => import('@/driver/location/availability');
const loadSharing = () => import('@/driver/location/sharing');
const loadDriverCalls = () => import('@/business/drivers/drivers.api');
const loadDevice = () => import('../devices/merchantDevice');

/**
 * What areas such as notifications and the driver's location do on the phone for the signed-in user. Each is loaded
 * when it is first needed.
 */
export const deviceWork: Required<DeviceWork> = {
  endDriverShift: async (session) => (await loadDriverCalls()).drivers.endShift(session),
  stopDriverOnlineBackground: async (ownerId) => (await loadAvailability()).stopDriverOnlineBackground(ownerId),
  stopDriverBackgroundLocationForUser: async (userId) =>
    (await loadSharing()).stopDriverBackgroundLocationForUser(userId),
  unlinkMerchantDeviceSession: async (session) => (await loadDevice()).unlinkMerchantDeviceSession(session),
  expectMobilePush: async () => (await loadPush()).expectMobilePush(),
  subscribeToMobilePush: (...session) =>
    onceLoaded(loadPush, ({ subscribeToMobilePush }) => subscribeToMobilePush(...session)),
  subscribeToMobileNotificationRefresh: (...session) =>
    onceLoaded(loadRefresh, ({ subscribeToMobileNotificationRefresh }) =>
      subscribeToMobileNotificationRefresh(...session),
    ),
  observeMobilePushRoute: async (...route) => (await loadRoute()).observeMobilePushRoute(...route),
  deactivateMobilePushToken: async (session) => (await loadRegistration()).deactivateMobilePushToken(session),
};

/**
 * Loads an area once the app is idle, and starts it unless the session has ended by then. Returns a function that ends
 * it.
 */
function onceLoaded<Area>(load: () => Promise<Area>, start: (area: Area) => () => void): () => void {
  let hasEnded = false;
  let end = () => {};
  void whenIdle()
    .then(load)
    .then((area) => {
      if (!hasEnded) end = start(area);
    });
  return () => {
    hasEnded = true;
    end();
  };
}
