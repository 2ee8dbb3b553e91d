import type { MobileSession } from './session/record';

/** The options that every call for a signed-in user needs: the session, and the language for texts in the answer. */
export function call(session: MobileSession, headers: Record<string, string> = {}) {
  return { session, headers: { 'x-locale': session.locale, ...headers } };
}
