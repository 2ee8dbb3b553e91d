import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useScrollIntoView } from './pressGuard';

/** Around what has to be seen when it comes, however far down somebody has pressed a button. */
export function ScrollIntoView({ children }: { children: ReactNode }) {
  return <View ref={useScrollIntoView()}>{children}</View>;
}
