import type { Account } from '../accounts/accounts.ts';
import { type Application, createApplications } from '../accounts/applications.ts';
import { type Area, type AreaChange, createAreas } from '../accounts/areas.ts';
import { createOperatorSettings, type OperatorSettings } from '../accounts/operator.routes.ts';
import { createDrivers, customersOf, type Driver } from '../accounts/people.ts';
import { createRelationships, type Relationship, type RelationshipRequest } from '../accounts/relationships.routes.ts';
import { type Tenant, tenants } from '../accounts/tenant.ts';
import { createOffers, type Offer } from '../catalogue/offers.ts';
import { createReviews, type Review } from '../catalogue/reviews.ts';
import { createStores, type Store } from '../catalogue/stores.ts';
import { type Address, createAddresses } from '../checkout/addresses.ts';
import type { Cart } from '../checkout/carts.ts';
import type { Confirmation } from '../checkout/checkout.ts';
import { createPolicies, type PolicyVersion } from '../checkout/deliveryPolicies.ts';
import { createPricingSettings, type PricingSettings } from '../checkout/pricing.ts';
import { type CashNetwork, createCashNetworks } from '../cod/cash.ts';
import { createTablets, type Tablets } from '../devices/tablets.ts';
import {
  createDirectRequests,
  createRequestSettings,
  type DirectRequest,
  type DirectRequestSettings,
} from '../direct-requests/directRequests.ts';
import { createMemberships, type Membership, noteOwnDriver } from '../driver/memberships.ts';
import { createManualTenantPayouts, type ManualTenantPayout } from '../finance/manualTenantPayouts.ts';
import { createPayoutAccounts, type PayoutAccount } from '../finance/payouts.routes.ts';
import type { MadeStatement, Settlement, StatementNote } from '../finance/statements.ts';
import type { InvoiceNote } from '../finance/tenantBilling.routes.ts';
import { createInitialOrders } from '../orders/initialOrders.ts';
import type { Order } from '../orders/orders.ts';
import { createGateway, type Gateway } from '../payments/gateway.ts';
import { createPayments, type Payments } from '../payments/payments.ts';
import { createReceivingAccounts, type ReceivingAccount } from '../payments/receivingAccounts.ts';
import { createSupport, type Support } from '../support/tickets.ts';
import { timeText } from './clock.ts';

/** All business records of the sandbox: stores, orders, deliveries, payments and the like. */
export type Market = {
  /** When the sandbox began. Only statements and invoices from before have been paid without anybody doing so. */
  startedAt: number;
  /** The operators of the marketplace. */
  tenants: Tenant[];
  /** Applications of users who want to work as a tenant, merchant or driver. The latest is last. */
  applications: Application[];
  stores: Store[];
  areas: Area[];
  areaChanges: AreaChange[];
  operatorSettings: Map<string, OperatorSettings>;
  pricingSettings: Map<string, PricingSettings>;
  relationships: Relationship[];
  relationshipRequests: RelationshipRequest[];
  drivers: Driver[];
  memberships: Membership[];
  orders: Order[];
  addresses: Address[];
  /**
   * The address that each customer has selected for delivery, by customer id. It stays as it was when its entry in the
   * address book is changed, until that is selected again.
   */
  chosenAddresses: Map<string, Address>;
  /** By customer id. */
  carts: Map<string, Cart>;
  /** The result of each confirmed checkout, by customer id and idempotency key. */
  confirmations: Map<string, Confirmation>;
  payments: Payments;
  gateway: Gateway;
  deliveryPolicies: PolicyVersion[];
  offers: Offer[];
  reviews: Review[];
  /** Statements that were paid or confirmed in this run, by statement id. */
  settlements: Map<string, Settlement>;
  /** Statements that tenants have issued to their drivers. The latest is last. */
  madeStatements: MadeStatement[];
  /** By statement id. */
  statementNotes: Map<string, StatementNote>;
  payoutAccounts: PayoutAccount[];
  /** Notes of tenants on the platform's invoices, by invoice id. */
  invoiceNotes: Map<string, InvoiceNote>;
  /** The time at which each notification was read, by notification id. */
  readNotifications: Map<string, string>;
  directRequests: DirectRequest[];
  requestSettings: DirectRequestSettings;
  tablets: Tablets;
  /** Support tickets. */
  support: Support;
  /** The cash from deliveries of each tenant, by tenant id. */
  cashNetworks: Map<string, CashNetwork>;
  /** Accounts at which stores, drivers and tenants receive manual transfers. */
  receivingAccounts: ReceivingAccount[];
  /** Manual payouts of the platform to tenants. The latest is first. */
  manualTenantPayouts: ManualTenantPayout[];
};

export function createMarket(accounts: Account[], now: number): Market {
  const stores = createStores(now);
  const customers = customersOf(accounts);
  const drivers = createDrivers(accounts, now);
  const memberships = createMemberships(drivers, accounts, now);
  const orders = createInitialOrders(stores, customers, now);
  const payments = createPayments();
  const receivingAccounts = createReceivingAccounts(now);
  for (const order of orders) noteOwnDriver({ memberships, stores }, order);
  return {
    startedAt: now,
    tenants: [...tenants],
    applications: createApplications(accounts, now),
    stores,
    areas: createAreas(),
    areaChanges: [],
    operatorSettings: createOperatorSettings(timeText(now)),
    pricingSettings: createPricingSettings(timeText(now)),
    relationships: createRelationships(stores),
    relationshipRequests: [],
    drivers,
    memberships,
    orders,
    cashNetworks: createCashNetworks({ orders, payments }, now),
    receivingAccounts,
    manualTenantPayouts: createManualTenantPayouts(receivingAccounts, now),
    addresses: createAddresses(now),
    chosenAddresses: new Map(),
    settlements: new Map(),
    madeStatements: [],
    statementNotes: new Map(),
    invoiceNotes: new Map(),
    payoutAccounts: createPayoutAccounts(timeText(now)),
    readNotifications: new Map(),
    directRequests: createDirectRequests(customers, now),
    requestSettings: createRequestSettings(now),
    tablets: createTablets(stores, now),
    support: createSupport(orders, now),
    carts: new Map(),
    confirmations: new Map(),
    payments,
    gateway: createGateway(now),
    deliveryPolicies: createPolicies(now),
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
