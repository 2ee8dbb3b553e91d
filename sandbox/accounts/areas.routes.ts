/*
 * Lists, creates, changes, archives and restores the delivery areas of an operator and keeps a log
 * of these changes. The routes share world.areas and world.areaChanges, and ownAreas narrows the
 * areas to the caller's tenant. A writing route asks for the right to manage locations, runs its
 * checks, and only then alters the stored areas and ends in recordChange, which logs the action
 * and builds the answer. Archiving marks a whole subtree, while restoring takes back one area at a
 * time.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf } from '../server/viewer.ts';
import { type Area, type AreaChange, ancestorsOf, isCalled, zoneOf } from './areas.ts';
import { assignedCities } from './coverage.routes.ts';
import { directory } from './directory.ts';
import { pageOf } from './geography.routes.ts';
import { permissionsOf } from './rights.ts';

const name = z.string().trim().min(1).max(160).optional();
const sortOrder = z.int().min(0);
const newArea = z.strictObject({
  cityId: z.string(),
  nameAr: name,
  nameEn: name,
  kind: z.enum(['ZONE', 'NEIGHBORHOOD', 'STREET', 'SUBZONE', 'COVERAGE']),
  parentId: z.string().optional(),
  placeId: z.string().optional(),
  sortOrder,
});
/**
 * A missing key leaves its field as it is. Other keys are refused, so a change cannot move an area
 * to another city or parent.
 */
const changedArea = z
  .strictObject({ nameAr: name, nameEn: name, sortOrder, isActive: z.boolean(), restore: z.boolean() })
  .partial();

/** Routes for the delivery areas into which an operator divides its cities. */
export const operatorAreas = new Hono<SandboxEnv>()
  .get('/api/tenant/geo/areas', (c) => {
    const canManage = permissionsOf(caller(c).account).includes('manage:locations');
    return c.json({ ...pageOf(c, matchingAreas(c), (area) => areaRecord(c, area)), canManage });
  })
  .post('/api/tenant/geo/areas', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:locations');
    // A missing parent becomes null, because the filters compare parentId strictly and undefined
    // would not match the top level. The placeId is taken out since it is checked but not stored.
    const { placeId, parentId = null, ...body } = await readBody(c, newArea);
    requirePlace(assignedCities(tenantId, c.var.world), body.cityId, placeId);
    if (!body.nameAr && !body.nameEn) refuse(422, 'The area needs a name.');
    const parent = parentId === null ? undefined : findArea(c, parentId);
    if (parent?.archivedAt || parent?.isActive === false) refuseStale();
    if (parent && parent.cityId !== body.cityId) refuse(422, 'The area around it lies in another city.');
    const common = { id: `area-${crypto.randomUUID()}`, tenantId, isActive: true, archivedAt: null };
    const area: Area = { ...common, ...body, parentId };
    requireOwnName(c, area);
    c.var.world.areas.push(area);
    return recordChange(c, area, 'AREA_CREATED');
  })
  .patch('/api/tenant/geo/areas/:id', async (c) => {
    tenantIdOf(c, 'manage:locations');
    const area = findArea(c, c.req.param('id'));
    const { restore, ...changes } = await readBody(c, changedArea);
    // The two flags must agree: an archived area accepts nothing but a restore, and a live one
    // accepts no restore. Restoring twice therefore ends in a 409.
    if (Boolean(restore) !== (area.archivedAt !== null)) refuseStale();
    if (ancestorsOf(area, c.var.world.areas).some(({ archivedAt }) => archivedAt)) {
      refuse(409, 'Restore the area around it first.', 'RESTORE_PARENT_FIRST');
    }
    // Checks a merged copy before the stored area changes. A restore needs this too, because a
    // sibling may have taken the name while the area was archived.
    requireOwnName(c, { ...area, ...changes });
    // Without a restore the last source is undefined or false, which Object.assign skips, so
    // archivedAt stays as it is.
    Object.assign(area, changes, restore && { archivedAt: null });
    return recordChange(c, area, restore ? 'AREA_RESTORED' : 'AREA_UPDATED');
  })
  .delete('/api/tenant/geo/areas/:id', (c) => {
    tenantIdOf(c, 'manage:locations');
    const { areas, clock } = c.var.world;
    const area = findArea(c, c.req.param('id'));
    if (area.archivedAt) refuseStale();
    // An inner area that was archived earlier keeps its own time through ??=.
    for (const one of areas) {
      if (one === area || ancestorsOf(one, areas).includes(area)) one.archivedAt ??= clock.text();
    }
    return recordChange(c, area, 'AREA_ARCHIVED');
  })
  .get('/api/tenant/geo/history', (c) => {
    const tenantId = tenantIdOf(c);
    const changes = c.var.world.areaChanges.filter((change) => change.tenantId === tenantId);
    return c.json(pageOf(c, changes, (change) => change));
  });

function ownAreas(c: Context<SandboxEnv>): Area[] {
  const tenantId = tenantIdOf(c);
  return c.var.world.areas
    .filter((area) => area.tenantId === tenantId)
    .sort((one, other) => one.sortOrder - other.sortOrder);
}

/** The areas that match the query: direct children when browsing, all descendants when searching. */
function matchingAreas(c: Context<SandboxEnv>): Area[] {
  const { areas } = c.var.world;
  const { q = '', id, cityId, governorateId, ancestorId, archived } = c.req.query();
  const citiesOfGovernorate = assignedCities(tenantIdOf(c), c.var.world)
    .filter(({ ancestorIds }) => !governorateId || ancestorIds[0] === governorateId)
    .map((city) => city.cityId);
  // Archived areas are listed without their hierarchy.
  const isFlat = q !== '' || archived === 'true';
  // With A around B and B around C, browsing with ancestorId A gives B, while searching gives B
  // and C. Browsing without an ancestor gives the areas whose parentId is null.
  const isInside = (area: Area) =>
    ancestorId && isFlat
      ? ancestorsOf(area, areas).some((one) => one.id === ancestorId)
      : isFlat || area.parentId === (ancestorId ?? null);

  return ownAreas(c).filter((area) => {
    // A lookup by id skips the other filters, archived included. It also takes an older zone id:
    // zone-x finds the top-level area-x. The areas inside share that zone id, so the test of
    // parentId keeps them out.
    if (id) return area.id === id || (!area.parentId && zoneOf(area, areas) === id);
    return (
      (!archived || (archived === 'true') === (area.archivedAt !== null)) &&
      (!cityId || area.cityId === cityId) &&
      citiesOfGovernorate.includes(area.cityId) &&
      isCalled(area, q) &&
      isInside(area)
    );
  });
}

function findArea(c: Context<SandboxEnv>, id: string): Area {
  // The id of another operator's area gets the same 404 as an unknown one.
  return ownAreas(c).find((area) => area.id === id) ?? refuse(404, 'There is no such area.');
}

/** Refuses a change because a colleague has archived, restored or deactivated the area meanwhile. */
function refuseStale(): never {
  return refuse(409, 'The area has changed.', 'AREA_CONCURRENT_UPDATE_RETRY');
}

/** Refuses a city that is not assigned to the operator, and a place of the national directory outside that city. */
function requirePlace(cities: ReturnType<typeof assignedCities>, cityId: string, placeId: string | undefined): void {
  const city =
    cities.find((one) => one.cityId === cityId) ??
    refuse(422, 'The operator does not work there.', 'CITY_OUTSIDE_TENANT_SCOPE');
  if (!placeId) return;
  const place = directory.find(({ id }) => id === placeId) ?? refuse(422, 'There is no such place.');
  // The place itself is part of the path, so the entry of the city passes as well. The governorate
  // is compared first, as its code says more than the one for the city.
  const around = [...place.ancestorIds, place.id];
  if (around[0] !== city.ancestorIds[0]) refuse(422, 'It is another governorate.', 'PLACE_OUTSIDE_GOVERNORATE');
  if (!around.includes(city.id)) refuse(422, 'It lies outside the city.', 'PLACE_OUTSIDE_CITY_CONTEXT');
}

/**
 * One equal name in either language is enough for a clash. The area's own id is left out so that a
 * change can keep the name, and missing names do not count, or two areas without an English name
 * would clash.
 */
function requireOwnName(c: Context<SandboxEnv>, { id, cityId, parentId, nameAr, nameEn }: Area): void {
  const isTaken = ownAreas(c).some(
    (one) =>
      one.id !== id &&
      one.cityId === cityId &&
      one.parentId === parentId &&
      !one.archivedAt &&
      ((nameAr && one.nameAr === nameAr) || (nameEn && one.nameEn === nameEn)),
  );
  if (isTaken) refuse(409, 'An area there has this name.', 'DUPLICATE_AREA_IN_PARENT');
}

function recordChange(c: Context<SandboxEnv>, area: Area, action: AreaChange['action']): Response {
  const { areaChanges, clock } = c.var.world;
  // The newest change goes to the front, which is the order in which the history route pages
  // through them.
  areaChanges.unshift({
    id: crypto.randomUUID(),
    tenantId: area.tenantId,
    action,
    createdAt: clock.text(),
    changes: { after: { nameAr: area.nameAr, nameEn: area.nameEn } },
    actorName: caller(c).account.name,
  });
  return c.json(areaRecord(c, area));
}

function areaRecord(c: Context<SandboxEnv>, area: Area) {
  const { areas } = c.var.world;
  const { tenantId: _, ...fields } = area;
  const ancestorIds = ancestorsOf(area, areas).map(({ id }) => id);
  return { ...fields, legacyZoneId: zoneOf(area, areas), ancestorIds };
}
