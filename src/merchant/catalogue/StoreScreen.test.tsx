/*
 * Tests the store screen against a sandbox server whose data the tests can reach. They act through
 * labels and roles as a user would, then compare what the screen shows with what the sandbox has
 * stored. Changing the sandbox's records directly plays the part of a second device. Planned
 * faults and held-back traffic bring about lost answers, refusals and overlapping commands. Timers
 * are fake, so a test has to move the clock itself where the screen waits.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { api } from '@/business/adapter';
import { readAgainAfterMessage } from '@/core/queryCache';
import { mobileSessionOwner } from '@/core/session/revision';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { productDraft } from './productDraft';
import { StoreScreen } from './StoreScreen';

const PRODUCTS = '/api/merchant/products';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Connects the sandbox, signs in and opens the screen, in that order. The returned `store` is the
 * sandbox's own record and not a copy, so changing it changes what the app reads next.
 */
async function open() {
  const { world } = connectSandbox();
  await signIn('merchant');
  await renderRoutes({ '(merchant)/store': StoreScreen }, { initialUrl: '/store' });
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  if (!store) throw new Error('The store is missing.');
  // Looks the dish up again with each call, so a test sees its present state. A missing name
  // throws here instead of failing later as an unclear comparison.
  const dish = (name: string) => {
    const found = store.products.find((product) => product.name.en === name);
    if (!found) throw new Error(`There is no ${name}.`);
    return found;
  };
  /** Changes a product as another device of the store would. */
  const colleagueChanges = (name: string, changes: object) => {
    // The new version is written after the changes. Even an empty change renews it, which is how
    // the tests below play a sale.
    Object.assign(dish(name), changes, { updatedAt: world.clock.version(dish(name).updatedAt) });
    store.catalogVersion = crypto.randomUUID();
  };
  return { world, store, dish, colleagueChanges };
}

/**
 * Replaces the whole text of a field; it does not add to it.
 */
async function type(field: string, text: string) {
  await fireEvent.changeText(screen.getByLabelText(field), text);
  await settle();
}

// The sandbox counts in minor units and the field in whole ones: `70_000_00` is shown as 70000.
test("a colleague's changes stay in untouched fields, and are shown before typed ones replace them", async () => {
  const { dish, colleagueChanges } = await open();
  await press('Edit product: Aleppo kebab');
  await type('Merchant base price', '80000');
  // Happens after the typing and without a word to the screen, so the first save still goes out
  // with the old product and must not overwrite the 70000.
  colleagueChanges('Aleppo kebab', { priceMinor: 70_000_00, isActive: false });
  await press('Save product');
  expect(dish('Aleppo kebab').priceMinor).toBe(70_000_00);
  expect(screen.getByText(/^This has changed meanwhile/)).toBeOnTheScreen();
  expect(screen.getByText('Merchant base price: 70000 → 80000')).toBeOnTheScreen();
  expect(screen.getByLabelText('Merchant base price')).toHaveDisplayValue('80000');

  // The save button waits for a while once it has shown the replaced values; without this step the
  // second press would come too early.
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  await press('Save product');
  // The price is the user's, while `isActive` is the colleague's, since that field was not
  // touched.
  expect(dish('Aleppo kebab')).toMatchObject({ priceMinor: 80_000_00, isActive: false });
  expect(screen.queryByLabelText('Merchant base price')).toBeNull();
});

test('a price that is typed while the dish is being sold can be saved at once, also after the app was closed', async () => {
  const { dish, colleagueChanges } = await open();
  // Renews the version without changing any contents, then has the app read again. This must not
  // count as a colleague's change.
  const isSold = async () => {
    // A server may renew the version of a dish with each sale.
    colleagueChanges('Aleppo kebab', {});
    readAgainAfterMessage(false);
    await settle();
  };
  await press('Edit product: Aleppo kebab');
  await type('Merchant base price', '80000');
  await isSold();
  expect(screen.getByRole('button', { name: 'Save product' })).toBeEnabled();

  await screen.unmount();
  await isSold();
  // Nobody presses the edit button this time: the editor has to open by itself from the kept
  // draft, although the version was renewed while the screen was gone.
  await renderRoutes({ '(merchant)/store': StoreScreen }, { initialUrl: '/store' });
  expect(screen.getByLabelText('Merchant base price')).toHaveDisplayValue('80000');
  expect(screen.queryByText(/^A colleague has saved these meanwhile/)).toBeNull();
  await press('Save product');
  expect(dish('Aleppo kebab').priceMinor).toBe(80_000_00);
});

test('a product that a colleague has deleted cannot be saved, and says why', async () => {
  const { store, dish } = await open();
  await press('Edit product: Aleppo kebab');
  await type('Merchant base price', '80000');
  // Removes the dish from the sandbox alone, so the screen finds out when it tries to save.
  store.products.splice(store.products.indexOf(dish('Aleppo kebab')), 1);
  await press('Save product');
  expect(screen.getByText('A colleague has deleted this product meanwhile.')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Save product' })).toBeDisabled();
});

test('two dishes are sold out one right after the other, while one is sold and a colleague changes a third one', async () => {
  const { world, dish, colleagueChanges } = await open();
  // Lets both switches be pressed before either command is finished.
  const letGo = holdBack(world, PRODUCTS);
  await press('Deactivate product: Aleppo kebab', 'switch');
  await press('Deactivate product: Beef skewers', 'switch');
  // Concerns a dish that neither command is about, and must not stand in the way of them.
  colleagueChanges('Fried kibbeh', { priceMinor: 1_000_00 });
  // A server may renew the version of a dish with each sale.
  colleagueChanges('Beef skewers', {});
  letGo();
  await settle();
  expect([dish('Aleppo kebab').isActive, dish('Beef skewers').isActive]).toEqual([false, false]);
  expect(screen.getByRole('switch', { name: 'Activate product: Beef skewers' })).toBeOnTheScreen();
});

test('dishes stay where they are when the server lists the one that has just changed last', async () => {
  const { store, dish } = await open();
  // Takes the name from a label such as `Deactivate product: Fried kibbeh`. The part before the
  // colon changes with the state, so it is left out of the comparison.
  const names = () => screen.getAllByRole('switch').map((one) => one.props.accessibilityLabel.split(': ')[1]);
  const before = names();
  await press(`Deactivate product: ${before[0]}`, 'switch');
  // Moves the dish that was just switched to the end of the sandbox's list, before a second
  // command goes out.
  store.products = [...store.products.filter((one) => one !== dish(before[0])), dish(before[0])];
  await press('Deactivate product: Fried kibbeh', 'switch');
  expect(names()).toEqual(before);
});

test('a category whose answer was lost is there once, and a product whose save was refused keeps what was typed', async () => {
  const { world, store } = await open();
  await press('Manage categories');
  await type('Category name', 'سلطات / Salads');
  // Planned before the button is pressed, as it is meant for that request. The category is stored
  // although the answer is lost, so a repeat must not add a second one.
  planFault(world, { path: '/api/merchant/catalog/categories', method: 'POST', kind: 'dropAnswer' });
  await press('Add category');
  expect(store.categories.filter(({ name }) => name === 'سلطات / Salads')).toHaveLength(1);
  // The name was typed in two languages around a slash; the English screen lists it by its English
  // part.
  await press('Archive: Salads');
  // In the list and in the question.
  expect(screen.getAllByText('Salads')).toHaveLength(2);
  await press('Archive');
  expect(screen.queryByRole('button', { name: 'Archive: Salads' })).toBeNull();
  await press('Close');

  await press('Edit product: Aleppo kebab');
  await type('Product name', 'Kebab of Aleppo');
  // The refusal must leave the editor open with the typed name, so that the user can correct it.
  planFault(world, { path: PRODUCTS, method: 'PATCH', kind: 'refuse', status: 422 });
  await press('Save product');
  expect(screen.getByText('Please review the entered information and try again.')).toBeOnTheScreen();
  expect(screen.getByLabelText('Product name')).toHaveDisplayValue('Kebab of Aleppo');
});

test('a new product that was stored before the app ended is not asked for again', async () => {
  connectSandbox();
  const session = await signIn('merchant', { locale: 'en' });
  const [kebab] = await api().products.list(session);
  if (!kebab) throw new Error('The store sells nothing.');
  // The draft below takes its fields from a dish that is already stored, so that the name alone
  // decides whether the two are alike.
  const { name, price, categoryId, description, isActive, imageUrls = [] } = kebab;
  const photos = { added: imageUrls, removed: [] };
  // Writes a draft for a new product straight into the store of drafts, as if the app had ended
  // while the form was open. The photos count as added, since a new product has none to begin
  // with.
  const draft = (typed: string) =>
    productDraft.keep({
      owner: mobileSessionOwner(session) ?? '',
      form: 'new',
      changes: { name: typed, price: String(price), categoryId, description, isActive, photos },
    });
  const openAgain = () => renderRoutes({ '(merchant)/store': StoreScreen }, { initialUrl: '/store' });

  // The counterpart: under a name the store does not have, the draft is unfinished work and the
  // form must open again.
  await draft(`${name} for two`);
  await openAgain();
  expect(screen.getByLabelText('Product name')).toHaveDisplayValue(`${name} for two`);
  await screen.unmount();

  // Now the draft equals a stored dish, as it would if the app had ended between the storing and
  // the answer. The check for the add button comes first, because a screen still loading would
  // have no name field either.
  await draft(name);
  await openAgain();
  expect(screen.getByRole('button', { name: 'Add product' })).toBeOnTheScreen();
  expect(screen.queryByLabelText('Product name')).toBeNull();
});
