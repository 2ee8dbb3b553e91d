/*
 * Checks which drivers a filter and a search text find together, and that a document with a
 * numeric id counts as readable. The records pass through the schemas first, as server answers
 * would.
 */
import { isReadable } from '@/accounts/applications/documents';
import { type DriverFilter, findDrivers } from './drivers';
import { driverProfileSchema, driversSchema } from './partners';

/**
 * The last driver has neither flags nor a relationship, so only "all" can find it.
 */
const { drivers } = driversSchema.parse({
  drivers: [
    { id: 'rami', name: 'Rami Haddad', phone: '+963944200302', relationshipType: 'NETWORK', isOnline: true },
    { id: 'omar', name: '', email: 'Omar@devid.example', relationshipType: 'STORE_OWNED', isActive: false },
    { id: 'new', phone: null },
  ],
});

// Expected ids are joined in list order. Blanks around a search and its case do not matter, but
// "0944 200 302" misses the stored +963944200302.
test.each<[DriverFilter, string, string]>([
  ['all', ' ', 'rami omar new'],
  ['all', ' RAMI ', 'rami'],
  ['all', 'omar@', 'omar'],
  ['network', '4420', 'rami'],
  ['all', '0944 200 302', ''],
  ['store', '', 'omar'],
  ['online', '', 'rami'],
  // Drivers whose record does not say whether they are online or active match neither filter.
  ['offline', '', ''],
  ['active', '', ''],
  ['inactive', '', 'omar'],
])('among %s drivers, "%s" finds "%s"', (filter, search, found) => {
  expect(
    findDrivers(drivers, filter, search)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(found);
});

test('the papers of a driver can be opened, also where their ids are numbers', () => {
  const plate = {
    field: 'plateImageRef',
    id: 7,
    status: 'READY',
    mimeType: 'image/png',
    downloadUrl: '/api/documents/7',
  };
  const { documentDetails } = driverProfileSchema.parse({ id: 'rami', documentDetails: [plate] });
  expect(documentDetails.map(isReadable)).toEqual([true]);
});
