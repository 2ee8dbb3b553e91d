import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { MissionStop } from '@/business/drivers/mission';
import { hasReached } from '@/business/orders/orderStatus';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { driverText } from '../../kit/driverText';
import { activeMissionStops } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import type { MissionMapStop, PlacedStop } from './mapStops';
import { NavigationButtons } from './NavigationButtons';

const { info, warning } = baseColors;

type DropOffCardProps = {
  place: MissionMapStop;
  notes: string | undefined;
  stops: MissionStop[];
  /** All orders are picked up, so the customer is the next stop. */
  isNext: boolean;
  onShow: (stop: PlacedStop) => void;
};

/** The customer's address, and the cash to collect there for each store. */
export function DropOffCard({ place, notes, stops, isNext, onShow }: DropOffCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverNavigationCopy(language);
  const title = isNext ? `${copy.next} · ${copy.delivery}` : copy.delivery;

  return (
    <Card style={isNext && styles.next}>
      <View style={styles.head}>
        <Ionicons name="flag" size={28} color={info} />
        <Text role="heading" style={[driverText.title, styles.rest, { color: theme.text }]}>
          {title}
        </Text>
      </View>
      <Text style={[driverText.title, { color: theme.text }]}>{place.name}</Text>
      <Text style={[driverText.body, { color: theme.textSecondary }]}>{place.address || copy.missing}</Text>
      {notes && <Text style={[driverText.body, { color: theme.text }]}>{localeValue(notes, language)}</Text>}
      {/* No cash is due for an order that is cancelled or already handed over. */}
      {activeMissionStops(stops).map(
        ({ id, name, status, cash }) =>
          cash !== null &&
          !hasReached(status, 'DELIVERED') && (
            <View key={id} accessible style={[styles.cash, { backgroundColor: `${warning}1F` }]}>
              <Text style={[driverText.body, { color: theme.text }]}>
                {[copy.cod, name].filter(Boolean).join(' · ')}
              </Text>
              <Text fits style={[styles.amount, { color: theme.text }]}>
                {formatMoney(cash, language)}
              </Text>
            </View>
          ),
      )}
      <NavigationButtons stop={place} onShow={onShow} />
    </Card>
  );
}

const styles = StyleSheet.create({
  next: { borderWidth: 2.5, borderColor: info },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  rest: { flex: 1 },
  cash: { padding: 14, borderRadius: 18 },
  amount: { ...font.bold, fontSize: 28, lineHeight: 44 },
});
