/*
 * Draws one store of a mission as a card: a badge with its number or a checkmark, its name,
 * address and status, then navigation, items and possibly a step button. Whether the pickup is
 * complete, whether the stop is lost and whether it is next decide the colours, the wording and
 * which parts appear. The card sends nothing itself; it hands the commands to StopStep, and turns
 * the stop into a map place with pickupOf for NavigationButtons.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { MissionStop } from '@/business/drivers/mission';
import { type Order, storeOrderNumber } from '@/business/orders/order';
import { isLost } from '@/business/orders/orderStatus';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { localizeDriverMissionStatus } from '../../driverLabels';
import { driverText } from '../../kit/driverText';
import { CashDue } from '../CashDue';
import { pickupComplete } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import { type PlacedStop, pickupOf } from './mapStops';
import { NavigationButtons } from './NavigationButtons';
import { StopStep } from './StopStep';
import type { StopCommands } from './useStopCommands';

/**
 * Taken from the fixed palette because the style sheet below is created once, outside the
 * component, where the theme hooks cannot be called.
 */
const { info, white } = baseColors;

type StopCardProps = {
  /**
   * Needed beside the stop for what belongs to the whole order: the cash due and the order
   * reference.
   */
  order: Order;
  stop: MissionStop;
  /**
   * Position shown in the badge, in the digits of the driver's language, until the checkmark
   * replaces it once the pickup is complete.
   */
  number: number;
  /** The driver goes there next. The step there is at the end of the page. */
  isNext: boolean;
  /** The mission has other stores, so that this one's number and button have to be told from theirs. */
  isOneOfSeveral: boolean;
  /**
   * Reaches StopStep only while the stop is neither next nor picked up. Its busy flag disables the
   * button there, so cards that share one object are blocked together while a step is being sent.
   */
  commands: StopCommands;
  onShow: (stop: PlacedStop) => void;
};

/** One store of a mission, with its address and its items. */
export function StopCard({ order, stop, number, isNext, isOneOfSeveral, commands, onShow }: StopCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const copy = driverNavigationCopy(language);
  const isDone = pickupComplete(stop);
  // The order of the tests matters: a completed pickup stays green even if isLost holds as well.
  // The result is a key into both baseColors, for the badge, and signals, for the status text, so
  // a new tone has to exist in both.
  const tone = isDone ? 'success' : isLost(stop.status) ? 'error' : 'info';
  // Being next hides the stop's own status. A completed pickup outranks both, since the card then
  // shows copy.done.
  const status = isNext ? copy.next : localizeDriverMissionStatus(stop.status, language);
  const quiet = [driverText.body, { color: theme.textSecondary }];
  // A single store's number is left out when the order has a reference. With two stores each card
  // shows its own, reference or not.
  const hasOwnNumber = isOneOfSeveral || !order.navigation?.orderReference;

  return (
    <Card style={isNext && styles.next}>
      <View style={styles.head}>
        <View style={[styles.number, { backgroundColor: baseColors[tone] }]}>
          {isDone ? (
            <Ionicons name="checkmark" size={28} color={white} />
          ) : (
            <Text maxFontSizeMultiplier={1.3} style={styles.digit}>
              {formatCount(number, language)}
            </Text>
          )}
        </View>
        <View style={styles.rest}>
          <Text role="heading" style={[driverText.title, { color: theme.text }]}>
            {stop.name || copy.pickup}
          </Text>
          {hasOwnNumber && <Text style={quiet}>{inOwnDirection(storeOrderNumber(stop.id))}</Text>}
          <Text style={quiet}>{stop.address || copy.missing}</Text>
          <Text style={[driverText.strong, { color: signals[tone] }]}>{isDone ? copy.done : status}</Text>
        </View>
      </View>
      {!stop.coordinate && <Text style={quiet}>{copy.missing}</Text>}
      {isNext && <CashDue order={order} />}
      <NavigationButtons stop={pickupOf(stop, language)} onShow={onShow} />
      {stop.items.length > 0 && (
        <Text style={[driverText.body, { color: theme.text }]}>
          {stop.items.map(({ quantity, name }) => `${formatCount(quantity, language)} × ${name}`).join('\n')}
        </Text>
      )}
      {!isNext && !isDone && <StopStep stop={stop} isOneOfSeveral={isOneOfSeveral} commands={commands} />}
    </Card>
  );
}

/**
 * The digit may grow by 1.3 at most with the phone's text size: 22 becomes 28.6 and its line
 * height 32 becomes 41.6, which still fits the badge's 44.
 */
const styles = StyleSheet.create({
  next: { borderWidth: 2.5, borderColor: info },
  head: { flexDirection: 'row', gap: 12 },
  number: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
  digit: { ...font.bold, color: white, fontSize: 22, lineHeight: 32 },
  rest: { flex: 1, gap: 2 },
});
