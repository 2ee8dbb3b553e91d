/*
 * Reports where an operator's drivers are and what they are carrying. The route narrows the
 * world's drivers to one tenant and counts them, and gridRecord builds the entry for each. The
 * order found by isCarried drives the entry: it decides the live status and is passed on to
 * placeOf as a possible source of the position.
 */
import { Hono } from 'hono';
import type { Driver } from '../accounts/people.ts';
import { DAMASCUS } from '../accounts/places.ts';
import { isWithDriver, type Order, reachedAt, statusOf } from '../orders/orders.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import type { SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, type Viewer, viewerOf } from '../server/viewer.ts';
import { isSignedIn, type World } from '../server/world.ts';
import { isBusy } from './missions.ts';
import { positionOf } from './rides.ts';

/** The live positions of an operator's drivers, with the orders that they carry. */
export const liveGrid = new Hono<SandboxEnv>().get('/api/tenant/live-grid', (c) => {
  const { world } = c.var;
  const tenantId = tenantIdOf(c, 'view:orders');
  const drivers = world.drivers.filter((driver) => driver.tenantId === tenantId);
  const online = drivers.filter(({ isOnline }) => isOnline);
  // Busy drivers are picked from those online, so the available count cannot fall below zero: 5
  // online with 2 busy leaves 3. A driver who goes offline with an order on board is in neither
  // count.
  const busy = online.filter((driver) => isBusy(driver, world));
  return c.json({
    tenantId,
    refreshedAt: world.clock.text(),
    drivers: drivers.map((driver) => gridRecord(driver, world, viewerOf(c))),
    metrics: {
      totalDrivers: drivers.length,
      activeDrivers: busy.length,
      onlineDrivers: online.length,
      busyDrivers: busy.length,
      availableDrivers: online.length - busy.length,
    },
  });
});

/**
 * A driver without an account is reported as ACTIVE, since there is no account that could be
 * suspended.
 */
function gridRecord(driver: Driver, world: World, { language }: Viewer) {
  const { accounts, orders, stores } = world;
  // A mission can hold several orders, but the entry shows just the first one found.
  const order = orders.find((candidate) => candidate.driverId === driver.id && isCarried(candidate));
  const place = placeOf(driver, order, world);
  // A position 119 seconds old is fresh and one of 120 seconds is stale. No position at all counts
  // as stale too.
  const isFresh = place !== null && world.clock.now() - Date.parse(place.at) < 2 * MINUTE;
  return {
    id: driver.id,
    name: driver.name,
    vehicleType: driver.vehicle,
    assignedZones: [DAMASCUS.name[language]],
    accountStatus: (accounts.find(({ driverId }) => driverId === driver.id)?.isActive ?? true) ? 'ACTIVE' : 'SUSPENDED',
    isOnline: driver.isOnline,
    liveStatus: driver.isOnline ? (order ? 'BUSY' : 'IDLE') : 'OFFLINE',
    locationFreshness: isFresh ? 'FRESH' : 'STALE',
    locationSource: order ? 'ACTIVE_ORDER' : 'DRIVER_PRESENCE',
    ...(place && { lastLat: place.lat, lastLng: place.lng, lastAccuracyMeters: 12, lastLocationAt: place.at }),
    currentOrder: order && {
      id: order.id,
      status: statusOf(order),
      assignedAt: reachedAt(order, 'ASSIGNED'),
      merchantName: stores.find(({ id }) => id === order.storeId)?.name[language],
      destinationCity: order.address.city,
      destinationAddress: order.address.street,
    },
  };
}

/**
 * An assigned order that still waits for the driver's answer does not count, so the driver remains
 * IDLE until accepting it.
 */
function isCarried(order: Order): boolean {
  return order.driverAcceptedAt !== null && isWithDriver(order);
}

/**
 * For a signed-in driver the position received for the current order comes first, then the
 * driver's general position. For the others it comes from positionOf, is stamped with the current
 * time and exists only while they are online.
 */
function placeOf(driver: Driver, order: Order | undefined, world: World) {
  if (isSignedIn(world, { driverId: driver.id })) {
    const fix = order?.driverFix;
    if (fix) return { lat: fix.latitude, lng: fix.longitude, at: fix.receivedAt };
    // Without a time of last contact the position is dated 1970, which makes it stale.
    return driver.position && { ...driver.position, at: driver.seenAt ?? timeText(0) };
  }
  const position = positionOf(driver, world);
  return position && driver.isOnline ? { lat: position.lat, lng: position.lng, at: world.clock.text() } : null;
}
