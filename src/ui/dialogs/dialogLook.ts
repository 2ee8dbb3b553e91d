/*
 * Derives the look of a dialog and the ways to leave it from its request alone. The variant found
 * first then selects colour and icon, and toasts use the same palette.
 */
import { baseColors } from '../theme/palettes';
import type { IconName, PremiumDialogRequest, PremiumDialogVariant } from './premiumDialog';

export function inferVariant({ options, buttons = [] }: PremiumDialogRequest): PremiumDialogVariant {
  if (options?.variant) return options.variant;
  // Comes before the count: cancel and delete are two buttons, yet give destructive and not
  // confirmation.
  if (buttons.some((button) => button.style === 'destructive')) return 'destructive';
  return buttons.length > 1 ? 'confirmation' : 'info';
}

export function isDismissable({ options, buttons = [] }: PremiumDialogRequest): boolean {
  // Leaving cancelable out counts as allowed, but a cancel button is needed in either case.
  return options?.cancelable !== false && buttons.some((button) => button.style === 'cancel');
}

export function variantPalette(variant: PremiumDialogVariant, isDark: boolean): { color: string; icon: IconName } {
  const blue = isDark ? '#58A6FF' : '#1677F2';
  switch (variant) {
    case 'success':
      return { color: baseColors.success, icon: 'checkmark-circle-outline' };
    case 'warning':
      return { color: baseColors.warning, icon: 'warning-outline' };
    case 'error':
      return { color: baseColors.error, icon: 'alert-circle-outline' };
    case 'destructive':
      return { color: baseColors.error, icon: 'trash-outline' };
    case 'confirmation':
      return { color: blue, icon: 'help-circle-outline' };
    // Covers info, which shares its blue with confirmation and differs by the icon.
    default:
      return { color: blue, icon: 'information-circle-outline' };
  }
}
