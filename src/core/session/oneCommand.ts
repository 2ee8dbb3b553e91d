import { ApiError } from '../apiError';
import { getMobileSessionRevision, signedInSession } from './revision';
import { asCommandOfSeveralRequests, renewalBeforeSending } from './traffic';

export const sessionChanged = () => new ApiError('Session changed.', 'SESSION_CHANGED');

/**
 * Runs a command that takes several requests as one: the session's token is renewed before or after it, never between
 * two of them. So when the check handed to the command fails, the person has signed out or changed the account.
 */
export async function asOneCommand<Result>(
  run: (assertCurrentSession: () => void) => Promise<Result>,
): Promise<Result> {
  const session = signedInSession();
  const renewal = session && renewalBeforeSending(session);
  if (renewal) await renewal;
  return asCommandOfSeveralRequests(() => {
    const revision = getMobileSessionRevision();
    return run(() => {
      if (revision !== getMobileSessionRevision()) throw sessionChanged();
    });
  }, sessionChanged);
}

/** A command is refused before any request when nobody is signed in. */
export function requireUser<User>(user: User | null | undefined): User {
  if (!user) throw new Error('Unauthorized');
  return user;
}
