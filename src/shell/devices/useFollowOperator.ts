import { useRouter, useSegments } from 'expo-router';
import { useAuth } from '@/core/auth/AuthProvider';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { deviceNoticeCopy } from './devices.copy';
import type { MerchantDeviceSyncResult } from './merchantDeviceSync';

type Notice = 'device-setup' | 'device-locked' | 'device-update-required';

/** The screen that blocks the device, if any. A device that needs a new activation code asks for it first. */
function noticeFor({ requiresReactivation, locked, updateRequired }: MerchantDeviceSyncResult): Notice | undefined {
  if (requiresReactivation) return 'device-setup';
  if (locked) return 'device-locked';
  return updateRequired ? 'device-update-required' : undefined;
}

/**
 * Gives a function that carries out what a synchronisation has found: it opens the screen that blocks the device, and
 * signs the user out. It resolves to whether the device may still be used.
 */
export function useFollowOperator() {
  const { user, logout } = useAuth();
  const copy = deviceNoticeCopy[useI18n().language];
  const router = useRouter();
  const segments: readonly string[] = useSegments();

  return async (result: MerchantDeviceSyncResult): Promise<boolean> => {
    const notice = noticeFor(result);
    const isLeaving = result.forceLogout && user !== null;
    // The setup screen also exists in the merchant's workspace. When the user is signed out, that workspace closes, so
    // only the setup outside it counts as open. Otherwise the open one stays, with what the user has typed.
    const isShown = isLeaving ? segments[0] === notice : segments.at(-1) === notice;
    if (notice && !isShown) router.replace(`/${notice}`);
    // The open setup screen may still say that the device is enrolled. This parameter makes it read the state again.
    else if (notice === 'device-setup') router.setParams({ needs: 'code' });
    if (!notice && isLeaving) router.replace('/(auth)/role-select');
    if (isLeaving) await logout();
    // The other two screens explain themselves why the user was signed out.
    const reason = notice === 'device-setup' ? copy.needsCode : notice ? undefined : copy.signedOutBody;
    if (isLeaving && reason) premiumAlert(copy.signedOut, reason, undefined, { outlivesScreen: true });
    await result.restart?.();
    return !notice && !result.forceLogout;
  };
}
