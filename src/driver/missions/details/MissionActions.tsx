import { View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { isWaitingFor, type OrderStatus } from '@/business/orders/orderStatus';
import { haptics } from '@/platform/haptics';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { driverPortalLabel } from '../../driver.copy';
import { useDriverAcceptMission, useDriverMissionTransition, useDriverRejectMission } from '../../missions.queries';
import { missionState } from '../missionModel';

/** An order that comes with a route has its steps there. */
export function hasMissionActions({ navigation, status }: Order): boolean {
  return !navigation && isWaitingFor(status, 'driver');
}

/** The next step of an order that comes without a route. */
export function MissionActions({ order }: { order: Order }) {
  const { language } = useI18n();
  const label = (key: Parameters<typeof driverPortalLabel>[1]) => driverPortalLabel(language, key);
  const accept = useDriverAcceptMission();
  const reject = useDriverRejectMission();
  const transition = useDriverMissionTransition();
  const tellFailure = useFailureDialog();

  const { id, status } = order;
  const { accepted } = missionState(order);

  const { onPress: perform, busy } = useSinglePress(async (step: string, command: () => Promise<unknown>) => {
    try {
      await command();
      haptics.success();
    } catch (error) {
      tellFailure(step, error);
    }
  });

  const moveTo = (next: OrderStatus) => () => transition.mutateAsync({ missionId: id, status: next });

  if (status === 'ASSIGNED' && !accepted) {
    const half = inButtonRow(2);
    return (
      <View style={buttonRow}>
        <Button
          kind="danger"
          label={label('reject')}
          disabled={busy}
          onPress={() => perform(label('reject'), () => reject.mutateAsync(id))}
          style={half}
        />
        <Button
          label={label('accept')}
          disabled={busy}
          onPress={() => perform(label('accept'), () => accept.mutateAsync(id))}
          style={half}
        />
      </View>
    );
  }
  if (status === 'ASSIGNED') {
    return <Button label={label('markPickedUp')} onPress={() => perform(label('markPickedUp'), moveTo('PICKED_UP'))} />;
  }
  if (status === 'PICKED_UP') {
    return (
      <Button label={label('startJourney')} onPress={() => perform(label('startJourney'), moveTo('ON_THE_WAY'))} />
    );
  }
  const proof = { pathname: '/(driver)/delivery-proof', params: { orderId: id } } as const;
  return <Button icon="camera" label={label('submitPod')} onPress={() => openScreen(proof)} />;
}
