/*
 * Tells a driver's presence and changes it: going online and the heartbeat record a position, and
 * going offline hands back the orders that still wait for an answer. Each route changes the driver
 * in the world first and then derives the answer from that state, so availability is not stored
 * and cannot go stale.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { DriverPresence } from '../../src/business/drivers/presence.ts';
import type { Driver } from '../accounts/people.ts';
import { cityQuarters, DELIVERY_RADIUS_KM, distanceKm, inCountry } from '../accounts/places.ts';
import { readBody, type SandboxEnv } from '../server/requests.ts';
import { driverOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { isBusy, unansweredOrders } from './missions.ts';
import { giveBack } from './rides.ts';

const position = z.looseObject({ lat: z.number().min(-90).max(90), lng: z.number().min(-180).max(180) });

export const driverPresence = new Hono<SandboxEnv>()
  .get('/api/driver/presence', (c) => c.json(presenceOf(driverOf(c), c.var.world)))
  .post('/api/driver/presence/online', async (c) => {
    const driver = driverOf(c);
    moveTo(driver, await readBody(c, position), c.var.world);
    driver.isOnline = true;
    return c.json(presenceOf(driver, c.var.world));
  })
  .post('/api/driver/presence/heartbeat', async (c) => {
    const driver = driverOf(c);
    const body = await readBody(c, position.optional());
    // A heartbeat without a body leaves both the position and the time last seen as they were.
    if (body) moveTo(driver, body, c.var.world);
    return c.json(presenceOf(driver, c.var.world));
  })
  .post('/api/driver/presence/offline', (c) => {
    const driver = driverOf(c);
    driver.isOnline = false;
    // Only unanswered orders go back to be offered again. Orders that the driver has accepted stay
    // with the driver.
    for (const order of unansweredOrders(driver, c.var.world)) giveBack(c.var.world, order, 'SYSTEM');
    return c.json(presenceOf(driver, c.var.world));
  });

function moveTo(driver: Driver, at: z.infer<typeof position>, { clock }: World): void {
  driver.position = inCountry(at);
  driver.seenAt = clock.text();
}

/**
 * The order of the checks matters: a busy driver outside every quarter's radius is BUSY, and
 * presenceOf then reports COVERED. An online driver without a position is OUTSIDE_COVERAGE, and
 * only AVAILABLE makes a driver eligible for dispatch.
 */
export function availabilityOf(driver: Driver, world: World): DriverPresence['availabilityState'] {
  const { position: at } = driver;
  if (!driver.isOnline) return 'OFFLINE';
  if (isBusy(driver, world)) return 'BUSY';
  const covered = at && cityQuarters.some((quarter) => distanceKm(quarter, at) <= DELIVERY_RADIUS_KM);
  return covered ? 'AVAILABLE' : 'OUTSIDE_COVERAGE';
}

function presenceOf(driver: Driver, world: World) {
  const availabilityState = availabilityOf(driver, world);
  return {
    driverId: driver.id,
    tenantId: driver.tenantId,
    isOnline: driver.isOnline,
    availabilityState,
    dispatchEligible: availabilityState === 'AVAILABLE',
    coverageState: availabilityState === 'OUTSIDE_COVERAGE' ? 'OUTSIDE_COVERAGE' : 'COVERED',
    lastLat: driver.position?.lat,
    lastLng: driver.position?.lng,
    lastSeenAt: driver.seenAt ?? undefined,
    merchantIds: [],
    serviceContext: {},
  } satisfies Partial<DriverPresence>;
}
