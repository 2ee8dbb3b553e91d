/*
 * Checks, for combinations of buttons and options, which variant a dialog gets and whether it can
 * be left without an answer.
 */
import { inferVariant, isDismissable } from './dialogLook';
import type { PremiumDialogButton, PremiumDialogOptions } from './premiumDialog';

const cancel: PremiumDialogButton = { text: 'Cancel', style: 'cancel' };
const remove: PremiumDialogButton = { text: 'Delete', style: 'destructive' };
const save: PremiumDialogButton = { text: 'Save' };

type Case = [PremiumDialogButton[] | undefined, PremiumDialogOptions | undefined, string, boolean];

// The second row shows that cancelable: true is not enough without a cancel button. The last shows
// both options overruling what the buttons suggest: warning instead of destructive, and not
// dismissable despite "Cancel".
test.each<Case>([
  [undefined, undefined, 'info', false],
  [[], { cancelable: true }, 'info', false],
  [[save], undefined, 'info', false],
  [[cancel, remove], undefined, 'destructive', true],
  [[cancel, save, save], undefined, 'confirmation', true],
  [[save, save], undefined, 'confirmation', false],
  [[cancel, remove], { variant: 'warning', cancelable: false }, 'warning', false],
])('buttons %j with options %j: %s, dismissable %s', (buttons, options, variant, dismissable) => {
  const request = { id: 1, title: 'Title', buttons, options };
  expect(inferVariant(request)).toBe(variant);
  expect(isDismissable(request)).toBe(dismissable);
});
