import type { QueryKey } from '@tanstack/react-query';
import { hasApiErrorCode, isAnswerMissing } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { useSession } from '@/ui/reads/useSession';

export const useDriverUser = () => useSession('driver');

/** Query keys of this driver's records. */
export function driverKeys(user: MobileSession | null) {
  const scope = [user?.tenantId ?? '', user?.id ?? ''] as const;
  return {
    presence: qk.driver.presence(...scope),
    missions: qk.driver.missions(...scope),
    payouts: qk.driver.payouts(...scope),
    earnings: qk.driver.earnings(...scope),
  };
}

/**
 * Query options that repeat a read whose answer was lost, first at once and then after some seconds. On a bad line
 * every other answer is lost, and after a failed read the driver counts as out of reach until the next one. A read that
 * has timed out has taken long enough to be repeated only once.
 */
export const repeatedWhenLost = {
  retry: (failures: number, error: Error) =>
    isAnswerMissing(error) && failures < (hasApiErrorCode(error, 'TIMEOUT') ? 1 : 2),
  retryDelay: (failures: number) => (failures === 0 ? 500 : 5_000),
};

/** Hides data that the server no longer lets the driver see. After a network error, the last data stays in view. */
export function unlessRefused<Read extends { data: unknown; error: unknown }>(read: Read) {
  return isRefused(read.error) ? { ...read, data: undefined } : read;
}

export const isRefused = (error: unknown) => hasApiErrorCode(error, 'UNAUTHORIZED', 'FORBIDDEN', 'NOT_FOUND');

/** Query keys of everything that a driver's command may change. */
export function driverScope(user: MobileSession | null): QueryKey[] {
  const pay = [qk.finance.driver(), qk.finance.account()];
  return [...Object.values(driverKeys(user)), qk.driver.anyMission(), ...pay, ['orders']];
}
