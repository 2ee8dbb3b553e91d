import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { readMinor } from '@/core/money';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import { CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatExactMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { CopyableValue } from './CopyableValue';
import { paymentCopy } from './payment.copy';
import { paymentDate, shortPaymentReference } from './paymentDisplay';
import { customerPaymentStatus } from './paymentStatus';

type PaymentMoneyProps = {
  value: string;
  currency: string;
  label?: string;
  /** Label and amount on one row. */
  compact?: boolean;
  /** False on a card that can be pressed, since selectable text catches the press. */
  selectable?: boolean;
};

export function PaymentMoney({ value, currency, label, compact, selectable = true }: PaymentMoneyProps) {
  const { palette, language } = useCodUI();
  return (
    <View style={compact ? styles.moneyRow : styles.money}>
      {label && (
        <View style={styles.label}>
          <CodText muted>{label}</CodText>
        </View>
      )}
      <Text
        fits
        selectable={selectable}
        style={[styles.amount, compact && styles.compactAmount, { color: palette.text }]}
      >
        {formatExactMoney(readMinor(value, currency), language)}
      </Text>
    </View>
  );
}

/** A shortened reference. A press shows the whole one, which can be copied. */
export function PaymentReference({ reference }: { reference: string }) {
  const { palette, language } = useCodUI();
  const [isExpanded, setExpanded] = useState(false);
  const short = `${paymentCopy('reference', language)} · ${inOwnDirection(shortPaymentReference(reference))}`;
  return (
    <View>
      <ActionPressable
        label={paymentCopy('showReferenceToCopy', language)}
        aria-expanded={isExpanded}
        onPress={() => setExpanded(!isExpanded)}
        style={styles.reference}
      >
        <Ionicons name="copy-outline" size={16} color={palette.muted} />
        <CodText muted>{short}</CodText>
      </ActionPressable>
      {isExpanded && <CopyableValue action="copyReference" value={reference} />}
    </View>
  );
}

const SETTLED = ['VERIFIED_PAID', 'PAID', 'COMPLETED', 'REFUNDED'];

type PaymentAmountHeroProps = {
  amount: string;
  currency: string;
  status: string;
  createdAt: string;
  reference: string;
};

/** The amount and status of a payment, at the top of its screen. */
export function PaymentAmountHero({ amount, currency, status, createdAt, reference }: PaymentAmountHeroProps) {
  const { palette, language } = useCodUI();
  const isSettled = SETTLED.includes(status);
  const color = isSettled ? palette.green : palette.text;
  return (
    <CodCard>
      <View>
        <CodText muted>{paymentCopy('electronicPayment', language)}</CodText>
        <Text fits selectable style={[styles.hero, { color: palette.text }]}>
          {formatExactMoney(readMinor(amount, currency), language)}
        </Text>
      </View>
      <LiveRegion style={styles.status}>
        <Ionicons name={isSettled ? 'checkmark-circle' : 'time-outline'} size={20} color={color} />
        <Text style={[styles.statusText, { color }]}>{customerPaymentStatus(status, language)}</Text>
      </LiveRegion>
      <View>
        <CodText muted>{paymentDate(createdAt, language)}</CodText>
        <PaymentReference reference={reference} />
      </View>
    </CodCard>
  );
}

const styles = StyleSheet.create({
  // At least as wide as its amount, so that what stands beside it moves to the next line before the amount breaks.
  money: { flexGrow: 1, flexShrink: 1, minWidth: 120 },
  moneyRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', columnGap: 12 },
  label: { flexShrink: 1 },
  amount: { ...font.bold, fontSize: 24, lineHeight: 36 },
  compactAmount: { flexShrink: 0, fontSize: 16, lineHeight: 24 },
  reference: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  hero: { ...font.bold, fontSize: 32, lineHeight: 48 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  statusText: { ...font.bold, flex: 1, fontSize: 15, lineHeight: 25 },
});
