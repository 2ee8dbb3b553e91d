import { useEffect, useRef, useState } from 'react';
import { openAppLink } from '@/platform/appLink';
import { installedVersionCode } from '@/platform/appVersion';
import { foreground } from '@/platform/foreground';
import { storage } from '@/platform/storage';
import { openOfficialPlay, optionalDismissed, RELEASE_DISMISS_KEY, releaseDecision } from './release';
import { checkRelease, firstReleaseCheck, type ReleaseCheck } from './releaseCheck';

const PAUSE_BETWEEN_CHECKS = 60_000;

/**
 * Whether the installed version may run. Checks again when the user returns to the app: at once after a visit to the
 * Play Store, otherwise once a minute at most.
 */
export function useRelease() {
  const [check, setCheck] = useState<ReleaseCheck>();
  // Kept apart from `check`, because a check that is still running would replace it with the older stored value and
  // offer the update again.
  const [justPutOff, setJustPutOff] = useState<string>();
  const [storeError, setStoreError] = useState(false);
  const wasInStore = useRef(false);

  useEffect(() => {
    let isMounted = true;
    let isChecking = false;
    let startedAt = 0;

    async function look(ask: () => Promise<ReleaseCheck>) {
      if (isChecking) return;
      isChecking = true;
      startedAt = Date.now();
      const found = await ask();
      isChecking = false;
      if (isMounted) setCheck(found);
    }

    void look(firstReleaseCheck);
    const stop = foreground.onReturn(() => {
      // The difference is negative after the phone's clock was set back, and then a check is due as well.
      const sinceLastCheck = Math.abs(Date.now() - startedAt);
      if (!wasInStore.current && sinceLastCheck <= PAUSE_BETWEEN_CHECKS) return;
      wasInStore.current = false;
      void look(checkRelease);
    });
    return () => {
      isMounted = false;
      stop();
    };
  }, []);

  async function openStore() {
    setStoreError(false);
    wasInStore.current = true;
    try {
      await openOfficialPlay(openAppLink);
    } catch {
      setStoreError(true);
      wasInStore.current = false;
    }
  }

  const policy = check?.policy ?? null;

  function putOff() {
    const dismissed = JSON.stringify({ version: policy?.latestVersionCode, at: Date.now() });
    setJustPutOff(dismissed);
    storage.write(RELEASE_DISMISS_KEY, dismissed).catch(() => undefined);
  }

  const decision = releaseDecision(installedVersionCode, policy);
  const isPutOff = policy !== null && optionalDismissed(justPutOff ?? check?.dismissal ?? null, policy);
  return {
    isChecked: check !== undefined,
    policy,
    isRequired: decision === 'REQUIRED',
    isOffered: decision === 'OPTIONAL' && !isPutOff,
    storeError,
    openStore,
    putOff,
  };
}
