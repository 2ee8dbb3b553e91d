import { useEffect, useEffectEvent } from 'react';

/**
 * Finishes a form whose answer was lost, once a later read shows that the server has received it. Otherwise the user
 * would send it again.
 */
export function useLateArrival(hasArrived: boolean, finish: () => void): void {
  const end = useEffectEvent(finish);
  useEffect(() => {
    if (hasArrived) end();
  }, [hasArrived]);
}
