import { readEffectiveDate } from './policyEdit';

test.each([
  ['', null],
  ['2030-03-01T08:00:00+03:00', '2030-03-01T05:00:00.000Z'],
  [' ٢٠٣٠-٠٣-٠١T٠٨:٠٠:٠٠z ', '2030-03-01T08:00:00.000Z'],
  ['2030-03-01T08:00:00', undefined],
  ['2030-13-01T08:00:00Z', undefined],
  ['soon+03:00', undefined],
])('a version that is to begin at "%s" begins at %s', (typed, expected) => {
  expect(readEffectiveDate(typed)).toBe(expected);
});
