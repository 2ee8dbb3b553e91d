import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { hasReached } from '@/business/orders/orderStatus';
import { beforeSending } from '@/core/apiError';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { useDriverAcceptMission, useDriverMissions, useDriverMissionTransition } from '../../missions.queries';
import { statusAfter } from '../driverStep';
import { missionCardCopy } from '../missionCard.copy';
import { driverWorkspace } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';

type StopCommand = 'accept' | keyof typeof statusAfter;

function isDone({ accepted, status }: MissionStop, command: StopCommand): boolean {
  return command === 'accept' ? accepted : hasReached(status, statusAfter[command]);
}

/** On a bad line every other read fails, and without one nothing is sent. */
const upToTwice = <Answer>(read: () => Promise<Answer>) => read().catch(read);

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
  const tellFailure = useFailureDialog();

  const send = (missionId: string, command: StopCommand) =>
    command === 'accept'
      ? accept.mutateAsync(missionId)
      : transition.mutateAsync({ missionId, status: statusAfter[command] });

  /** He carries one mission at a time. A list that could not be read is no leave to take a second. */
  async function isBusyElsewhere(stopId: string): Promise<boolean> {
    const known = missions.isError ? undefined : missions.data;
    const feed = known ?? (await beforeSending(upToTwice(() => missions.refetch({ throwOnError: true })))).data;
    const isHere = ({ navigation }: Order) => navigation?.stops.some(({ id }) => id === stopId);
    return driverWorkspace(feed).active.some((mission) => !isHere(mission));
  }

  const { onPress: act, busy } = useSinglePress(async (shown: MissionStop, command: StopCommand) => {
    try {
      if (command === 'accept' && (await isBusyElsewhere(shown.id))) {
        return premiumAlert(copy.accept, missionCardCopy[language].busy);
      }
      const now = (await beforeSending(upToTwice(refresh)))?.navigation?.stops.find(({ id }) => id === shown.id);
      // The answer to the last press was lost.
      if (now && isDone(now, command)) return;
      if (now?.status !== shown.status || now.accepted !== shown.accepted) {
        return premiumAlert(copy.refresh, copy.stale);
      }
      await send(shown.id, command);
    } catch (error) {
      tellFailure(copy.refresh, error, { explain: () => copy.error });
    }
  });

  return { act, busy };
}
