/*
 * Pins down which bodies and answers the area schemas take, and how an area's name is cleaned and
 * shown. Bodies that are sent are held to strict rules, while answers from the server may leave
 * out optional fields.
 */
import { areaCreateSchema, areaLabel, areaPageSchema, areaPatchSchema, normalizeAreaName } from './areas';
import { placePageSchema } from './places';

/**
 * Lacks a name on purpose: by itself it must be refused, and each case adds what it is about.
 */
const street = { cityId: 'homs', kind: 'STREET', sortOrder: 0 };

// One name is enough, but a name that is given must not be blank: the no-break space is trimmed
// away, and the Arabic name does not make up for it. The largest sort order is itself allowed, one
// more is not. `isActive` is refused as an unknown key, since it belongs to a change.
test.each([
  [{ ...street, nameAr: 'شارع الحمرا' }, true],
  [{ ...street, nameEn: 'Main Street', sortOrder: 2_147_483_647 }, true],
  [street, false],
  [{ ...street, nameAr: 'شارع الحمرا', nameEn: ' \u00a0' }, false],
  [{ ...street, nameEn: 'Main Street', sortOrder: 2_147_483_648 }, false],
  [{ ...street, nameEn: 'Main Street', isActive: true }, false],
])('a new area %j is accepted: %s', (body, accepted) => {
  expect(areaCreateSchema.safeParse(body).success).toBe(accepted);
});

// An empty change passes because each field is optional. The kind is fixed once an area exists.
test.each([
  [{}, true],
  [{ nameEn: 'Main Street', restore: true }, true],
  [{ nameEn: '' }, false],
  [{ kind: 'ZONE' }, false],
])('a change %j is accepted: %s', (body, accepted) => {
  expect(areaPatchSchema.safeParse(body).success).toBe(accepted);
});

test('a name keeps one plain blank between its words', () => {
  expect(normalizeAreaName('\tSouth\u00a0 Gate\n')).toBe('South Gate');
  expect(areaPatchSchema.parse({ nameEn: ' South  Gate ' })).toEqual({ nameEn: 'South Gate' });
});

test('an area is named in the other language rather than not at all', () => {
  expect(areaLabel({ nameAr: '', nameEn: 'South Gate' }, 'ar')).toBe('South Gate');
  expect(areaLabel({ nameAr: null }, 'en')).toBe('Location unavailable');
});

const page = { total: 0, page: 1, pageSize: 20, items: [] };

test('a place or an area with nothing around it is listed, also if the server leaves that out', () => {
  const governorate = { id: 'homs', name: 'Homs', type: 'GOVERNORATE' };
  expect(placePageSchema.parse({ ...page, items: [governorate] }).items).toHaveLength(1);
  const area = { id: 'a', cityId: 'homs', kind: 'ZONE', isActive: true };
  expect(areaPageSchema.parse({ ...page, items: [area] }).items).toHaveLength(1);
});

// A missing `canManage` counts as no.
test('who may change areas is told by the server alone', () => {
  expect(areaPageSchema.parse(page).canManage).toBe(false);
  expect(areaPageSchema.safeParse({ ...page, pageSize: 101 }).success).toBe(false);
});
