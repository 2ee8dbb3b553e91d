/*
 * Drives the promotions screen through its visible labels against a sandbox server, and checks
 * both what is shown and what the server then holds. Each test gets a new world, opens the screen
 * as a signed-in merchant, and may change offers behind its back or plan a fault for the next
 * requests. The offers are the sandbox's own objects, so a test that holds one sees saved changes
 * in it without looking it up again.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { WorkspaceStack } from '@/ui/workspace/WorkspaceStack';
import type { Offer } from '../../../sandbox/catalogue/offers';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { MerchantPromotionsScreen } from './MerchantPromotionsScreen';

const PATH = '/api/merchant/promotions';
let world: World;

/**
 * Signs in before the first visit. A test that comes back to the screen later calls `visit` alone
 * and so stays in the same session.
 */
async function open(search = '') {
  await signIn('merchant');
  await visit(search);
}

async function visit(search = '') {
  const screens = { '(merchant)/promotions': MerchantPromotionsScreen, '(merchant)/orders': () => null };
  await renderRoutes({ '(merchant)/_layout': WorkspaceStack, ...screens }, { initialUrl: `/promotions${search}` });
  await settle();
}

function offerOf(name: string): Offer {
  const offer = world.offers.find(({ title }) => title.en === name);
  // Fails with the name, so that a renamed offer in the sandbox is not mistaken for a fault of the
  // screen.
  if (!offer) throw new Error(`There is no offer "${name}".`);
  return offer;
}

/** Changes a promotion as another device of the store would. */
function changeElsewhere(offer: Offer, changes: Partial<Offer>) {
  Object.assign(offer, changes, { updatedAt: world.clock.version(offer.updatedAt) });
  // The store has one version for all its promotions, so a change to one offer renews it for the
  // others too.
  for (const store of world.stores) if (store.id === offer.storeId) store.promotionVersion = crypto.randomUUID();
}

/** The campaigns from top to bottom. A long list moves its rows by their style, and not in the tree. */
function names(): string[] {
  // Climbs from a button to the nearest ancestor with an absolute position, whose `top` is the
  // offset of the row. The button must therefore lie within such a row.
  const topOf = (part: typeof screen.root): number => {
    const { position, top } = StyleSheet.flatten(part?.props.style) ?? {};
    return position === 'absolute' ? top : topOf(part?.parent ?? null);
  };
  const buttons = screen.getAllByRole('button', { name: /^Edit: / });
  return buttons.sort((one, other) => topOf(one) - topOf(other)).map((one) => one.props.accessibilityLabel);
}

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('a campaign is switched off although a colleague has just changed another one, and all keep their place', async () => {
  await open();
  const before = names();
  changeElsewhere(offerOf('Family table'), { isActive: true });
  // Turns the server's own list round, so that the rows would swap places if the screen simply
  // followed its order.
  world.offers.reverse();
  await press('Disable: Damascus lunch');
  expect(offerOf('Damascus lunch').isActive).toBe(false);
  expect(screen.getByRole('button', { name: 'Enable: Damascus lunch' })).toBeTruthy();
  // The colleague's change has reached the screen as well, although the user only touched the
  // other campaign.
  expect(screen.getByRole('button', { name: 'Disable: Family table' })).toBeTruthy();
  expect(names()).toEqual(before);
});

test('a campaign is switched off and deleted although each sale renews its version', async () => {
  const lunch = offerOf('Damascus lunch');
  await open();
  // An empty change renews only the versions, as a sale does. What the screen has loaded is then
  // out of date, and it happens again before the deletion.
  changeElsewhere(lunch, {});
  await press('Disable: Damascus lunch');
  expect(lunch.isActive).toBe(false);
  changeElsewhere(lunch, {});
  await press('Delete: Damascus lunch');
  await press('Delete');
  expect(world.offers).not.toContain(lunch);
});

test('a campaign whose last dish was deleted can be switched off, and is saved once it has another', async () => {
  const lunch = offerOf('Damascus lunch');
  // Leaves a campaign that applies to chosen products but has none. Switching it off must work
  // without the check that the editor makes on saving.
  Object.assign(lunch, { appliesTo: 'PRODUCT', productIds: [] });
  await open();
  await press('Disable: Damascus lunch');
  expect(lunch.isActive).toBe(false);
  await press('Edit: Damascus lunch');
  await press('Update campaign');
  expect(screen.getAllByText('Select at least one product.')).not.toHaveLength(0);
});

test('a save does not overwrite what a colleague has changed in the meantime, and nothing typed is lost', async () => {
  await open();
  await press('Edit: Damascus lunch');
  await fireEvent.changeText(screen.getByLabelText('Campaign name'), 'Late lunch');
  await fireEvent.changeText(screen.getByLabelText('Minimum subtotal'), '5000');
  const lunch = offerOf('Damascus lunch');
  // The colleague changes the discount, which the user has not touched, and the minimum, which the
  // user has also typed. The name is changed by the user alone, so all three ways to merge are
  // covered. Amounts are stored in hundredths: 900_00 shows as 900 SYP.
  changeElsewhere(lunch, { benefit: { type: 'PERCENT', percentOff: 35 }, minSubtotalMinor: 900_00 });

  await press('Update campaign');
  // The first press saves nothing. It brings the message, the conflicting minimum with both
  // values, and the colleague's 35 percent in the untouched field.
  expect(lunch.title.en).toBe('Damascus lunch');
  expect(screen.getByText(/^Promotions changed since they were loaded/)).toBeTruthy();
  expect(screen.getByText('Minimum subtotal: 900 SYP → 5000 SYP')).toBeTruthy();
  expect(screen.getByLabelText('Campaign name')).toHaveDisplayValue('Late lunch');
  expect(screen.getByLabelText('Percent discount')).toHaveDisplayValue('35');

  // The button waits until the colleague's changes could be read.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // The user has now seen the conflict, so the second press saves the typed name and minimum
  // together with the colleague's discount.
  await press('Update campaign');
  expect(lunch).toMatchObject({ title: { en: 'Late lunch' }, benefit: { percentOff: 35 }, minSubtotalMinor: 5000_00 });
});

test('whoever is refused for a colleague’s change reads so, also where the code stands in place of the reason', async () => {
  await open();
  // The code comes in `error`, and the message is not meant for the user. The screen must still
  // find its own text for a conflict.
  const body = { error: 'MERCHANT_PROMOTION_CONFLICT', message: 'Version mismatch.' };
  planFault(world, { path: PATH, method: 'PATCH', kind: 'refuse', status: 409, body, next: 9 });
  await press('Disable: Damascus lunch');
  expect(screen.getByText(/^Promotions changed since they were loaded/)).toBeTruthy();
});

test('renaming a campaign warns about the sold-out dishes that it would lose', async () => {
  const lunch = offerOf('Damascus lunch');
  const products = world.stores.find(({ id }) => id === lunch.storeId)?.products.slice(0, 2) ?? [];
  const [soldOut, other] = products;
  if (!soldOut || !other) throw new Error('The store has no products.');
  Object.assign(soldOut, { isActive: false });
  // Set explicitly, so that exactly one of the two dishes is switched off whatever the sandbox
  // starts with.
  Object.assign(other, { isActive: true });
  Object.assign(lunch, { appliesTo: 'PRODUCT', productIds: products.map(({ id }) => id) });
  await open();
  await press('Edit: Damascus lunch');
  await fireEvent.changeText(screen.getByLabelText('Campaign name'), 'Late lunch');
  // The warning must name the dish before anything is saved, as the save then removes it: of the
  // two dishes only the active one is left.
  expect(
    screen.getByText(
      `Switched off at the moment, and taken out of the campaign for good when you save: ${soldOut.name.en}`,
    ),
  ).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Update campaign');
  expect(lunch).toMatchObject({ title: { en: 'Late lunch' }, productIds: [other.id] });
});

test('a deletion whose answer is lost is seen as done', async () => {
  await open();
  // The server deletes the campaign, but its answer never arrives. The screen must not report a
  // failure for something that is done.
  planFault(world, { path: PATH, method: 'DELETE', kind: 'dropAnswer' });
  await press('Delete: For our guests');
  await press('Delete');
  expect(screen.queryByRole('button', { name: 'Delete: For our guests' })).toBeNull();
  expect(screen.getByText('Campaign deleted.')).toBeTruthy();
});

test('what is changed shows at once, and can be changed further, on a line that is too bad for reading it again', async () => {
  await open();
  // Only reading fails, while PATCH and DELETE still get through. What the screen shows next
  // therefore cannot come from a new read of the list.
  planFault(world, { path: PATH, method: 'GET', kind: 'drop', next: 9 });
  await press('Disable: Damascus lunch');
  await press('Delete: For our guests');
  await press('Delete');
  expect(names()).toEqual(['Edit: Damascus lunch', 'Edit: Family table']);
  // "Family table" is switched off from the start, and "Damascus lunch" has just joined it.
  expect(screen.getAllByRole('button', { name: /^Enable: / })).toHaveLength(2);
});

test('a message about one campaign shows it alone, and leads to all', async () => {
  await open('?promotionId=offer-guest');
  expect(screen.getByText('For our guests')).toBeTruthy();
  // It is still switched on, but gives no discount any more.
  expect(screen.getByText('Active')).toBeTruthy();
  expect(screen.getByText(/^Ended /)).toBeTruthy();
  expect(screen.queryByText('Damascus lunch')).toBeNull();
  await press('Show all campaigns');
  expect(screen.getByText('Damascus lunch')).toBeTruthy();

  // The word is not part of the title shown, so the search has to look at more than that.
  await fireEvent.changeText(screen.getByLabelText('Search campaigns...'), 'ahlan');
  expect(screen.queryByText('Damascus lunch')).toBeNull();
  expect(screen.getByText('For our guests')).toBeTruthy();
});

test('a campaign being typed is still there after a look at an order', async () => {
  await open();
  await press('Create campaign');
  await fireEvent.changeText(screen.getByLabelText('Campaign name'), 'Feast');
  // Unmounting throws away the state of the components, so the typed name can only come back from
  // a draft kept outside them.
  await screen.unmount();
  await visit();
  expect(screen.getByLabelText('Campaign name')).toHaveDisplayValue('Feast');
  await press('Close');
  // Discarding must also remove that draft, or the editor would open again on the next visit.
  await press('Discard');
  await screen.unmount();
  await visit();
  expect(screen.queryByLabelText('Campaign name')).toBeNull();
});

/** Opens the dishes of "Damascus lunch" and takes all out but the first. Then a new order takes the store away. */
async function takeDishesOut({ productIds: [, ...others], storeId }: Offer) {
  const store = world.stores.find(({ id }) => id === storeId);
  // The editor must already be open, and the campaign must still have its four dishes.
  await press(/^Products \(4\)/);
  for (const id of others) {
    const dish = store?.products.find((product) => product.id === id);
    // The comma ends the name, so a dish whose name merely begins the same is not matched.
    await fireEvent.press(screen.getByRole('checkbox', { name: new RegExp(`^${dish?.name.en},`) }));
  }
  // Leaves without pressing "Add selected", so the choice has not been taken over into the
  // campaign yet.
  await act(async () => router.push('/orders'));
}

test.each([
  ['goes back', () => router.back()],
  ['opens the campaigns anew', () => router.push('/promotions')],
])('a store takes dishes out of a campaign, looks at an order, and %s: they are still out', async (_, comeBack) => {
  const lunch = offerOf('Damascus lunch');
  // Read before the save, which changes the list of dishes in this same object.
  const [kept] = lunch.productIds;
  await open();
  await press('Edit: Damascus lunch');
  await fireEvent.changeText(screen.getByLabelText('Campaign name'), 'Late lunch');
  await takeDishesOut(lunch);
  await act(async () => comeBack());
  await settle();
  // The list of dishes is open again with one still chosen. Only this button hands the choice to
  // the form.
  await press('Add selected (1)');
  await press('Update campaign');
  expect(lunch).toMatchObject({ title: { en: 'Late lunch' }, productIds: [kept] });
});

test('a dish that a colleague has added while others were taken out is not lost without a word', async () => {
  const lunch = offerOf('Damascus lunch');
  // Looks for an active dish outside the campaign, as one that is switched off would be taken out
  // on saving anyway.
  const added = world.stores
    .find(({ id }) => id === lunch.storeId)
    ?.products.find(({ id, isActive }) => isActive && !lunch.productIds.includes(id));
  await open();
  await press('Edit: Damascus lunch');
  await takeDishesOut(lunch);
  // The server's campaign still has all its dishes, as nothing was saved, and now gets one more.
  // The open choice knows nothing of it.
  changeElsewhere(lunch, { productIds: [...lunch.productIds, added?.id ?? ''] });
  await act(async () => router.back());
  await settle();
  await press('Add selected (1)');
  expect(screen.getByText(/^A colleague has saved these meanwhile/)).toBeTruthy();
});
