import type { QueryKey } from '@tanstack/react-query';
import { hasApiErrorCode } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { useSession } from '@/ui/reads/useSession';

export const useDriverUser = () => useSession('driver');

/** Where the records of this driver are kept. */
export function driverKeys(user: MobileSession | null) {
  const scope = [user?.tenantId ?? '', user?.id ?? ''] as const;
  return {
    presence: qk.driver.presence(...scope),
    missions: qk.driver.missions(...scope),
    payouts: qk.driver.payouts(...scope),
    earnings: qk.driver.earnings(...scope),
  };
}

/** In a dead spot the addresses stay in view. A driver who may no longer see them does not. */
export function unlessRefused<Read extends { data: unknown; error: unknown }>(read: Read) {
  return isRefused(read.error) ? { ...read, data: undefined } : read;
}

export const isRefused = (error: unknown) => hasApiErrorCode(error, 'UNAUTHORIZED', 'FORBIDDEN', 'NOT_FOUND');

/** What a driver's command may have changed. */
export function driverScope(user: MobileSession | null): QueryKey[] {
  const pay = [qk.finance.driver(), qk.finance.account()];
  return [...Object.values(driverKeys(user)), qk.driver.anyMission(), ...pay, ['orders']];
}
