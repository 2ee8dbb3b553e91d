import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { hasApiErrorCode } from '@/core/apiError';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { useDriverAcceptMission, useDriverMissions, useDriverMissionTransition } from '../../missions.queries';
import { driverWorkspace, missionCardModel } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import { missionStopsCopy } from './missionStops.copy';

export type StopCommand = 'accept' | 'pickup' | 'journey';

/** One step for one store of a mission. A stop that has changed since the driver saw it is left as it is. */
export function useStopCommand(order: Order, refresh: () => Promise<Order | undefined>) {
  const { language } = useI18n();
  const copy = driverNavigationCopy(language);
  const missions = useDriverMissions();
  const accept = useDriverAcceptMission();
  const transition = useDriverMissionTransition();

  const send: Record<StopCommand, (id: string) => Promise<unknown>> = {
    accept: accept.mutateAsync,
    pickup: (missionId) => transition.mutateAsync({ missionId, status: 'PICKED_UP' }),
    journey: (missionId) => transition.mutateAsync({ missionId, status: 'ON_THE_WAY' }),
  };

  /** He carries one mission at a time. A list that could not be read is no leave to take a second. */
  async function isBusyElsewhere(): Promise<boolean> {
    const known = missions.isError ? undefined : missions.data;
    const feed = known ?? (await missions.refetch({ throwOnError: true })).data;
    const { key } = missionCardModel(order);
    return driverWorkspace(feed).active.some((other) => missionCardModel(other).key !== key);
  }

  const { onPress: act, busy } = useSinglePress(async (shown: MissionStop, command: StopCommand) => {
    try {
      if (command === 'accept' && (await isBusyElsewhere())) {
        return premiumAlert(copy.accept, missionStopsCopy[language].busyElsewhere);
      }
      const now = (await refresh())?.navigation?.stops.find(({ id }) => id === shown.id);
      if (now?.status !== shown.status || now.accepted !== shown.accepted) {
        return premiumAlert(copy.refresh, copy.stale);
      }
      await send[command](shown.id);
    } catch (error) {
      // The driver has signed out.
      if (!hasApiErrorCode(error, 'SESSION_CHANGED')) premiumAlert(copy.refresh, copy.error);
    }
  });

  return { act, busy };
}
