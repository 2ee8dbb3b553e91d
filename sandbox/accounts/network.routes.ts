/*
 * Answers an operator's requests for lists and single records of stores, drivers and customers,
 * all read from the world in the request context. The handlers take their records from the
 * caller's own share of it, through `storesOfTenant`, `ownDrivers` and `ownCustomers`, so a record
 * of another operator gets the same 404 as an unknown id. The answers are put together anew for
 * each request by joining a store, driver or order with accounts, applications and reviews.
 * `editorRecord` and `defaultTerms` are exported, so the form of a store's terms is settled here
 * for other modules too.
 */
import { type Context, Hono } from 'hono';
import type { Language } from '../../src/core/market.ts';
import { categoryOf } from '../catalogue/categories.ts';
import { summarise } from '../catalogue/reviews.ts';
import { coverOf, logoOf, streetOf } from '../catalogue/storefront.ts';
import type { Store } from '../catalogue/stores.ts';
import { usualFeeOf } from '../checkout/deliveryPolicies.ts';
import { availabilityOf } from '../driver/presence.routes.ts';
import { createdAt, deliveredAt, isOver, newestFirst, shares } from '../orders/orders.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { CITY_ID } from './areas.ts';
import type { Driver } from './people.ts';
import { cityQuarters, DAMASCUS, quarters } from './places.ts';
import { storesOfTenant } from './relationships.routes.ts';

/** Routes for the stores, drivers and customers of an operator. */
export const network = new Hono<SandboxEnv>()
  .get('/api/tenant/merchants', (c) => {
    const tenantId = tenantIdOf(c);
    const { language } = viewerOf(c);
    const { accounts } = c.var.world;
    return c.json({
      merchants: storesOfTenant(c.var.world, tenantId).map((store) => ({
        id: store.id,
        name: store.name[language],
        status: store.isListed ? 'ACTIVE' : 'PENDING',
        isOpen: store.isOpen,
        contactEmail: accounts.find(({ merchantId }) => merchantId === store.id)?.email,
        phone: store.phone,
        city: quarters[store.quarter].name[language],
        storeCategoryId: categoryOf(store).key,
        storeCategoryLabel: categoryOf(store).name[language],
        deliveryRate: rateOf(usualFeeOf(store, c.var.world)),
        revenueShareSummary: shareText(store, language),
      })),
      coverage: {
        cities: [{ id: CITY_ID, name: DAMASCUS.name[language], zipCodes: ['11000'] }],
        zones: cityQuarters.map(({ id, name }) => ({
          id: `zone-${id}`,
          name: name[language],
          cityId: CITY_ID,
          postalCodes: [],
        })),
      },
    });
  })

  .get('/api/tenant/merchants/:id', (c) => {
    const tenantId = tenantIdOf(c);
    const { language } = viewerOf(c);
    const { accounts } = c.var.world;
    // Searches the operator's own view of the stores. A store that he shares with another operator
    // therefore comes with the terms agreed with him, and not with those of the store's first
    // operator.
    const store = storesOfTenant(c.var.world, tenantId).find((one) => one.id === c.req.param('id'));
    if (!store) return refuse(404, 'There is no such store.');
    const owner = accounts.find(({ merchantId }) => merchantId === store.id);
    // Its zone ids carry the `zone-` prefix, so the assignment below adds the prefix before it
    // compares. The record is spread last into `editor` in the answer, so its keys win over equal
    // ones written above it.
    const editor = editorRecord(store, c.var.world);
    const category = categoryOf(store);
    const address = streetOf(store, viewerOf(c));
    return c.json({
      merchant: {
        id: store.id,
        name: store.name[language],
        email: owner?.email,
        phone: store.phone,
        status: store.isListed ? 'ACTIVE' : 'PENDING',
        address,
      },
      assignment: {
        city: editor.cityIds.includes(CITY_ID) ? DAMASCUS.name[language] : undefined,
        zones: cityQuarters
          .filter(({ id }) => editor.zoneIds.includes(`zone-${id}`))
          .map(({ id, name }) => ({ id: `zone-${id}`, name: name[language] })),
        postalCodes: editor.coveredZipCodes,
      },
      editor: {
        name: store.name[language],
        description: store.description[language],
        phone: store.phone,
        address,
        email: owner?.email,
        // A store has no contact beside its owner.
        contactName: null,
        contactEmail: null,
        contactPhone: null,
        ownerName: owner?.name,
        ownerEmail: owner?.email,
        ownerPhone: owner?.phone,
        storeCategoryId: category.key,
        storeCategoryLabel: category.name[language],
        logoUrl: logoOf(store, viewerOf(c)),
        coverImageUrl: coverOf(store, viewerOf(c)),
        ...editor,
      },
      delivery: { current: rateOf(usualFeeOf(store, c.var.world)) },
      contact: { fullName: owner?.name, email: owner?.email, phone: owner?.phone },
    });
  })

  .get('/api/tenant/drivers', (c) => c.json({ drivers: ownDrivers(c).map((driver) => driverRecord(driver, c)) }))
  .get('/api/tenant/drivers/:id', (c) => {
    // The id may be that of the driver's account, which the lists of a store's own drivers contain.
    const account = c.var.world.accounts.find(({ id }) => id === c.req.param('id'));
    // Accepts the driver's own id or the `driverId` of the account found. If no account has the
    // requested id, the second entry is undefined, which equals no driver's id, and the first
    // entry alone decides.
    const driver = ownDrivers(c).find(({ id }) => [c.req.param('id'), account?.driverId].includes(id));
    return c.json(driver ? driverRecord(driver, c) : refuse(404, 'There is no such driver.'));
  })

  .get('/api/tenant/customers', (c) => c.json({ customers: ownCustomers(c) }))
  .get('/api/tenant/customers/:id', (c) => {
    const customer = ownCustomers(c).find(({ id }) => id === c.req.param('id'));
    return c.json(customer ?? refuse(404, 'There is no such customer.'));
  });

function rateOf(delivery: Store['delivery']) {
  // `feeMinor` counts hundredths of the currency unit: a fixed fee of 150000 becomes 1500. A
  // percentage passes through unchanged.
  const value = delivery.type === 'FIXED' ? delivery.feeMinor / 100 : delivery.percent;
  return { type: delivery.type, value, currency: 'SYP' };
}

function shareText({ terms }: Store, language: Language): string | undefined {
  const share = terms?.merchantRevenueShareOverride;
  // Missing terms and the null of `defaultTerms` both end here. JSON leaves out a key whose value
  // is undefined, so the answer then has no summary at all.
  if (!share) return undefined;
  return language === 'ar' ? `حصة التاجر ${share.value}%` : `The store keeps ${share.value}%`;
}

/** Default terms of a store: it sells to the whole city. */
export const defaultTerms = {
  inactiveReason: '',
  merchantRevenueShareOverride: null,
  cityIds: [CITY_ID],
  zoneIds: cityQuarters.map(({ id }) => `zone-${id}`),
  coveredZipCodes: [],
};

/**
 * The stored terms of a store, with which the operator's form begins. An agreed fee stays in the form while a policy
 * replaces it. Without one, the form shows the usual fee, and another usual fee is another version: otherwise an older
 * form would agree on the earlier one.
 */
export function editorRecord(store: Store, world: World) {
  // For example, a store without an agreed fee or stored terms, whose usual fee is fixed at 150000
  // minor units, gets the version "first FIXED 1500". When the usual fee rises to 200000, the
  // version becomes "first FIXED 2000", though nothing in the store has changed.
  const { type, value } = rateOf(store.hasOwnFee ? store.delivery : usualFeeOf(store, world));
  // The order of the spreads matters. Stored terms replace the defaults key by key, and the
  // computed keys come last, so a version held in the terms is only the first part of the one
  // sent.
  return {
    ...defaultTerms,
    ...store.terms,
    version: `${store.terms?.version ?? 'first'} ${type} ${value}`,
    status: store.isListed ? 'ACTIVE' : 'INACTIVE',
    codEnabled: store.codEnabled ?? true,
    deliveryRate: { type, value },
  };
}

/**
 * A driver has exactly one `tenantId`, whereas a store can work for several operators, so a plain
 * comparison is enough here.
 */
function ownDrivers(c: Context<SandboxEnv>): Driver[] {
  const tenantId = tenantIdOf(c);
  return c.var.world.drivers.filter((driver) => driver.tenantId === tenantId);
}

/**
 * Joins the driver with his account, application, memberships, orders and reviews. Account and
 * application can both be absent, as for the sample drivers. Then `isActive` falls back to true,
 * the plate to a made-up one and `createdAt` to the first order carried, while the email and the
 * document fields stay undefined. An empty plate number in an application is kept, because `??`
 * replaces only null and undefined.
 */
function driverRecord(driver: Driver, c: Context<SandboxEnv>) {
  const { accounts, applications, memberships, orders, reviews } = c.var.world;
  const account = accounts.find(({ driverId }) => driverId === driver.id);
  // Takes the application that stands last in the list, so an earlier one of the same account has
  // no effect on the record.
  const application = applications.findLast(({ accountId }) => accountId === account?.id);
  const { language } = viewerOf(c);
  // One active membership with any store is enough. With memberships in other statuses only, the
  // driver counts as part of the network.
  const isOfStore = memberships.some(({ driverId, status }) => driverId === driver.id && status === 'ACTIVE');
  // Filters by driver alone, so an order counts whichever operator it belongs to. The sequence of
  // the world's list is kept, and `carried[0]` below is the first in that list, not necessarily
  // the oldest by time.
  const carried = orders.filter(({ driverId }) => driverId === driver.id);
  return {
    id: driver.id,
    name: driver.name,
    email: account?.email,
    phone: driver.phone,
    relationshipType: isOfStore ? 'STORE_OWNED' : 'NETWORK',
    isOnline: driver.isOnline,
    isActive: account?.isActive ?? true,
    availabilityState: availabilityOf(driver, c.var.world),
    vehicleType: driver.vehicle,
    city: DAMASCUS.name[language],
    plateNumber: application?.details.vehicle_plate_number ?? plateOf(driver),
    zones: { cities: [DAMASCUS.name[language]], zipCodes: [] },
    totalDeliveries: carried.filter((order) => deliveredAt(order) !== null).length,
    rating: summarise(reviews.filter(({ targetId }) => targetId === driver.id)).average,
    createdAt: application?.updatedAt ?? (carried[0] && createdAt(carried[0])),
    documents: { drivingLicenseNumber: application?.details.driving_license_number },
    documentDetails: application?.documents
      .filter(({ status }) => status === 'READY')
      .map((document) => ({ ...document, field: fieldOf[document.type] })),
  };
}

/** The field of a driver's profile for each type of application document. */
const fieldOf: Record<string, string> = {
  LICENSE: 'drivingLicenseImageRef',
  ID: 'idDocumentImageRef',
  PLATE: 'plateImageRef',
};

/** A made-up plate number, for drivers without an application. Bicycles have none. */
function plateOf({ vehicle, phone }: Driver): string | undefined {
  // Uses the last six characters of the phone number: 0112223344 gives 223344. Two phones with the
  // same ending give the same plate, so it cannot serve as a key.
  return vehicle === 'BICYCLE' ? undefined : phone.slice(-6);
}

/** Customers who have ordered from the operator's stores. */
function ownCustomers(c: Context<SandboxEnv>) {
  const tenantId = tenantIdOf(c, 'view:orders');
  const { accounts, orders } = c.var.world;
  // Orders without a customer are dropped first, since they would otherwise fall together into one
  // group and appear as a single customer. The groups keep the sequence in which their first
  // orders stand in the list.
  const byCustomer = Map.groupBy(
    orders.filter((order) => order.tenantId === tenantId && order.customerId),
    ({ customerId }) => customerId,
  );
  return [...byCustomer].flatMap(([id, own]) => {
    const [latest] = newestFirst(own);
    // `Map.groupBy` makes no empty groups. The check lets the destructuring below rely on an order
    // being there.
    if (!latest) return [];
    // Name, phone and address are those given with the newest order, so a customer who has changed
    // them still appears once. Only the email comes from an account, and it is undefined for
    // customers without one.
    const { customerName: name, customerPhone: phone, address } = latest;
    // Only delivered orders add to the spend, while `ordersCount` takes in all of them. Take three
    // orders: one delivered with a total of 2000000, one over without delivery and one under way.
    // They give `ordersCount` 3, `deliveredOrders` 1, `activeOrders` 1 and `spendCents` 2000000.
    const delivered = own.filter((order) => deliveredAt(order) !== null);
    return {
      id,
      name,
      phone,
      city: address.city,
      address: `${address.street} ${address.houseNumber}`.trim(),
      email: accounts.find(({ customerId }) => customerId === id)?.email,
      ordersCount: own.length,
      deliveredOrders: delivered.length,
      activeOrders: own.filter((order) => !isOver(order)).length,
      spendCents: delivered.reduce((sum, order) => sum + shares(order).total, 0),
      tenantCurrency: 'SYP',
    };
  });
}
