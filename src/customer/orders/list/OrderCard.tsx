/*
 * Draws one order in the customer's list: store, reference, date, status, the first items, the
 * payment figures and the actions. Whether the order is finished decides much of it: an unfinished
 * one may show a question about its group and is offered for tracking, a finished one shows its
 * details and can be ordered again. Both cases open the same route with the order's id. Reordering
 * itself is left to the caller, who also says when it is off.
 */
import { StyleSheet, View } from 'react-native';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { isFinished, isLost, type OrderStatus } from '@/business/orders/orderStatus';
import { customerCheckoutLabel, describeCustomerPaymentStatus } from '@/checkout/orderLabels';
import { Button } from '@/ui/controls/Button';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { OrderStatusPill } from '../OrderStatusPill';
import { useCashAtDoor } from '../orderPayments';
import { orderReference } from '../orderRules';
import { useGroupQuestion } from '../tracking/useGroupQuestion';
import { ordersScreenCopy } from './ordersScreen.copy';

type OrderCardProps = {
  order: CustomerOrder;
  /**
   * Disables the button without hiding it, and matters just for finished orders, as the others
   * have no such button.
   */
  isReorderOff: boolean;
  onReorder: (order: CustomerOrder) => Promise<void>;
};

/**
 * The hooks run for every order, whatever its status; the one that concerns unfinished orders
 * alone sits in `GroupQuestion`.
 */
export function OrderCard({ order, isReorderOff, onReorder }: OrderCardProps) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const copy = ordersScreenCopy(language);
  const isActive = !isFinished(order.status);
  // The hook takes a list, so the single order is wrapped in one. Its result gets a line of its
  // own unless the method is COD.
  const cashAtDoor = useCashAtDoor([order]);
  const merchant = customerCheckoutLabel(language, 'merchant');
  // `||` also catches an empty name, where `??` would leave the title blank. The fallback is the
  // word for a merchant and the first six characters of the store's id.
  const title = order.merchantName || `${merchant} #${order.storeId.slice(0, 6)}`;
  // If formatting yields an empty text, the raw value is shown rather than nothing.
  const created = formatDate(order.createdAt, 'dateAndTime', language) || order.createdAt;

  // `Array.from` splits the name by code points, so a first character outside the basic plane is
  // not cut in half; without a name the tile shows N. Only the first three items are listed, with
  // no hint of further ones. The no-break space keeps a quantity on the same line as the start of
  // its name, as in "2× Bread".
  return (
    <View style={[styles.card, !isDark && shadows.sm, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <View style={styles.top}>
        <View style={[styles.tile, { backgroundColor: theme.surfaceSecondary }]}>
          <Text style={[styles.initial, { color: theme.tint }]}>
            {Array.from(order.merchantName ?? '')[0]?.toUpperCase() ?? 'N'}
          </Text>
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={[styles.title, { color: theme.text }]}>
            {title}
          </Text>
          <Text style={[styles.detail, { color: theme.textSecondary }]}>{orderReference(order.id, 8)}</Text>
          <Text style={[styles.detail, { color: theme.textSecondary }]}>{created}</Text>
        </View>
        <OrderStatusPill status={order.status} color={statusColor(order.status)} />
      </View>
      {isActive && <GroupQuestion order={order} />}
      <DottedText style={[styles.items, { color: theme.textSecondary }]}>
        {order.items
          .slice(0, 3)
          .map(({ quantity, name }) => `${quantity}×\u00a0${name}`)
          .join(' · ')}
      </DottedText>
      <View style={[styles.figures, { borderColor: theme.cardBorder }]}>
        <Figure label={customerCheckoutLabel(language, 'payment')}>
          {describeCustomerPaymentStatus(order.paymentStatus, language, order.paymentMethod) || '-'}
        </Figure>
        {cashAtDoor && order.paymentMethod !== 'COD' && (
          <Figure label={customerCheckoutLabel(language, 'cashAtDoor')}>{cashAtDoor}</Figure>
        )}
        <Figure label={customerCheckoutLabel(language, 'total')} bold>
          {formatMoney(order.total, language)}
        </Figure>
      </View>
      <View style={styles.actions}>
        <Button
          label={isActive ? copy.track : copy.details}
          onPress={() =>
            openScreen({ pathname: '/(customer)/order-tracking/[orderId]', params: { orderId: order.id } })
          }
          style={styles.action}
        />
        {!isActive && (
          <Button
            kind="secondary"
            icon="refresh-outline"
            label={copy.reorder}
            disabled={isReorderOff}
            onPress={() => onReorder(order)}
            style={styles.action}
          />
        )}
      </View>
    </View>
  );
}

/**
 * A component of its own because a hook cannot be called under a condition: mounting it just for
 * unfinished orders keeps `useGroupQuestion` from running for the rest.
 */
function GroupQuestion({ order }: { order: CustomerOrder }) {
  const { warning } = useStatusColors();
  const question = useGroupQuestion(order);
  return question && <Text style={[styles.question, { color: warning }]}>{question}</Text>;
}

/**
 * Colour of orders that are neither lost nor finished.
 */
const UNDER_WAY = '#C79A46';

/**
 * `isLost` has to be asked first: a status that is both lost and finished would otherwise get the
 * success colour.
 */
function statusColor(status: OrderStatus): string {
  if (isLost(status)) return commerceColors.error;
  return isFinished(status) ? commerceColors.success : UNDER_WAY;
}

function Figure({ label, bold = false, children }: { label: string; bold?: boolean; children: string }) {
  const { theme } = useTheme();
  return (
    <View style={styles.figure}>
      <Text style={[styles.detail, { color: theme.textSecondary }]}>{label}</Text>
      <Text style={[styles.value, bold && styles.bold, { color: theme.text }]}>{children}</Text>
    </View>
  );
}

/**
 * The card can grow beyond its content, and `marginTop: 'auto'` then pushes the buttons to its
 * lower edge. The buttons share a row evenly where they fit and wrap where they do not.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: spacing.md, padding: spacing.lg, borderWidth: 1, borderRadius: borderRadius.xl },
  top: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.md },
  tile: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.md },
  initial: { ...font.bold, fontSize: 18, lineHeight: 29 },
  // Wide enough for a name: on a small phone the status moves to a line of its own.
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 25 },
  detail: { ...font.regular, fontSize: 12, lineHeight: 20 },
  question: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  items: { ...font.regular, fontSize: 13, lineHeight: 21 },
  figures: { gap: spacing.xs, paddingTop: spacing.md, borderTopWidth: 1 },
  figure: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
  value: { ...font.medium, flexShrink: 1, fontSize: 13, lineHeight: 21 },
  bold: { ...font.bold, fontSize: 15, lineHeight: 25 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: 'auto' },
  action: { flexGrow: 1 },
});
