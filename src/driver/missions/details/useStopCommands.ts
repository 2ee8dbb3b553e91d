import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { hasApiErrorCode } from '@/core/apiError';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { useDriverAcceptMission, useDriverMissions, useDriverMissionTransition } from '../../missions.queries';
import { missionCardCopy } from '../missionCard.copy';
import { driverWorkspace } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';

type StopCommand = 'accept' | 'pickup' | 'journey';

export type StopCommands = ReturnType<typeof useStopCommands>;

/**
 * One step at a time for one store of a mission. A stop that has changed since the driver saw it is left as it is.
 * `refresh` reads the mission again, and fails when that fails.
 */
export function useStopCommands(refresh: () => Promise<Order | undefined>) {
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
  async function isBusyElsewhere(stopId: string): Promise<boolean> {
    const known = missions.isError ? undefined : missions.data;
    const feed = known ?? (await missions.refetch({ throwOnError: true })).data;
    const isHere = ({ navigation }: Order) => navigation?.stops.some(({ id }) => id === stopId);
    return driverWorkspace(feed).active.some((mission) => !isHere(mission));
  }

  const { onPress: act, busy } = useSinglePress(async (shown: MissionStop, command: StopCommand) => {
    try {
      if (command === 'accept' && (await isBusyElsewhere(shown.id))) {
        return premiumAlert(copy.accept, missionCardCopy[language].busy);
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
