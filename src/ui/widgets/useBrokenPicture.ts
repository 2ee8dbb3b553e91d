import { useEffect, useState } from 'react';
import { foreground } from '@/platform/foreground';
import { network } from '@/platform/network';

/** Whether a picture could not be loaded. It is tried again when the network or the user comes back. */
export function useBrokenPicture(uri: string | null | undefined): [isBroken: boolean, onError: () => void] {
  const [broken, setBroken] = useState<string | null>();
  const isBroken = Boolean(uri) && uri === broken;
  useEffect(() => {
    if (!isBroken) return;
    const tryAgain = () => setBroken(undefined);
    const ends = [network.onChange((isConnected) => isConnected && tryAgain()), foreground.onReturn(tryAgain)];
    return () => {
      for (const end of ends) end();
    };
  }, [isBroken]);
  return [isBroken, () => setBroken(uri)];
}
