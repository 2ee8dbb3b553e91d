import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { detailExtrasCopy } from './merchantOrderDetail.copy';
import { localizeMerchantPaymentMethod, merchantOrdersCopy } from './merchantOrders.copy';
import { OrderBadges } from './OrderBadges';
import { driverName, formatDateTime, shortOrderReference } from './orderDetail';
import { customerLabel } from './orderInbox';

export function OrderTitle({ order }: { order: Order }) {
  const { language, palette } = useV2Look();
  return (
    <View>
      <Text style={[styles.small, { color: palette.muted }]}>
        {detailExtrasCopy(language).orderControl.toUpperCase()}
      </Text>
      <Text role="heading" style={[styles.title, { color: palette.text }]}>
        {merchantOrdersCopy(language).detailTitle}
      </Text>
      <View style={styles.row}>
        <Text style={[styles.reference, { color: palette.muted }]}>{shortOrderReference(order.id)}</Text>
        <OrderBadges order={order} />
      </View>
    </View>
  );
}

export function InfoCard({ order }: { order: Order }) {
  const { language, palette } = useV2Look();
  const copy = merchantOrdersCopy(language);
  return (
    <V2Section style={styles.tiles}>
      <View style={[styles.amount, { backgroundColor: palette.soft }]}>
        <Text style={[styles.small, { color: palette.muted }]}>{copy.customerTotal}</Text>
        <Text fits style={[styles.total, { color: palette.text }]}>
          {formatMoney(order.total, language)}
        </Text>
      </View>
      <InfoTile icon="person-outline" label={copy.customer} value={customerLabel(order)} />
      <InfoTile icon="time-outline" label={copy.created} value={formatDateTime(order.createdAt, language)} />
      <InfoTile
        icon="card-outline"
        label={copy.paymentMethod}
        value={localizeMerchantPaymentMethod(order.paymentMethod, language)}
      />
      <InfoTile icon="car-outline" label={copy.driver} value={driverName(order, copy.noDriver)} />
    </V2Section>
  );
}

function InfoTile({ icon, label, value }: { icon: IconName; label: string; value: string }) {
  const { language, palette } = useV2Look();
  const { fontScale } = useWindowDimensions();
  return (
    // With large letters, a date would break inside half of the width.
    <View style={[styles.tile, { width: fontScale > 1 ? '100%' : '50%' }]}>
      <View style={[styles.badge, { backgroundColor: palette.soft }]}>
        <Ionicons name={icon} size={18} color={palette.blue} />
      </View>
      <Text style={[styles.small, { color: palette.muted }]}>{label}</Text>
      <Text numberOfLines={2} style={[styles.value, { color: palette.text }]}>
        {localeValue(value, language)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  title: { ...font.bold, fontSize: 22, lineHeight: 35 },
  reference: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  amount: { width: '100%', padding: spacing.md, borderRadius: 16 },
  total: { ...font.bold, fontSize: 20, lineHeight: 31 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.lg },
  tile: { paddingEnd: spacing.sm },
  badge: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center', marginBottom: 6, borderRadius: 18 },
  value: { ...font.bold, fontSize: 14, lineHeight: 23 },
});
