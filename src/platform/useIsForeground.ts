import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { foreground } from './foreground';

function watch(onChange: () => void) {
  const subscription = AppState.addEventListener('change', onChange);
  return () => subscription.remove();
}

/** Whether the app is on the screen, for animations and timers that should pause otherwise. */
export function useIsForeground(): boolean {
  return useSyncExternalStore(watch, foreground.isActive);
}
