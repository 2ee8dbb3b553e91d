import type { OrderStatus } from '../orders/orderStatus';

/** Orders that the server offers to a driver: those of several stores for one customer come as one. */
export type MissionOffer = {
  missionId: string;
  orderIds: [string, ...string[]];
  /** Goes back to the server as it came, so that nobody accepts an offer that has changed since. */
  expectedOfferVersion: unknown;
  expiresAt: string;
};

type Coordinate = { latitude: number; longitude: number };

/** One store's part of a mission. Its id is the order's. */
export type MissionStop = {
  id: string;
  name: string;
  address: string;
  coordinate: Coordinate;
  status: OrderStatus;
  accepted: boolean;
  /** The cash to collect, in digits; null when there is none. */
  codAmountMinor: string | null;
  currency: string;
  items: { quantity: number; name: string }[];
};

/** The way of a mission: the stores in the order of the route, then the customer. */
export type MissionNavigation = {
  missionId: string;
  orderReference?: string;
  stops: MissionStop[];
  destination: { coordinate: Coordinate };
};
