import { type PropsWithChildren, useEffect, useState } from 'react';

/**
 * A home shows a part of itself at first. That is drawn at once, and the rest right after it. React would defer it by
 * itself, but then a busy phone might put it off for seconds.
 */
export function BelowTheFold({ children }: PropsWithChildren) {
  const [isFirstShown, setFirstShown] = useState(false);
  useEffect(() => setFirstShown(true), []);
  return isFirstShown && children;
}
