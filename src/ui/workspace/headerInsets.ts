import { createContext, use } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/**
 * Whether something above the screens covers the status bar: the header on a tablet, or the banner with the operator's
 * name.
 */
export const MerchantHeaderInsetsContext = createContext(false);

/**
 * Space that a screen leaves for the status bar. It is 0 where something above the screen covers the status bar, which
 * happens in the stores' workspace only.
 */
export function useMerchantContentTopInset(): number {
  const { top } = useSafeAreaInsets();
  return use(MerchantHeaderInsetsContext) ? 0 : top;
}
