import { useEffect, useEffectEvent, useRef } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner } from '@/core/session/revision';
import { foreground } from '@/platform/foreground';
import { isMerchantDeviceLocked, isMerchantDeviceReactivationRequired } from './merchantDevice';
import {
  MerchantDeviceSyncError,
  type MerchantDeviceSyncResult,
  syncFailure,
  syncMerchantDevice,
} from './merchantDeviceSync';
import { useFollowOperator } from './useFollowOperator';

const EVERY_MS = 60_000;

/** Renders nothing. While it is mounted, it synchronises a merchant's device with the server every minute. */
export function MerchantDeviceRuntime() {
  const { user } = useAuth();
  const owner = mobileSessionOwner(user);
  const follow = useFollowOperator();
  /** Whether the last synchronisation has already signed the user out, so that the next one does not do so again. */
  const isSignedOut = useRef(false);

  const ask = useEffectEvent(() => syncMerchantDevice(user).catch(resultAfterFailure));
  const applyResult = useEffectEvent(async (result: MerchantDeviceSyncResult) => {
    const isNew = result.forceLogout && !isSignedOut.current;
    isSignedOut.current = result.forceLogout;
    await follow({ ...result, forceLogout: isNew });
  });

  // The effect depends on the owner, not on the session: a renewed token must not drop the answer of a synchronisation
  // that is under way.
  useEffect(() => {
    let isCurrent = true;
    let isAsking = false;
    // A user who signs in on a blocked device has to be signed out again.
    if (owner) isSignedOut.current = false;

    async function synchronise() {
      if (isAsking) return;
      isAsking = true;
      try {
        const result = await ask();
        await (isCurrent ? applyResult(result) : result.restart?.());
      } catch (error) {
        warn([syncFailure('runtime', error)]);
      } finally {
        isAsking = false;
      }
    }

    void synchronise();
    const timer = setInterval(synchronise, EVERY_MS);
    const stop = foreground.onReturn(synchronise);
    return () => {
      isCurrent = false;
      clearInterval(timer);
      stop();
    };
  }, [owner]);

  return null;
}

/**
 * The state that applies when a synchronisation has failed: what its successful steps have found, or else what is
 * stored on the device.
 */
async function resultAfterFailure(error: unknown): Promise<MerchantDeviceSyncResult> {
  if (error instanceof MerchantDeviceSyncError) {
    warn(error.failures);
    return error.result;
  }
  warn([syncFailure('runtime', error)]);
  return {
    enrolled: true,
    forceLogout: false,
    updateRequired: false,
    locked: await isMerchantDeviceLocked(),
    requiresReactivation: await isMerchantDeviceReactivationRequired(),
  };
}

function warn(failures: MerchantDeviceSyncError['failures']): void {
  console.warn('[merchant-device-sync]', failures);
}
