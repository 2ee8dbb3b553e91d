/*
 * Checks where the product grid gains a column and which page numbers and gaps its pager shows.
 */
import { customerProductGridColumns, customerProductPageNumbers, customerProductPageSize } from './productGrid';

// At 356 the sum is (356 - 28 + 8) / 112 = 3 columns exactly; 355 falls just short and gives 2.
test.each([
  [100, 1, 1, 3],
  [320, 1, 2, 6],
  [355, 1, 2, 6],
  [356, 1, 3, 9],
  [360, 0.85, 3, 9],
  [360, 1.3, 2, 6],
  [800, 1, 4, 12],
  [2000, 2, 4, 12],
])('a screen of %d with type of %d shows %d columns and %d products', (width, fontScale, columns, pageSize) => {
  expect(customerProductGridColumns(width, fontScale)).toBe(columns);
  expect(customerProductPageSize(columns)).toBe(pageSize);
});

test.each([
  [1, 0, [1]],
  [3, 5, [1, 2, 3, 4, 5]],
  [1, 10, [1, 2, 'gap-10', 10]],
  [5, 10, [1, 'gap-4', 4, 5, 6, 'gap-10', 10]],
  [10, 10, [1, 'gap-9', 9, 10]],
  [3, 6, [1, 2, 3, 4, 'gap-6', 6]],
  [20, 10, [1, 'gap-10', 10]],
])('on page %d of %d the pager shows %j', (page, totalPages, buttons) => {
  expect(customerProductPageNumbers(page, totalPages)).toEqual(buttons);
});
