import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { hasReached } from '@/business/orders/orderStatus';
import { beforeSending } from '@/core/apiError';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { useDriverAcceptMission, useDriverMissions, useDriverMissionTransition } from '../../missions.queries';
import { acceptRefusal } from '../acceptRefusal';
import { statusAfter } from '../driverStep';
import { missionCardCopy } from '../missionCard.copy';
import { driverWorkspace } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';

type StopCommand = 'accept' | keyof typeof statusAfter;

function isDone({ accepted, status }: MissionStop, command: StopCommand): boolean {
  return command === 'accept' ? accepted : hasReached(status, statusAfter[command]);
}

export type StopCommands = ReturnType<typeof useStopCommands>;

/**
 * Sends the steps at a mission's stops, one at a time. When a stop has changed since the driver saw it, nothing is
 * sent. `refresh` reads the mission again, and rejects when that fails.
 */
export function useStopCommands(refresh: () => Promise<Order | undefined>) {
  const { language } = useI18n();
  const copy = driverNavigationCopy(language);
  const missions = useDriverMissions();
  const accept = useDriverAcceptMission();
  const transition = useDriverMissionTransition();
  const tellFailure = useFailureDialog();

  const send = (missionId: string, command: StopCommand) =>
    command === 'accept'
      ? accept.mutateAsync(missionId)
      : transition.mutateAsync({ missionId, status: statusAfter[command] });

  /**
   * Whether the driver is on another mission. Only one is allowed at a time, so this rejects when the list cannot be
   * read.
   */
  async function isBusyElsewhere(stopId: string): Promise<boolean> {
    const feed = missions.data ?? (await beforeSending(missions.refetch({ throwOnError: true }))).data;
    const isHere = ({ navigation }: Order) => navigation?.stops.some(({ id }) => id === stopId);
    return driverWorkspace(feed).active.some((mission) => !isHere(mission));
  }

  const { onPress: act, busy } = useSinglePress(async (shown: MissionStop, command: StopCommand) => {
    try {
      if (command === 'accept' && (await isBusyElsewhere(shown.id))) {
        return premiumAlert(copy.accept, missionCardCopy[language].busy);
      }
      const now = (await beforeSending(refresh()))?.navigation?.stops.find(({ id }) => id === shown.id);
      // The step was carried out by the last press, whose answer was lost.
      if (now && isDone(now, command)) return;
      if (now?.status !== shown.status || now.accepted !== shown.accepted) {
        return premiumAlert(copy.refresh, copy.stale);
      }
      await send(shown.id, command);
    } catch (error) {
      const explain = command === 'accept' ? acceptRefusal : reasonBesidesChange;
      tellFailure(copy.refresh, error, { explain: () => explain(error, language) ?? copy.error });
    }
  });

  return { act, busy };
}
