/*
 * Checks the search and paging of stores, which happen on the phone.
 */
import { pageOfRecords } from './records';

// Covers alef forms, vowel marks, stretched letters, case and outer spaces, and one name that must
// not match.
test.each([
  ['احمد', 'متجر أحمد', true],
  ['أَحْمَد', 'متجر احمد', true],
  ['إدلب', 'ادلـــب', true],
  ['yasmin', ' YASMIN Grill', true],
  ['حمص', 'متجر أحمد', false],
])('a search for %s finds %s: %s', (search, name, isFound) => {
  expect(pageOfRecords([{ id: 'store', name }], search, 1).total).toBe(isFound ? 1 : 0);
});

// 43 stores fill two pages of 20, which leaves 3 for the third.
test('the last page holds the rest', () => {
  const records = Array.from({ length: 43 }, (_, index) => ({ id: `${index}`, name: `Store ${index}` }));
  expect(pageOfRecords(records, '', 3)).toEqual({ total: 43, items: records.slice(40) });
});
