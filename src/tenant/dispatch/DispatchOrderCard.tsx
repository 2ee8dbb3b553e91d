/*
 * Draws one order of the dispatch list as a card that can be pressed. It keeps no state of its
 * own: the parent says whether the card is selected, and a press hands the order's id back through
 * onSelect. Values that are missing get a substitute text, so the lines of the card stay in place.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { tenantPresentation } from '../kit/tenantPresentation';
import { orderReference } from '../orders/orderList';
import type { TenantOrderRow } from '../orders/tenantOrders';
import { orderStatusLabel, tenantDispatchCopy } from './dispatch.copy';
import { destinationOf, dispatchStatusOf } from './dispatchOrders';

/**
 * The unknown result lets a handler return anything, a promise included; the card passes it on to
 * ActionPressable.
 */
type DispatchOrderCardProps = { order: TenantOrderRow; isSelected: boolean; onSelect: (orderId: string) => unknown };

export function DispatchOrderCard({ order, isSelected, onSelect }: DispatchOrderCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = tenantDispatchCopy[language];
  // May be empty, and then the card has no badge. READY gets the warning variant, as it waits for
  // a driver, and other statuses get info.
  const status = dispatchStatusOf(order);
  const reference = orderReference(order);
  // Only null and undefined fall back here. The destination further down uses || instead, so that
  // an empty string is replaced too.
  const store = order.merchantName ?? copy.notAvailable;
  const quiet = [styles.note, { color: theme.textSecondary }];
  // The 18 appended to the tint is the alpha part of an eight-digit hex color: 0x18 is 24 of 255,
  // about 9 percent. This works only while theme.tint is a six-digit hex color.
  const colors = isSelected
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}18` }
    : { borderColor: theme.cardBorder, backgroundColor: theme.card };

  return (
    <ActionPressable
      label={`${reference} ${store}`}
      aria-selected={isSelected}
      onPress={() => onSelect(order.id)}
      style={[tenantPresentation.inset, styles.card, colors]}
    >
      <View style={styles.head}>
        <View style={styles.rest}>
          <Text numberOfLines={1} style={[styles.reference, { color: theme.text }]}>
            {inOwnDirection(reference)}
          </Text>
          <Text numberOfLines={1} style={quiet}>
            {store}
          </Text>
        </View>
        {status && (
          <Badge label={orderStatusLabel(status, language)} variant={status === 'READY' ? 'warning' : 'info'} />
        )}
      </View>
      <Text numberOfLines={2} style={[styles.note, { color: theme.text }]}>
        {destinationOf(order, language) || copy.notAvailable}
      </Text>
      <Text style={quiet}>
        {`${formatDate(order.createdAt, 'dateAndTime', language) || '-'} · ${formatMoney(order.total, language)}`}
      </Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4, borderWidth: 1 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  rest: { flex: 1 },
  reference: { ...font.bold, fontSize: 15, lineHeight: 24 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
