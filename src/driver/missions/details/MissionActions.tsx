/*
 * Offers the next step of an order that has no stops, at the end of the page. The step is derived
 * from the order's status and acceptance on each render, so the buttons follow the order's data
 * and there is no step kept in state. Commands run through one `useSinglePress`, whose `busy` flag
 * disables both buttons; handing over is the exception, as it only opens the proof screen.
 */
import { View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { isWaitingFor } from '@/business/orders/orderStatus';
import { haptics } from '@/platform/haptics';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { finalButtonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { driverPortalLabel } from '../../driver.copy';
import { useDriverAcceptMission, useDriverMissionTransition, useDriverRejectMission } from '../../missions.queries';
import { acceptRefusal } from '../acceptRefusal';
import { type DriverStep, driverStepOf, statusAfter } from '../driverStep';
import { hasStops, missionState } from '../missionModel';

/** Whether the order's next step is at the end of the page. An order with a route has its steps at the stops. */
export function hasMissionActions(order: Order): boolean {
  // Both conditions are needed: an order with stops shows its steps at those stops, and buttons
  // here as well would offer them twice.
  return !hasStops(order) && isWaitingFor(order.status, 'driver');
}

/** The buttons for the next step of an order without a route. */
export function MissionActions({ order }: { order: Order }) {
  const { language } = useI18n();
  const label = (key: Parameters<typeof driverPortalLabel>[1]) => driverPortalLabel(language, key);
  const accept = useDriverAcceptMission();
  const reject = useDriverRejectMission();
  const transition = useDriverMissionTransition();
  const tellFailure = useFailureDialog();

  const { id, status } = order;
  const step = driverStepOf({ status, accepted: missionState(order).accepted });

  // Shared by rejecting, accepting and the status changes. `title` names the action in the failure
  // dialog, and the `catch` handles a failed command here, so the rejection does not travel on to
  // the caller.
  const { onPress: perform, busy } = useSinglePress(async (title: string, command: () => Promise<unknown>) => {
    try {
      await command();
      // Stands after the `await`, so the success signal is given only once the command has
      // resolved.
      haptics.success();
    } catch (error) {
      // Rejecting is offered only at the accept step, so a failed rejection is explained by
      // `acceptRefusal` too. The later steps use `reasonBesidesChange`.
      const explain = step === 'accept' ? acceptRefusal : reasonBesidesChange;
      tellFailure(title, error, { explain: () => explain(error, language) });
    }
  });

  // Must stay below the hooks: React needs the same hooks in the same order on each render, even
  // when the order has no step left.
  if (!step) return null;
  // `satisfies` makes the compiler demand a label for each `DriverStep`, so a newly added step
  // cannot be left without one.
  const labels = {
    accept: label('accept'),
    pickup: label('markPickedUp'),
    journey: label('startJourney'),
    handOver: label('submitPod'),
  } satisfies Record<DriverStep, string>;

  // Accepting has a mutation of its own, while `pickup` and `journey` send the status found in
  // `statusAfter`. Handing over returns early, before `perform`, because no command is sent from
  // here.
  function take(next: DriverStep) {
    if (next === 'handOver') return openScreen({ pathname: '/(driver)/delivery-proof', params: { orderId: id } });
    return perform(labels[next], () =>
      next === 'accept' ? accept.mutateAsync(id) : transition.mutateAsync({ missionId: id, status: statusAfter[next] }),
    );
  }

  // Names the order and the step together: for id 42 it changes from "42 accept" to "42 pickup"
  // once the order is accepted. Both buttons of one step carry the same text.
  const terms = `${id} ${step}`;
  const half = inButtonRow(2);
  return (
    <View style={finalButtonRow}>
      {step === 'accept' && (
        <Button
          kind="danger"
          label={label('reject')}
          disabled={busy}
          agreesTo={terms}
          onPress={() => perform(label('reject'), () => reject.mutateAsync(id))}
          style={half}
        />
      )}
      <Button
        icon={step === 'handOver' ? 'camera' : undefined}
        label={labels[step]}
        disabled={busy}
        agreesTo={terms}
        onPress={() => take(step)}
        style={half}
      />
    </View>
  );
}
