/*
 * Lays out a mission's stops with the next destination first, then the parent's `children`, then
 * the remaining stores and, unless already shown, the customer. One value, `next`, decides this
 * order: it is either "customer" or matched against the ids of the stops. The cards share a single
 * piece of state, the place shown on the map, which they set through `onShow` and which closing
 * the map clears.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { isLost } from '@/business/orders/orderStatus';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { useTheme } from '@/ui/theme/useTheme';
import { localizeDriverMissionStatus } from '../../driverLabels';
import { driverText } from '../../kit/driverText';
import { missionStatus, nextMissionDestination, pickupComplete, stopsOnView } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import { DropOffCard } from './DropOffCard';
import { MissionMap } from './MissionMap';
import { dropOffOf, type PlacedStop, pickupOf } from './mapStops';
import { StopCard } from './StopCard';
import type { StopCommands } from './useStopCommands';

type MissionStopsProps = {
  order: Order;
  commands: StopCommands;
  /** Stands between the next stop and the others. */
  children: ReactNode;
};

/** The route of a mission, which begins with the next stop. Its step is at the end of the page. */
export function MissionStops({ order, commands, children }: MissionStopsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // Undefined means that the map is closed.
  const [shown, setShown] = useState<PlacedStop>();

  const stops = stopsOnView(order);
  const next = nextMissionDestination(stops);
  const isNext = ({ id }: MissionStop) => id === next;
  // A lost stop counts as over just like a collected one, since neither leaves anything to pick
  // up.
  const isOver = (stop: MissionStop) => pickupComplete(stop) || isLost(stop.status);
  // `filter` returns a copy, so sorting does not disturb `stops`, whose order gives the numbers.
  // The sort is stable: with stop 1 collected, 2 next and 3 open, the list reads 3, 1, and stops
  // of the same kind keep their route order.
  const others = stops
    .filter((stop) => !isNext(stop))
    .sort((one, other) => Number(isOver(one)) - Number(isOver(other)));
  // Counts over all stops on view, including the next one, although the heading stands above the
  // others only. With three stops and one collected it reads "1 / 3".
  const collected = formatCount(stops.filter(pickupComplete).length, language);
  const dropOff = dropOffOf(order, language);

  // The number comes from the place in `stops`, not in the sorted list, so a card keeps its number
  // when it moves down after pickup.
  const cardOf = (stop: MissionStop) => (
    <StopCard
      key={stop.id}
      order={order}
      stop={stop}
      number={stops.indexOf(stop) + 1}
      isNext={isNext(stop)}
      isOneOfSeveral={stops.length > 1}
      commands={commands}
      onShow={setShown}
    />
  );
  // Built once and placed at one of two positions below, so the customer appears exactly once.
  const customer = <DropOffCard order={order} place={dropOff} isNext={next === 'customer'} onShow={setShown} />;

  return (
    <>
      {next === 'customer' ? customer : stops.filter(isNext).map(cardOf)}
      {children}
      {others.length > 0 && (
        <View style={styles.head}>
          <Text role="heading" style={[driverText.title, { color: theme.text }]}>
            {driverNavigationCopy(language).pickup}
          </Text>
          <Text style={[driverText.title, { color: theme.textSecondary }]}>
            {inOwnDirection(`${collected} / ${formatCount(stops.length, language)}`)}
          </Text>
        </View>
      )}
      {others.map(cardOf)}
      {next !== 'customer' && customer}
      <MissionMap
        selected={shown}
        stops={[...stops.map((stop) => pickupOf(stop, language)), dropOff]}
        status={localizeDriverMissionStatus(missionStatus(order), language)}
        onClose={() => setShown(undefined)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
});
