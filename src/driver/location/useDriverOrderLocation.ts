/*
 * Connects the screen of a mission with location sharing, which runs on outside React. A snapshot
 * of the phone's permissions, tasks and stored record is polled into the query cache, and
 * everything the screen shows is derived from it and from the order. Effects end a share whose
 * mission is over or whose owner is another user, and adjust the list of orders when the mission
 * changes. Starting and stopping write their outcome into the same cache entry, so the screen need
 * not wait for the next poll.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Order } from '@/business/orders/order';
import { isWaitingFor } from '@/business/orders/orderStatus';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { queryClient } from '@/core/queryCache';
import type { MobileSession } from '@/core/session/record';
import { useIsForeground } from '@/platform/useIsForeground';
import { useRead } from '@/ui/reads/useRead';
import { isDriverAtWork, ownerIdOf } from './driverSession';
import {
  type DriverTrackingSnapshot,
  getDriverTrackingSnapshot,
  shareFor,
  startDriverBackgroundLocation,
  stopDriverBackgroundLocationForRecord,
} from './sharing';
import { shareFirstPosition } from './sharingTask';
import type { DriverTrackingState } from './trackingRecord';

const SNAPSHOT = ['device', 'driver-location'];
const POLL_MS = 3_000;

/** States that prevent sharing for every order. */
const REFUSALS: DriverTrackingState[] = ['denied', 'background-denied', 'notification-denied', 'gps-disabled'];

/**
 * Ids of the mission's orders that the driver has accepted and not yet handed over. Only for these is the position
 * shared.
 */
export function ordersToShareFor(order: Order, user: MobileSession): string[] {
  const { id, status, driverId, navigation } = order;
  // Some servers do not repeat in a driver's own missions whose they are.
  const isOwn = !driverId || [user.driverId, user.id, user.authUserId].includes(driverId);
  // Without a driver at work nothing may be shared, whatever the order says. The empty list also
  // makes the mission ineligible, which ends a share that is running for it.
  if (!isOwn || !isDriverAtWork(user, ownerIdOf(user))) return [];
  // Any status other than ASSIGNED counts as accepted here. An order still ASSIGNED needs the
  // server's time of acceptance or the app's own confirmation.
  const accepted = status !== 'ASSIGNED' || Boolean(order.driverAcceptedAt) || order.driverConfirmed;
  // Stops, if there are any, take the place of the order itself. With order-0 cancelled, order-1
  // assigned and accepted, and order-2 assigned but not accepted, the result is order-1 alone,
  // even if the order on view reads CANCELLED.
  return (navigation?.stops.length ? navigation.stops : [{ id, status, accepted }])
    .filter((part) => isWaitingFor(part.status, 'driver') && (part.accepted || part.status !== 'ASSIGNED'))
    .map((part) => part.id);
}

/**
 * Shares the driver's position for the mission on view. A share goes on when the screen closes; a start that is still
 * under way is cancelled.
 */
export function useDriverOrderLocation(order: Order | undefined, locale: Language) {
  const { user } = useAuth();
  const isFocused = useIsFocused();
  const read = useSnapshot();
  // After a failed read the older data is not used. The record is then null, so the effects below
  // neither end nor change a share on outdated knowledge.
  const snapshot = read.isError ? undefined : read.data;
  const ownerId = user && ownerIdOf(user);
  const orderIds = order && user ? ordersToShareFor(order, user) : [];
  const eligible = orderIds.length > 0;
  const record = snapshot?.record ?? null;
  const mission = order ? [order, ...(order.navigation?.stops ?? [])] : [];
  // One common id is enough, since the record may still list an order that was handed over, or
  // lack one that was just accepted.
  const isOfMission = record !== null && mission.some(({ id }) => record.orderIds.includes(id));
  const isShared = eligible && isOfMission && record.userId === ownerId;

  const { isStarting, start, cancel } = useStart({ order, orderIds, user, locale, isFocused });

  // While the order is being read, `mission` is empty and `isOfMission` false, so a missing order
  // does not end the share.
  const hasEnded = isOfMission && !eligible;
  const isOfAnother = record !== null && ownerId !== null && record.userId !== ownerId;
  useEffect(() => {
    if (record && (hasEnded || isOfAnother)) endShare(record).catch(() => undefined);
  }, [record, hasEnded, isOfAnother]);

  // The driver has accepted another store's order, or handed one over.
  const wanted = isShared ? orderIds.join() : undefined;
  // The ids are compared as text because `orderIds` is a new array on every render and would run
  // the effect each time. "order-2,order-3" against a stored "order-2" updates the share; equal
  // texts do nothing.
  useEffect(() => {
    const isNew = record && wanted && wanted !== record.orderIds.join();
    if (isNew) shareFor(record, wanted.split(',')).catch(() => undefined);
  }, [record, wanted]);

  async function stop(): Promise<void> {
    // Comes first, so that a start still waiting for a permission cannot begin sharing after the
    // driver has stopped it. A share of another mission or user is left alone, and only the
    // snapshot is read again.
    cancel();
    if (record && isOfMission && record.userId === ownerId) await endShare(record);
    else await readAgain();
  }

  return {
    eligible,
    enabled: isShared && snapshot?.nativeTaskStarted === true,
    state: isStarting && eligible ? 'requesting-permission' : visibleState(snapshot, isShared),
    error: snapshot?.errorCode ?? null,
    lastPublishedAt: (isShared && snapshot?.lastPublishedAt) || null,
    servicesEnabled: snapshot?.servicesEnabled ?? null,
    foregroundPermissionGranted: snapshot?.foregroundPermission.granted ?? false,
    backgroundPermissionGranted: snapshot?.backgroundPermission.granted ?? false,
    notificationPermissionGranted: snapshot?.notificationPermissionGranted ?? false,
    notificationPermissionCanAskAgain: snapshot?.notificationPermissionCanAskAgain ?? false,
    permissionCanAskAgain: Boolean(
      snapshot?.foregroundPermission.canAskAgain && snapshot.backgroundPermission.canAskAgain,
    ),
    start,
    stop,
    retry: start,
  };
}

/**
 * With a share for order-2 running, a screen for order-1 shows idle instead of active, but still
 * shows gps-disabled.
 */
function visibleState(snapshot: DriverTrackingSnapshot | undefined, isShared: boolean): DriverTrackingState {
  return snapshot && (isShared || REFUSALS.includes(snapshot.state)) ? snapshot.state : 'idle';
}

function useSnapshot(): UseQueryResult<DriverTrackingSnapshot> {
  // The array calls both hooks on every render. Joined with `&&`, the second would be skipped
  // while the screen is not focused, which breaks React's rule of a constant hook order.
  const isWatched = [useIsFocused(), useIsForeground()].every(Boolean);
  return useRead({
    queryKey: SNAPSHOT,
    queryFn: getDriverTrackingSnapshot,
    enabled: isWatched,
    refetchInterval: POLL_MS,
  });
}

/**
 * If the change returns undefined, the query cache stays as it is. Updates written as `held &&
 * ...` therefore do nothing before the first snapshot.
 */
const show = (change: (now?: DriverTrackingSnapshot) => DriverTrackingSnapshot | undefined) =>
  queryClient.setQueryData<DriverTrackingSnapshot>(SNAPSHOT, change);

async function readAgain(): Promise<void> {
  // A poll that began earlier could otherwise finish later and put its older snapshot over the new
  // one.
  await queryClient.cancelQueries({ queryKey: SNAPSHOT });
  const snapshot = await getDriverTrackingSnapshot();
  show(() => snapshot);
}

async function endShare(record: NonNullable<DriverTrackingSnapshot['record']>): Promise<void> {
  await stopDriverBackgroundLocationForRecord(record);
  await readAgain();
}

type StartOptions = {
  order: Order | undefined;
  orderIds: string[];
  user: MobileSession | null;
  locale: Language;
  isFocused: boolean;
};

function useStart({ order, orderIds, user, locale, isFocused }: StartOptions) {
  const eligible = orderIds.length > 0;
  const [isStarting, setStarting] = useState(false);
  // Holds the controller of the start under way, and also acts as the lock against a second one. A
  // ref changes at once, whereas `isStarting` would only be up to date after the next render.
  const running = useRef<AbortController>(undefined);

  function cancel(): void {
    running.current?.abort();
    running.current = undefined;
    setStarting(false);
  }

  // Undefined while the order is being read again, which does not cancel a start.
  const now = order && JSON.stringify([user && ownerIdOf(user), order.id, eligible]);
  const [purpose, setPurpose] = useState(now);
  // Setting state while rendering makes React render again at once with the new value. An
  // undefined `now` is skipped, so the last purpose stands until the order is back.
  if (now && now !== purpose) setPurpose(now);
  const cancelWhatIsOver = useEffectEvent(cancel);
  // The work is in the cleanup, which runs when the purpose changes, the screen loses focus or the
  // component unmounts. Through the effect event it calls the current `cancel` without having it
  // as a dependency.
  useEffect(() => (isFocused && purpose ? () => cancelWhatIsOver() : undefined), [purpose, isFocused]);

  /** Resolves to the state to which the start has led, or to undefined if it was cancelled. */
  async function start(): Promise<DriverTrackingState | undefined> {
    if (!eligible || !user || !order || running.current) return;
    const own = new AbortController();
    running.current = own;
    setStarting(true);
    show((held) => held && { ...held, state: 'requesting-permission', errorCode: null });
    try {
      const snapshot = await startDriverBackgroundLocation({
        session: user,
        orderIds,
        locale,
        signal: own.signal,
      });
      // A cancelled start must not write its result, because the cache may already show a later
      // start or stop.
      if (own.signal.aborted) return;
      show(() => snapshot);
      // Not awaited, and a failure is ignored: sharing already runs, and a first position that
      // cannot be sent does not undo it.
      if (snapshot.state === 'active') void shareFirstPosition().catch(() => undefined);
      return snapshot.state;
    } catch {
      if (own.signal.aborted) return;
      // Has to come before the error is shown, since reading again replaces the whole snapshot and
      // would wipe the error out.
      await readAgain().catch(() => undefined);
      show((held) => held && { ...held, state: 'error', errorCode: 'LOCATION_START_FAILED' });
      return 'error';
    } finally {
      // After a cancel, a new start may already hold the ref. Without this comparison, the older
      // one would release the lock of the newer and hide its progress.
      if (running.current === own) {
        running.current = undefined;
        setStarting(false);
      }
    }
  }

  return { isStarting, start, cancel };
}
