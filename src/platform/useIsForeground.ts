import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { foreground } from './foreground';

function watch(onChange: () => void) {
  const subscription = AppState.addEventListener('change', onChange);
  return () => subscription.remove();
}

/** False while the app cannot be seen, for what would run on unseen. */
export function useIsForeground(): boolean {
  return useSyncExternalStore(watch, foreground.isActive);
}
