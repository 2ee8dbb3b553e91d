/*
 * Renders one product card at a time and checks the prices it shows, the spoken text of a reduced
 * price, and which parts can be pressed. Records go through `mapCustomerProduct` first, so the
 * tests cover the mapping of server fields together with the card.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { plain } from '@/testing/plain';
import { mapCustomerProduct } from '../marketplace';
import { CommerceProductCard } from './CommerceProductCard';

/**
 * Shared by the tests. Only the last one presses anything, so its count starts from no calls.
 */
const open = jest.fn();

async function show(record: object, state: { disabled?: boolean; busy?: boolean } = {}) {
  const product = mapCustomerProduct({ id: 'p', name: 'Kebab', priceCents: 75_000, ...record }, 's');
  const props = { product, disabled: false, busy: false, actionLabel: 'Add to cart', onOpen: open, ...state };
  await render(<CommerceProductCard {...props} language="en" />);
}

const discounted = { hasDiscount: true, originalPriceCents: 90_000 };

// A reduction needs both the flag and a higher original price: 75,000 against 75,000 cents shows
// one price, and so does 90,000 without the flag.
test.each([
  [discounted, ['900 SYP', '750 SYP', 'Special offer']],
  [{ ...discounted, discountLabel: '-17%' }, ['900 SYP', '750 SYP', '-17%']],
  [{ ...discounted, originalPriceCents: 75_000 }, ['750 SYP']],
  [{ ...discounted, hasDiscount: false }, ['750 SYP']],
])('a product with %j costs %j', async (record, texts) => {
  await show(record);
  const shown = screen.getAllByText(/SYP|offer|%/).map(({ children }) => String(children[0]));
  expect(shown.map(plain)).toEqual(texts);
});

test('a screen reader says of a reduced price which of the two holds', async () => {
  await show(discounted);
  expect(plain(screen.getByLabelText(/instead of/).props['aria-label'])).toBe(
    '750 SYP instead of 900 SYP, Special offer',
  );
});

test('what is sold out can be looked at and not added', async () => {
  await show({ isAvailable: false }, { disabled: true });
  expect(screen.getByText('Unavailable')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'Add to cart: Kebab' }));
  expect(open).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByRole('button', { name: 'Kebab' }));
  expect(open).toHaveBeenCalledTimes(1);
});
