import { useNavigation } from 'expo-router';
import { sessionGuard } from '@/core/session/guard';

/**
 * Waits until this screen is in front: not at all, or until the person comes back to it. For what opens over the screen,
 * such as a document that took its time. Fails if somebody else has signed in meanwhile, and never ends for a screen that
 * was closed, so nothing that other screens need may wait for it.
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
