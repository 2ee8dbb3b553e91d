import { useIsFocused, useLocalSearchParams, useRouter } from 'expo-router';
import { useEffect, useRef } from 'react';
import type { Order } from '@/business/orders/order';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { ProofOfDelivery } from '@/ui/proof/ProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { StateCard } from '@/ui/reads/StateCard';
import { driverPortalLabel } from '../../driver.copy';
import { DriverSettlementCard } from '../../home/DriverSettlementCard';
import { orderFailure } from '../../kit/ReadFailure';
import { useDriverMission } from '../../missions.queries';
import { missionState } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import { LastSteps, lastStepsOf } from './LastSteps';
import { LocationSharingCard } from './LocationSharingCard';
import { hasMissionActions, MissionActions } from './MissionActions';
import { MissionStops } from './MissionStops';
import { MissionSummaryCard } from './MissionSummaryCard';
import { useStopCommands } from './useStopCommands';

/** One mission from its acceptance to the door. */
export function DriverMissionDetailsScreen() {
  const { language } = useI18n();
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const mission = useDriverMission(id);
  const commands = useStopCommands(async () => (await mission.refetch({ throwOnError: true })).data);
  useLeaveWhenOver(mission.data);

  const order = mission.data;
  const lastSteps = order ? lastStepsOf(order) : [];

  return (
    <Page
      title={driverPortalLabel(language, 'missionDetails')}
      icon="navigate-outline"
      onRefresh={mission.refetch}
      footer={
        order && hasMissionActions(order) ? (
          <MissionActions order={order} />
        ) : (
          lastSteps.length > 0 && <LastSteps stops={lastSteps} commands={commands} />
        )
      }
    >
      {id === '' ? (
        <StateCard icon="navigate-outline" title={driverPortalLabel(language, 'notFound')} />
      ) : (
        <ReadView
          read={mission}
          failure={{ ...orderFailure(mission, language), retry: driverNavigationCopy(language).refresh }}
        >
          {(shown) => (
            <>
              <MissionSummaryCard order={shown} />
              <MissionStops order={shown} commands={commands} />
              <DriverSettlementCard order={shown} />
              <ProofOfDelivery order={shown} />
              <LocationSharingCard order={shown} />
            </>
          )}
        </ReadView>
      )}
    </Page>
  );
}

/** A mission that ends while the driver looks at it leads back to the list. Elsewhere he is left alone. */
function useLeaveWhenOver(order: Order | undefined): void {
  const router = useRouter();
  const isFocused = useIsFocused();
  const wasCarried = useRef(false);
  const { active, accepted } = order?.navigation ? missionState(order) : { active: true, accepted: false };

  useEffect(() => {
    if (active && accepted) wasCarried.current = true;
    else if (!active && wasCarried.current && isFocused) router.replace('/(driver)/missions');
  }, [active, accepted, isFocused, router]);
}
