import type { QueryClient } from '@tanstack/react-query';
import { hasApiErrorCode } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { useI18n } from '@/ui/language/I18nProvider';

/** Who drives. The requests ask for the language of the screen. */
export function useDriverUser(): MobileSession | null {
  const { user } = useAuth();
  const { language } = useI18n();
  return user?.role === 'driver' ? { ...user, locale: language } : null;
}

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

/**
 * Reads again what a driver's command may have changed. A command does not wait for it: the presence is read with a new
 * position, and in a garage that takes its time.
 */
export async function invalidateDriverScope(cache: QueryClient, user: MobileSession | null): Promise<void> {
  const pay = [qk.finance.driver(), qk.finance.account()];
  const changed = [...Object.values(driverKeys(user)), qk.driver.anyMission(), ...pay, ['orders']];
  await Promise.all(changed.map((queryKey) => cache.invalidateQueries({ queryKey })));
}

const underWay = new Set<string>();

/** One at a time for each key, on whatever screens the buttons are: the second one is refused, and not sent. */
export async function exclusiveMissionAction<Result>(key: string, action: () => Promise<Result>): Promise<Result> {
  if (underWay.has(key)) throw new Error('MISSION_ACTION_PENDING');
  underWay.add(key);
  try {
    return await action();
  } finally {
    underWay.delete(key);
  }
}
