/*
 * Checks how typed numbers, catalog prices and delivery rates are read, then runs
 * `useCreateTenantOrder` against a sandbox server that can lose requests or answers. The tests of
 * the second part start with `orderOnce`, which creates a first order and hands out further forms
 * for the same recipient. What the sandbox holds afterwards, or the error that was thrown, tells
 * whether a repeat was recognised. The mocked user, the query cache and the unanswered commands
 * are shared between tests.
 */
import { act } from '@testing-library/react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { DoneBeforeError, forgetUnansweredCommands } from '@/core/runCommand';
import { loseNewOrder } from '@/testing/loseNewOrder';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import type { Order } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { catalogSchema, emptyDraftItem, emptyOrderForm, previewOf, requestOf, unreadableField } from './newOrder';
import { useCreateTenantOrder } from './newOrder.queries';

/**
 * Jest hoists the mock factory above the imports and lets it use an outer variable only if the
 * name starts with `mock`. The value is read when `useAuth` runs, so `orderOnce` can set it after
 * signing in.
 */
let mockAuth: Partial<AuthContextValue>;
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

const custom = (unitPrice: string, quantity = '1') => ({ ...emptyDraftItem('custom'), unitPrice, quantity });
const draft = (...items: ReturnType<typeof custom>[]) => ({ ...emptyOrderForm(), items });

// Arabic digits and a decimal comma are accepted: `12,5` means 12.50. Three digits after a comma
// or point are refused, so `25,000` is taken neither for 25 nor for 25000.
test.each([
  ['25000', 2_500_000],
  ['٢٥٠٠٠', 2_500_000],
  ['12,5', 1250],
  ['1.05', 105],
  ['', 0],
  ['25,000', undefined],
  ['12.345', undefined],
  ['-5', undefined],
  ['five', undefined],
])('a unit price typed as "%s" is sent as %s hundredths, or not at all', (typed, priceCents) => {
  expect(unreadableField(custom(typed))).toBe(priceCents === undefined ? 'unitPrice' : undefined);
  // Skipped for unreadable text, because `requestOf` would put 0 in its place.
  if (priceCents !== undefined) expect(requestOf(draft(custom(typed))).items).toMatchObject([{ priceCents }]);
});

// An empty field is read as the text `1`, while a typed `0` is raised to 1 by the lower limit in
// `quantityOf`.
test.each([
  ['٣', 3],
  ['', 1],
  ['0', 1],
  ['1.5', undefined],
  ['-3', undefined],
])('a quantity typed as "%s" is sent as %s, or not at all', (typed, quantity) => {
  // The price is readable, so that only the quantity can be reported.
  const line = custom('1', typed);
  expect(unreadableField(line)).toBe(quantity === undefined ? 'qty' : undefined);
  if (quantity !== undefined) expect(requestOf(draft(line)).items).toMatchObject([{ quantity }]);
});

// A readable `priceCents` wins and is rounded: 1999.6 becomes 2000. Otherwise `price` is
// multiplied by 100, so 15.5 becomes 1550. A `price` of 0 is a readable price and keeps the
// product, unlike two nulls.
test.each([
  [{ priceCents: 1999.6, price: 5 }, 2000],
  [{ priceCents: null, price: '15.5' }, 1550],
  [{ priceCents: 'damaged', price: 0 }, 0],
  [{ priceCents: null, price: null }, undefined],
  [{ price: '1,500' }, undefined],
])('a product with %j costs %s hundredths, and is not offered for nothing', (price, priceCents) => {
  const { products } = catalogSchema.parse({ products: [{ id: 'bread', ...price }] });
  // An unreadable product leaves the list without failing the whole catalog, and a missing name
  // becomes empty text.
  expect(products).toEqual(priceCents === undefined ? [] : [{ id: 'bread', name: '', priceCents }]);
});

// Ten percent of 1005 is 100.5 and rounds to 101. A fixed 2500 is in major units and becomes
// 250,000, and `NONE` ignores its value.
test.each([
  [undefined, 0],
  [{ type: 'PERCENT', value: 10 }, 101],
  [{ type: 'FIXED', value: 2500 }, 250_000],
  [{ type: 'NONE', value: 10 }, 0],
])('goods for 10.05 with a delivery rate of %j cost %d hundredths to bring', (rate, fee) => {
  const preview = previewOf(draft(custom('10.05')), [], rate && { ...rate, currency: 'SYP' });
  expect(preview).toEqual({ subtotal: 1005, fee, total: 1005 + fee });
});

describe('a recipient who orders the same as before', () => {
  // Fake timers keep delayed reads from running after the test.
  beforeEach(() => jest.useFakeTimers());

  afterEach(() => {
    // Unanswered commands and cached reads outlive a test, so a lost order would otherwise affect
    // the next one.
    jest.useRealTimers();
    queryClient.clear();
    forgetUnansweredCommands();
  });

  async function orderOnce() {
    const { world } = connectSandbox();
    mockAuth = { user: await signIn('tenant') };
    const { result } = await renderReads(() => useCreateTenantOrder().mutateAsync);
    const item = { ...emptyDraftItem('custom'), name: 'خبز', unitPrice: '5000' };
    const order = {
      ...draft(item),
      merchantId: 'store-hara',
      customerName: 'أبو أحمد',
      address: 'شارع الجلاء',
    };
    const store = world.stores.find(({ id }) => id === order.merchantId);
    // The fee of 700,000 and the item's 500,000 add up to the `shownTotal` of 1,200,000 below.
    // With any other sum, the command would refuse to send.
    Object.assign(store ?? {}, { hasOwnFee: true, delivery: { type: 'FIXED', feeMinor: 700_000 } });
    /** Returns a new form, first sent at a time of its own. */
    const form = () => {
      // Ten seconds exceed the five that `isOrderOf` tolerates, so the order of an earlier form is
      // too old to match this one.
      world.clock.moveBy(10_000);
      // Fixed once for each form: calling the returned function again repeats the same form, while
      // calling `form` again starts another.
      const askedAt = world.clock.now();
      return async (changed = {}) =>
        result.current({ draft: { ...order, ...changed }, shownTotal: 1_200_000, askedAt });
    };
    const first = await act(form());
    const count = () => world.orders.filter(({ customerName }) => customerName === 'أبو أحمد').length;
    expect(count()).toBe(1);
    return { world, store, form, first, count };
  }

  test('gets a second order', async () => {
    const { form, first, count } = await orderOnce();
    expect((await act(form())).id).not.toBe(first.id);
    expect(count()).toBe(2);
  });

  test('is not charged another delivery fee than the one that was on view', async () => {
    const { store, form, count } = await orderOnce();
    // The form still shows 1,200,000 while the server would now charge 1,400,000, so the command
    // stops before posting.
    Object.assign(store ?? {}, { delivery: { type: 'FIXED', feeMinor: 900_000 } });
    await act(() => expect(form()()).rejects.toThrow(ChangedMeanwhileError));
    expect(count()).toBe(1);
  });

  test('is not told that it exists when it never reached the server', async () => {
    const { world, form, count } = await orderOnce();
    const create = form();
    planFault(world, { path: '/api/tenant/orders', method: 'POST', kind: 'drop' });
    await act(() => expect(create()).rejects.toMatchObject({ code: 'NETWORK' }));
    // The same form again: the search found no order of it, so this call has to create one.
    await act(create);
    expect(count()).toBe(2);
  });

  test('is not shown the order that a colleague has entered for somebody of the same name', async () => {
    const { world, form } = await orderOnce();
    const create = form();
    const [known] = world.orders.filter(({ customerName }) => customerName === 'أبو أحمد');
    // The copy has the same store, name and address as the first order and is dated now, so only
    // the phone number can tell it from the order being sent.
    const steps: Order['steps'] = [{ status: 'READY', at: world.clock.text(), by: 'OPERATOR' }];
    const other = { id: 'order-of-colleague', customerPhone: '0944 222 333', steps };
    if (known) world.orders.push({ ...structuredClone(known), ...other });
    planFault(world, { path: '/api/tenant/orders', method: 'POST', kind: 'drop' });
    await act(() => expect(create({ customerPhone: '0933 000 111' })).rejects.toMatchObject({ code: 'NETWORK' }));
  });

  test('does not get two when the second was lost on its way back and is saved with a change', async () => {
    const { world, form, count } = await orderOnce();
    const create = form();
    loseNewOrder(world);
    await act(() => expect(create()).rejects.toMatchObject({ code: 'NETWORK' }));
    const changed = () => create({ notes: 'الطابق الثاني' });
    // The lost order is found before the changed request goes out, so the caller gets an error and
    // the count stays at 2.
    await act(() => expect(changed()).rejects.toThrow(DoneBeforeError));
    expect(count()).toBe(2);
    // After that error the same changed form goes through and creates a third order.
    await act(changed);
    expect(count()).toBe(3);
  });

  // In the first row the phone number still matches. The other two leave no number and no usable
  // name, so the total has to decide.
  test.each([
    ['knows the number under another name', { customerName: 'customer-9' }],
    ['lists no recipient', { customerName: '', customerPhone: '' }],
    ['lists only an id', { customerName: 'customer-9', customerPhone: '', customerId: 'customer-9' }],
  ])('does not get two from a server that keeps each blank and %s', async (_, recipient) => {
    const { world, form } = await orderOnce();
    const create = form();
    const asTyped = { customerPhone: '0933 000 111', address: 'شارع الجلاء ' };
    loseNewOrder(world);
    await act(() => expect(create(asTyped)).rejects.toMatchObject({ code: 'NETWORK' }));
    // Counts all orders, because `count` looks for the typed name, which the next step replaces.
    const count = world.orders.length;
    const lost = world.orders.at(-1);
    // Rewrites the stored order as such a server would have kept it, including the blank at the
    // end of the street.
    if (lost) Object.assign(lost, { ...recipient, address: { ...lost.address, street: asTyped.address } });
    const changed = () => create({ ...asTyped, notes: 'الطابق الثاني' });
    await act(() => expect(changed()).rejects.toThrow(DoneBeforeError));
    expect(world.orders).toHaveLength(count);
  });

  test('of two callers whose first answer was lost, the second gets the order, too', async () => {
    const { world, form, count } = await orderOnce();
    loseNewOrder(world);
    await act(() => expect(form()()).rejects.toMatchObject({ code: 'NETWORK' }));
    await act(form());
    // These are the order from `orderOnce`, the lost one and the second caller's own.
    expect(count()).toBe(3);
  });
});
