/*
 * Derives what an operator covers from the national directory and the stored areas, and serves it
 * as an overview and as lists of governorates and cities. assignedCities is the base: zones,
 * governorates and the city list are computed from its result on each request, so nothing here is
 * stored or changed. Names are kept in both languages until the answer, where the viewer's
 * language picks one.
 */
import { type Context, Hono } from 'hono';
import type { SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import { type Words, words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { isCalled, labelOf, zoneOf } from './areas.ts';
import { type DirectoryPlace, directory } from './directory.ts';
import { pageOf } from './geography.routes.ts';
import { TENANT } from './tenant.ts';

/**
 * Narrows the place to one whose cityId is certain to be present.
 */
type City = DirectoryPlace & { cityId: string };

/** The cities that the platform has assigned to the operator: a new one has the city for which it has applied. */
export function assignedCities(tenantId: string, { tenants }: World): City[] {
  const governorates = tenantId === TENANT.id ? ['gov-damascus', 'gov-rif-dimashq'] : [];
  // Undefined for an unknown tenant or one without a city. Places without a cityId are dropped
  // before the comparison, so two missing values do not count as a match.
  const own = tenants.find(({ id }) => id === tenantId)?.cityId;
  return directory.flatMap((place) => {
    const { cityId, ancestorIds } = place;
    return cityId && (cityId === own || governorates.includes(ancestorIds[0] ?? '')) ? { ...place, cityId } : [];
  });
}

/** The operator's zones, in the form of the older lists: the quarters of his cities. */
function assignedZones(tenantId: string, world: World) {
  const { areas } = world;
  return assignedCities(tenantId, world).flatMap((city) =>
    areas
      .filter(({ cityId, parentId, archivedAt }) => cityId === city.cityId && !parentId && !archivedAt)
      .map((area) => ({ id: zoneOf(area, areas), name: words(labelOf(area, 'ar'), labelOf(area, 'en')), city })),
  );
}

const country = words('سوريا', 'Syria');

/** Routes for the operator's assigned coverage, which only the platform can change. */
export const coverage = new Hono<SandboxEnv>()
  .get('/api/tenant/geo', (c) => {
    const tenantId = tenantIdOf(c);
    const { language } = viewerOf(c);
    const { q = '', id, cityId, page } = c.req.query();
    const cities = assignedCities(tenantId, c.var.world);
    const zones = assignedZones(tenantId, c.var.world);
    const common = { countryName: country[language], status: 'ACTIVE', postalCodes: [] };
    // The id is that of a zone, not of an area. The search looks at both languages, so an Arabic
    // term finds a zone that is then shown in English.
    const found = zones
      .filter((zone) => (!id || zone.id === id) && (!cityId || zone.city.cityId === cityId) && isNamed(zone.name, q))
      .map(({ id: zoneId, name, city }) => ({
        ...common,
        id: zoneId,
        name: name[language],
        cityName: city.name[language],
        regionName: regionOf(city)[language],
      }));
    // Paging runs even without a page number, because the answer includes the pagination in both
    // cases.
    const { items, ...pagination } = pageOf(c, found, (zone) => zone);
    // Metrics and cities count the zones before the filters, so a search narrows the list of zones
    // but not these totals.
    return c.json({
      metrics: { citiesCount: cities.length, zonesCount: zones.length, coveragePostalCodesCount: 0 },
      cities: cities.map((city) => {
        const inside = zones.filter((zone) => zone.city.cityId === city.cityId);
        return {
          ...common,
          id: city.cityId,
          name: city.name[language],
          regionName: regionOf(city)[language],
          zoneCount: inside.length,
          postalCodesCount: 0,
          zoneLabels: inside.map(({ name }) => name[language]),
        };
      }),
      // Without a page number, the answer has all zones.
      zones: page ? items : found,
      pagination,
    });
  })
  .get('/api/tenant/geo/governorates', (c) => {
    // The first ancestor of a city is its governorate. The set holds each once, so two cities in
    // one governorate yield a single entry.
    const assigned = new Set(assignedCities(tenantIdOf(c), c.var.world).map(({ ancestorIds }) => ancestorIds[0]));
    return c.json(
      namedPage(
        c,
        directory.filter((place) => assigned.has(place.id)),
      ),
    );
  })
  .get('/api/tenant/geo/cities', (c) => {
    const { governorateId } = c.req.query();
    const found = assignedCities(tenantIdOf(c), c.var.world).filter(
      ({ ancestorIds }) => !governorateId || ancestorIds[0] === governorateId,
    );
    return c.json(
      namedPage(
        c,
        found.map(({ cityId, name }) => ({ id: cityId, name })),
      ),
    );
  });

function regionOf({ ancestorIds }: City): Words {
  // A city whose governorate is not in the directory gets an empty region name instead of an
  // error.
  return directory.find(({ id }) => id === ancestorIds[0])?.name ?? words('', '');
}

const isNamed = (name: Words, search: string) => isCalled({ nameAr: name.ar, nameEn: name.en }, search);

function namedPage(c: Context<SandboxEnv>, places: { id: string; name: Words }[]) {
  const { q = '', id } = c.req.query();
  // Filters come before paging, so the total counts the matches and not the whole list.
  const found = places.filter((place) => (!id || place.id === id) && isNamed(place.name, q));
  return pageOf(c, found, (place) => ({ id: place.id, name: place.name[viewerOf(c).language] }));
}
