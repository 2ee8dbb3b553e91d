import type { Language } from '@/core/market';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { sessionCalls } from '@/core/session/sessionCalls';
import { PASSWORD } from '../../sandbox/accounts/accounts';

type Options = { account?: string; locale?: Language };

/** Signs in at the sandbox, with the account that has the name of the role unless another is given. */
export function signIn(role: MobileRole, { account = role, locale }: Options = {}): Promise<MobileSession> {
  return sessionCalls.login({ email: `${account}@devid.example`, password: PASSWORD, role, locale, deviceId: 'phone' });
}
