import { serverNow } from '../serverClock';
import type { MobileSession } from './record';
import { mobileSessionOwner } from './revision';

/**
 * Milliseconds before its end at which a token is renewed, so that it is still valid when a request reaches the server.
 */
const LEAST_TIME_LEFT = 60_000;

let latest: MobileSession | undefined;

/**
 * Whether the newest token has counted as expired from the beginning, because the answer with it has named no new time
 * or the clocks differ. Only the server then tells when it ends, by refusing it.
 */
let hasNoTime = false;

/** Called with the session of each new token: after a sign-in and after a renewal. */
export function noteNewToken(session: MobileSession): void {
  latest = session;
  hasNoTime = hasRunOut(session);
}

/** The same session with its newest token. A screen may still hold the session from before a renewal. */
export function withLatestToken(session: MobileSession): MobileSession {
  return latest && mobileSessionOwner(latest) === mobileSessionOwner(session) ? latest : session;
}

/** Whether the session's token has expired or will expire within a minute. */
export function hasRunOut({ accessToken, accessTokenExpiresAt = '' }: MobileSession): boolean {
  return Boolean(accessToken) && Date.parse(accessTokenExpiresAt) < serverNow() + LEAST_TIME_LEFT;
}

/** Renews the token of the signed-in user. Gets the session whose token is no longer accepted. */
type Renew = (session: MobileSession) => Promise<void>;

let renew: Renew | undefined;

/** Registers the function that renews tokens. Returns a function that removes it again. */
export function renewTokensBy(renewal: Renew): () => void {
  renew = renewal;
  return () => {
    if (renew === renewal) renew = undefined;
  };
}

/** Renews an expired token before a request is sent, because the server would refuse that request. */
export async function renewBeforeCall(session: MobileSession): Promise<void> {
  const latest = withLatestToken(session);
  if (hasRunOut(latest) && !hasNoTime) await renew?.(latest);
}

/**
 * Called after an answer with status 401. Resolves to whether there is a new token, so that the request can be sent
 * again.
 */
export async function renewAfterRefusal(refused: MobileSession): Promise<boolean> {
  const hasOther = () => withLatestToken(refused).accessToken !== refused.accessToken;
  if (!hasOther()) await renew?.(refused);
  return hasOther();
}
