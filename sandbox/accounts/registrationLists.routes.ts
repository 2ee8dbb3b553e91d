/*
 * Answers the choices in the registration forms, from countries down to zones, along with
 * operators and store categories. Regions and cities come from one directory, in which an entry
 * counts as either by having a `regionId` or a `cityId`. Their lists are empty unless the query
 * names the one country. Names are mostly sent in both languages, but those of operators only in
 * the viewer's.
 */
import { type Context, Hono } from 'hono';
import { categories } from '../catalogue/categories.ts';
import { menus } from '../catalogue/menus.ts';
import type { SandboxEnv } from '../server/requests.ts';
import { viewerOf } from '../server/viewer.ts';
import { type Words, words } from '../server/words.ts';
import { CITY_ID } from './areas.ts';
import { directory } from './directory.ts';
import { cityQuarters } from './places.ts';
import { tenantsServing } from './tenant.ts';

export const COUNTRY = { id: 'country-sy', code: 'SY', name: words('سوريا', 'Syria') };

const option = (id: string | undefined, name: Words) => ({ id, code: id, name });

/** Lists of the registration forms, which need no session. */
export const registrationLists = new Hono<SandboxEnv>()
  .get('/api/superadmin/geo/countries', (c) => c.json([COUNTRY]))
  .get('/api/superadmin/geo/regions', (c) =>
    c.json(isInCountry(c) ? directory.flatMap(({ regionId, name }) => (regionId ? option(regionId, name) : [])) : []),
  )
  .get('/api/superadmin/geo/cities', (c) => {
    // The first condition matters when the query has no `regionId`: otherwise undefined would
    // equal undefined, and the first entry without a region id would be taken as the region.
    const region = directory.find(({ regionId }) => regionId && regionId === c.req.query('regionId'));
    // Without a matching region all cities are listed, for an unknown `regionId` as well as for a
    // missing one. Ancestors are compared with the entry's own `id`, not with its `regionId`.
    const cities = directory.filter(({ ancestorIds }) => !region || ancestorIds.includes(region.id));
    return c.json(isInCountry(c) ? cities.flatMap(({ cityId, name }) => (cityId ? option(cityId, name) : [])) : []);
  })
  .get('/api/superadmin/geo/cities/:id/zones', (c) => {
    // Any other city gets an empty list and no error.
    const zones = c.req.param('id') === CITY_ID ? cityQuarters : [];
    return c.json(zones.map(({ id, name }) => ({ ...option(`zone-${id}`, name), postalCodes: [] })));
  })
  .get('/api/registration/options', (c) => {
    // This type alone selects the categories. Any other value, or none, leads to the operators
    // that serve the city.
    if (c.req.query('type') === 'merchant-taxonomy') return c.json(taxonomy);
    const { language } = viewerOf(c);
    const serving = tenantsServing(c.req.query('cityId') ?? '', c.var.world);
    return c.json(serving.map(({ id, name }) => ({ id, name: name[language] })));
  });

const isInCountry = (c: Context<SandboxEnv>) => c.req.query('countryId') === COUNTRY.id;

/**
 * Has to stand above `taxonomy`, which is built from it while the module loads. The routes further
 * up can name `taxonomy` because they read it only when a request arrives.
 */
const kitchens = [
  { id: 'kitchen-grill', name: words('مشاوي', 'Grill') },
  { id: 'kitchen-wraps', name: words('شاورما وفلافل', 'Wraps and falafel') },
  { id: 'kitchen-pizza', name: words('بيتزا ومعجنات', 'Pizza and pastry') },
];

/** The store categories that the sandbox has menus for. Only restaurants have subcategories. */
const taxonomy = categories
  .filter(({ key }) => Object.values(menus).some(({ category }) => category === key))
  .map(({ key, name }) => ({
    id: key,
    code: key,
    name,
    active: true,
    requiresSubcategory: key === 'restaurants',
    subcategories: key === 'restaurants' ? kitchens.map((kitchen) => ({ ...kitchen, parentCategoryId: key })) : [],
  }));
