/*
 * Builds the session object that tests start from; the changes are spread last, so each given key,
 * even one set to undefined, replaces its default.
 */
import type { MobileSession } from '@/core/session/record';

/** The session of an active customer, with the given changes. */
export function testSession(changes: Partial<MobileSession> = {}): MobileSession {
  return {
    id: 'user-1',
    authUserId: 'user-1',
    backendRole: 'CUSTOMER',
    email: 'rana@example.com',
    name: 'Rana',
    role: 'customer',
    accountStatus: 'ACTIVE',
    isActive: true,
    approvalStatus: 'APPROVED',
    applicationOnly: false,
    applicationId: null,
    applicationStatus: null,
    locale: 'en',
    ...changes,
  };
}
