import { serverNow } from '../serverClock';
import type { MobileSession } from './record';
import { mobileSessionOwner } from './revision';

/** A token that ends sooner than this is renewed first, so that it still holds when the call arrives. */
const LEAST_TIME_LEFT = 60_000;

let latest: MobileSession | undefined;

export function noteRenewedSession(session: MobileSession): void {
  latest = session;
}

/** A screen may still hold the session from before a renewal; its calls go out with the new token all the same. */
export function withLatestToken(session: MobileSession): MobileSession {
  return latest && mobileSessionOwner(latest) === mobileSessionOwner(session) ? latest : session;
}

/** Whether the session's token has expired, or will within a minute. */
export function hasRunOut({ accessToken, accessTokenExpiresAt = '' }: MobileSession): boolean {
  return Boolean(accessToken) && Date.parse(accessTokenExpiresAt) < serverNow() + LEAST_TIME_LEFT;
}

/** Renews the token of the signed-in person. It gets the session whose token the server no longer accepts. */
type Renew = (session: MobileSession) => Promise<void>;

let renew: Renew | undefined;

/** Registers the function that renews tokens. Returns a function that takes it out again. */
export function renewTokensBy(renewal: Renew): () => void {
  renew = renewal;
  return () => {
    if (renew === renewal) renew = undefined;
  };
}

/** Renews an expired token before a call goes out, which the server would refuse otherwise. */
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
