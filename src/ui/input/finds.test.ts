/*
 * Checks searching over a record's joined texts, then over its phone number, which follows looser
 * rules.
 */
import { formatDate } from '../locale/formatDate';
import { finds } from './finds';

/**
 * The gaps are deliberate: undefined and empty texts drop out before joining, so `khalil شارع` and
 * `أيار دمشق` are found across them with a single blank.
 */
const texts = [
  'Rana Khalil',
  undefined,
  'شارع ٢٩ أيار',
  '',
  'دمشق',
  '+963 944',
  'دفع مؤكّد',
  formatDate('2026-12-19T12:00', 'date', 'ar'),
];

test.each([
  ['', true],
  ['  RANA k ', true],
  ['شارع ٢٩ أيار', true],
  ['شارع 29', true],
  ['شارع ۲۹', true],
  ['+٩٦٣ ٩٤٤', true],
  ['khalil شارع', true],
  ['أيار دمشق', true],
  ['دفع مؤكد', true],
  ['19 كانون الأول 2026', true],
  ['#Rana ... ٢٩', true],
  ['Rana...92', false],
  ['ايار', false],
  ['٩٦٣٩٤٤', false],
  ['92', false],
])('the search for "%s" finds the order: %s', (search, isFound) => {
  expect(finds(search, texts)).toBe(isFound);
});

test.each([
  ['+963944123456', true],
  ['00963 944 123', true],
  ['0944 123-456', true],
  ['0944-12', true],
  ['944123456', true],
  ['123456', true],
  ['\u2066+963 944 123 456\u2069', true],
  ['٠٩٤٤١٢٣٤٥٦', true],
  ['963944', true],
  // This is the middle of the number, and not a number that begins so.
  ['0412345', false],
  ['000000', false],
  ['0933123456', false],
])('the search for "%s" finds a phone number, however it is stored: %s', (search, isFound) => {
  // All three forms shorten to 944123456. A search for 963944 loses its country code too, and the
  // remaining 944 stands at the beginning.
  for (const phone of ['+963 944 123 456', '0944123456', '944-123-456']) {
    expect(finds(search, ['Rana'], phone)).toBe(isFound);
  }
  expect(finds(search, ['Rana', '12/3456'], undefined)).toBe(false);
});
