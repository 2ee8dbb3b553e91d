import { commerceColors } from '@/ui/widgets/commercePresentation';

/** Of what a merchant acts on. They stay the same in the dark, unlike the tint of the theme. */
export const merchantAccent = commerceColors.customerLight.tint;
export const merchantAccentContrast = commerceColors.white;
export const merchantSuccess = commerceColors.success;
export const merchantWarning = commerceColors.warning;
export const merchantDanger = commerceColors.error;

/** Takes the opacity as two hexadecimal digits. A colour that is not written with six stays as it is. */
export function colorWithAlpha(color: string, opacity: string): string {
  return /^#[\da-f]{6}$/i.test(color) ? color + opacity : color;
}
