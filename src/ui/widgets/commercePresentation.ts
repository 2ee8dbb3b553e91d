import { commerceBrand } from '../theme/commerceTokens';
import { baseColors, commerceDark, commerceLight } from '../theme/palettes';
import { type AppTheme, useTheme } from '../theme/useTheme';

/** Colours of the customers' and stores' screens that are the same in both colour schemes. */
export const commerceColors = {
  ...baseColors,
  ...commerceBrand,
  primaryDark: '#125FCC',
  primaryLight: '#E7F0FF',
  accentOrange: commerceBrand.accent,
  customerLight: commerceLight,
  customerDark: commerceDark,
} as const;

export type CommercePresentation = AppTheme & {
  /** Whether the customers' or the stores' workspace is open. */
  commerce: boolean;
  brand: typeof commerceBrand;
};

/** For shared parts that have the brand's look for customers and stores, and the base look elsewhere. */
export function useCommercePresentation(): CommercePresentation {
  const appTheme = useTheme();
  return { ...appTheme, commerce: appTheme.customerSurface || appTheme.merchantSurface, brand: commerceBrand };
}
