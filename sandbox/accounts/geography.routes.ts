import { type Context, Hono } from 'hono';
import type { SandboxEnv } from '../server/requests.ts';
import { customerOf, tenantIdOf, viewerOf } from '../server/viewer.ts';
import type { Words } from '../server/words.ts';
import { type DirectoryPlace, directory } from './directory.ts';
import { cityQuarters, DAMASCUS } from './places.ts';
import { TENANT } from './tenant.ts';

/** Where people live, and the parts of it to which the operator delivers. */
export const geography = new Hono<SandboxEnv>()
  .get('/api/geo/places', (c) => {
    const language = c.req.query('locale') === 'en' ? 'en' : 'ar';
    const { q = '', type, id, parentId, ancestorId, legacyCityId, legacyRegionId } = c.req.query();
    const found = directory.filter(
      (place) =>
        isCalled(place.name, q) &&
        (!type || place.type === type) &&
        (!id || place.id === id) &&
        (!parentId || place.ancestorIds.at(-1) === parentId) &&
        (!ancestorId || place.ancestorIds.includes(ancestorId)) &&
        (!legacyCityId || place.cityId === legacyCityId) &&
        (!legacyRegionId || place.regionId === legacyRegionId),
    );
    return c.json(pageOf(c, found, (place) => ({ ...placeRecord(place), name: place.name[language] })));
  })

  .get('/api/tenant/geo/areas', (c) => {
    tenantIdOf(c);
    const { q = '', cityId, governorateId, ancestorId, archived } = c.req.query();
    const found = areas.filter(
      (area) =>
        archived !== 'true' &&
        isCalled(area.name, q) &&
        (!cityId || cityId === CITY_ID) &&
        (!governorateId || governorateId === DAMASCUS.governorateId) &&
        (ancestorId ? area.parentId === ancestorId : !area.parentId),
    );
    return c.json({ ...pageOf(c, found, areaRecord), canManage: true });
  })

  .get('/api/customer/geography/areas', (c) => {
    customerOf(c);
    const { language } = viewerOf(c);
    const { q = '', placeId, zoneId, parentId, areaId } = c.req.query();
    const found = areas.filter(
      (area) =>
        placeId === DAMASCUS.placeId &&
        isCalled(area.name, q) &&
        (!zoneId || zoneOf(area) === zoneId) &&
        (!areaId || area.id === areaId) &&
        area.parentId === (parentId || null),
    );
    return c.json(
      pageOf(c, found, (area) => ({
        id: area.id,
        name: area.name[language],
        tenantId: TENANT.id,
        zoneId: zoneOf(area),
        areaId: area.id,
      })),
    );
  });

type Area = { id: string; name: Words; parentId: string | null };

export const CITY_ID = 'city-damascus';

/** The quarters of the city, each with its streets. */
const areas = cityQuarters.flatMap(({ id, name, streets }): Area[] => [
  { id: `area-${id}`, name, parentId: null },
  ...streets.map((street, index) => ({ id: `street-${id}-${index + 1}`, name: street, parentId: `area-${id}` })),
]);

function zoneOf({ id, parentId }: Area): string {
  return (parentId ?? id).replace('area-', 'zone-');
}

function areaRecord(area: Area, index: number) {
  return {
    id: area.id,
    legacyZoneId: zoneOf(area),
    cityId: CITY_ID,
    nameAr: area.name.ar,
    nameEn: area.name.en,
    parentId: area.parentId,
    ancestorIds: area.parentId ? [area.parentId] : [],
    kind: area.parentId ? 'STREET' : 'NEIGHBORHOOD',
    sortOrder: index,
    isActive: true,
    archivedAt: null,
  };
}

function placeRecord({ id, type, name, ancestorIds, cityId, regionId }: DirectoryPlace) {
  return {
    id,
    type,
    nameAr: name.ar,
    nameEn: name.en,
    parentId: ancestorIds.at(-1) ?? null,
    ancestorIds,
    governorateId: ancestorIds[0] ?? id,
    legacyCityId: cityId ?? null,
    legacyRegionId: regionId ?? null,
  };
}

function isCalled(name: Words, search: string): boolean {
  const wanted = search.trim().toLowerCase();
  return name.ar.includes(wanted) || name.en.toLowerCase().includes(wanted);
}

function pageOf<Item, Answer>(c: Context, found: Item[], record: (item: Item, index: number) => Answer) {
  const page = Math.max(1, Number(c.req.query('page')) || 1);
  const pageSize = Number(c.req.query('pageSize')) || 20;
  const start = (page - 1) * pageSize;
  return { items: found.slice(start, start + pageSize).map(record), total: found.length, page, pageSize };
}
