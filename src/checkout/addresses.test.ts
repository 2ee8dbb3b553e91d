/*
 * Checks the address rules without a server: order payloads, the one-line address, the comparison
 * of doors and the refilling of a form from its address book entry. Server-shaped input goes
 * through the schemas first, so the cases also depend on how absent or malformed fields are
 * parsed. The later tables spread one small change over a shared address, which ties each result
 * to that change.
 */
import {
  addressBookBody,
  addressBookSchema,
  addressWithDetails,
  customerCheckoutDeliveryAddressPayload,
  customerCheckoutLocationPayload,
  isSameDoor,
  savedAddressForm,
  savedLocationSchema,
  withSavedDetails,
} from './addresses';

const place = { governorateId: 'g1', placeId: 'p1' };
/**
 * The given fields are spread last, so a case can override hasValidAddress.
 */
const location = (fields: object) => savedLocationSchema.parse({ success: true, hasValidAddress: true, ...fields });
const [entry] = addressBookSchema.parse({
  addresses: [{ id: 'a1', label: 'WORK', isDefault: true, city: 'Homs', region: 'Homs', geography: place }],
}).addresses;

// The first case has an address object and is stopped by the flag alone. In the other two the flag
// is true, but the schema turns an absent address or a plain string into null.
test.each([
  ['incomplete', { hasValidAddress: false, address: {} }],
  ['missing', {}],
  ['no address', { address: 'Main street' }],
])('an address that is %s is not ordered to', (_, fields) => {
  expect(customerCheckoutLocationPayload(location(fields))).toBeNull();
  expect(customerCheckoutDeliveryAddressPayload(location(fields))).toBeNull();
});

test('requests carry the address without what only the app needs', () => {
  const names = { place: { ar: 'حمص', en: 'Homs' } };
  const address = { street: 'Main street', houseNumber: 7, savedLabel: 'HOME', savedAddressId: 'a1' };
  // Ids and the house number arrive as numbers here, and the payload must carry them as text.
  const current = location({
    address: { ...address, geography: { governorateId: 3, placeId: 12, zoneId: null, names } },
    coordinates: null,
  });
  expect(current.address?.geography?.names).toEqual(names);
  // The input has no deliveryAddress, so the schema builds the line from street, number and city,
  // and skips the empty city.
  expect(current.deliveryAddress).toBe('Main street 7');

  const payload = customerCheckoutLocationPayload(current);
  // Null coordinates must leave no key behind, which toMatchObject would not notice.
  expect(Object.keys(payload ?? {})).toEqual(['addressObject']);
  expect(payload?.addressObject).toMatchObject({
    street: 'Main street',
    houseNumber: '7',
    geography: { governorateId: '3', placeId: '12' },
  });
  expect(payload?.addressObject).not.toHaveProperty('savedLabel');
  expect(payload?.addressObject).not.toHaveProperty('savedAddressId');
  expect(customerCheckoutDeliveryAddressPayload(current)).not.toHaveProperty('coordinates');
});

// Details count as present only after a comma and a blank: "14" ends in "4" but not in ", 4", so
// the 4 is added. The Arabic comma counts too, even with the language set to English.
test.each([
  ['Main Street 14', '4', 'Main Street 14, 4'],
  ['Main Street, Mezzeh', '', 'Main Street, Mezzeh'],
  ['شارع الحمرا، الطابق الثالث', 'الطابق الثالث', 'شارع الحمرا، الطابق الثالث'],
  ['', 'Blue door', ''],
])('the address "%s" with the details "%s" reads "%s"', (line, details, whole) => {
  expect(addressWithDetails(line, details, 'en')).toBe(whole);
});

test('an address without a directory place says so', () => {
  // Without a placeId the whole geography fails to parse and becomes undefined, while the rest of
  // the address stays usable.
  const current = location({ address: { geography: { governorateId: 'g1' } }, coordinates: { lat: 33.5, lng: 36.3 } });
  expect(customerCheckoutLocationPayload(current)).toMatchObject({
    coordinates: { lat: 33.5 },
    addressObject: { geography: null },
  });
});

const area = { ...place, zoneId: 'west', areaId: 'mezzeh' };
const door = { street: 'Main street', houseNumber: '7', cityName: 'Homs', regionName: 'Homs', geography: area };
// Two place ids decide before any names, so "Hims" matches through p1, and p2 differs although the
// names agree. Without geography the names decide, and an empty region matches any.
test.each([
  ['typed with a blank', { street: 'Main street ' }, true],
  ['in a city that is spelled in another way', { cityName: 'Hims' }, true],
  ['in an unknown area', { geography: place }, true],
  ['in a city without its region and place', { regionName: '', geography: undefined }, true],
  ['in another area', { geography: { ...area, areaId: 'malki' } }, false],
  ['in a zone without areas', { geography: { ...place, zoneId: 'east' } }, false],
  ['in another village of the same name', { geography: { ...area, placeId: 'p2' } }, false],
  ['of another house', { houseNumber: '8' }, false],
])('the same street and number %s: the position belongs to both doors: %s', (_, fields, isSame) => {
  expect(isSameDoor({ ...door, ...fields }, door)).toBe(isSame);
});

test.each([
  ['the same place', { cityName: 'Homs', regionName: 'Homs' }, place],
  ['the same place with a blank from the keyboard', { cityName: 'Homs ', regionName: 'Homs' }, place],
  ['another place', { cityName: 'Hama', regionName: 'Hama' }, undefined],
])('a form without its saved details gets them back, for %s', (_, fields, geography) => {
  if (!entry) throw new Error('The address book is empty.');
  // With geography removed there is no place id to compare, so the city and region names decide
  // whether the entry's geography returns.
  const form = { ...savedAddressForm(entry), savedLabel: undefined, savedIsDefault: undefined, geography: undefined };
  const completed = withSavedDetails({ ...form, ...fields }, entry);
  expect(completed).toMatchObject({ savedLabel: 'WORK', savedIsDefault: true });
  expect(completed.geography).toEqual(geography && expect.objectContaining(geography));
});

// A zone or area id in the form wins as a whole: "east" stays without the entry's "mezzeh" being
// mixed in.
test.each([
  ['only its name', { ...place, names: { area: { ar: null, en: 'Mezzeh' } } }, area],
  ['nothing', place, area],
  ['an id', { ...place, zoneId: 'east' }, { ...place, zoneId: 'east' }],
])('the delivery area, of which the current address has %s, is not lost when it is saved', (_, geography, saved) => {
  const { street, houseNumber, cityName: city, regionName: region } = door;
  const [home] = addressBookSchema.parse({
    addresses: [{ id: 'a2', street, houseNumber, city, region, geography: area }],
  }).addresses;
  if (!home) throw new Error('The address book is empty.');
  const form = withSavedDetails({ ...savedAddressForm(home), geography }, home);
  expect(addressBookBody(form).geography).toEqual(saved);
});

// The position follows place, street and number but not the delivery area, so "malki" keeps 33.5,
// while p2 or house 8 leaves it undefined.
test.each([
  ['another delivery area', { geography: { ...area, areaId: 'malki' } }, 33.5],
  ['another village', { geography: { ...area, placeId: 'p2' } }, undefined],
  ['another house', { houseNumber: '8' }, undefined],
])(
  'a position that the form leaves out is still the saved one after a change to %s, if the house is the same',
  (_, change, lat) => {
    const { street, houseNumber, cityName: city, regionName: region, geography } = door;
    const position = { latitude: 33.5, longitude: 36.3 };
    const [home] = addressBookSchema.parse({
      addresses: [{ id: 'a2', street, houseNumber, city, region, geography, ...position }],
    }).addresses;
    if (!home) throw new Error('The address book is empty.');
    // Undefined means that the position is unknown. Null would mean an address without one, and
    // nothing would be filled in.
    const form = { ...savedAddressForm(home), lat: undefined, lng: undefined };
    expect(withSavedDetails({ ...form, ...change }, home).lat).toBe(lat);
  },
);
