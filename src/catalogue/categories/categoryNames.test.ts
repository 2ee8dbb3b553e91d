/*
 * Checks how a product's category name is chosen by language and when it is replaced by
 * "Uncategorized".
 */
import { customerProductCategoryName } from './categoryNames';

// Only a name of exactly two parts, one Arabic and one Latin, is split, in either order. A slash
// without spaces does not separate parts. The label "c1" is dropped because it equals the category
// id, the next two because they look like database keys.
test.each([
  ['خبز / Bread', 'خبز', 'Bread'],
  ['Bread / خبز', 'خبز', 'Bread'],
  ['خبز/Bread', 'خبز/Bread', 'خبز/Bread'],
  ['خبز / Bread / Buns', 'خبز / Bread / Buns', 'خبز / Bread / Buns'],
  ['Bread / Buns', 'Bread / Buns', 'Bread / Buns'],
  ['c1', 'غير مصنف', 'Uncategorized'],
  ['cat_0123456789abcdef0123', 'غير مصنف', 'Uncategorized'],
  ['0F8FAD5B-D9CB-469F-A165-70867728950E', 'غير مصنف', 'Uncategorized'],
  [' ', 'غير مصنف', 'Uncategorized'],
])('the category %j is called %s and %s', (categoryLabel, ar, en) => {
  const product = { categoryId: 'c1', categoryLabel };
  expect(customerProductCategoryName(product, 'ar')).toBe(ar);
  expect(customerProductCategoryName(product, 'en')).toBe(en);
});

test('the name in the language comes first, then any other', () => {
  const product = { categoryNameAr: 'خبز', categoryLabel: 'Bakery' };
  expect(customerProductCategoryName(product, 'ar')).toBe('خبز');
  expect(customerProductCategoryName(product, 'en')).toBe('Bakery');
  expect(customerProductCategoryName({ categoryNameAr: 'خبز' }, 'en')).toBe('خبز');
});
