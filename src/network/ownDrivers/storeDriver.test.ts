/*
 * Checks how a driver record is read and how a team is listed. Every record goes through the real
 * schema by way of `read`, so its fallbacks are tested along with the functions that use the
 * result.
 */
import { directEarningsOf, orderedStoreDrivers, storeDriverSchema } from './storeDriver';

/**
 * The valid figures from which each case below departs in one field.
 */
const statistics = { completedDeliveries: 3, directEarnings: [{ currencyCode: 'SYP', amountMinor: '1600000' }] };
/**
 * `changes` is spread last, so a case can replace a default as well as add a field.
 */
const read = (changes: object) =>
  storeDriverSchema.parse({
    id: 'm-1',
    name: 'Sami',
    email: 'sami@devid.example',
    phone: '+963944',
    status: 'ACTIVE',
    ...changes,
  });

// The last column tells whether the statistics survive. Null earnings become an empty list, which
// still counts as known; missing earnings fail the schema, and its `catch` then drops the delivery
// count too.
test.each([
  ['good figures', {}, true],
  ['an amount as a number', { directEarnings: [{ currencyCode: 'SYP', amountMinor: 5 }] }, true],
  ['nothing earned yet', { directEarnings: null }, true],
  ['no word of earnings', { directEarnings: undefined }, false],
  ['half a delivery', { completedDeliveries: 2.5 }, false],
  ['less than none', { completedDeliveries: -1 }, false],
  ['a count in text', { completedDeliveries: '3' }, false],
  ['a signed amount', { directEarnings: [{ currencyCode: 'SYP', amountMinor: '-5' }] }, false],
  ['an amount with decimals', { directEarnings: [{ currencyCode: 'SYP', amountMinor: '5.5' }] }, false],
  [
    'one odd currency',
    { directEarnings: [...statistics.directEarnings, { currencyCode: 'usd', amountMinor: '5' }] },
    false,
  ],
])('of a driver with %s, all figures are shown or none', (_, changes, isShown) => {
  const driver = read({ statistics: { ...statistics, ...changes } });
  expect(driver.statistics !== undefined).toBe(isShown);
  expect(directEarningsOf(driver, 'DIRECT_TO_DRIVER') !== undefined).toBe(isShown);
  // Even good figures are withheld when the store pays the driver itself.
  expect(directEarningsOf(driver, 'MERCHANT_MANAGED')).toBeUndefined();
});

/**
 * The two drivers named Sami share a status and stand in reverse order of id, so only the last
 * sort criterion can put 4 before 5.
 */
const team = [
  { id: '1', name: 'Adel', status: 'REVOKED' },
  { id: '2', name: 'Ziad', status: 'SOMETHING_NEW' },
  { id: '3', name: 'Hadi', status: 'INVITED', phone: '+963955123' },
  { id: '5', name: 'Sami', status: 'ACTIVE', email: 'Second@devid.example' },
  { id: '4', name: 'Sami', status: 'ACTIVE' },
  { id: '6', name: 'Omar', status: 'ONBOARDING' },
].map(read);

// The unknown status ranks 4, behind "REVOKED" with 3, so driver 2 ends the full list. The last
// case matches by name but not by status and finds nobody.
test.each([
  ['', 'all', '4 5 6 3 1 2'],
  ['  ', 'INVITED', '3'],
  ['955', 'all', '3'],
  [' second@', 'all', '5'],
  ['ziad', 'REVOKED', ''],
])('a search for "%s" among "%s" finds the drivers %s', (search, status, found) => {
  expect(
    orderedStoreDrivers(team, { search, status }, 'en')
      .map(({ id }) => id)
      .join(' '),
  ).toBe(found);
});
