/*
 * Exercises the cart through its hook, with a mocked user and the storage module that the provider
 * shares. Mounting the provider again plays the part of a restart, and the storage keys show whose
 * cart was saved.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { storage } from '@/platform/storage';
import { testSession } from '@/testing/testSession';
import { CartProvider, useCart } from './CartProvider';

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: jest.fn() }));

const signIn = (user: ReturnType<typeof testSession> | null) =>
  jest.mocked(useAuth).mockReturnValue({ user } as ReturnType<typeof useAuth>);

const bread = { id: 'bread', storeId: 'bakery', name: 'Bread', price: 5000 };
const tea = { id: 'tea', storeId: 'bakery', name: 'Tea', price: 2000 };
const pizza = { id: 'pizza', storeId: 'pizzeria', name: 'Pizza', price: 40_000 };

/**
 * Waits for one setImmediate turn, so that pending promise callbacks such as storage reads can
 * finish inside act.
 */
const stored = () => act(() => new Promise<void>((resolve) => setImmediate(resolve)));

async function openCart() {
  const { result, rerender } = await renderHook(useCart, { wrapper: CartProvider });
  await stored();
  return {
    // Passes in the latest cart, and waits for whatever the step returns.
    do: (step: (cart: ReturnType<typeof useCart>) => unknown) => act(async () => void (await step(result.current))),
    change: async () => {
      // The mocked useAuth does not trigger a render itself, so a new user is noticed only after
      // this rerender.
      await rerender({});
      await stored();
    },
    content: () => result.current.items.map(({ productId, qty }) => `${qty} ${productId}`).join(),
    sums: () => [result.current.count, result.current.deliveryFee, result.current.total],
  };
}

test('a cart holds products of one store, and is restored after a restart', async () => {
  signIn(null);
  const cart = await openCart();
  expect(cart.sums()).toEqual([0, 0, 0]);
  // All three calls start from the same cart value, so none may overwrite another: 3 × 5000 + 1 ×
  // 2000 = 17,000 for 4 pieces.
  await cart.do(({ addItem }) => Promise.all([addItem(bread), addItem(bread, 2), addItem(tea)]));
  expect([cart.content(), cart.sums()]).toEqual(['3 bread,1 tea', [4, 0, 17_000]]);
  // Quantity 0 removes the bread, and a product that is not in the cart is not added.
  await cart.do(({ setQty }) => Promise.all([setQty('bread', 0), setQty('coffee', 2)]));
  expect((await openCart()).content()).toBe('1 tea');

  // A product of another store replaces the content instead of joining it.
  await cart.do(({ addItem }) => addItem(pizza));
  expect(cart.content()).toBe('1 pizza');
  await cart.do(({ clear }) => clear());
  expect([cart.content(), await storage.read('@nolto_sy_cart:unscoped:anonymous')]).toEqual(['', null]);
});

test('each user has a cart of their own', async () => {
  signIn(testSession({ id: 'layla', tenantId: 'damascus' }));
  const cart = await openCart();
  await cart.do(({ addItem }) => addItem(tea));
  signIn(testSession({ id: 'adam' }));
  await cart.change();
  expect(cart.content()).toBe('');
  // The first user's cart stays stored under tenant and user id after the switch.
  expect(await storage.read('@nolto_sy_cart:damascus:layla')).toContain('tea');
});

// Covers an item with missing fields, a bare array, a null entry and a plain string: each is valid
// JSON of the wrong shape.
test.each(['{"items":[{"productId":"tea"}]}', '[{"productId":"tea","quantity":2}]', '[null]', '"tea"'])(
  'a cart that an older version has left as %s is no obstacle, and gives way to the next one',
  async (left) => {
    signIn(null);
    await storage.write('@nolto_sy_cart:unscoped:anonymous', left);
    const cart = await openCart();
    expect(cart.sums()).toEqual([0, 0, 0]);
    await cart.do(({ addItem }) => addItem(tea));
    expect(cart.content()).toBe('1 tea');
  },
);
