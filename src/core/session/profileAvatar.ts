import { z } from 'zod';
import { appendFile } from '@/platform/formFile';
import { hasApiErrorCode } from '../apiError';
import { optionalString } from '../coercion';
import { http, httpMultipart } from '../http';
import type { Language } from '../market';
import { extractAuthPayload, type MobileSession } from './record';

const PATH = '/api/profile/avatar';
const uploadAnswer = z.object({ avatarUrl: z.string() });

/** Takes a JPEG file. */
export async function uploadCurrentUserAvatar(
  session: MobileSession,
  language: Language,
  file: string,
): Promise<{ avatarUrl: string }> {
  const headers = { 'x-locale': language };
  const formData = new FormData();
  await appendFile(formData, 'file', { uri: file, name: `avatar-${Date.now()}.jpg`, type: 'image/jpeg' });
  try {
    return await httpMultipart({
      path: PATH,
      session,
      headers,
      formData,
      timeoutMs: 30_000,
      answer: uploadAnswer,
    });
  } catch (error) {
    if (!hasApiErrorCode(error, 'NETWORK', 'TIMEOUT')) throw error;
    // Only the answer may have been lost. The account then has another photo than before.
    const whoAmI = await http({ path: '/api/auth/whoami', session, headers, answer: z.unknown() }).catch(
      () => undefined,
    );
    const avatarUrl = optionalString(extractAuthPayload(whoAmI).avatarUrl);
    if (!avatarUrl || avatarUrl === session.avatarUrl) throw error;
    return { avatarUrl };
  }
}

export async function deleteCurrentUserAvatar(session: MobileSession, language: Language): Promise<void> {
  await http({ method: 'DELETE', path: PATH, session, headers: { 'x-locale': language } });
}
