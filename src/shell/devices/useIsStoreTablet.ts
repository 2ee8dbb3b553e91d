import { useEffect, useState } from 'react';

/** Whether this is a tablet that a company has lent to a store. False until it is known. */
export function useIsStoreTablet(): boolean {
  const [isTablet, setIsTablet] = useState(false);
  useEffect(() => {
    // Loaded late: the first screen of everybody else does without it.
    import('./merchantDevice')
      .then(async ({ isCompanyOwned, loadMerchantDeviceEnrollment }) =>
        setIsTablet(isCompanyOwned(await loadMerchantDeviceEnrollment())),
      )
      .catch(() => undefined);
  }, []);
  return isTablet;
}
