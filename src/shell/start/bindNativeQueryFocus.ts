import { focusManager } from '@tanstack/react-query';

type AppStateSource = {
  currentState?: string | null;
  addEventListener: (event: 'change', listener: (state: string) => void) => { remove: () => void };
};

/** Lets the query cache poll only while the app is in the foreground. Returns a function that ends this. */
export function bindNativeQueryFocus(appState: AppStateSource): () => void {
  const follow = (state: string) => focusManager.setFocused(state === 'active');
  if (appState.currentState) follow(appState.currentState);
  const subscription = appState.addEventListener('change', follow);
  return () => {
    subscription.remove();
    focusManager.setFocused(undefined);
  };
}
