/*
 * Checks that readable ids are only trimmed and others hashed; "a" and "foobar" have well-known
 * FNV-1a values.
 */
import { displayFinancialReference } from './financialReference';

test.each([
  ['a', 'ORD-E40C292C'],
  ['foobar', 'ORD-BF9CF968'],
  [' ORD-2026-0042 ', 'ORD-2026-0042'],
  ['ord-2026-0042', /^ORD-[0-9A-F]{8}$/],
  [' ', '-'],
])('"%s" is read as %s', (id, reference) => {
  expect(displayFinancialReference(id, 'ORD')).toMatch(reference);
});
