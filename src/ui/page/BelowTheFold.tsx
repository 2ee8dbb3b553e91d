import { type PropsWithChildren, useDeferredValue } from 'react';

/** A home shows a part of itself at first. That is drawn at once, and the rest while somebody already looks at it. */
export function BelowTheFold({ children }: PropsWithChildren) {
  return useDeferredValue(true, false) && children;
}
