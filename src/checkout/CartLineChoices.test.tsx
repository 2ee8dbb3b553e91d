/*
 * Renders one basket line against the sandbox server and compares the texts on view with the
 * expected ones. Each row also states how many requests for a path ending in /products the line
 * may cost: none when its names come with it, one when the menu has to supply them. Faults are
 * planned before the render, so that they meet that request.
 */
import { screen } from '@testing-library/react-native';
import { plain } from '@/testing/plain';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import { CartLineChoices } from './CartLineChoices';
import { normalizeCustomerBackendCart } from './cart';

/**
 * One extra carries its id as addOnId and the other as id, so both spellings have to lead to a
 * name.
 */
const selections = {
  options: [{ groupId: 'dough', optionId: 'dough-thin' }],
  addOns: [
    { groupId: 'toppings', addOnId: 'toppings-olives' },
    { groupId: 'toppings', id: 'toppings-cheese' },
  ],
};
const extras = ['Dough: Thin', 'Toppings: Olives + Extra cheese'];
/**
 * Named differently from the menu's Olives, so the text shows which of the two sources was used.
 */
const named = [{ kind: 'ADD_ON', groupId: 'toppings', id: 'toppings-olives', name: 'Black olives' }];

test.each([
  ['only ids', { variantId: 'large', selections }, ['Large', ...extras], 1],
  ['the name of the size', { variantId: 'large', variantName: 'Family', selections }, ['Family', ...extras], 1],
  [
    'all names',
    { variantId: 'large', variantName: 'Family', selections, selectedOptions: named },
    ['Family', 'Black olives'],
    0,
  ],
  ['no choices', { selections: { options: [], addOns: [] } }, [], 0],
  ['only ids, and no menu,', { variantId: 'large', selections }, ['…'], 1],
])('a line of the basket for which the server sends %s reads %j', async (sent, choices, texts, reads) => {
  const { world } = connectSandbox();
  if (sent.includes('no menu')) planFault(world, { path: '/api/customer/merchants', kind: 'drop', next: 9 });
  const store = world.stores.find(({ id }) => id === 'store-hatab');
  const productId = store?.products.find(({ extras: { variants, addOns } }) => variants && addOns)?.id;
  const [line] = normalizeCustomerBackendCart([{ id: 'l1', storeId: store?.id, productId, ...choices }]).items;
  await signIn('customer', { locale: 'en' });
  await renderRoutes({ index: () => line && <CartLineChoices line={line} /> }, { initialUrl: '/' });
  await settle();
  // The ellipsis counts as text here, or the placeholder of the row without a menu would not be
  // found.
  const shown = screen.queryAllByText(/[\p{L}…]/u).map(({ props }) => plain(String(props.children)));
  expect(shown).toEqual(texts);
  expect(world.received.filter(({ path }) => path.endsWith('/products'))).toHaveLength(reads);
});
