/*
 * Checks how typed values become a create or change command, or the fault that stops them, without
 * rendering a form.
 */
import { areaSchema } from '@/accounts/geography/areas';
import { type AreaForm, areaFormFor, readAreaForm } from './areaForm';

const quarter = areaSchema.parse({
  id: 'quarter',
  legacyZoneId: 'zone',
  cityId: 'duma',
  nameEn: 'Old Town',
  kind: 'NEIGHBORHOOD',
  sortOrder: 3,
  ancestorIds: [],
  isActive: true,
});

/**
 * Starts from the defaults of the target and lays the typed values over them. 'homs' is only the
 * fallback city: an area or a parent brings its own, here 'duma'.
 */
const commandOf = (target: Parameters<typeof readAreaForm>[1], typed: Partial<AreaForm>) =>
  readAreaForm({ ...areaFormFor(target, 'homs'), ...typed }, target);

test('a new area holds what was typed, in one way to write it', () => {
  // Surrounding and repeated spaces go, and the Arabic digits for 007 are read as 7.
  const typed = { nameEn: '  South   Gate ', sortOrder: '٠٠٧' };
  const common = { nameEn: 'South Gate', sortOrder: 7 };
  expect(commandOf({}, typed)).toEqual({ kind: 'create', body: { ...common, cityId: 'homs', kind: 'ZONE' } });
  expect(commandOf({ parent: quarter }, typed)).toEqual({
    kind: 'create',
    body: { ...common, cityId: 'duma', kind: 'SUBZONE', parentId: 'quarter' },
  });
});

test('a changed area sends its names and its place in the list alone', () => {
  const body = { nameEn: 'Old Town', nameAr: 'البلدة القديمة', sortOrder: 3 };
  expect(commandOf({ area: quarter }, { nameAr: 'البلدة القديمة' })).toEqual({ kind: 'change', area: quarter, body });
});

// A bad order or a removed name is found before the schema runs, hence 'values'. 2147483648 is a
// readable number, one above the signed 32-bit maximum, so only the schema refuses it as 'names'.
test.each([
  ['no name', {}, { nameEn: ' ' }, 'names'],
  ['no city', {}, { nameEn: 'Gate', cityId: '' }, 'names'],
  ['a name taken away', { area: quarter }, { nameEn: '', nameAr: 'البلدة القديمة' }, 'values'],
  ['no order', {}, { nameEn: 'Gate', sortOrder: '' }, 'values'],
  ['an order below zero', {}, { nameEn: 'Gate', sortOrder: '-1' }, 'values'],
  ['an order that no server holds', {}, { nameEn: 'Gate', sortOrder: '2147483648' }, 'names'],
])('%s is told before anything is sent', (_, target, typed, fault) => {
  expect(commandOf(target, typed)).toBe(fault);
});
