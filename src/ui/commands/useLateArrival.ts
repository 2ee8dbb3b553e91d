import { useEffect, useEffectEvent } from 'react';

/**
 * For a form whose answer got lost: a later read may show that it has arrived all the same. Then the form is done, and
 * nobody sends it once more.
 */
export function useLateArrival(hasArrived: boolean, finish: () => void): void {
  const end = useEffectEvent(finish);
  useEffect(() => {
    if (hasArrived) end();
  }, [hasArrived]);
}
