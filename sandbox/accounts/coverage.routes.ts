import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import { type Area, type AreaChange, ancestorsOf, CITY_ID, isCalled, labelOf, zoneOf } from './areas.ts';
import { pageOf } from './geography.routes.ts';
import { DAMASCUS } from './places.ts';
import { permissionsOf } from './rights.ts';
import { TENANT } from './tenant.ts';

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
const changedArea = z
  .strictObject({ nameAr: name, nameEn: name, sortOrder, isActive: z.boolean(), restore: z.boolean() })
  .partial();

/** Where an operator delivers, and how it divides that. */
export const coverage = new Hono<SandboxEnv>()
  .get('/api/tenant/geo', (c) => {
    const { language } = viewerOf(c);
    const { q = '', id, cityId } = c.req.query();
    const zones = areasOf(c).filter((area) => !area.parentId && !area.archivedAt);
    const cityName = DAMASCUS.name[language];
    const found = zones
      .filter((area) => isCalled(area, q) && (!cityId || cityId === CITY_ID))
      .map((area) => ({
        ...{ id: zoneOf(area, c.var.world.areas), name: labelOf(area, language), cityName, regionName: cityName },
        ...{ countryName: language === 'ar' ? 'سوريا' : 'Syria', status: 'ACTIVE', postalCodes: [] },
      }))
      .filter((zone) => !id || zone.id === id);
    const isCovered = zones.length > 0;
    const city = {
      ...{ id: CITY_ID, name: cityName, regionName: cityName, countryName: language === 'ar' ? 'سوريا' : 'Syria' },
      ...{ status: 'ACTIVE', zoneCount: zones.length, postalCodesCount: 0, postalCodes: [] },
      zoneLabels: zones.map((area) => labelOf(area, language)),
    };
    const page = pageOf(c, found, (zone) => zone);
    return c.json({
      metrics: { citiesCount: isCovered ? 1 : 0, zonesCount: zones.length, coveragePostalCodesCount: 0 },
      cities: isCovered ? [city] : [],
      // Who asks for no page wants the whole coverage.
      zones: c.req.query('page') ? page.items : found,
      pagination: { total: page.total, page: page.page, pageSize: page.pageSize },
    });
  })
  .get('/api/tenant/geo/governorates', (c) => c.json(namedPage(c, DAMASCUS.governorateId)))
  .get('/api/tenant/geo/cities', (c) => {
    const { governorateId = DAMASCUS.governorateId } = c.req.query();
    return c.json(namedPage(c, CITY_ID, governorateId === DAMASCUS.governorateId));
  })
  .get('/api/tenant/geo/history', (c) => {
    const tenantId = tenantIdOf(c);
    return c.json(
      pageOf(
        c,
        c.var.world.areaChanges.filter((one) => one.tenantId === tenantId),
        (change) => change,
      ),
    );
  })

  .get('/api/tenant/geo/areas', (c) => {
    const { q = '', id, cityId, governorateId, ancestorId = null, archived } = c.req.query();
    const found = areasOf(c).filter(
      (area) =>
        (archived === 'true') === (area.archivedAt !== null) &&
        isCalled(area, q) &&
        (!cityId || cityId === CITY_ID) &&
        (!governorateId || governorateId === DAMASCUS.governorateId) &&
        // An archived area stands in the list without what was around it.
        (id
          ? [area.id, zoneOf(area, c.var.world.areas)].includes(id)
          : archived === 'true' || area.parentId === ancestorId),
    );
    const canManage = permissionsOf(caller(c).account).includes('manage:locations');
    return c.json({ ...pageOf(c, found, (area) => areaRecord(c, area)), canManage });
  })
  .post('/api/tenant/geo/areas', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:locations');
    const { cityId, placeId: _, parentId = null, ...body } = await readBody(c, newArea);
    if (cityId !== CITY_ID || tenantId !== TENANT.id) {
      refuse(422, 'The operator does not work there.', 'CITY_OUTSIDE_TENANT_SCOPE');
    }
    if (!body.nameAr && !body.nameEn) refuse(422, 'The area needs a name.');
    const common = { id: `area-${crypto.randomUUID()}`, tenantId, isActive: true, archivedAt: null };
    const area: Area = { ...common, ...body, parentId: parentId && findArea(c, parentId).id };
    requireOwnName(c, area);
    c.var.world.areas.push(area);
    return record(c, area, 'AREA_CREATED');
  })
  .patch('/api/tenant/geo/areas/:id', async (c) => {
    tenantIdOf(c, 'manage:locations');
    const area = findArea(c, c.req.param('id'));
    const { restore, ...changes } = await readBody(c, changedArea);
    if (restore && ancestorsOf(area, c.var.world.areas).some(({ archivedAt }) => archivedAt)) {
      refuse(409, 'Restore the area around it first.', 'RESTORE_PARENT_FIRST');
    }
    requireOwnName(c, { ...area, ...changes });
    Object.assign(area, changes, restore && { archivedAt: null });
    return record(c, area, restore ? 'AREA_RESTORED' : 'AREA_UPDATED');
  })
  .delete('/api/tenant/geo/areas/:id', (c) => {
    tenantIdOf(c, 'manage:locations');
    const { areas, clock } = c.var.world;
    const area = findArea(c, c.req.param('id'));
    for (const one of areas) {
      if (one === area || ancestorsOf(one, areas).includes(area)) one.archivedAt ??= clock.text();
    }
    return record(c, area, 'AREA_ARCHIVED');
  });

function areasOf(c: Context<SandboxEnv>): Area[] {
  const tenantId = tenantIdOf(c);
  return c.var.world.areas
    .filter((area) => area.tenantId === tenantId)
    .sort((one, other) => one.sortOrder - other.sortOrder);
}

function findArea(c: Context<SandboxEnv>, id: string): Area {
  return areasOf(c).find((area) => area.id === id) ?? refuse(404, 'There is no such area.');
}

function requireOwnName(c: Context<SandboxEnv>, { id, parentId, nameAr, nameEn }: Area): void {
  const siblings = areasOf(c).filter((area) => area.id !== id && area.parentId === parentId && !area.archivedAt);
  const isTaken = siblings.some((one) => (nameAr && one.nameAr === nameAr) || (nameEn && one.nameEn === nameEn));
  if (isTaken) refuse(409, 'An area there has this name.', 'DUPLICATE_AREA_IN_PARENT');
}

function record(c: Context<SandboxEnv>, area: Area, action: AreaChange['action']): Response {
  const { areaChanges, clock } = c.var.world;
  areaChanges.unshift({
    ...{ id: crypto.randomUUID(), tenantId: area.tenantId, action, createdAt: clock.text() },
    changes: { after: { nameAr: area.nameAr, nameEn: area.nameEn } },
    actorName: caller(c).account.name,
  });
  return c.json(areaRecord(c, area));
}

function areaRecord(c: Context<SandboxEnv>, area: Area) {
  const { areas } = c.var.world;
  const { tenantId: _, ...fields } = area;
  return {
    ...fields,
    cityId: CITY_ID,
    legacyZoneId: zoneOf(area, areas),
    ancestorIds: ancestorsOf(area, areas).map(({ id }) => id),
  };
}

/** The one governorate, or the one city, in which the operator works. */
function namedPage(c: Context<SandboxEnv>, id: string, isInside = true) {
  const { q = '', id: wanted = id } = c.req.query();
  const isFound = isInside && areasOf(c).length > 0 && wanted === id;
  const isNamed = isCalled({ nameAr: DAMASCUS.name.ar, nameEn: DAMASCUS.name.en }, q);
  return pageOf(c, isFound && isNamed ? [{ id, name: DAMASCUS.name[viewerOf(c).language] }] : [], (entry) => entry);
}
