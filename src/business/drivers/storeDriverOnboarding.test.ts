/*
 * Checks the rules for a store's own drivers with a table of lists, where a refused row breaks one
 * rule only, so that its name tells which one failed.
 */
import { validOwnDriverOnboarding } from './storeDriverOnboarding';

const driver = { name: 'Omar', phone: '0944000', email: 'omar@devid.example' };
const valid = (drivers: (typeof driver)[], hasOwnDrivers = true) =>
  validOwnDriverOnboarding({ hasOwnDrivers, drivers, driverDeliverySettlementMode: 'DIRECT_TO_DRIVER' });
/**
 * Each contact gets its own e-mail, since fifty equal ones would be refused as duplicates and say
 * nothing about the limit.
 */
const many = (count: number) => Array.from({ length: count }, (_, index) => ({ ...driver, email: `d${index}@a.b` }));

// The columns are the title, the drivers, whether the store has its own, and the expected result.
test.each([
  ['no own drivers', [], false, true],
  ['own drivers, but none named', [], true, false],
  ['fifty', many(50), true, true],
  ['fifty-one', many(51), true, false],
  ['a name of one letter', [{ ...driver, name: ' O ' }], true, false],
  ['a phone of five digits', [{ ...driver, phone: ' 12345 ' }], true, false],
  ['the same e-mail twice', [driver, { ...driver, email: ' OMAR@devid.example' }], true, false],
  ['blanks around an e-mail', [{ ...driver, email: ' omar@devid.example ' }], true, true],
  ['an e-mail without a point behind the sign', [{ ...driver, email: 'o.mar@devid' }], true, false],
  ['an e-mail with two signs', [{ ...driver, email: 'o@mar@devid.example' }], true, false],
])('%s', (_, drivers, hasOwnDrivers, expected) => {
  expect(valid(drivers, hasOwnDrivers)).toBe(expected);
});
