/*
 * Draws one button of a dialog in the colours of the current workspace. The label and the colour
 * are worked out from the button's description, and the press, the busy state and the consent text
 * go on to the shared pressable. A cancel button is only outlined, while the others are filled and
 * carry white text. The component keeps no state, so its owner decides when it is busy or
 * disabled.
 */
import { ActivityIndicator, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { commerceBrand } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { type AppTheme, useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';
import { premiumDialogCopy, resolveLocalizedValue } from './dialogCopy';
import type { PremiumDialogButton } from './premiumDialog';

type DialogButtonProps = {
  button: PremiumDialogButton;
  /**
   * Shows the spinner beside the label. It does not set `disabled`, which the owner passes
   * separately.
   */
  isBusy: boolean;
  disabled: boolean;
  onPress: () => void;
  style: StyleProp<ViewStyle>;
};

export function DialogButton({ button, isBusy, disabled, onPress, style }: DialogButtonProps) {
  const { language } = useI18n();
  const appTheme = useTheme();
  const { theme, driverSurface } = appTheme;
  // An empty text falls back to the "ok" copy too, not just a missing one, so the button has a
  // label to show.
  const label = resolveLocalizedValue(button.text, language) || premiumDialogCopy[language].ok;
  const color = buttonColor(button, appTheme);
  const isCancel = button.style === 'cancel';
  // The suffix adds an alpha of D9, about 85 %, to the border, which works only while the colours
  // are six-digit hex values. A cancel button gets no fill here, and its `color` reaches nothing
  // but the spinner.
  const look = isCancel ? { borderColor: theme.border } : { backgroundColor: color, borderColor: `${color}D9` };

  // Later styles win: the driver's height of 56 replaces 48, and the caller's `style` can override
  // everything before it.
  return (
    <ActionPressable
      label={label}
      busy={isBusy}
      disabled={disabled}
      agreesTo={button.agreesTo}
      onPress={onPress}
      style={[styles.button, isBusy && styles.busy, driverSurface && styles.roadButton, look, style]}
    >
      {isBusy && <ActivityIndicator size="small" color={isCancel ? color : baseColors.white} />}
      <Text
        numberOfLines={2}
        style={[styles.label, driverSurface && styles.roadLabel, { color: isCancel ? theme.text : baseColors.white }]}
      >
        {label}
      </Text>
    </ActionPressable>
  );
}

/**
 * Only 'destructive' gets the error colour. Cancel and plain buttons share the accent, and
 * workspaces other than those of customers and stores take it from the theme's tint.
 */
function buttonColor({ style }: PremiumDialogButton, { theme, customerSurface, merchantSurface }: AppTheme): string {
  const isCommerce = customerSurface || merchantSurface;
  if (style === 'destructive') return isCommerce ? commerceBrand.error : baseColors.error;
  return isCommerce ? commerceBrand.primary : theme.tint;
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: 15,
    borderWidth: 1,
  },
  // The spinner takes the room of the padding. A wider button would move to a line of its own.
  busy: { gap: 4, paddingHorizontal: 0 },
  label: { flexShrink: 1, ...font.bold, fontSize: 13, lineHeight: 18, textAlign: 'center' },
  // Drivers press it on the road, often with gloves.
  roadButton: { minHeight: 56 },
  roadLabel: { fontSize: 17, lineHeight: 25 },
});
