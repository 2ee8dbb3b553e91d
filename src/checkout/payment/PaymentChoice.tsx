/*
 * Draws a payment method as one radio row with a ring, a logo, a name, a hint and, for a method
 * still to come, a pill. The row keeps no state of its own. The parent passes whether it is chosen
 * and what a press does, and the colours, the ring and the state told to a screen reader all
 * follow from these two.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { PaymentBrand } from '@/ui/kits/v2/PaymentBrand';
import { lightTint } from '@/ui/kits/v2/palette';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { paymentScreenCopy } from './payment.copy';

type PaymentChoiceProps = {
  /** Name of the logo, such as `cash`. */
  brand: string;
  title: string;
  hint: string;
  /**
   * Adds the pill and the spoken suffix only. What blocks the row is a missing `onChoose`, so a
   * coming method has to be passed without one.
   */
  isComing?: boolean;
  /** Missing for a method that cannot be chosen. */
  onChoose?: () => void;
  isChosen?: boolean;
};

/** One way to pay for the order. */
export function PaymentChoice({ brand, title, hint, isComing, onChoose, isChosen = false }: PaymentChoiceProps) {
  const { palette, language } = useV2Look();
  const copy = paymentScreenCopy[language];
  // A method that cannot be chosen is not shown as chosen, even if the parent says so. Cash at a
  // closed store, for example, arrives with `isChosen` true but without `onChoose`, and its row
  // stays unticked and disabled.
  const isOn = isChosen && onChoose !== undefined;
  const colors = isOn
    ? { borderColor: palette.blue, backgroundColor: lightTint(palette.blue) }
    : { borderColor: palette.border, backgroundColor: palette.card };
  return (
    <ActionPressable
      role="radio"
      label={isComing ? `${title} — ${copy.coming}` : title}
      checked={isOn}
      disabled={!onChoose}
      onPress={() => onChoose?.()}
      style={[styles.choice, colors]}
      blockedStyle={styles.blocked}
    >
      <View style={[styles.ring, { borderColor: isOn ? palette.blue : palette.muted }]}>
        {isOn && <View style={[styles.dot, { backgroundColor: palette.blue }]} />}
      </View>
      <PaymentBrand type={brand} />
      <View style={styles.texts}>
        <Text style={[styles.title, { color: palette.text }]}>{title}</Text>
        <Text style={[styles.hint, { color: palette.muted }]}>{hint}</Text>
      </View>
      {isComing && (
        <View style={[styles.pill, { backgroundColor: palette.soft }]}>
          <Text style={[styles.pillText, { color: palette.muted }]}>{copy.coming}</Text>
        </View>
      )}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  choice: {
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderWidth: 1,
    borderRadius: 18,
  },
  blocked: { opacity: 0.82 },
  ring: { width: 20, height: 20, alignItems: 'center', justifyContent: 'center', borderWidth: 2, borderRadius: 10 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 14, lineHeight: 22 },
  hint: { ...font.regular, fontSize: 12, lineHeight: 20 },
  pill: { paddingHorizontal: 9, paddingVertical: 2, borderRadius: 12 },
  pillText: { ...font.medium, fontSize: 11, lineHeight: 18 },
});
