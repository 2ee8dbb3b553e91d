import { ApiError, UnsentError } from '../apiError';
import { getMobileSessionRevision } from './revision';

export const sessionChanged = () => new ApiError('Session changed.', 'SESSION_CHANGED');

/** For a call of the last session that the server has certainly not carried out. */
export const sessionChangedUnsent = () => new UnsentError('Session changed.', 'SESSION_CHANGED');

/** For work of several steps: fails once the person who began it has signed out or works for somebody else. */
export function sessionGuard(): () => void {
  const revision = getMobileSessionRevision();
  return () => {
    if (revision !== getMobileSessionRevision()) throw sessionChanged();
  };
}

/** A command is refused before any request when nobody is signed in. */
export function requireUser<User>(user: User | null | undefined): User {
  if (!user) throw new Error('Unauthorized');
  return user;
}
