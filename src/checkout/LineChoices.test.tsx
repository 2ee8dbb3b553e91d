/*
 * Passes raw order lines through readOrderLineChoices and checks the texts that LineChoices makes
 * of them, including lines with missing names or no usable list.
 */
import { screen } from '@testing-library/react-native';
import { readOrderLineChoices } from '@/business/orders/customerOrders';
import { plain } from '@/testing/plain';
import { renderRoutes } from '@/testing/renderRoutes';
import { LineChoices } from './LineChoices';

const extra = (groupName: string | undefined, name: string | undefined) => ({
  kind: 'ADD_ON',
  groupId: `group ${groupName}`,
  groupName,
  id: `id-of-${name}`,
  name,
});

// Fries and Hummus share a group although Hot stands between them, so they have to be gathered
// under one heading. An extra without a group shows its bare name, and one without a name is
// dropped.
test.each([
  ['Half a kilo', [], ['Half a kilo']],
  [
    '',
    [extra('Extras', 'Fries'), extra('Heat', 'Hot'), extra('Extras', 'Hummus')],
    ['Extras: Fries + Hummus', 'Heat: Hot'],
  ],
  [null, [extra(undefined, 'Fries'), extra('Extras', undefined)], ['Fries']],
  [undefined, 'nothing', []],
])('a line of size %j with %j reads %j', async (variantName, selectedOptions, texts) => {
  const line = readOrderLineChoices({ variantName, selectedOptions });
  await renderRoutes({ index: () => <LineChoices line={line} /> }, { initialUrl: '/' });
  const shown = screen.queryAllByText(/\p{L}/u).map(({ props }) => plain(String(props.children)));
  expect(shown).toEqual(texts);
});
