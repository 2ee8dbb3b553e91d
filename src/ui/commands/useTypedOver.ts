import { useState } from 'react';

/**
 * The record as it was when the user began to type over it. It follows the latest record before that, and again once
 * `isTold` says that the user has heard of a colleague's change. A command that names this version is refused if a
 * colleague has changed the record since.
 */
export function useTypedOver<Stored>(latest: Stored, isEdited: boolean, isTold = false): Stored {
  const isFollowing = !isEdited || isTold;
  const [seen, setSeen] = useState(latest);
  if (isFollowing && seen !== latest) setSeen(latest);
  return isFollowing ? latest : seen;
}
