import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useRevealed } from './pressGuard';

/** Around what has to be seen when it comes, however far down somebody has pressed a button. */
export function Revealed({ children }: { children: ReactNode }) {
  return <View ref={useRevealed()}>{children}</View>;
}
