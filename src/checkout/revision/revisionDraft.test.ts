/*
 * Checks the draft lines with which a customer changes an order: how they are read from an order
 * or made from a product, how a press on a choice alters them, and how they become the items of a
 * request. Orders and products pass through the real mappers first, so a change in those can fail
 * these tests too. Results are compared as whole arrays, so the order of lines and selections
 * counts.
 */
import { mapCustomerOrder } from '@/business/orders/customerOrders';
import { mapCustomerProduct } from '@/catalogue/marketplace';
import {
  newOrderRevisionDraftItem,
  type OrderRevisionDraftItem,
  orderRevisionDraftItems,
  orderRevisionItemsPayload,
  toggleOrderRevisionSelection,
} from './revisionDraft';

/**
 * Tests spread this line and override what they are about. The spread copies only the top level,
 * so its empty arrays are shared and must not be changed in place.
 */
const line: OrderRevisionDraftItem = {
  key: 'k',
  productId: 'p',
  productName: 'Shawarma',
  quantity: 1,
  variantId: null,
  options: [],
  addOns: [],
};

const choose = (groupId: string, ...ids: string[]) => ids.map((id) => ({ groupId, id }));

// Each row holds the minimum and maximum, the ids chosen before, the id pressed and the ids
// expected after.
test.each([
  ['the only choice of a group that needs one stays', [1, 1], ['a'], 'a', ['a']],
  ['another one takes its place', [1, 1], ['a'], 'b', ['b']],
  ['a choice that is not required can be removed', [0, 1], ['a'], 'a', []],
  ['a further one is added', [0, 3], ['a'], 'b', ['a', 'b']],
  ['a full group takes no more', [1, 3], ['a', 'b', 'c'], 'd', ['a', 'b', 'c']],
  ['where exactly two are needed, a further one replaces the first', [2, 2], ['a', 'b'], 'c', ['b', 'c']],
  ['one that is missing is added', [2, 2], ['a'], 'b', ['a', 'b']],
  ['a group that takes nothing stays empty', [0, 0], [], 'a', []],
  ['one of several goes', [1, 3], ['a', 'b', 'c'], 'b', ['a', 'c']],
  ['the last one that is needed stays', [1, 3], ['a'], 'a', ['a']],
])('%s', (_, [minSelections = 0, maxSelections = 1], before, pressed, after) => {
  const item = { ...line, options: [...choose('g', ...before), ...choose('other', 'x')] };
  const changed = toggleOrderRevisionSelection(item, 'options', { id: 'g', minSelections, maxSelections }, pressed);
  // The pressed group moves behind the others, even when its choices stay the same.
  expect(changed.options).toEqual([...choose('other', 'x'), ...choose('g', ...after)]);
});

test('a new line has what the product asks for, and no more', () => {
  const choices = [{ id: 'a' }, { id: 'b' }, { id: 'c' }];
  // Bread needs two, so its first two choices are taken. Sauce names no minimum and must add
  // nothing.
  const product = mapCustomerProduct(
    {
      id: 'p',
      name: 'Shawarma',
      variants: [{ id: 'small' }, { id: 'large' }],
      optionGroups: [{ id: 'bread', minSelections: 2, choices }],
      addOnGroups: [{ id: 'sauce', choices }],
    },
    's',
  );
  const expected = { ...line, variantId: 'small', options: choose('bread', 'a', 'b') };
  expect(newOrderRevisionDraftItem(product, 'k')).toEqual(expected);
});

test('the lines of an order come back as they were configured', () => {
  const order = mapCustomerOrder({
    items: [
      { productId: ' ', quantity: 1 },
      {
        productId: ' p ',
        name: '',
        quantity: 3.7,
        selectionFingerprint: 'f',
        selectedOptions: [
          { kind: 'OPTION', groupId: 'bread', id: 'a' },
          { kind: 'ADD_ON', groupId: 'sauce', id: 'b' },
          { kind: 'ADD_ON', groupId: 'sauce' },
        ],
      },
      { productId: 'q', name: 'Juice', quantity: 150, variantId: 'large' },
    ],
  });
  // The line with the blank product is dropped but still counts for the index, hence the 1 in
  // `p:f:1`. Without a fingerprint the index stands in for it, as in `q:2:2`.
  expect(orderRevisionDraftItems(order)).toEqual([
    {
      ...line,
      key: 'p:f:1',
      productName: 'p',
      quantity: 3.7,
      options: choose('bread', 'a'),
      addOns: choose('sauce', 'b'),
    },
    { ...line, key: 'q:2:2', productId: 'q', productName: 'Juice', quantity: 99, variantId: 'large' },
  ]);
});

test('what was configured alike is sent as one line, up to the most that a line can hold', () => {
  const ab = choose('g', 'a', 'b');
  const sent = orderRevisionItemsPayload([
    { ...line, quantity: 60, options: ab, variantId: '  ' },
    { ...line, quantity: 2, addOns: ab },
    { ...line, quantity: 70, options: [...ab].reverse() },
    { ...line, productId: ' ' },
  ]);
  // Selections are sorted before lines are compared, so the reversed options match and 60 + 70 is
  // cut to 99. The same ids as add-ons make a separate line.
  expect(sent).toEqual([
    { productId: 'p', quantity: 99, variantId: null, options: ab, addOns: [] },
    { productId: 'p', quantity: 2, variantId: null, options: [], addOns: ab },
  ]);
});
