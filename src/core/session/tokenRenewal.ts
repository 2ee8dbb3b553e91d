import { serverNow } from '../serverClock';
import type { MobileSession } from './record';
import { mobileSessionOwner } from './revision';

/** The token must last until the call has arrived. */
const LEAST_TIME_LEFT = 60_000;

let latest: MobileSession | undefined;

export function noteRenewedSession(session: MobileSession): void {
  latest = session;
}

/** A screen may still hold the session from before a renewal; its calls go out with the new token all the same. */
export function withLatestToken(session: MobileSession): MobileSession {
  return latest && mobileSessionOwner(latest) === mobileSessionOwner(session) ? latest : session;
}

/** The server refuses this session's token, or is about to. */
export function hasRunOut({ accessToken, accessTokenExpiresAt = '' }: MobileSession): boolean {
  return Boolean(accessToken) && Date.parse(accessTokenExpiresAt) < serverNow() + LEAST_TIME_LEFT;
}

/** Gives the signed-in person another token than that of the session, which is of no use. */
type Renew = (session: MobileSession) => Promise<void>;

let renew: Renew | undefined;

/** Takes who can renew the token of the signed-in person, and returns what ends it. */
export function renewTokensBy(renewal: Renew): () => void {
  renew = renewal;
  return () => {
    if (renew === renewal) renew = undefined;
  };
}

/** For a call that is about to go out: the server would refuse a token that has run out. */
export async function renewBeforeCall(session: MobileSession): Promise<void> {
  const latest = withLatestToken(session);
  if (hasRunOut(latest)) await renew?.(latest);
}

/** After a 401: resolves to whether there is another token now, under which the call can go out again. */
export async function renewAfterRefusal(refused: MobileSession): Promise<boolean> {
  const hasOther = () => withLatestToken(refused).accessToken !== refused.accessToken;
  if (!hasOther()) await renew?.(refused);
  return hasOther();
}
