import { useNavigation } from 'expo-router';
import { hasApiErrorCode } from '@/core/apiError';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';

/** A screen says by itself why it could not save. Whoever has left it by then is told where they are. */
export function useLateFailure(title: string) {
  const navigation = useNavigation();
  return (error: unknown, reason: string) => {
    // Nobody is there any more after signing out.
    if (hasApiErrorCode(error, 'SESSION_CHANGED') || navigation.isFocused()) return;
    premiumAlert(title, reason, undefined, { variant: 'error', outlivesScreen: true });
  };
}
