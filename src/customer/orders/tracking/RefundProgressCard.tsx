/*
 * Draws the state of a refund twice: as a colored panel with the amount, and below it as a list of
 * three steps. Both follow from whether the payment status is REFUNDED, so they cannot contradict
 * each other. The amount comes from the wallet refund hook, with the order total standing in until
 * a refund is known. Orders not paid with SHAM_CASH get an extra notice under the steps.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { Text } from '@/ui/controls/Text';
import { lightTint } from '@/ui/kits/v2/palette';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useWalletRefund } from '../orderPayments';
import type { TrackedOrder } from './trackedOrder';
import { refundCopy } from './tracking.copy';

/** Shows how far the refund of an order has come. */
export function RefundProgressCard({ order }: { order: TrackedOrder }) {
  const { language, palette } = useV2Look();
  const copy = refundCopy[language];
  // Only the exact status REFUNDED counts as finished. Every other status reads as pending, so
  // whoever renders this card has to decide beforehand that the order has a refund to show.
  const isRefunded = order.paymentStatus === 'REFUNDED';
  // Without a refund the panel shows order.total, and its label changes from copy.amount to
  // copy.orderTotal, so that the total is not taken for the sum refunded.
  const refund = useWalletRefund(order);
  // The order matters, because the position in this list decides which steps are ticked. The texts
  // also serve as React keys, so the three must differ within a language.
  const steps = [copy.approved, copy.provider, copy.completed];

  return (
    <>
      <View style={styles.panel}>
        <View style={styles.icon}>
          <Ionicons name="return-down-back" size={26} color="#FFFFFF" />
        </View>
        <Text style={styles.eyebrow}>{copy.title}</Text>
        <Text role="heading" style={styles.title}>
          {isRefunded ? copy.complete : copy.pending}
        </Text>
        <Text style={styles.eyebrow}>{refund ? copy.amount : copy.orderTotal}</Text>
        <Text fits style={styles.amount}>
          {formatMoney(refund ?? order.total, language)}
        </Text>
        <View style={styles.pill}>
          <Ionicons name={isRefunded ? 'checkmark-circle' : 'time-outline'} size={17} color={GREEN} />
          <Text style={styles.pillText}>{isRefunded ? copy.completed : copy.pending}</Text>
        </View>
      </View>
      <V2Section title={customerCheckoutLabel(language, 'timeline')}>
        {steps.map((step, position) => {
          // While the refund is pending, positions 0 and 1 are ticked and position 2 shows the
          // digit 3 in blue. Once refunded, all three are ticked. A step added or moved above
          // needs a new limit here.
          const isDone = isRefunded || position < 2;
          const color = isDone ? palette.green : palette.blue;
          return (
            <View key={step} style={styles.step}>
              <View style={[styles.number, { backgroundColor: lightTint(color) }]}>
                {isDone ? (
                  <Ionicons name="checkmark" size={17} color={color} />
                ) : (
                  <Text style={[styles.digit, { color }]}>{position + 1}</Text>
                )}
              </View>
              <Text style={[styles.stepText, { color: isDone ? palette.text : color }]}>{step}</Text>
            </View>
          );
        })}
        {order.paymentMethod !== 'SHAM_CASH' && (
          <V2Notice tone="success" icon="information-circle-outline" title={copy.bank} />
        )}
      </V2Section>
    </>
  );
}

/**
 * Must stay above the StyleSheet.create call, which reads it while the module loads. The component
 * above may use it too, since it runs only later.
 */
const GREEN = '#0F5B47';

/**
 * The panel has fixed colors instead of palette ones, so its white and pale texts keep their
 * contrast with GREEN in any palette. In '#FFFFFF26' the last two digits are the opacity: hex 26
 * is 38 of 255, about 15 percent.
 */
const styles = StyleSheet.create({
  panel: {
    minHeight: 205,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 22,
    borderRadius: 24,
    backgroundColor: GREEN,
  },
  icon: {
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 6,
    borderRadius: 16,
    backgroundColor: '#FFFFFF26',
  },
  eyebrow: { ...font.medium, color: '#CFE9DF', fontSize: 12, lineHeight: 19, textTransform: 'uppercase' },
  title: { ...font.bold, color: '#FFFFFF', fontSize: 22, lineHeight: 34, textAlign: 'center' },
  amount: { ...font.bold, alignSelf: 'stretch', color: '#FFFFFF', fontSize: 28, lineHeight: 42, textAlign: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginTop: 6,
    paddingHorizontal: 14,
    paddingVertical: 5,
    borderRadius: 17,
    backgroundColor: '#E4F5EE',
  },
  pillText: { ...font.semibold, color: GREEN, fontSize: 13, lineHeight: 21 },
  step: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  number: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
  digit: { ...font.bold, fontSize: 14, lineHeight: 22 },
  stepText: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
});
