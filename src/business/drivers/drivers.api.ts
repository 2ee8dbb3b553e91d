import { z } from 'zod';
import { hasStatus, refusalDetails } from '@/core/apiError';
import { call } from '@/core/call';
import { anyRecord, optionalText } from '@/core/fields';
import { http, httpMultipart } from '@/core/http';
import { listAnswer, listOf } from '@/core/listOf';
import { readTwice, runCommand } from '@/core/runCommand';
import type { MobileSession } from '@/core/session/record';
import { appendFile } from '@/platform/formFile';
import { type Order, type OrderAfterCommand, orderAnswer } from '../orders/order';
import { hasReached } from '../orders/orderStatus';
import type { MissionOffer } from './mission';
import { mapPresence } from './presence';

/** Position of a driver in degrees, with its accuracy in metres. */
export type DriverPositionFix = { lat: number; lng: number; accuracy?: number };
/** `capturedAt` tells the server how old a position is that was sent late. */
type HeartbeatPosition = DriverPositionFix & { capturedAt?: string };

export type DeliveryProof = { kind: string; uri: string; fileName?: string; fileType?: string };

/**
 * An order of the driver's. Once they have accepted one store of a mission, those that are still offered are left out:
 * the server may go on listing them. What is assigned stays, as the operator may have given it to this driver.
 */
const ownOrder = orderAnswer.transform((order) => {
  const { navigation } = order;
  if (!navigation?.stops.some(({ accepted }) => accepted)) return order;
  const stops = navigation.stops.filter(({ accepted, status }) => accepted || hasReached(status, 'ASSIGNED'));
  if (stops.length === navigation.stops.length) return order;
  // The reference may be the number of an order that is left out, which no store on the way would find.
  return { ...order, navigation: { ...navigation, orderReference: undefined, stops } };
});

/** How long an accepted offer waits for the read of its mission, as the line may have died since the answer. */
const MISSION_READ_WITHIN_MS = 2_000;

/**
 * An offer with only the stores that it covers. Another driver may have taken the others of the same mission. If one of
 * its own cannot be told, all that nobody has accepted stay: without it, the cash to collect would be too little.
 */
function withOfferedStops(order: Order): Order {
  const { offer, navigation } = order;
  if (!offer || !navigation) return order;
  const covered = navigation.stops.filter(({ id }) => offer.orderIds.includes(id));
  const isWhole = covered.length >= offer.orderIds.length;
  const stops = isWhole ? covered : navigation.stops.filter(({ accepted }) => !accepted);
  return { ...order, navigation: { ...navigation, stops } };
}

export const missionFeed = z.object({
  /** Undefined when the server has no missions: the driver's work is then in `assignedOrders`. */
  deliveryMissions: listAnswer(ownOrder).optional().catch(undefined),
  availableOffers: listOf(orderAnswer.transform(withOfferedStops)),
  assignedOrders: listOf(ownOrder),
  rejectedOrders: listOf(orderAnswer),
});
export type MissionFeed = z.infer<typeof missionFeed>;

const storedProof = z.object({
  /** Empty when the server did not store the file. */
  url: z.string().catch(''),
  fileRef: optionalText,
  order: orderAnswer.optional().catch(undefined),
});

/** Requests of the signed-in driver: presence, missions and proofs of delivery. */
export const drivers = {
  async profile(): Promise<never> {
    throw new Error('realAdapter.drivers.profile not implemented yet');
  },

  async presence(session: MobileSession) {
    const answer = await http({ path: '/api/driver/presence', ...call(session), mayAnswerNo: true, answer: anyRecord });
    return mapPresence(answer, session);
  },

  /** Tells the server that the driver is still online, with the current position if it is known. */
  async heartbeat(session: MobileSession, position?: HeartbeatPosition) {
    const answer = await http({
      method: 'POST',
      path: '/api/driver/presence/heartbeat',
      ...call(session),
      body: position,
      answer: anyRecord,
    }).catch((error) => {
      // Some servers refuse the heartbeat of whoever is offline, and say so in the refusal. One that is out of order, or
      // wants a new token, may write the same without having looked.
      const refusal = refusalDetails(error);
      if (!hasStatus(error, 400, 403, 409, 422) || refusal.isOnline === undefined) throw error;
      return refusal;
    });
    return mapPresence(answer, session);
  },

  async goOnline(session: MobileSession, position: DriverPositionFix) {
    return changePresence(session, true, () =>
      http({
        method: 'POST',
        path: '/api/driver/presence/online',
        ...call(session),
        body: position,
        answer: anyRecord,
      }),
    );
  },

  async goOffline(session: MobileSession) {
    return changePresence(session, false, () =>
      http({ method: 'POST', path: '/api/driver/presence/offline', ...call(session), answer: anyRecord }),
    );
  },

  /** Goes offline at sign-out, which cannot look again after a lost answer. */
  async endShift(session: MobileSession): Promise<void> {
    await http({ method: 'POST', path: '/api/driver/presence/offline', ...call(session) });
  },

  async missions(session: MobileSession): Promise<MissionFeed> {
    return http({ path: '/api/driver/orders', ...call(session), answer: missionFeed });
  },

  async missionDetails(session: MobileSession, orderId: string, timeoutMs?: number): Promise<Order> {
    return http({
      path: '/api/driver/orders/{orderId}',
      values: { orderId },
      ...call(session),
      timeoutMs,
      answer: ownOrder,
    });
  },

  async acceptGroupMission(session: MobileSession, offer: MissionOffer, show?: ShowFeed): Promise<OrderAfterCommand> {
    const { missionId, orderIds, expectedOfferVersion } = offer;
    const [orderId] = orderIds;
    return runCommand<OrderAfterCommand>({
      record: `mission ${missionId}`,
      intent: 'accept',
      before: undefined,
      send: async () => {
        await http({
          method: 'POST',
          path: '/api/driver/missions/{missionId}/accept',
          values: { missionId },
          ...call(session),
          body: { acceptedOrderIds: orderIds, expectedOfferVersion },
        });
        return drivers.missionDetails(session, orderId, MISSION_READ_WITHIN_MS).catch(() => undefined);
      },
      // Of a server's two lists, perhaps only one says that the order is accepted.
      read: async () => ownOrders(await readFeed(session, show)).find((order) => hasAccepted(order, orderId)),
      isDone: (order) => hasAccepted(order, orderId),
    });
  },

  /**
   * Declines an offered mission, or an assigned order without an offer. When the answer is lost, the decline counts as
   * done once the offer is off the list, or the order no longer the driver's.
   */
  async declineAvailableMission(
    session: MobileSession,
    { id, offer }: Pick<Order, 'id' | 'offer'>,
    show?: ShowFeed,
  ): Promise<void> {
    await runCommand<MissionFeed | undefined>({
      record: `offered ${offer?.missionId ?? id}`,
      intent: 'decline',
      before: undefined,
      send: async () => {
        await (offer ? rejectOffer(session, offer) : rejectOrder(session, id));
        return undefined;
      },
      read: () => readFeed(session, show),
      isDone: (feed) =>
        feed !== undefined &&
        (offer ? feed.availableOffers.every((order) => order.offer?.missionId !== offer.missionId) : !isOwn(feed, id)),
    });
  },

  async uploadDeliveryProof(session: MobileSession, orderId: string, { kind, uri, fileName, fileType }: DeliveryProof) {
    const formData = new FormData();
    formData.append('kind', kind);
    await appendFile(formData, 'file', {
      uri,
      name: fileName || `${kind}-${Date.now()}.jpg`,
      type: fileType || 'image/jpeg',
    });
    return httpMultipart({
      path: '/api/driver/orders/{orderId}/proof',
      values: { orderId },
      ...call(session),
      formData,
      answer: storedProof,
    });
  },
};

/** Whether the driver has accepted the order, which may be one of several in the mission. */
export function hasAccepted(mission: OrderAfterCommand, orderId: string): boolean {
  const stop = mission?.navigation?.stops.find(({ id }) => id === orderId);
  const isItself = mission?.id === orderId;
  return stop?.accepted || (isItself && (mission.driverConfirmed || mission.driverAcceptedAt !== undefined));
}

/** Receives what a command has read after a refusal or a lost answer, so that a lost offer is off the list at once. */
type ShowFeed = (feed: MissionFeed) => void;

/** All orders of the driver. A server that knows missions may list them only there. */
const ownOrders = ({ assignedOrders, deliveryMissions = [] }: MissionFeed) => [...assignedOrders, ...deliveryMissions];

/** Whether the order is the driver's. A route may go on listing one that was handed back, which is then READY. */
const isOwn = (feed: MissionFeed, orderId: string) =>
  ownOrders(feed)
    .flatMap((order) => [order, ...(order.navigation?.stops ?? [])])
    .some(({ id, status }) => id === orderId && hasReached(status, 'ASSIGNED'));

async function readFeed(session: MobileSession, show?: ShowFeed): Promise<MissionFeed> {
  const feed = await readTwice(() => drivers.missions(session));
  show?.(feed);
  return feed;
}

async function changePresence(session: MobileSession, isOnline: boolean, send: () => Promise<unknown>) {
  return runCommand({
    record: 'presence',
    intent: isOnline,
    before: mapPresence({ isOnline: !isOnline }, session),
    send: async () => mapPresence(await send(), session),
    read: () => drivers.presence(session),
    isDone: (presence) => presence.isOnline === isOnline,
  });
}

function rejectOrder(session: MobileSession, orderId: string) {
  return http({
    method: 'POST',
    path: '/api/driver/orders/{orderId}/reject',
    values: { orderId },
    ...call(session),
  });
}

function rejectOffer(session: MobileSession, { missionId, expectedOfferVersion }: MissionOffer) {
  return http({
    method: 'POST',
    path: '/api/driver/missions/{missionId}/reject',
    values: { missionId },
    ...call(session),
    body: { expectedOfferVersion },
  });
}
