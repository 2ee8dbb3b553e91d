import type { ReactElement } from 'react';

export type TabSceneProps = { children: ReactElement };

/** Hides the screen of a tab that was left. On a phone the navigator does this itself. */
export function TabScene({ children }: TabSceneProps) {
  return children;
}
