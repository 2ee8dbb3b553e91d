import { pageOf } from './Pager';

test.each([
  [0, 1, 25, 1, []],
  [51, 2, 50, 2, [51]],
  [51, 3, 25, 3, [51]],
  // The list has become shorter since the page was opened.
  [30, 9, 25, 2, [26, 27, 28, 29, 30]],
])('of %d rows, page %d of %d each shows the right ones', (count, wanted, size, page, rows) => {
  const all = Array.from({ length: count }, (_, index) => index + 1);
  expect(pageOf(all, wanted, size)).toEqual({ page, start: (page - 1) * size, rows });
});
