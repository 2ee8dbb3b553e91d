/*
 * Answers two searches, both paged by pageOf: one over the fixed directory, one over the areas in
 * the world that the request carries. The two meet in cityId, since an area is tied to its city by
 * the id from the registration forms.
 */
import { type Context, Hono } from 'hono';
import type { SandboxEnv } from '../server/requests.ts';
import { customerOf, viewerOf } from '../server/viewer.ts';
import { isCalled, isServed, labelOf, zoneOf } from './areas.ts';
import { type DirectoryPlace, directory } from './directory.ts';

/** Routes for the national directory of places, and for the areas that customers choose in an address. */
export const geography = new Hono<SandboxEnv>()
  .get('/api/geo/places', (c) => {
    const language = c.req.query('locale') === 'en' ? 'en' : 'ar';
    const { q = '', type, id, parentId, ancestorId, legacyCityId, legacyRegionId } = c.req.query();
    // An empty or missing parameter does not filter. With gov-rif-dimashq, parentId gives only the
    // districts directly below it, while ancestorId also gives their towns and villages.
    const found = directory.filter(
      (place) =>
        isCalled({ nameAr: place.name.ar, nameEn: place.name.en }, q) &&
        (!type || place.type === type) &&
        (!id || place.id === id) &&
        (!parentId || place.ancestorIds.at(-1) === parentId) &&
        (!ancestorId || place.ancestorIds.includes(ancestorId)) &&
        (!legacyCityId || place.cityId === legacyCityId) &&
        (!legacyRegionId || place.regionId === legacyRegionId),
    );
    return c.json(pageOf(c, found, (place) => ({ ...placeRecord(place), name: place.name[language] })));
  })

  .get('/api/customer/geography/areas', (c) => {
    customerOf(c);
    const { language } = viewerOf(c);
    const { q = '', placeId, zoneId, parentId, areaId } = c.req.query();
    const { areas } = c.var.world;
    // An unknown placeId, or a place without a cityId such as a village, leaves undefined here,
    // which matches no area that has a city.
    const cityId = directory.find(({ id }) => id === placeId)?.cityId;
    // Without a parentId only areas at the top level pass, because undefined and '' both become
    // null.
    const found = areas.filter(
      (area) =>
        area.cityId === cityId &&
        isServed(area, areas) &&
        isCalled(area, q) &&
        (!zoneId || zoneOf(area, areas) === zoneId) &&
        (!areaId || area.id === areaId) &&
        area.parentId === (parentId || null),
    );
    return c.json(
      pageOf(c, found, (area) => ({
        id: area.id,
        name: labelOf(area, language),
        tenantId: area.tenantId,
        zoneId: zoneOf(area, areas),
        areaId: area.id,
      })),
    );
  });

function placeRecord({ id, type, name, ancestorIds, cityId, regionId }: DirectoryPlace) {
  // A governorate has no ancestors, so its parentId is null and its governorateId is its own id.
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

export function pageOf<Item, Answer>(c: Context, found: Item[], record: (item: Item, index: number) => Answer) {
  // A missing or unreadable page is NaN and falls back to 1. page=3 with pageSize=10 starts at 20
  // and gives the items 20 to 29, while total counts the matches on all pages.
  const page = Math.max(1, Number(c.req.query('page')) || 1);
  const pageSize = Number(c.req.query('pageSize')) || 20;
  const start = (page - 1) * pageSize;
  return { items: found.slice(start, start + pageSize).map(record), total: found.length, page, pageSize };
}
