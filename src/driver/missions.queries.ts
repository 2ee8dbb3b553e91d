import { type QueryClient, skipToken, useQueryClient } from '@tanstack/react-query';
import { api } from '@/business/adapter';
import { hasAccepted, type MissionFeed } from '@/business/drivers/drivers.api';
import type { Order, OrderAfterCommand } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { hasStatus } from '@/core/apiError';
import type { JsonRecord } from '@/core/coercion';
import { qk } from '@/core/queryKeys';
import { readTwice } from '@/core/runCommand';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { driverKeys, driverScope, repeatedWhenLost, unlessRefused, useDriverUser } from './driver.queries';
import { feedWithAccepted, feedWithoutOffer, feedWithStep, withStep } from './missions/missionChanges';
import { orderInFeed, withoutExpiredOffers } from './missions/missionModel';

const POLLING_MS = 15_000;

export function useDriverMissions() {
  const user = useDriverUser();
  const feed = useRead({
    queryKey: driverKeys(user).missions,
    queryFn: user ? async () => withoutExpiredOffers(await api().drivers.missions(user)) : skipToken,
    refetchInterval: POLLING_MS,
    ...repeatedWhenLost,
  });
  return unlessRefused(feed);
}

/**
 * One mission of the driver. A mission that was never opened shows what the list knows of it, such as address and cash,
 * also without a connection.
 */
export function useDriverMission(orderId: string | undefined) {
  const user = useDriverUser();
  const cache = useQueryClient();
  const queryKey = qk.driver.mission(orderId || 'missing');
  const mission = useRead({
    queryKey,
    queryFn: user && orderId ? () => readTwice(() => api().drivers.missionDetails(user, orderId)) : skipToken,
    initialData: () => orderInFeed(cache.getQueryData<MissionFeed>(driverKeys(user).missions), orderId),
    refetchInterval: POLLING_MS,
    retry: (failures, error) => {
      const known = cache.getQueryData<Order>(queryKey);
      // Right after accepting, only the app knows of it. The server may need a moment until it finds the mission.
      const isJustAccepted = known?.driverConfirmed && !known.driverAcceptedAt;
      return failures === 0 && Boolean(isJustAccepted) && hasStatus(error, 404);
    },
    retryDelay: 4_000,
  });
  /** The last data, also of an order that is no longer the driver's. It is not for display. */
  return { ...unlessRefused(mission), known: mission.data };
}

type MissionCommand<Input, Result> = {
  /** Commands with the same lock never run at the same time. */
  lock: (input: Input) => string;
  send: (driver: MobileSession, input: Input, views: MissionViews) => Promise<Result>;
  /** Puts the result of the command into the cache. */
  show: (views: MissionViews, result: Result, input: Input) => void;
  showsRefusal?: (input: Input) => boolean;
};

function useMissionCommand<Input, Result>({ lock, send, show, showsRefusal }: MissionCommand<Input, Result>) {
  const cache = useQueryClient();
  return useCommand<Input, Result>({
    role: 'driver',
    lock,
    plan: (driver, input) => send(driver, input, missionViews(cache, driver)),
    show: (_, result, input, driver) => show(missionViews(cache, driver), result, input),
    changes: (_, driver) => driverScope(driver),
    showsRefusal,
  });
}

type MissionViews = ReturnType<typeof missionViews>;

function missionViews(cache: QueryClient, user: MobileSession) {
  const changeFeed = (change: (feed: MissionFeed) => MissionFeed) =>
    cache.setQueryData<MissionFeed>(driverKeys(user).missions, (feed) => feed && change(feed));
  return {
    showFeed(feed: MissionFeed) {
      changeFeed(() => withoutExpiredOffers(feed));
    },
    showMission(mission: OrderAfterCommand) {
      // What was found in the list after a lost answer lacks the route.
      if (mission?.navigation) cache.setQueryData<Order>(qk.driver.mission(mission.id), mission);
    },
    showStep(orderId: string, status: OrderStatus) {
      changeFeed((feed) => feedWithStep(feed, orderId, status));
      cache.setQueriesData<Order>(
        { queryKey: qk.driver.anyMission() },
        (mission) => mission && withStep(mission, orderId, status),
      );
    },
    showAccepted(offered: Order, orderId: string) {
      changeFeed((feed) => feedWithAccepted(feed, offered, orderId, user));
      const feed = cache.getQueryData<MissionFeed>(driverKeys(user).missions);
      // The order may have been opened before, and then taken from the driver.
      cache.setQueryData<Order>(qk.driver.mission(orderId), (known) =>
        hasAccepted(known, orderId) ? known : orderInFeed(feed, orderId),
      );
    },
    dropOffer(order: Order) {
      changeFeed((feed) => feedWithoutOffer(feed, order));
    },
  };
}

/** One lock for accepting and declining: a driver carries one mission at a time. */
const ANSWER = 'answer';

/** Accepts an order that the operator has assigned to the driver, or one store's part of a mission. */
export function useDriverAcceptMission() {
  return useMissionCommand({
    lock: (_orderId: string) => ANSWER,
    send: (driver, orderId) => api().orders.driverAccept(driver, orderId),
    show: ({ showStep }, order, orderId) => showStep(orderId, order?.status ?? 'ASSIGNED'),
  });
}

/**
 * Accepts an offer, or an order without one. `order.offer` names only the orders that the driver has chosen. Resolves
 * to the id of the order to open next.
 */
export function useDriverAcceptAvailableOrder() {
  return useMissionCommand({
    lock: (_order: Order) => ANSWER,
    send: async (driver, { id, offer }, { showFeed, showMission }) => {
      if (!offer) await api().orders.driverAccept(driver, id);
      else showMission(await api().drivers.acceptGroupMission(driver, offer, showFeed));
      return offer?.orderIds[0] ?? id;
    },
    showsRefusal: ({ offer }) => offer !== undefined,
    show: ({ showStep, showAccepted }, orderId, order) =>
      order.offer ? showAccepted(order, orderId) : showStep(orderId, 'ASSIGNED'),
  });
}

/** Declines an offer, always as a whole. */
export function useDriverDeclineAvailableOrder() {
  return useMissionCommand({
    lock: (_order: Order) => ANSWER,
    send: (driver, order, { showFeed }) => api().drivers.declineAvailableMission(driver, order, showFeed),
    showsRefusal: () => true,
    show: ({ dropOffer }, _, order) => dropOffer(order),
  });
}

/** Hands back an order that the operator has assigned to the driver. */
export function useDriverRejectMission() {
  return useMissionCommand({
    lock: (_orderId: string) => ANSWER,
    send: (driver, orderId) => api().orders.driverReject(driver, orderId),
    show: ({ showStep }, _, orderId) => showStep(orderId, 'REJECTED'),
  });
}

type MissionTransitionRequest = {
  /** Id of an order. In a mission of several stores, each store's order has its own. */
  missionId: string;
  status: OrderStatus;
  meta?: JsonRecord;
};

export function useDriverMissionTransition() {
  return useMissionCommand({
    lock: ({ missionId }: MissionTransitionRequest) => missionId,
    send: (driver, { missionId, status, meta }) => api().orders.updateStatus(driver, missionId, status, meta),
    show: ({ showStep }, order, { missionId, status }) => showStep(missionId, order?.status ?? status),
  });
}
