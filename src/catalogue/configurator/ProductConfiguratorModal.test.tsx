/*
 * Drives the configurator sheet through its visible controls and checks the line that reaches
 * onConfirm. `sheet` builds the element from a raw record, so a rerender with a changed record
 * acts like fresh product data arriving while the sheet is open. `press` then works the controls,
 * and `confirmed` reads the line handed over last.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { OrderRevisionDraftItem } from '@/checkout/revision/revisionDraft';
import { mapCustomerProduct } from '../marketplace';
import { ProductConfiguratorModal } from './ProductConfiguratorModal';

// Jest lifts these calls above the imports, so the modal is loaded with the fake router and the
// fixed language.
jest.mock('expo-router', () => ({ useSegments: () => ['(customer)'], useIsFocused: () => true }));
jest.mock('@/ui/language/I18nProvider', () => ({ useI18n: () => ({ language: 'en' }) }));

/**
 * Amounts are in hundredths: 1_800_000 is 18,000 SYP. The limit of 2 toppings is below the 3 on
 * offer, so that it can be run into.
 */
const pizza = {
  id: 'pizza',
  name: 'Pizza',
  priceCents: 1_000_000,
  variants: [
    { id: 'small', name: 'Small', unitPriceMinor: 1_000_000 },
    { id: 'large', name: 'Large', unitPriceMinor: 1_800_000 },
  ],
  addOnGroups: [
    {
      id: 'toppings',
      name: 'Toppings',
      maxSelections: 2,
      choices: [
        { id: 'cheese', name: 'Cheese', priceDeltaMinor: 50_000 },
        { id: 'olives', name: 'Olives' },
        { id: 'ham', name: 'Ham' },
      ],
    },
  ],
};

const colors = {
  background: '#FFFFFF',
  card: '#FFFFFF',
  border: '#DDDDDD',
  text: '#000000',
  muted: '#666666',
  primary: '#1677F2',
};

const cancel = jest.fn();
const confirm = jest.fn<Promise<void>, [OrderRevisionDraftItem]>();

/**
 * `state` is spread last and so overrides `visible`. The fixed metrics are needed because
 * SafeAreaProvider draws its children only once it knows the insets, and nothing measures them in
 * a test.
 */
function sheet(record: object, state: { visible?: boolean; busy?: boolean } = {}) {
  const product = mapCustomerProduct(record, 'store');
  const props = { visible: true, product, colors, onCancel: cancel, onConfirm: confirm, ...state };
  const frame = { x: 0, y: 0, width: 390, height: 844 };
  return (
    <SafeAreaProvider initialMetrics={{ frame, insets: { top: 0, bottom: 0, left: 0, right: 0 } }}>
      <ProductConfiguratorModal {...props} language="en" />
    </SafeAreaProvider>
  );
}

/**
 * Patterns such as /^Large/ are for controls whose label goes on with a price. Olives and ham have
 * no price, so their plain name is the whole label.
 */
const press = (role: 'button' | 'radio' | 'checkbox', name: string | RegExp) =>
  fireEvent.press(screen.getByRole(role, { name }));
const confirmed = () => confirm.mock.lastCall?.[0];

test('what is chosen is added up and handed over, and stays when it could not be added', async () => {
  await render(sheet(pizza));
  await press('radio', /^Large/);
  for (const topping of [/^Cheese/, 'Olives', 'Ham']) await press('checkbox', topping);
  // With two toppings chosen, the third press is ignored; it does not push out an earlier one.
  expect(screen.getByRole('checkbox', { name: 'Ham' })).not.toBeChecked();
  await press('button', 'Increase quantity');
  // Large with cheese is 1_800_000 + 50_000 = 1_850_000; twice that is 3_700_000, shown as 37,000
  // SYP.
  expect(screen.getByText(/37,000 SYP/)).toBeTruthy();

  // `fail` resolves the promise and does not reject it. For the sheet, a failed attempt is one
  // that has ended while the caller left the sheet open.
  let fail = () => {};
  confirm.mockReturnValue(new Promise((resolve) => (fail = resolve)));
  await press('button', 'Add product');
  // The first promise is still pending, so this press must not reach `confirm`.
  await press('button', 'Add product');
  expect(confirm).toHaveBeenCalledTimes(1);
  const line = {
    productId: 'pizza',
    quantity: 2,
    variantId: 'large',
    options: [],
    addOns: [
      { groupId: 'toppings', id: 'cheese' },
      { groupId: 'toppings', id: 'olives' },
    ],
  };
  expect(confirmed()).toMatchObject(line);

  await act(async () => fail());
  await press('button', 'Add product');
  expect(confirm).toHaveBeenCalledTimes(2);
  expect(confirmed()).toMatchObject(line);
});

test('the sheet begins anew each time it is opened', async () => {
  const { rerender } = await render(sheet(pizza));
  await press('radio', /^Large/);
  await press('button', 'Add product');
  const first = confirmed();
  // Hiding the sheet unmounts the configurator and drops its line. The next opening creates a new
  // one, with the first size chosen and another random key.
  await rerender(sheet(pizza, { visible: false }));
  await rerender(sheet(pizza));
  expect(screen.getByRole('radio', { name: /^Small/ })).toBeChecked();
  await press('button', 'Add product');
  expect(confirmed()?.key).not.toBe(first?.key);
});

const RAN_OUT = /^Something you chose has run out/;
/**
 * Filters both lists by the id. As sizes and toppings share no id, one list gets shorter and the
 * other keeps its entries.
 */
const without = (id: string) => {
  const [toppings] = pizza.addOnGroups;
  const left = toppings?.choices.filter((choice) => choice.id !== id);
  return { variants: pizza.variants.filter((size) => size.id !== id), addOnGroups: [{ ...toppings, choices: left }] };
};

test('an extra that runs out is missed aloud until it is back, and the rest can be added without it', async () => {
  // The confirm button stays disabled for a while after a warning appears. With fake timers the
  // test can let that time pass by hand.
  jest.useFakeTimers();
  const { rerender } = await render(sheet(pizza));
  await press('checkbox', 'Olives');
  await rerender(sheet({ ...pizza, ...without('olives') }));
  // A step in quantity changes the stored line without removing what ran out. That is why the
  // olives are marked again once they are back.
  await press('button', 'Increase quantity');
  expect(screen.getByText(RAN_OUT)).toBeTruthy();
  // The warning has to be read first.
  expect(screen.getByRole('button', { name: 'Add product' })).toBeDisabled();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('button', 'Add product');
  // The line handed over has been reduced to what is on offer, although the stored one still holds
  // the olives.
  expect(confirmed()).toMatchObject({ quantity: 2, addOns: [] });

  await rerender(sheet(pizza));
  expect(screen.queryByText(RAN_OUT)).toBeNull();
  expect(screen.getByRole('checkbox', { name: 'Olives' })).toBeChecked();
});

test('a size that runs out has to be replaced', async () => {
  const { rerender } = await render(sheet(pizza));
  await press('radio', /^Large/);
  await rerender(sheet({ ...pizza, ...without('large') }));
  expect(screen.getByText(RAN_OUT)).toBeTruthy();
  // No waiting helps here, unlike with an extra: the button stays disabled until a size on offer
  // is chosen.
  expect(screen.getByRole('button', { name: 'Add product' })).toBeDisabled();
  await press('radio', /^Small/);
  expect(screen.queryByText(RAN_OUT)).toBeNull();
  await press('button', 'Add product');
  expect(confirmed()).toMatchObject({ variantId: 'small' });
});

test('nothing can be changed, closed or added twice while a line is on its way', async () => {
  await render(sheet(pizza, { busy: true }));
  for (const control of screen.getAllByRole(/button|radio|checkbox/)) expect(control).toBeDisabled();
  // The backdrop is hidden from accessibility queries, so it has to be asked for explicitly.
  await fireEvent(screen.getByTestId('sheet-backdrop', { includeHiddenElements: true }), 'press');
  expect(cancel).not.toHaveBeenCalled();
});

test('what is sold out can be looked at and not added', async () => {
  // The description is blank but not empty, and the rating is 0: the first has to give way to the
  // standard text, the second has to be shown and not taken for missing.
  await render(sheet({ id: 'p', name: 'Soup', description: '  ', rating: 0, isAvailable: false }));
  for (const text of ['This product is currently unavailable', 'The store has not added a description yet.', '0.0']) {
    expect(screen.getByText(text)).toBeTruthy();
  }
  expect(screen.getByRole('button', { name: 'Add product' })).toBeDisabled();
});
