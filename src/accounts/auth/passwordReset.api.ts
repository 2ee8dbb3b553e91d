import { http } from '@/core/http';
import type { Language } from '@/core/market';

/** The server answers the same way for an address that it does not know. */
export async function requestPasswordReset(email: string, locale: Language): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/auth/forgot-password',
    headers: { 'x-locale': locale },
    body: { email, locale },
  });
}
