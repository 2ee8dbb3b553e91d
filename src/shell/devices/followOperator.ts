import { useRouter, useSegments } from 'expo-router';
import { useAuth } from '@/core/auth/AuthProvider';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { deviceNoticeCopy } from './devices.copy';
import type { MerchantDeviceSyncResult } from './merchantDeviceSync';

type Notice = 'device-setup' | 'device-locked' | 'device-update-required';

/** Where a device is held. A new code ends everything else, so it comes first. */
function noticeFor({ requiresReactivation, locked, updateRequired }: MerchantDeviceSyncResult): Notice | undefined {
  if (requiresReactivation) return 'device-setup';
  if (locked) return 'device-locked';
  return updateRequired ? 'device-update-required' : undefined;
}

/**
 * Brings the app to where the operator wants the device, and signs out whoever works on it if he says so. Resolves to
 * whether the device may go on working.
 */
export function useFollowOperator() {
  const { user, logout } = useAuth();
  const copy = deviceNoticeCopy[useI18n().language];
  const router = useRouter();
  const segments: readonly string[] = useSegments();

  return async (result: MerchantDeviceSyncResult): Promise<boolean> => {
    const notice = noticeFor(result);
    const isLeaving = result.forceLogout && user !== null;
    // The setup also stands in the store's workspace, which closes with the session. What is typed there stays otherwise.
    const isShown = isLeaving ? segments[0] === notice : segments.at(-1) === notice;
    if (notice && !isShown) router.replace(`/${notice}`);
    // A setup that is on view may still say that the device is enrolled.
    else if (notice === 'device-setup') router.setParams({ needs: 'code' });
    if (!notice && isLeaving) router.replace('/(auth)/role-select');
    if (isLeaving) await logout();
    // The other notices say by themselves what has happened.
    const reason = notice === 'device-setup' ? copy.needsCode : notice ? undefined : copy.signedOutBody;
    if (isLeaving && reason) premiumAlert(copy.signedOut, reason, undefined, { outlivesScreen: true });
    await result.restart?.();
    return !notice && !result.forceLogout;
  };
}
