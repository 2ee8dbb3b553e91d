/*
 * Opens the category screen as a signed-in customer against the sandbox server and checks the
 * search, the choice of categories and a failed load. beforeEach connects a sandbox for each test.
 * A fault has to be planned in its world before open(), because that renders the screen, which
 * then reads the categories.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useLocalSearchParams } from 'expo-router';
import { Text } from 'react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { AllCategoriesScreen } from './AllCategoriesScreen';

let world: World;

/**
 * Writes the route's parameters as text, so that a test can read what the pressed card handed
 * over.
 */
function Stores() {
  const { label, collection, categoryKind, availableOnly } = useLocalSearchParams();
  return <Text>{[label, collection, categoryKind, availableOnly].join(' ')}</Text>;
}

async function open(language: 'ar' | 'en' = 'en') {
  await signIn('customer');
  const screens = { '(customer)/categories': AllCategoriesScreen, '(customer)/stores/[collection]': Stores };
  await renderRoutes(screens, { initialUrl: '/categories', language });
  await settle();
}

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('a category is found by a part of its name and opens its stores', async () => {
  await open();
  await fireEvent.changeText(screen.getByLabelText('Search a category'), ' PHAR ');
  expect(screen.queryByText('Restaurants')).toBeNull();
  await fireEvent.press(screen.getByText('Pharmacy'));
  await settle();
  // Label, collection, kind and availableOnly, in that order: the collection is the category's id,
  // not its name.
  expect(screen.getByText('Pharmacy category-pharmacy STORE 1')).toBeTruthy();
});

test('only kinds of store are shown, each by the name that the server gives it', async () => {
  // The last three each fail a different condition of storeCategories: the kind, the scope and the
  // merchantId. The first has no kind and is still expected.
  const categories = [
    { id: 'a', key: 'restaurants', name: 'مطاعم الحي', count: 1200 },
    { id: 'b', name: 'مشاوي', kind: 'PRODUCT' },
    { id: 'c', name: 'مقبلات', scope: 'MERCHANT' },
    { id: 'd', name: 'حلويات', merchantId: 'store-yasmin' },
  ];
  // Status 200 makes the planned refusal an ordinary answer with this body.
  planFault(world, { path: '/api/customer/categories', kind: 'refuse', status: 200, body: categories });
  await open('ar');
  expect(await screen.findByRole('button', { name: 'مطاعم الحي, 1,200 متاجر' })).toBeTruthy();
  for (const hidden of ['مشاوي', 'مقبلات', 'حلويات']) expect(screen.queryByText(hidden)).toBeNull();
});

test('without a connection the customer can try again', async () => {
  planFault(world, { path: '/api/customer/categories', kind: 'drop' });
  await open();
  expect(await screen.findByText('Unable to load categories')).toBeTruthy();
  await press('Try again');
  expect(screen.getByText('Restaurants')).toBeTruthy();
});
