import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { localizedOrderAddress } from '@/business/orders/addressNames';
import type { Order } from '@/business/orders/order';
import { times } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { inOwnDirection, localeValue } from '@/ui/locale/locale';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { openPhone } from '@/ui/openPhone';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Picture } from '@/ui/widgets/Picture';
import { detailExtrasCopy } from './merchantOrderDetail.copy';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { useSettlementPreview } from './merchantOrders.queries';
import { kitchenText, OrderNote } from './OrderContents';
import { driverName, formatDateTime, merchantNet, moneyRows, timelineRows } from './orderDetail';

type CardProps = { order: Order; style: StyleProp<ViewStyle> };

function useDetailLook() {
  const { language, palette } = useV2Look();
  return {
    language,
    palette,
    copy: merchantOrdersCopy(language),
    extras: detailExtrasCopy(language),
    text: [styles.text, { color: palette.text }],
    muted: [styles.text, { color: palette.muted }],
  };
}

export function AddressCard({ order, style }: CardProps) {
  const { language, copy, text } = useDetailLook();
  return (
    <V2Section title={copy.address} style={style}>
      <Text style={text}>{localizedOrderAddress(order, language) || '-'}</Text>
    </V2Section>
  );
}

/** What the store has to prepare: the customer's note, then the dishes. */
export function ItemsCard({ order }: { order: Order }) {
  const { language, palette, copy, extras, text, muted } = useDetailLook();
  const large = [text, kitchenText];
  return (
    <V2Section title={copy.items}>
      {order.notes && <OrderNote isLarge notes={order.notes} />}
      {order.items.length === 0 && <Text style={muted}>{copy.noItems}</Text>}
      {order.items.map(({ id, name, choices, quantity, freeQuantity, unitPrice }, position) => (
        <View key={id} style={[styles.item, position > 0 && styles.ruled, { borderColor: palette.border }]}>
          <View style={styles.rest}>
            <Text style={[large, font.semibold]}>{`${quantity} × ${inOwnDirection(name)}`}</Text>
            {choices.length > 0 && <Text style={large}>{choices.join('\n')}</Text>}
            {Boolean(freeQuantity) && (
              <Text style={[large, { color: palette.blueText }]}>{`${extras.free}: ${freeQuantity}`}</Text>
            )}
            <Text style={muted}>{`${quantity} x ${formatMoney(unitPrice, language)}`}</Text>
          </View>
          <Text fits style={[text, font.bold, { lineHeight: kitchenText.lineHeight }]}>
            {formatMoney(times(unitPrice, quantity), language)}
          </Text>
        </View>
      ))}
    </V2Section>
  );
}

export function MoneyCard({ order, style }: CardProps) {
  const { language, palette, copy, text, muted } = useDetailLook();
  const rows = moneyRows(order, language);
  const settled = useSettlementPreview(order).data;
  return (
    <V2Section title={copy.financialPreview} style={style}>
      <View style={[styles.net, { backgroundColor: palette.soft }]}>
        <Text style={muted}>{copy.merchantNet}</Text>
        <Text fits style={[text, styles.netAmount]}>
          {formatMoney(merchantNet(order, settled), language)}
        </Text>
      </View>
      {rows.map(({ label, value }, position) => (
        <DataRow key={label} label={label} value={value} last={position === rows.length - 1} />
      ))}
      <Text style={[muted, styles.hint]}>{copy.settlementHint}</Text>
    </V2Section>
  );
}

export function DriverCard({ order, style }: CardProps) {
  const { language, palette, extras, text, muted } = useDetailLook();
  const { driverPhone, driverVehicle, driverAvatarUrl } = order;
  const times = [
    { label: extras.assignedAt, time: order.assignedAt },
    { label: extras.acceptedAt, time: order.driverAcceptedAt },
    { label: extras.expectedAt, time: order.expectedDeliveryAt },
  ];
  return (
    <V2Section title={extras.driverSection} subtitle={extras.driverHint} style={style}>
      <View style={styles.driver}>
        <Picture
          uri={driverAvatarUrl}
          fallback={<Ionicons name="person" size={24} color={palette.muted} />}
          style={[styles.avatar, { backgroundColor: palette.soft }]}
        />
        <View style={styles.rest}>
          <Text style={[text, font.bold]}>{driverName(order, extras.driverMissing)}</Text>
          {driverPhone && (
            <ActionPressable
              role="link"
              label={`${extras.driverPhone}: ${driverPhone}`}
              onPress={() => openPhone('tel', driverPhone)}
              style={styles.phone}
            >
              <Ionicons name="call-outline" size={18} color={palette.blueText} />
              <Text style={[text, styles.rest, { color: palette.blueText }]}>
                {localeValue(`${extras.driverPhone}: ${driverPhone}`, language)}
              </Text>
            </ActionPressable>
          )}
          {driverVehicle && (
            <Text
              style={muted}
            >{`${extras.driverVehicle}: ${vehicleLabel(driverVehicle, language, driverVehicle)}`}</Text>
          )}
        </View>
      </View>
      <View style={styles.times}>
        {times.map(({ label, time }) => (
          <View key={label} style={[styles.time, { backgroundColor: palette.soft }]}>
            <Text style={[muted, styles.hint]}>{label}</Text>
            <Text style={[text, styles.hint]}>{formatDateTime(time, language)}</Text>
          </View>
        ))}
      </View>
    </V2Section>
  );
}

export function TimelineCard({ order, style }: CardProps) {
  const { language, palette, extras, text, muted } = useDetailLook();
  const rows = timelineRows(order, language);
  return (
    <V2Section title={extras.logisticsTimeline} subtitle={extras.logisticsTimelineHint} style={style}>
      {rows.map(({ label, value }, position) => (
        <View key={label} style={styles.step}>
          <View style={styles.track}>
            <View style={[styles.dot, { backgroundColor: palette.blue }]} />
            {position < rows.length - 1 && <View style={[styles.line, { backgroundColor: palette.border }]} />}
          </View>
          <View style={styles.rest}>
            <Text style={[text, font.semibold]}>{label}</Text>
            <Text style={[muted, styles.hint]}>{value}</Text>
          </View>
        </View>
      ))}
    </V2Section>
  );
}

export function IdsCard({ order, style }: CardProps) {
  const { language, copy, muted } = useDetailLook();
  const facts = [
    { label: copy.customerId, value: order.customerId || '-' },
    { label: copy.storeId, value: order.storeId || '-' },
    { label: copy.driver, value: driverName(order, copy.noDriver) },
  ];
  return (
    <V2Section style={style}>
      {facts.map(({ label, value }) => (
        <Text key={label} style={[muted, styles.hint]}>
          {`${label}: ${localeValue(value, language)}`}
        </Text>
      ))}
      {!order.notes && <Text style={[muted, styles.hint]}>{copy.noNotes}</Text>}
    </V2Section>
  );
}

const styles = StyleSheet.create({
  rest: { flex: 1 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
  hint: { fontSize: 12, lineHeight: 20 },
  item: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md, paddingVertical: spacing.sm },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth },
  net: { padding: spacing.md, borderRadius: 16 },
  netAmount: { ...font.bold, fontSize: 22, lineHeight: 34 },
  driver: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  avatar: { width: 52, height: 52, borderRadius: 18 },
  phone: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  times: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.md },
  time: { flexGrow: 1, paddingHorizontal: spacing.md, paddingVertical: spacing.sm, borderRadius: 14 },
  step: { flexDirection: 'row', gap: spacing.md },
  track: { alignItems: 'center', paddingTop: 7 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  line: { flex: 1, width: 2, marginVertical: 3 },
});
