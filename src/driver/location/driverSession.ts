import type { MobileSession } from '@/core/session/record';

/** Under this id the device remembers for whom a position is read. */
export const ownerIdOf = ({ authUserId, id }: MobileSession) => authUserId || id;

/** A task runs without a screen, so it asks the stored session whether its driver is still the one at work. */
export function isDriverAtWork(session: MobileSession | null, ownerId: string): session is MobileSession {
  return session?.role === 'driver' && session.accountStatus === 'ACTIVE' && ownerIdOf(session) === ownerId;
}
