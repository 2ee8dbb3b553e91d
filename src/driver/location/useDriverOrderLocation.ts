import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { isLiveTrackingStatus } from '@/business/orders/liveLocation';
import type { Order } from '@/business/orders/order';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { queryClient } from '@/core/queryCache';
import type { MobileSession } from '@/core/session/record';
import { useIsForeground } from '@/platform/useIsForeground';
import { isDriverAtWork, ownerIdOf } from './driverSession';
import {
  type DriverTrackingSnapshot,
  getDriverTrackingSnapshot,
  startDriverBackgroundLocation,
  stopDriverBackgroundLocationForRecord,
} from './sharing';
import { shareFirstPosition } from './sharingTask';
import type { DriverTrackingState } from './trackingRecord';

const SNAPSHOT = ['device', 'driver-location'];
const POLL_MS = 3_000;

/** These stand in the way of every order. */
const REFUSALS: DriverTrackingState[] = ['denied', 'background-denied', 'notification-denied', 'gps-disabled'];

/** Only the driver who carries an order, or is on the way to it, has a position to share for it. */
export function mayShareLocationFor(order: Order, user: MobileSession): boolean {
  const { status, driverId } = order;
  const isAccepted = status !== 'ASSIGNED' || Boolean(order.driverAcceptedAt) || order.driverConfirmed;
  const isOwn = Boolean(driverId) && [user.driverId, user.id, user.authUserId].includes(driverId);
  return isDriverAtWork(user, ownerIdOf(user)) && isLiveTrackingStatus(status) && isAccepted && isOwn;
}

/** Shares the driver's position for the order on view. The share outlives the screen, a start under way does not. */
export function useDriverOrderLocation(order: Order | undefined, locale: Language) {
  const { user } = useAuth();
  const isFocused = useIsFocused();
  const read = useSnapshot();
  const snapshot = read.isError ? undefined : read.data;
  const ownerId = user && ownerIdOf(user);
  const eligible = Boolean(order && user && mayShareLocationFor(order, user));
  const record = snapshot?.record ?? null;
  const isShared = eligible && record?.orderId === order?.id && record?.userId === ownerId;

  const { isStarting, start, cancel } = useStart({ order, user, locale, eligible, isFocused });

  const hasEnded = record !== null && record.orderId === order?.id && !eligible;
  const isOfAnother = record !== null && ownerId !== null && record.userId !== ownerId;
  useEffect(() => {
    if (record && (hasEnded || isOfAnother)) endShare(record).catch(() => undefined);
  }, [record, hasEnded, isOfAnother]);

  async function stop(): Promise<void> {
    cancel();
    if (record && record.orderId === order?.id && record.userId === ownerId) await endShare(record);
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

function visibleState(snapshot: DriverTrackingSnapshot | undefined, isShared: boolean): DriverTrackingState {
  return snapshot && (isShared || REFUSALS.includes(snapshot.state)) ? snapshot.state : 'idle';
}

function useSnapshot(): UseQueryResult<DriverTrackingSnapshot> {
  const isWatched = [useIsFocused(), useIsForeground()].every(Boolean);
  return useQuery({
    queryKey: SNAPSHOT,
    queryFn: getDriverTrackingSnapshot,
    enabled: isWatched,
    staleTime: 0,
    refetchInterval: POLL_MS,
  });
}

const show = (change: (now?: DriverTrackingSnapshot) => DriverTrackingSnapshot | undefined) =>
  queryClient.setQueryData<DriverTrackingSnapshot>(SNAPSHOT, change);

async function readAgain(): Promise<void> {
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
  user: MobileSession | null;
  locale: Language;
  eligible: boolean;
  isFocused: boolean;
};

function useStart({ order, user, locale, eligible, isFocused }: StartOptions) {
  const [isStarting, setStarting] = useState(false);
  const running = useRef<AbortController>(undefined);

  function cancel(): void {
    running.current?.abort();
    running.current = undefined;
    setStarting(false);
  }

  // While the order is being read again, nothing about it has changed.
  const now = order && JSON.stringify([user && ownerIdOf(user), order.id, order.driverId, order.assignedAt, eligible]);
  const [purpose, setPurpose] = useState(now);
  if (now && now !== purpose) setPurpose(now);
  const cancelWhatIsOver = useEffectEvent(cancel);
  useEffect(() => (isFocused && purpose ? () => cancelWhatIsOver() : undefined), [purpose, isFocused]);

  async function start(): Promise<void> {
    if (!eligible || !user || !order || running.current) return;
    const own = new AbortController();
    running.current = own;
    setStarting(true);
    show((held) => held && { ...held, state: 'requesting-permission', errorCode: null });
    try {
      const snapshot = await startDriverBackgroundLocation({
        session: user,
        orderId: order.id,
        locale,
        signal: own.signal,
      });
      if (own.signal.aborted) return;
      show(() => snapshot);
      if (snapshot.state === 'active') void shareFirstPosition().catch(() => undefined);
    } catch {
      if (own.signal.aborted) return;
      await readAgain().catch(() => undefined);
      show((held) => held && { ...held, state: 'error', errorCode: 'LOCATION_START_FAILED' });
    } finally {
      if (running.current === own) {
        running.current = undefined;
        setStarting(false);
      }
    }
  }

  return { isStarting, start, cancel };
}
