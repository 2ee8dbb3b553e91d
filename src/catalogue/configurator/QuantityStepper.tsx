/*
 * Draws a quantity between a minus and a plus button. The component keeps no count of its own: a
 * press reports a step, and the number changes only when the parent passes a new quantity. The
 * buttons stop at 1 and MAX_QUANTITY, the same bounds that productConfigurationPresentation sets
 * for a valid line.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { MAX_QUANTITY } from '@/checkout/revision/revisionDraft';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { configuratorCopy } from './configurator.copy';
import type { ConfiguratorColors } from './configuratorLook';

type QuantityStepperProps = {
  quantity: number;
  language: Language;
  colors: ConfiguratorColors;
  disabled: boolean;
  /**
   * Receives the difference, not the new quantity, so the parent has to add it.
   */
  onStep: (step: 1 | -1) => void;
};

export function QuantityStepper({ quantity, language, colors, disabled, onStep }: QuantityStepperProps) {
  const text = configuratorCopy[language];

  // A button is blocked with the whole stepper or at its own end only: at 1 the minus button is
  // blocked while the plus button still works. A quantity already out of bounds can be stepped
  // back, but not further away.
  const button = (icon: IconName, label: string, step: 1 | -1, isAtEnd: boolean) => (
    <ActionPressable
      label={label}
      disabled={disabled || isAtEnd}
      onPress={() => onStep(step)}
      style={[styles.button, { backgroundColor: colors.background, borderColor: colors.border }]}
      blockedStyle={styles.blocked}
    >
      <Ionicons name={icon} size={20} color={colors.text} />
    </ActionPressable>
  );

  return (
    <View style={styles.row}>
      <Text style={[styles.label, { color: colors.text }]}>{text.quantity}</Text>
      {button('remove', text.decrease, -1, quantity <= 1)}
      <Text accessibilityLiveRegion="polite" style={[styles.quantity, { color: colors.text }]}>
        {quantity}
      </Text>
      {button('add', text.increase, 1, quantity >= MAX_QUANTITY)}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { ...font.semibold, flex: 1, fontSize: 15, lineHeight: 24 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 16 },
  blocked: { opacity: 0.4 },
  quantity: { ...font.bold, minWidth: 34, fontSize: 17, lineHeight: 26, textAlign: 'center' },
});
