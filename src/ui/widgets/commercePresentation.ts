import { commerceBrand } from '../theme/commerceTokens';
import { baseColors, commerceDark, commerceLight } from '../theme/palettes';
import { type AppTheme, useTheme } from '../theme/useTheme';

/** The fixed colours of customer and merchant screens: the brand's, laid over the base ones. */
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
  /** The part stands in the customer or the merchant workspace. */
  commerce: boolean;
  brand: typeof commerceBrand;
};

/** For shared parts that wear the brand in some workspaces and the base look in the others. */
export function useCommercePresentation(): CommercePresentation {
  const appTheme = useTheme();
  return { ...appTheme, commerce: appTheme.customerSurface || appTheme.merchantSurface, brand: commerceBrand };
}
