/*
 * Runs the pricing screen against a sandbox server and checks what a save does on both sides: in
 * the messages of the form and in what a customer is then quoted. A test opens the screen as the
 * operator, edits fields found by their spoken labels, and presses save. The outcome is read from
 * a fresh checkout quote, from the sandbox's own record, or from the texts on view. Some tests
 * change the sandbox world directly, to stand for a colleague or a changed policy, so the screen
 * and the test must share one world.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { TENANT } from '../../../sandbox/accounts/tenant';
import { pricingOf } from '../../../sandbox/checkout/pricing';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, person } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { TenantPricingScreen } from './TenantPricingScreen';

// One test moves the clock by hand to get past a moment in which a button takes no press, which
// needs fake timers.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const path = '/api/tenant/pricing-settings';

/**
 * The sandbox is connected before the sign-in and the first read, and the result comes once the
 * save button is on view, so tests can edit at once. `stored` is the live record of the sandbox:
 * saves show up in it, and changing it changes what the screen reads next.
 */
async function open() {
  const sandbox = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/pricing': TenantPricingScreen }, { initialUrl: '/pricing' });
  await waitFor(() => screen.getByText('Save pricing'));
  return { ...sandbox, stored: pricingOf(sandbox.world, TENANT.id) };
}

/**
 * Looks the field up anew on each call, because its label names the unit: choosing another mode
 * turns "Value (%)" into "Value (SYP)".
 */
const field = (name: string) => screen.getByLabelText(name);
const FEE = 'Value (SYP) Customer delivery fee';
const MARKUP = 'Value (%) Default tenant markup (required)';

/**
 * Searches inside the named group, so a choice of the same name in another group is not pressed.
 */
async function choose(group: string, choice: string) {
  await fireEvent.press(within(screen.getByLabelText(group)).getByRole('radio', { name: choice }));
}

/** Puts a product into a customer's basket. The returned function reads the quote of the checkout. */
async function shopping(sandbox: Sandbox) {
  const store = sandbox.world.stores.find(({ id }) => id === 'store-khobz');
  // The cart line below names no variant or option, so the product must not have any to choose.
  const product = store?.products.find(({ isActive, extras }) => isActive && !extras.variants && !extras.options);
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  const line = { productId: product?.id, quantity: 1, expectedCartUpdatedAt: null };
  await customer('POST /api/customer/cart/items', line);
  // Asks for a new quote on each call, so a later call sees pricing that was saved in between.
  return async () => (await customer('POST /api/customer/checkout/quote', {})).body;
}

test('customers pay the markup and the tax that were saved, although the answer was lost', async () => {
  const sandbox = await open();
  const quote = await shopping(sandbox);
  // Taken before the edit, as the base that the new subtotal is compared with.
  const { pricing: before } = await quote();

  await choose('Default tenant markup (required)', 'Fixed amount');
  // Arabic digits for 1000, which the subtotal below must rise by.
  await fireEvent.changeText(field('Value (SYP) Default tenant markup (required)'), '١٠٠٠');
  await choose('Tax', '%');
  // Tax is now a percentage without a valid value, so this press must end in a message instead of
  // a save.
  await press('Save pricing');
  expect(screen.getByText(/^Enter a valid markup/)).toBeTruthy();
  await fireEvent.changeText(field('Value (%) Tax'), '10');
  // Planned after the refused press, so that it strikes the save with complete values. The screen
  // must still report success.
  planFault(sandbox.world, { path, method: 'PATCH', kind: 'dropAnswer' });
  await press('Save pricing');
  await waitFor(() => screen.getByText('Pricing settings saved.'));

  const { pricing } = await quote();
  const subtotal = Number(before.subtotal) + 1000;
  expect(Number(pricing.subtotal)).toBe(subtotal);
  // Tax is 10% of the subtotal with the markup, without the delivery fee: a subtotal of 6,004
  // gives 600.
  expect(pricing.tax).toBe(Math.round(subtotal / 10));
  expect(pricing.total).toBe(subtotal + Number(pricing.deliveryFee) + pricing.tax);
});

test('whoever raises a fee that a policy replaces reads so, unless the policy is switched off', async () => {
  const { world } = await open();
  const replaced = /Orders in the app do not cost this fee/;
  await fireEvent.changeText(field(FEE), '15000');
  // One match is the note at the typed fee. After the save, the message repeats it, which makes
  // two.
  expect(screen.getAllByText(replaced)).toHaveLength(1);
  await press('Save pricing');
  await waitFor(() => screen.getByText(/^Pricing settings saved\. Orders in the app do not cost this fee/));
  expect(screen.getAllByText(replaced)).toHaveLength(2);

  for (const { policy } of world.deliveryPolicies) policy.status = 'INACTIVE';
  // The policies were changed behind the screen's back, so its cached reads must be marked stale
  // before it can notice.
  await act(() => queryClient.invalidateQueries());
  await settle();
  // Only the message of the save is left.
  expect(screen.getAllByText(replaced)).toHaveLength(1);
});

test('whoever was slower than a colleague keeps what was typed, and what the colleague has changed', async () => {
  const { stored } = await open();
  await fireEvent.changeText(field(MARKUP), '7.5');
  // Changes the sandbox's record in place, as a colleague's save would. The amounts are in
  // hundredths: 9_000_00 is the 9000 that the fee field shows after the refresh.
  Object.assign(stored, {
    tenantMarkupMode: 'FIXED',
    tenantMarkupBasisPoints: null,
    tenantMarkupFixedMinor: 1_000_00,
    fixedDeliveryFeeMinor: 9_000_00,
    updatedAt: '2030-01-01T00:00:00.000Z',
  });
  await press('Save pricing');
  await waitFor(() => screen.getByText(/^Unable to save/));
  // Saving would replace the colleague's markup, but not the fee, which only the colleague has changed.
  expect(screen.getByText(/^Default tenant markup.*: .*1,000.SYP.* → 7.5%/)).toBeTruthy();
  expect(screen.queryByText(/^Customer delivery fee: /)).toBeNull();
  await press('Refresh');
  expect(screen.queryByText(/^Unable to save/)).toBeNull();
  // The typed markup survives the refresh with its unit, while the untouched fee follows the
  // colleague.
  expect(field(MARKUP).props.value).toBe('7.5');
  expect(field(FEE).props.value).toBe('9000');

  await press('Save pricing');
  // Still the colleague's markup: a press straight after the refresh saves nothing. It works once
  // two seconds have passed.
  expect(stored).toMatchObject({ tenantMarkupMode: 'FIXED' });
  await act(() => jest.advanceTimersByTimeAsync(2000));
  await press('Save pricing');
  await waitFor(() => screen.getByText('Pricing settings saved.'));
  // The typed percentage has not become an amount.
  expect(stored).toMatchObject({ tenantMarkupBasisPoints: 750, fixedDeliveryFeeMinor: 9_000_00 });
});

test('nobody can order from the stores of an operator that has closed its checkout', async () => {
  const sandbox = await open();
  // The basket is filled while the checkout is still open, so the quote below differs only by the
  // switch.
  const quote = await shopping(sandbox);
  await fireEvent(screen.getByLabelText('Enable checkout pricing'), 'valueChange', false);
  await press('Save pricing');
  await waitFor(() => screen.getByText('Pricing settings saved.'));
  const { checkoutAvailable, pricing } = await quote();
  // The total must be absent, not 0, which would read as a free order.
  expect([checkoutAvailable, pricing.pricingComplete, pricing.total]).toEqual([false, false, undefined]);
});
