import { type PropsWithChildren, useEffect, useState } from 'react';

/**
 * Wraps the part of a home screen that is only seen after scrolling. It is drawn right after the first screenful. A
 * deferred or low-priority render could take seconds on a busy phone.
 */
export function BelowTheFold({ children }: PropsWithChildren) {
  const [isFirstShown, setFirstShown] = useState(false);
  useEffect(() => setFirstShown(true), []);
  return isFirstShown && children;
}
