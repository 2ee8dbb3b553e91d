import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { nextMissionDestination } from '../missionModel';
import { missionStopsCopy } from './missionStops.copy';
import type { StopCommands } from './useStopCommands';

/** What has to set out or to be handed over. Nothing as long as a store is still to be gone to. */
export function lastStepsOf({ navigation }: Order): MissionStop[] {
  const stops = navigation?.stops ?? [];
  if (nextMissionDestination(stops) !== 'customer') return [];
  return stops.filter(({ status }) => status === 'PICKED_UP' || status === 'ON_THE_WAY');
}

type LastStepsProps = { stops: MissionStop[]; commands: StopCommands };

/** Each store's order on its last way, to the customer's door. */
export function LastSteps({ stops, commands: { act, busy } }: LastStepsProps) {
  const copy = missionStopsCopy[useI18n().language];

  return stops.map((stop) => {
    const isUnderWay = stop.status === 'ON_THE_WAY';
    const proof = { pathname: '/(driver)/delivery-proof', params: { orderId: stop.id } } as const;
    return (
      <Button
        key={stop.id}
        label={[isUnderWay ? copy.confirmDelivery : copy.startDelivery, stop.name].filter(Boolean).join(' · ')}
        disabled={busy}
        onPress={() => (isUnderWay ? openScreen(proof) : act(stop, 'journey'))}
      />
    );
  });
}
