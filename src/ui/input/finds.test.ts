import { finds } from './finds';

const texts = ['Rana Khalil', undefined, 'شارع ٢٩ أيار', '', 'دمشق', '+963 944'];

test.each([
  ['', true],
  ['  RANA k ', true],
  ['شارع ٢٩ أيار', true],
  ['شارع 29', true],
  ['شارع ۲۹', true],
  ['+٩٦٣ ٩٤٤', true],
  ['khalil شارع', true],
  ['أيار دمشق', true],
  ['ايار', false],
  ['٩٦٣٩٤٤', false],
  ['92', false],
])('the search for "%s" finds the order: %s', (search, isFound) => {
  expect(finds(search, texts)).toBe(isFound);
});
