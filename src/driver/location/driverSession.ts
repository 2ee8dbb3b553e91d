import type { MobileSession } from '@/core/session/record';

/** The id under which the device remembers whose position is read. */
export const ownerIdOf = ({ authUserId, id }: MobileSession) => authUserId || id;

/**
 * Whether the session still belongs to this driver, with an active account. Background tasks check the stored session,
 * because they run without a screen.
 */
export function isDriverAtWork(session: MobileSession | null, ownerId: string): session is MobileSession {
  return session?.role === 'driver' && session.accountStatus === 'ACTIVE' && ownerIdOf(session) === ownerId;
}
