import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useScrollIntoView } from './pressGuard';

type ScrollIntoViewProps = {
  children: ReactNode;
  /** How often the user has asked for it. The page scrolls there each time, and not at 0. */
  times?: number;
};

/** Wraps a message that the page scrolls to when it appears, such as the reason why a form cannot be sent. */
export function ScrollIntoView({ children, times }: ScrollIntoViewProps) {
  return <View ref={useScrollIntoView(times)}>{children}</View>;
}
