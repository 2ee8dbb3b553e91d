/*
 * Checks how place names are read from a record, written out as an address line, and reduced to
 * ids for a request. The shared names are chosen so that missing translations and repeated names
 * both occur.
 */
import { addressGeographySelection, addressSnapshotGeographyNames, localizedOrderAddress } from './addressNames';

/**
 * The place has no Arabic name, which forces the English one in an Arabic line. Street and area
 * are the same in Arabic but not in English, so they merge into one entry in Arabic only.
 */
const names = {
  governorate: { ar: 'دمشق', en: 'Damascus' },
  place: { ar: '', en: 'Mazzeh' },
  area: { ar: 'الجلاء', en: 'Jalaa' },
  street: { ar: 'الجلاء', en: 'Jalaa Street' },
};

// The zone is dropped because it is not one of the levels that are read. A text in
// addressGeography still hides geography, since only null or undefined gives way to it.
test.each([
  ['a record', { addressGeography: { names: { ...names, zone: names.area } } }, names],
  ['its other name', { addressGeography: null, geography: { names: { area: names.area } } }, { area: names.area }],
  [
    'names of another kind',
    { geography: { names: { place: { ar: 5, en: 'Mazzeh' }, area: 'Jalaa' } } },
    { place: { ar: null, en: 'Mazzeh' } },
  ],
  ['a text in the first place', { addressGeography: 'x', geography: { names } }, undefined],
  ['empty names', { geography: { names: { place: { ar: '', en: null } } } }, undefined],
  ['a list', [{ geography: { names } }], undefined],
])('reads the place names of %s', (_, record, expected) => {
  expect(addressSnapshotGeographyNames(record)).toEqual(expected);
});

const house = {
  deliveryAddress: 'Baghdad St',
  deliveryHouseNumber: '12',
  deliveryAddressLine2: 'Floor 3',
  deliveryZip: '11',
};

// In the fourth case the street's name equals the delivery address in front of it, so it is not
// repeated. City and region are used only when there are no place names.
test.each([
  ['ar', { ...house, deliveryGeographyNames: names }, 'Baghdad St 12، Floor 3، الجلاء، Mazzeh، دمشق، 11'],
  ['en', { deliveryGeographyNames: names }, 'Jalaa Street, Jalaa, Mazzeh, Damascus'],
  ['en', { deliveryGeographyNames: { place: { ar: 'المزة', en: null } } }, 'المزة'],
  [
    'en',
    { deliveryAddress: 'Jalaa Street', deliveryHouseNumber: '7', deliveryGeographyNames: names },
    'Jalaa Street 7, Jalaa, Mazzeh, Damascus',
  ],
  [
    'ar',
    { ...house, deliveryCity: 'دمشق', deliveryRegion: 'الشام', deliveryCountry: 'SY' },
    'Baghdad St 12، Floor 3، دمشق, الشام، 11، SY',
  ],
  ['en', undefined, ''],
] as const)('writes an address in %s', (language, order, expected) => {
  expect(localizedOrderAddress(order, language)).toBe(expected);
});

// The governorate and place are sent even when empty, while the optional ids are left out when
// they are null or empty. The names do not travel along.
test('sends only the places that were chosen', () => {
  const chosen = { governorateId: 'g1', placeId: '', zoneId: 'z1', areaId: null, streetId: '', names };
  expect(addressGeographySelection(chosen)).toEqual({ governorateId: 'g1', placeId: '', zoneId: 'z1' });
  expect(addressGeographySelection(null)).toBeNull();
});
