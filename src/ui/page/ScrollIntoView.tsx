import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useScrollIntoView } from './pressGuard';

/** Wraps a message that the page scrolls to when it appears, such as the reason why a form cannot be sent. */
export function ScrollIntoView({ children }: { children: ReactNode }) {
  return <View ref={useScrollIntoView()}>{children}</View>;
}
