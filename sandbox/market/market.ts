import type { Account } from '../accounts.ts';
import { type Address, createAddresses } from './addresses.ts';
import type { Cart } from './carts.ts';
import {
  createDirectRequests,
  createRequestSettings,
  type DirectRequest,
  type DirectRequestSettings,
} from './directRequests.ts';
import { createOrders } from './history.ts';
import { createOffers, type Offer } from './offers.ts';
import type { Order } from './orders.ts';
import { createDrivers, customersOf, type Driver } from './people.ts';
import { createReviews, type Review } from './reviews.ts';
import type { StatementStage } from './statements.ts';
import { createStores, type Store } from './stores.ts';

/** The business of the sandbox: what all roles buy, sell, carry and are paid for. */
export type Market = {
  stores: Store[];
  drivers: Driver[];
  orders: Order[];
  addresses: Address[];
  /** The address that each customer has chosen for the next orders. */
  chosenAddresses: Map<string, string>;
  /** By customer. */
  carts: Map<string, Cart>;
  offers: Offer[];
  reviews: Review[];
  /** The statements that somebody has paid or confirmed here, by their id. */
  statementStages: Map<string, { stage: StatementStage; stageAt: string }>;
  /** When each notification was read, by its id. */
  readNotifications: Map<string, string>;
  directRequests: DirectRequest[];
  requestSettings: DirectRequestSettings;
};

export function createMarket(accounts: Account[]): Market {
  const now = Date.now();
  const stores = createStores(now);
  const customers = customersOf(accounts);
  const drivers = createDrivers(accounts, now);
  return {
    stores,
    drivers,
    orders: createOrders(stores, customers, now),
    addresses: createAddresses(now),
    chosenAddresses: new Map(),
    statementStages: new Map(),
    readNotifications: new Map(),
    directRequests: createDirectRequests(customers, now),
    requestSettings: createRequestSettings(now),
    carts: new Map(),
    offers: createOffers(stores, now),
    reviews: [
      ...createReviews(
        'MERCHANT',
        stores.map(({ id }) => id),
        now,
      ),
      ...createReviews(
        'DRIVER',
        drivers.map(({ id }) => id),
        now,
      ),
    ],
  };
}
