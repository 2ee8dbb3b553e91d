import { ApiError, UnsentError } from '../apiError';
import { getMobileSessionRevision } from './revision';

export const sessionChanged = () => new ApiError('Session changed.', 'SESSION_CHANGED');

/** The user has changed before the request was sent, so the server has certainly not carried it out. */
export const sessionChangedUnsent = () => new UnsentError('Session changed.', 'SESSION_CHANGED');

/**
 * Gives a function that throws once the user has signed out or changed since this call. Work of several steps calls it
 * between the steps.
 */
export function sessionGuard(): () => void {
  const revision = getMobileSessionRevision();
  return () => {
    if (revision !== getMobileSessionRevision()) throw sessionChanged();
  };
}

/** The signed-in user. Throws when no user is signed in, so that a command is refused before any request. */
export function requireUser<User>(user: User | null | undefined): User {
  if (!user) throw new Error('Unauthorized');
  return user;
}
