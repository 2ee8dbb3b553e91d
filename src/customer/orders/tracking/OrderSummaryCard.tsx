/*
 * Shows what was ordered and what it comes to, as one section of the tracking page. The lines come
 * first, with name, quantity, amount and chosen options, and the sums follow under a hairline. A
 * line's amount is worked out here, while subtotal, fee, discount, taxes and total are taken from
 * the order as they are.
 */
import { StyleSheet, View } from 'react-native';
import { LineChoices } from '@/checkout/LineChoices';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { takenAway, times } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { revisionCopy } from '../revision/revision.copy';
import type { TrackedOrder } from './trackedOrder';

/**
 * The amount of a line is unit price times quantity: 3 pieces at 2,000 show as 6,000. Nothing here
 * checks the sums against the lines. Discount and taxes may be absent or zero, and then their row
 * is left out. The amounts are bigints, so the comparison has to be with 0n: a strict comparison
 * with 0 would let a zero through.
 */
export function OrderSummaryCard({ order }: { order: TrackedOrder }) {
  const { language, palette } = useV2Look();
  const copy = revisionCopy[language];
  return (
    <V2Section title={customerCheckoutLabel(language, 'orderItems')}>
      {order.items.map((item) => (
        <View key={item.id}>
          <View style={styles.item}>
            <Text numberOfLines={1} style={[styles.name, { color: palette.text }]}>
              {item.name}
            </Text>
            <Text style={[styles.quantity, { color: palette.muted }]}>{`x${item.quantity}`}</Text>
            <Text fits style={[styles.amount, { color: palette.text }]}>
              {formatMoney(times(item.unitPrice, item.quantity), language)}
            </Text>
          </View>
          <LineChoices line={item} />
        </View>
      ))}
      <View style={[styles.sums, { borderTopColor: palette.border }]}>
        <DataRow label={customerCheckoutLabel(language, 'subtotal')} value={formatMoney(order.subtotal, language)} />
        <DataRow
          label={customerCheckoutLabel(language, 'deliveryFee')}
          value={formatMoney(order.deliveryFee, language)}
        />
        {/* Without discount and taxes, the rows would not add up to the total. */}
        {order.discount && order.discount.minor !== 0n && (
          <DataRow label={copy.discount} value={formatMoney(takenAway(order.discount), language)} />
        )}
        {order.taxes && order.taxes.minor !== 0n && (
          <DataRow label={copy.taxes} value={formatMoney(order.taxes, language)} />
        )}
        <DataRow last label={customerCheckoutLabel(language, 'total')} value={formatMoney(order.total, language)} />
      </View>
    </V2Section>
  );
}

/**
 * The name takes the width that is left and is cut to one line. Amounts are at least 96 wide, so
 * short ones still line up in a column.
 */
const styles = StyleSheet.create({
  item: { minHeight: 34, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...font.medium, flex: 1, fontSize: 14, lineHeight: 23 },
  quantity: { ...font.regular, fontSize: 13, lineHeight: 21 },
  amount: { ...font.semibold, minWidth: 96, fontSize: 14, lineHeight: 23, textAlign: 'end' },
  sums: { marginTop: 8, borderTopWidth: StyleSheet.hairlineWidth },
});
