import type { MissionStop } from '@/business/drivers/mission';
import { storeOrderNumber } from '@/business/orders/order';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { driverPortalLabel } from '../../driver.copy';
import { type DriverStep, driverStepOf } from '../driverStep';
import { activeMissionStops, nextMissionDestination, pickupComplete } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import { missionStopsCopy } from './missionStops.copy';
import type { StopCommands } from './useStopCommands';

type StopStepProps = {
  stop: MissionStop;
  /** The mission has other stores, so that this one's button has to be told from theirs. */
  isOneOfSeveral: boolean;
  commands: StopCommands;
};

/** The button for the driver's next step with a store's order. */
export function StopStep({ stop, isOneOfSeveral, commands: { act, busy } }: StopStepProps) {
  const { language } = useI18n();
  const step = driverStepOf(stop);
  const { onPress: take, busy: isSent } = useSinglePress(act);
  if (!step) return null;
  const { accept, confirm } = driverNavigationCopy(language);
  const { startDelivery, confirmDelivery } = missionStopsCopy[language];
  const labels: Record<DriverStep, string[]> = {
    accept: [accept],
    pickup: isOneOfSeveral ? [confirm, stop.name] : [confirm],
    journey: [startDelivery, stop.name],
    handOver: [confirmDelivery, stop.name],
  };
  const label = labels[step].filter(Boolean).join(' · ');
  const proof = { pathname: '/(driver)/delivery-proof', params: { orderId: stop.id } } as const;

  const press = () => {
    if (step === 'handOver') return openScreen(proof);
    if (step !== 'pickup' || !isOneOfSeveral) return take(stop, step);
    // The next store's button appears where this one was, and a pickup cannot be taken back.
    premiumAlert(label, inOwnDirection(storeOrderNumber(stop.id)), [
      { text: driverPortalLabel(language, 'cancel'), style: 'cancel' },
      // It closes at once: on a slow line, the answer may take half a minute.
      { text: confirm, agreesTo: label, onPress: () => void take(stop, step) },
    ]);
  };
  return (
    <Button
      label={label}
      disabled={busy}
      busy={isSent}
      // The button appears where the one for the last step may just have been pressed.
      agreesTo={step}
      onPress={press}
    />
  );
}

/**
 * The stops at which the driver has something to do now: the next store, or all orders for the customer, beginning with
 * those that have not set out yet. What is on its way can always be handed over: the order of another store may join the
 * mission while the driver is at the door. A store that the driver has not accepted keeps nothing from setting out. The
 * first one's step is at the end of the page, the others' below the next stop.
 */
export function stopsToStep(stops: MissionStop[]): MissionStop[] {
  const next = nextMissionDestination(stops);
  const hasAll = activeMissionStops(stops).every((stop) => !stop.accepted || pickupComplete(stop));
  const turnOf = (stop: MissionStop) => {
    if (stop.id === next) return 0;
    return driverStepOf(stop) === 'handOver' ? 2 : 1;
  };
  return stops
    .filter((stop) => driverStepOf(stop) && (turnOf(stop) !== 1 || (hasAll && pickupComplete(stop))))
    .sort((one, other) => turnOf(one) - turnOf(other));
}
