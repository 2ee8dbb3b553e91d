import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { useTheme } from '@/ui/theme/useTheme';
import { localizeDriverMissionStatus } from '../../driverLabels';
import { driverText } from '../../kit/driverText';
import { hasStops, missionStatus, nextMissionDestination, pickupComplete, stopsOnView } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import { DropOffCard } from './DropOffCard';
import { MissionMap } from './MissionMap';
import { dropOffOf, type PlacedStop, pickupOf } from './mapStops';
import { NextIsCustomerCard } from './NextIsCustomerCard';
import { StopCard } from './StopCard';
import type { StopCommands } from './useStopCommands';

type MissionStopsProps = { order: Order; commands: StopCommands };

/** The route of a mission: each store in turn, then the customer. */
export function MissionStops({ order, commands }: MissionStopsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverNavigationCopy(language);
  const [shown, setShown] = useState<PlacedStop>();

  const stops = stopsOnView(order);
  const next = nextMissionDestination(stops);
  const isAtCustomer = next === 'customer';
  const dropOff = dropOffOf(order, language);
  const collected = formatCount(stops.filter(pickupComplete).length, language);

  return (
    <>
      {isAtCustomer && <NextIsCustomerCard place={dropOff} notes={order.notes} onShow={setShown} />}
      <View style={styles.head}>
        <Text role="heading" style={[driverText.title, { color: theme.text }]}>
          {copy.pickup}
        </Text>
        <Text style={[driverText.title, { color: theme.textSecondary }]}>
          {inOwnDirection(`${collected} / ${formatCount(stops.length, language)}`)}
        </Text>
      </View>
      {stops.map((stop, index) => (
        <StopCard
          key={stop.id}
          stop={stop}
          number={index + 1}
          isNext={stop.id === next}
          isOneOfSeveral={stops.length > 1}
          commands={hasStops(order) ? commands : undefined}
          onShow={setShown}
        />
      ))}
      <DropOffCard
        place={dropOff}
        notes={isAtCustomer ? undefined : order.notes}
        stops={stops}
        isNext={isAtCustomer}
        onShow={setShown}
      />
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
