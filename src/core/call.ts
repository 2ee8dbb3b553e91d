import type { MobileSession } from './session/record';

/** What a call for a signed-in person carries: their session, and the language in which the server words its answer. */
export function call(session: MobileSession, headers: Record<string, string> = {}) {
  return { session, headers: { 'x-locale': session.locale, ...headers } };
}
