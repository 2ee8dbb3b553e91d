import { commerceColors } from '@/ui/widgets/commercePresentation';

/**
 * Colours of buttons and signs in the merchant workspace. Unlike the theme's tint, they are the same in the dark theme.
 */
export const merchantAccent = commerceColors.customerLight.tint;
export const merchantAccentContrast = commerceColors.white;
export const merchantSuccess = commerceColors.success;
export const merchantWarning = commerceColors.warning;
export const merchantDanger = commerceColors.error;

/** Adds an opacity of two hexadecimal digits to a six-digit colour. Other notations are returned unchanged. */
export function colorWithAlpha(color: string, opacity: string): string {
  return /^#[\da-f]{6}$/i.test(color) ? color + opacity : color;
}
