import type { ReactElement } from 'react';

export type TabSceneProps = { children: ReactElement };

/** Takes the screen of a tab out of sight when it is left. On a phone the navigator does so by itself. */
export function TabScene({ children }: TabSceneProps) {
  return children;
}
