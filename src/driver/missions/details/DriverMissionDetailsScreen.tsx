/*
 * Shows one mission by the order id in its link and keeps the driver's next step at the end of the
 * page. `useDriverMission` supplies the order, from which status, stops and steps are derived on
 * each render, while `useStopCommands` reads it afresh through the function it is given. Two
 * effects navigate: one returns to the list after a finished mission, the other moves on to a
 * remaining order when this one is taken away. Both act only while the screen is in front.
 */
import { useIsFocused, useLocalSearchParams, useRouter } from 'expo-router';
import { useEffect, useRef } from 'react';
import type { Order } from '@/business/orders/order';
import { useOrderHelp } from '@/tickets/orderHelp';
import { useIsLowWindow } from '@/ui/bottomInset';
import { Button } from '@/ui/controls/Button';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { ProofOfDelivery } from '@/ui/proof/ProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { driverPortalLabel } from '../../driver.copy';
import { DriverSettlementCard } from '../../home/DriverSettlementCard';
import { orderFailure } from '../../kit/ReadFailure';
import { useDriverOrderLocation } from '../../location/useDriverOrderLocation';
import { useDriverMission } from '../../missions.queries';
import { GoneNotice, isGone } from '../GoneNotice';
import {
  activeMissionStops,
  isHandedOver,
  missionState,
  missionStatus,
  nextMissionDestination,
  stopsOnView,
} from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';
import { LocationSharingCard } from './LocationSharingCard';
import { hasMissionActions, MissionActions } from './MissionActions';
import { MissionStops } from './MissionStops';
import { MissionSummaryCard } from './MissionSummaryCard';
import { isSharingRefused, StartSharing } from './SharingControls';
import { StopStep, stopsToStep } from './StopStep';
import { useStopCommands } from './useStopCommands';

/** One mission, from its acceptance to the handover. */
export function DriverMissionDetailsScreen() {
  const { language } = useI18n();
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const mission = useDriverMission(id);
  // Without `throwOnError`, a failed refetch resolves with the data known before, and a command
  // would take that for a fresh read.
  const commands = useStopCommands(async () => (await mission.refetch({ throwOnError: true })).data);
  useLeaveWhenOver(mission.data);
  useRestOfMission(id, mission);

  const order = mission.data;
  const status = order && missionStatus(order);
  const stops = order?.navigation?.stops ?? [];
  // The first step is split off for the end of the page and the others stay among the stops.
  // Without stops to step, `nextStep` is undefined and nothing is drawn.
  const [nextStep, ...otherSteps] = stopsToStep(stops).map((stop) => (
    <StopStep key={stop.id} stop={stop} isOneOfSeveral={stops.length > 1} commands={commands} />
  ));
  // Actions for the mission as a whole take the place of the first stop's step.
  const step = order && hasMissionActions(order) ? <MissionActions order={order} /> : nextStep;
  // On a phone held sideways, the end of the page would be far below the next stop.
  const isLow = useIsLowWindow();

  const help = useOrderHelp(id.slice(-8), driverPortalLabel(language, 'deliveryProblem'));
  const sharing = useDriverOrderLocation(order, language);
  // The customer waits for the driver on the map until the handover. It is not known at first whether the driver shares.
  const offersSharing =
    sharing.eligible && !sharing.enabled && sharing.servicesEnabled !== null && !isSharingRefused(sharing);

  return (
    <Page
      title={driverPortalLabel(language, 'missionDetails')}
      icon="navigate-outline"
      onRefresh={mission.refetch}
      content={(order && nextMissionDestination(stopsOnView(order))) ?? undefined}
      footer={!isLow && step}
    >
      <GoneNotice mission={mission} status={status} />
      {id === '' ? (
        <EmptyState icon="navigate-outline" title={driverPortalLabel(language, 'notFound')} />
      ) : order || !isGone(mission, status) ? (
        <ReadView
          read={mission}
          failure={{ ...orderFailure(mission, language), retry: driverNavigationCopy(language).refresh }}
        >
          {(shown) => (
            <>
              <MissionStops order={shown} commands={commands}>
                {isLow && step}
                {otherSteps}
                {offersSharing && <StartSharing sharing={sharing} />}
                <MissionSummaryCard order={shown} />
              </MissionStops>
              <DriverSettlementCard order={shown} />
              <ProofOfDelivery order={shown} />
              <LocationSharingCard sharing={sharing} isOffered={offersSharing} />
              <Button {...help} />
            </>
          )}
        </ReadView>
      ) : null}
    </Page>
  );
}

/** Returns to the list when the mission is done while its screen is in front. */
function useLeaveWhenOver(order: Order | undefined): void {
  const router = useRouter();
  const isFocused = useIsFocused();
  // Remembers that the mission was seen under way here. One that was already finished when opened
  // stays on view. A ref is enough, as nothing drawn depends on it.
  const wasCarried = useRef(false);
  // Without an order or its route, these defaults satisfy neither branch of the effect: it is not
  // accepted and cannot be done.
  const { active, accepted } = order?.navigation ? missionState(order) : { active: true, accepted: false };
  const isDone = order !== undefined && !active && isHandedOver(order);

  // `isFocused` is among the dependencies so that a mission that ends behind another screen still
  // leads to the list on return.
  useEffect(() => {
    if (active && accepted) wasCarried.current = true;
    else if (isDone && wasCarried.current && isFocused) router.replace('/(driver)/missions');
  }, [active, accepted, isDone, isFocused, router]);
}

/** When the order of this link is taken from the driver, shows the next one of the same mission. */
function useRestOfMission(id: string, mission: ReturnType<typeof useDriverMission>): void {
  const router = useRouter();
  const isFocused = useIsFocused();
  // With orders A and B, losing A leads to B. If B is lost too, its known stops may still list A,
  // and without this memory the screen would swing between them.
  const gone = useRef(new Set<string>());
  // The current read no longer has the order, so the stops come from what was last known of it.
  const stops = isGone(mission, undefined) ? mission.known?.navigation?.stops : undefined;

  useEffect(() => {
    // `setParams` changes the screen in front, which may be another one, such as the proof of delivery.
    if (!stops || !isFocused) return;
    // Added before the search, or the order just lost could be found as its own successor.
    gone.current.add(id);
    const next = activeMissionStops(stops).find((stop) => !gone.current.has(stop.id));
    if (next) router.setParams({ id: next.id });
  }, [id, stops, isFocused, router]);
}
