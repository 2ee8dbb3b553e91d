import { useEffect, useState } from 'react';

/** Whether this is a company's tablet that a store uses. False until that is known. */
export function useIsStoreTablet(): boolean {
  const [isTablet, setIsTablet] = useState(false);
  useEffect(() => {
    // Loaded only when needed, so that the first screen opens faster.
    import('./merchantDevice')
      .then(async ({ isCompanyOwned, loadMerchantDeviceEnrollment }) =>
        setIsTablet(isCompanyOwned(await loadMerchantDeviceEnrollment())),
      )
      .catch(() => undefined);
  }, []);
  return isTablet;
}
