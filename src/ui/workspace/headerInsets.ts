import { createContext, use } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Something above the screens covers the status bar: the header of a tablet, or the banner with the operator's name. */
export const MerchantHeaderInsetsContext = createContext(false);

/** What a screen leaves free for the status bar. Only a merchant's screens can have something above them. */
export function useMerchantContentTopInset(): number {
  const { top } = useSafeAreaInsets();
  return use(MerchantHeaderInsetsContext) ? 0 : top;
}
