/*
 * Shows the customer's end of a mission: address, order notes, the cash due and the buttons for
 * map and navigation. The stops of the order are filtered to those with cash still open, and that
 * list only decides whether a breakdown by stop follows the buttons. The card keeps no state;
 * pressing the map button hands the place up through `onShow`, so the parent decides what is
 * opened.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { hasReached } from '@/business/orders/orderStatus';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { driverText } from '../../kit/driverText';
import { CashDue } from '../CashDue';
import { activeMissionStops } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import type { MissionMapStop, PlacedStop } from './mapStops';
import { NavigationButtons } from './NavigationButtons';

const { info } = baseColors;

type DropOffCardProps = {
  order: Order;
  /**
   * May lack a position or an address. The card is still drawn then: `copy.missing` takes the
   * place of an empty address, and the buttons check the position when pressed.
   */
  place: MissionMapStop;
  /** All orders are picked up, so the customer is the next stop. */
  isNext: boolean;
  onShow: (stop: PlacedStop) => void;
};

/** The customer's address, and the cash to collect there. */
export function DropOffCard({ order, place, isNext, onShow }: DropOffCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverNavigationCopy(language);
  // With `isNext` the title joins both words, as in "Next · Delivery"; otherwise it is the
  // delivery word alone.
  const title = isNext ? `${copy.next} · ${copy.delivery}` : copy.delivery;
  // No cash is due for an order that is cancelled or already handed over.
  const withCash = activeMissionStops(order.navigation?.stops ?? []).filter(
    ({ status, cash }) => cash !== null && !hasReached(status, 'DELIVERED'),
  );

  // The breakdown needs at least two entries. With cash of 10, null and 5 on three undelivered
  // active stops, `withCash` holds two and both are listed; with 10 and null it holds one, and
  // `CashDue` stands alone.
  return (
    <Card style={isNext && styles.next}>
      <View>
        <View style={styles.head}>
          <Ionicons name="flag" size={20} color={info} />
          <Text fits role="heading" style={[driverText.strong, styles.rest, { color: theme.text }]}>
            {title}
          </Text>
        </View>
        <Text style={[driverText.title, { color: theme.text }]}>{place.name}</Text>
        <Text style={[driverText.body, { color: theme.textSecondary }]}>{place.address || copy.missing}</Text>
        {order.notes && (
          <Text style={[driverText.strong, { color: theme.text }]}>{localeValue(order.notes, language)}</Text>
        )}
      </View>
      <CashDue order={order} caption={copy.cod} />
      <NavigationButtons stop={place} onShow={onShow} />
      {withCash.length > 1 &&
        withCash.map(({ id, name, cash }) => (
          <View key={id} accessible style={styles.part}>
            <Text style={[driverText.body, styles.rest, { color: theme.text }]}>{name}</Text>
            <Text style={[driverText.strong, { color: theme.text }]}>{formatMoney(cash, language)}</Text>
          </View>
        ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  next: { borderWidth: 2.5, borderColor: info },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  rest: { flex: 1 },
  part: { flexDirection: 'row', gap: 12 },
});
