import type { MobileSession } from '@/core/session/record';

/** An active customer, but for what a test says otherwise. */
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
