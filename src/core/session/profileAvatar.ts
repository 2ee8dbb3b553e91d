/*
 * Uploads or removes the user's photo through `runCommand`, handing it the request to send, a way
 * to read the photo the server now names, and a test that tells from that reading whether the
 * change is in place. Both commands use one record name and differ in their intent: the file's
 * address or `remove`. The session passed in is not changed here.
 */
import { z } from 'zod';
import { appendFile } from '@/platform/formFile';
import { optionalString } from '../coercion';
import { anyRecord } from '../fields';
import { http, httpMultipart } from '../http';
import type { Language } from '../market';
import { runCommand } from '../runCommand';
import { extractAuthPayload, type MobileSession } from './record';

const PATH = '/api/profile/avatar';
const uploadAnswer = z.object({ avatarUrl: z.string() });

const RECORD = 'profile-photo';

/** Uploads a JPEG file as the user's photo. Resolves to its address. */
export async function uploadCurrentUserAvatar(
  session: MobileSession,
  language: Language,
  file: string,
): Promise<string> {
  const headers = { 'x-locale': language };
  const formData = new FormData();
  await appendFile(formData, 'file', { uri: file, name: `avatar-${Date.now()}.jpg`, type: 'image/jpeg' });
  const photo = await runCommand({
    record: RECORD,
    intent: file,
    before: session.avatarUrl,
    send: async () => {
      const answer = uploadAnswer;
      return (await httpMultipart({ path: PATH, session, headers, formData, timeoutMs: 30_000, answer })).avatarUrl;
    },
    read: () => readPhoto(session, language),
    // A reading equal to the address before the upload means the old photo still stands, so a mere
    // non-empty address is not enough.
    isDone: (now, before) => now !== undefined && now !== before,
  });
  return photo ?? '';
}

export async function deleteCurrentUserAvatar(session: MobileSession, language: Language): Promise<void> {
  await runCommand({
    record: RECORD,
    intent: 'remove',
    before: session.avatarUrl,
    send: async () => {
      await http({ method: 'DELETE', path: PATH, session, headers: { 'x-locale': language } });
      // The same value `isDone` looks for, since this request's answer is not read.
      return undefined;
    },
    read: () => readPhoto(session, language),
    isDone: (now) => now === undefined,
  });
}

async function readPhoto(session: MobileSession, language: Language): Promise<string | undefined> {
  const headers = { 'x-locale': language };
  const whoAmI = await http({ path: '/api/auth/whoami', session, headers, answer: anyRecord });
  return optionalString(extractAuthPayload(whoAmI).avatarUrl);
}
