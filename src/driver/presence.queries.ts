import { type QueryClient, skipToken, useQueryClient } from '@tanstack/react-query';
import { api } from '@/business/adapter';
import type { DriverPositionFix } from '@/business/drivers/drivers.api';
import type { DriverPresence } from '@/business/drivers/presence';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { driverKeys, repeatedWhenLost, useDriverUser } from './driver.queries';
import { stopDriverOnlineBackground } from './location/availability';
import { ownerIdOf } from './location/driverSession';
import { readCurrentDriverPosition, readDriverLocationReadiness } from './location/readiness';

const HEARTBEAT_MS = 60_000;

/** Whether the driver is online. Each read is also a heartbeat, which carries the position of an online driver. */
export function useDriverPresence() {
  const user = useDriverUser();
  const cache = useQueryClient();
  const { presence } = driverKeys(user);
  return useRead({
    queryKey: presence,
    queryFn: user
      ? async ({ signal }) => {
          const isOnline = cache.getQueryData<DriverPresence>(presence)?.isOnline;
          const position = isOnline ? await readPositionIfAllowed(signal) : undefined;
          // The driver has gone offline or signed out while the position was being read.
          if (signal.aborted) throw new Error('DRIVER_PRESENCE_CANCELLED');
          return api().drivers.heartbeat(user, position);
        }
      : skipToken,
    // A visit to the home needs no heartbeat of its own, for which the phone would have to find its position.
    staleTime: HEARTBEAT_MS,
    refetchInterval: HEARTBEAT_MS,
    ...repeatedWhenLost,
  });
}

/** The driver's position, if it can be read without asking for a permission. */
async function readPositionIfAllowed(signal: AbortSignal): Promise<DriverPositionFix | undefined> {
  try {
    const { servicesEnabled, precise } = await readDriverLocationReadiness(signal);
    const position = servicesEnabled && precise ? await readCurrentDriverPosition(signal) : null;
    return position ?? undefined;
  } catch {
    return undefined;
  }
}

export function useGoDriverOnline() {
  return useCommand({
    ...presenceChange,
    plan: (driver, position: DriverPositionFix) => api().drivers.goOnline(driver, position),
  });
}

export function useGoDriverOffline() {
  return useCommand<void, DriverPresence>({
    ...presenceChange,
    plan: async (driver) => {
      const presence = await api().drivers.goOffline(driver);
      // If the phone fails to stop the task, the server's answer to the next position stops it.
      if (!presence.isOnline) await stopDriverOnlineBackground(ownerIdOf(driver)).catch(() => undefined);
      return presence;
    },
  });
}

const presenceChange = {
  role: 'driver',
  async show(cache: QueryClient, changed: DriverPresence, _: unknown, driver: MobileSession) {
    const { presence } = driverKeys(driver);
    // A heartbeat that was sent before the change would bring the old state back.
    await cache.cancelQueries({ queryKey: presence });
    cache.setQueryData(presence, changed);
  },
  changes: (_: unknown, driver: MobileSession) => [driverKeys(driver).missions],
} as const;
