/*
 * Serves the delivery policies of an operator: reading the versions kept for one place, adding the
 * next version, and pricing a trip under a draft that is not stored. A place is a scope with its
 * scopeId, and both reading and saving go through ownVersions, which refuses a place outside the
 * operator before it looks up versions. A save appends to the deliveryPolicies of the world and
 * then answers with the same record as a read. The code takes the first entry of a version list as
 * the latest, so it depends on versionsOf giving the newest first.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { DeliveryFeePolicy, DeliveryPolicyScope } from '../../src/tenant/pricing/deliveryPolicy.ts';
import { assignedCities } from '../accounts/coverage.routes.ts';
import { DELIVERY_RADIUS_KM, distanceKm, quarters } from '../accounts/places.ts';
import { storesOfTenant } from '../accounts/relationships.routes.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf } from '../server/viewer.ts';
import { priceTrip } from './deliveryFee.ts';
import {
  effectiveVersion,
  type PolicyVersion,
  platformGovernance,
  platformPolicy,
  versionsOf,
} from './deliveryPolicies.ts';
import { planTrip, routeRecord } from './deliveryTrip.ts';
import { digest } from './quote.ts';

const scopes: [DeliveryPolicyScope, ...DeliveryPolicyScope[]] = [
  'TENANT',
  'GOVERNORATE',
  'CITY',
  'ZONE',
  'AREA',
  'MERCHANT',
];
/**
 * Three fields are checked, but the value is handed on whole, so a policy keeps its other fields
 * when it is saved or priced.
 */
const policy = z.custom<DeliveryFeePolicy>(
  (value) =>
    z.looseObject({ mode: z.string(), minimumFeeMinor: z.int(), zonePrices: z.array(z.object({})) }).safeParse(value)
      .success,
);
const place = { scope: z.enum(scopes), scopeId: z.string().min(1).nullable() };
const newVersion = z.strictObject({
  ...place,
  expectedVersion: z.int().nonnegative(),
  policy,
  effectiveFrom: z.iso.datetime(),
});
const count = z.int().nonnegative();
const simulation = z.strictObject({
  policy,
  distanceMeters: count,
  merchantCount: count,
  pickupCount: count,
  originZoneId: z.string().optional(),
  destinationZoneId: z.string().optional(),
});
/**
 * Both preview shapes are strict, so a body with merchantIds can match this one alone. The handler
 * relies on that when it tells them apart by this key.
 */
const roadPreview = z.strictObject({
  policy,
  ...place,
  merchantIds: z.array(z.string()).min(1).max(26),
  destination: z.object({ lat: z.number().min(-90).max(90), lng: z.number().min(-180).max(180) }),
  destinationZoneId: z.string().min(1),
});

const PAGE_SIZE = 5;

/** The delivery policies of an operator. */
export const deliveryPricing = new Hono<SandboxEnv>()
  .get('/api/tenant/delivery-pricing', (c) => {
    // A query string cannot carry null, so a missing scopeId becomes the null that the TENANT
    // scope requires.
    const { scope, scopeId = null } = c.req.query();
    const named = z.object(place).safeParse({ scope, scopeId });
    return c.json(policyRecord(c, named.data ?? refuse(400, 'There is no such scope.', 'INVALID_QUERY')));
  })
  .patch('/api/tenant/delivery-pricing', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:tenant');
    const { expectedVersion, ...body } = await readBody(c, newVersion);
    const [latest] = ownVersions(c, body);
    // A place without versions counts as version 0, so its first save must expect 0 and becomes
    // version 1.
    const version = latest?.version ?? 0;
    if (expectedVersion !== version) refuse(409, 'Somebody has saved another version.');
    // Locked fields are compared with the latest version, even if that one has yet to take effect.
    // This has to happen before the push, which would make the new policy the latest.
    requireAllowed(body.policy, latest?.policy ?? platformPolicy);
    const { deliveryPolicies, clock } = c.var.world;
    deliveryPolicies.push({
      ...body,
      tenantId,
      id: `policy-${crypto.randomUUID()}`,
      version: version + 1,
      createdAt: clock.text(),
      createdByActorId: caller(c).account.id,
      checksum: digest(JSON.stringify(body.policy)),
    });
    return c.json(policyRecord(c, body));
  })
  .post('/api/tenant/delivery-pricing/preview', async (c) => {
    tenantIdOf(c);
    const body = await readBody(c, z.union([roadPreview, simulation]));
    if (!('merchantIds' in body)) return c.json({ price: priceTrip(body.policy, body) ?? noPrice() });
    const stores = body.merchantIds.map((id) => ownStore(c, id));
    const door = { point: body.destination, zoneId: body.destinationZoneId };
    // One store out of reach refuses the whole trip, because planTrip itself checks no radius.
    if (stores.some(({ quarter }) => distanceKm(quarters[quarter], door.point) > DELIVERY_RADIUS_KM)) noPrice();
    // A draft has no version number. With null, planTrip leaves policyVersion out and routeRecord
    // reports it as null.
    return c.json({ quote: routeRecord(planTrip(stores, door, { policy: body.policy, version: null }) ?? noPrice()) });
  });

const noPrice = () => refuse(422, 'There is no price for this way.');

type Place = Pick<PolicyVersion, 'scope' | 'scopeId'>;

function ownVersions(c: Context<SandboxEnv>, { scope, scopeId }: Place): PolicyVersion[] {
  const tenantId = tenantIdOf(c);
  const { areas } = c.var.world;
  // The checks are functions so that the one for the requested scope runs alone. Otherwise
  // ownStore would refuse every scope whose scopeId is not a store.
  const isOwn = {
    TENANT: () => scopeId === null,
    GOVERNORATE: () => assignedCities(tenantId, c.var.world).some(({ ancestorIds }) => ancestorIds[0] === scopeId),
    CITY: () => assignedCities(tenantId, c.var.world).some(({ cityId }) => cityId === scopeId),
    // A zone is an area without a parent under another prefix: area-mezzeh answers to zone-mezzeh.
    ZONE: () => areas.some(({ id, parentId }) => !parentId && id.replace('area-', 'zone-') === scopeId),
    AREA: () => areas.some(({ id }) => id === scopeId),
    MERCHANT: () => Boolean(ownStore(c, scopeId ?? '')),
  }[scope];
  if (!isOwn()) refuse(404, 'The operator has no such record.');
  return versionsOf(c.var.world, { tenantId, scope, scopeId });
}

function requireAllowed(next: DeliveryFeePolicy, before: DeliveryFeePolicy): void {
  const { parameterLocks, parameterRanges, allowedModes } = platformGovernance;
  // Comparing JSON text lets lists and objects match by content. A field missing on both sides
  // counts as equal, but a different key order counts as a change.
  const textOf = (of: DeliveryFeePolicy, field: string) => JSON.stringify(new Map(Object.entries(of)).get(field));
  const isWithinRanges = Object.entries(parameterRanges ?? {}).every(([field, range]) => {
    // A missing or non-numeric field becomes NaN, which fails both comparisons, so a field with a
    // range must be present as a number.
    const value = Number(textOf(next, field));
    return value >= (range?.min ?? value) && value <= (range?.max ?? value);
  });
  const isFree = parameterLocks.every((field) => textOf(next, field) === textOf(before, field));
  if (!isFree || !isWithinRanges || !allowedModes?.includes(next.mode))
    refuse(422, 'The platform does not allow that.');
}

function ownStore(c: Context<SandboxEnv>, id: string) {
  const tenantId = tenantIdOf(c);
  // The search covers the operator's own stores, so a store of another operator gets the same 404
  // as an unknown id.
  const store = storesOfTenant(c.var.world, tenantId).find((one) => one.id === id);
  return store ?? refuse(404, 'The operator has no such store.');
}

function policyRecord(c: Context<SandboxEnv>, place: Place) {
  const versions = ownVersions(c, place);
  // A missing, zero or unreadable beforeVersion means no upper limit, which gives the first page.
  const before = Number(c.req.query('beforeVersion')) || Number.POSITIVE_INFINITY;
  const older = versions.filter(({ version }) => version < before);
  // With nine versions the first page holds 9 to 5 and names 5 as nextBeforeVersion. The next page
  // holds 4 to 1 and names null.
  const history = older.slice(0, PAGE_SIZE);
  // Taken from the full list, so paging back through the history does not change what counts as
  // latest.
  const [latest] = versions;
  const isNew = !latest && place.scope === 'TENANT';
  return {
    effective: effectiveVersion(c.var.world, { ...place, tenantId: tenantIdOf(c) }) ?? null,
    latest: latest ? { ...latest, policyAdjustedForGovernance: false, draftAuthorized: true } : null,
    latestVersion: latest?.version ?? 0,
    // A new operator starts from the platform's proposal.
    ...(isNew ? { initialProfile: platformPolicy } : { authorizedDefaults: platformPolicy }),
    governance: platformGovernance,
    history,
    nextBeforeVersion: older.length > PAGE_SIZE ? history.at(-1)?.version : null,
  };
}
