import { useEffect, useEffectEvent, useRef } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner } from '@/core/session/revision';
import { foreground } from '@/platform/foreground';
import { useFollowOperator } from './followOperator';
import { isMerchantDeviceLocked, isMerchantDeviceReactivationRequired } from './merchantDevice';
import {
  MerchantDeviceSyncError,
  type MerchantDeviceSyncResult,
  syncFailure,
  syncMerchantDevice,
} from './merchantDeviceSync';

const EVERY_MS = 60_000;

/** Draws nothing. As long as it is there, a device of a store follows its operator. */
export function MerchantDeviceRuntime() {
  const { user } = useAuth();
  const owner = mobileSessionOwner(user);
  const follow = useFollowOperator();
  /** The operator blocks the device, and whoever worked on it has been signed out. */
  const isSignedOut = useRef(false);

  const ask = useEffectEvent(() => syncMerchantDevice(user).catch(whatIsKnown));
  const apply = useEffectEvent(async (result: MerchantDeviceSyncResult) => {
    const isNew = result.forceLogout && !isSignedOut.current;
    isSignedOut.current = result.forceLogout;
    await follow({ ...result, forceLogout: isNew });
  });

  // The session of one person is renewed all the time, which must not take away what was just asked for them.
  useEffect(() => {
    let isCurrent = true;
    let isAsking = false;
    // Whoever signs in on a blocked device is signed out, too.
    if (owner) isSignedOut.current = false;

    async function synchronise() {
      if (isAsking) return;
      isAsking = true;
      try {
        const result = await ask();
        await (isCurrent ? apply(result) : result.restart?.());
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

/** Without an answer, what was last asked of the device still holds. */
async function whatIsKnown(error: unknown): Promise<MerchantDeviceSyncResult> {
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
