import { useNavigation } from 'expo-router';
import { sessionGuard } from '@/core/session/guard';

/**
 * Returns a function that waits until the user is on this screen, before something opens over it, such as a document
 * that took long to load. It rejects if another user has signed in meanwhile. If the screen was closed, it never
 * settles, so nothing that other screens need may wait for it.
 */
export function useWaitForFocus(): () => Promise<void> {
  const navigation = useNavigation();
  return async () => {
    if (navigation.isFocused()) return;
    const assertCurrentSession = sessionGuard();
    await new Promise<void>((resolve) => {
      const stop = navigation.addListener('focus', () => {
        stop();
        resolve();
      });
    });
    assertCurrentSession();
  };
}
