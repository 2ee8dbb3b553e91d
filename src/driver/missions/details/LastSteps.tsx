import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { type DriverStep, driverStepOf } from '../driverStep';
import { nextMissionDestination } from '../missionModel';
import { missionStopsCopy } from './missionStops.copy';
import type { StopCommands } from './useStopCommands';

type LastStep = { stop: MissionStop; step: Exclude<DriverStep, 'accept' | 'pickup'> };

/** The steps to the customer: set out and hand over. Empty while a store is left to visit. */
export function lastStepsOf({ navigation }: Order): LastStep[] {
  const stops = navigation?.stops ?? [];
  if (nextMissionDestination(stops) !== 'customer') return [];
  return stops.flatMap((stop) => {
    const step = driverStepOf(stop);
    return step === undefined || step === 'accept' || step === 'pickup' ? [] : [{ stop, step }];
  });
}

type LastStepsProps = { steps: LastStep[]; commands: StopCommands };

/** A button for the next step of each store's order on the way to the customer. */
export function LastSteps({ steps, commands: { act, busy } }: LastStepsProps) {
  const copy = missionStopsCopy[useI18n().language];
  const labels: Record<LastStep['step'], string> = { journey: copy.startDelivery, handOver: copy.confirmDelivery };

  return steps.map(({ stop, step }) => {
    const proof = { pathname: '/(driver)/delivery-proof', params: { orderId: stop.id } } as const;
    return (
      <Button
        key={stop.id}
        label={[labels[step], stop.name].filter(Boolean).join(' · ')}
        disabled={busy}
        // The button appears where "Confirm pickup" may just have been pressed.
        agreesTo={step}
        onPress={() => (step === 'handOver' ? openScreen(proof) : act(stop, step))}
      />
    );
  });
}
