/*
 * Tests the merchant's profile screen as a whole against a sandbox server whose data the tests can
 * read and change. `open` builds a new world, signs the merchant in and shows one section, so it
 * has to come first in each test. Most tests then plan a fault for a coming request, act through
 * labels and buttons, and compare both the text on screen and the sandbox data. Checking both
 * matters, since a lost answer makes the two differ for a while.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { pickImages } from '@/platform/images';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { type Account, PASSWORD } from '../../../sandbox/accounts/accounts';
import type { Store } from '../../../sandbox/catalogue/stores';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { words } from '../../../sandbox/server/words';
import type { World } from '../../../sandbox/server/world';
import { MerchantProfileScreen } from './MerchantProfileScreen';

// Replaces the device's picture chooser; tests that upload set the picture it returns.
jest.mock('@/platform/images', () => ({ pickImages: jest.fn() }));
// The picked path does not exist on disk, so size and content are made up: 1000 bytes, with an
// empty beginning.
jest.mock('@/platform/files', () => ({
  files: { size: async () => 1000, beginning: async () => [], remove: async () => undefined },
}));
jest.mock('@/platform/formFile', () => ({
  // Builds a real `File` from the name and type, since there is no device file behind the path.
  // The content does not matter to the tests.
  appendFile: async (form: FormData, field: string, { name, type }: File) =>
    form.append(field, new File(['a photo'], name, { type })),
}));

const STORE = '/api/merchant/store';
const ACCOUNT = '/api/merchant/me';

/**
 * Set anew by `open`. `store` and `account` are the sandbox's own objects, so assigning to them
 * changes what the server answers next, and reading them shows what was saved.
 */
let world: World;
let store: Store;
let account: Account;

/**
 * `change` runs before signing in and before the first read, so the screen starts out with the
 * altered data. A change made after `open` is instead one that the screen does not know of yet.
 */
async function open(section: string, change: (own: Account) => void = () => undefined) {
  ({ world } = connectSandbox());
  account = world.accounts.find(({ id }) => id === 'merchant') as Account;
  store = world.stores.find(({ id }) => id === account.merchantId) as Store;
  change(account);
  await signIn('merchant', { locale: 'en' });
  const screens = { '(merchant)/profile': MerchantProfileScreen };
  await renderRoutes(screens, { initialUrl: `/profile?workspace=${section}` });
  await settle();
}

const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const sees = (text: string | RegExp) => waitFor(() => screen.getByText(text));
const button = (name: string) => screen.getByRole('button', { name });

async function turn(isOpen: boolean) {
  // The event is sent to the switch directly, with the wanted position as its value. Settling
  // afterwards lets the requests that follow finish.
  await fireEvent(screen.getByLabelText('Store availability'), 'valueChange', isOpen);
  await settle();
}

test('a store closes and opens at once, and what was typed waits for its own button', async () => {
  await open('store');
  await type('Store name', ' New Yasmin ');
  // The server carries out the closing but its answer is lost. The screen still has to report
  // success, which it can learn by reading the store again.
  planFault(world, { path: STORE, method: 'PATCH', kind: 'dropAnswer' });
  await turn(false);
  await sees('The store is closed now.');
  // The name typed above is still the old one on the server: switching must not send along unsaved
  // fields.
  expect(store).toMatchObject({ isOpen: false, name: { en: 'Yasmin al-Sham' } });

  planFault(world, { path: STORE, method: 'PATCH', kind: 'refuse', status: 422 });
  // Opening is refused this time, so the screen has to show the reason and keep describing the
  // store as closed.
  await turn(true);
  await sees('Please review the entered information and try again.');
  await sees(/^Customers see the store as closed/);

  await press('Save store settings');
  // The spaces around the typed name are gone, and saving the form has not touched `isOpen`.
  expect(store).toMatchObject({ isOpen: false, name: { en: 'New Yasmin' } });
});

test('whoever signs out is told to look after new orders while the store takes them', async () => {
  await open('management');
  const warning = /make sure that the store is closed\.$/;
  await press('Log Out');
  await sees(warning);
  // The dialog's button is not the only match for this name, so the last one is pressed.
  // Cancelling leaves the merchant signed in for the second half.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Cancel' }).at(-1) as never);
  store.isOpen = false;
  // The store was closed behind the screen's back, so half a minute passes for it to read again.
  // Without that the old warning would still be due.
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
  await press('Log Out');
  await sees(/^Are you sure you want to sign out/);
  expect(screen.queryByText(warning)).toBeNull();
});

test('a closing without an answer counts as done once a later read shows the store closed', async () => {
  await open('store');
  planFault(world, { path: STORE, method: 'PATCH', kind: 'dropAnswer' });
  // Two reads in a row fail as well, so at first nothing can confirm the closing. A later read
  // gets through and settles it without another press.
  planFault(world, { path: STORE, method: 'GET', kind: 'drop', next: 2 });
  await turn(false);
  await sees(/^Not confirmed/);
  await act(() => jest.advanceTimersByTimeAsync(6000));
  await sees('The store is closed now.');
  expect(screen.queryByText(/^Not confirmed/)).toBeNull();
});

test('a store that its operator has suspended does not read that it can receive orders', async () => {
  await open('store', ({ merchantId }) => {
    // The link between store and operator is altered before the first read, so the screen has no
    // earlier state in which selling was possible.
    const link = world.relationships.find(({ storeId }) => storeId === merchantId);
    if (link) link.status = 'SUSPENDED';
  });
  await sees(/Your store is suspended, so customers cannot order/);
  expect(screen.queryByText(/^Your store is visible/)).toBeNull();
});

test('a server that says yes and leaves the store closed has not opened it', async () => {
  await open('store');
  await turn(false);
  // A planned refusal with status 200 answers as a success but skips the work. The body still says
  // `isOpen: false`, and this must outweigh the status, so the screen reports a failure.
  planFault(world, {
    path: STORE,
    method: 'PATCH',
    kind: 'refuse',
    status: 200,
    body: { merchant: { isOpen: false } },
  });
  await turn(true);
  await sees('Unable to save store settings.');
  await sees(/^Customers see the store as closed/);
});

test('a colleague’s other changes stay, and the same one is replaced only once it was seen', async () => {
  await open('store');
  await type('Store address', 'Orchard Street 5');
  // Stands for a colleague who saves other fields after the screen was loaded. The save that
  // follows must send the address alone, or the old name would overwrite 'The Jasmine'.
  store.prepMinutes = [5, 10];
  store.name = words('الياسمين', 'The Jasmine');
  await press('Save store settings');
  expect(store).toMatchObject({ name: { en: 'The Jasmine' }, own: { address: { en: 'Orchard Street 5' } } });

  await type('Store address', 'Orchard Street 7');
  // Now the colleague has changed the very field that is being edited. The first press must
  // therefore save nothing and show both values.
  store.own = { address: words('الحمرا', 'Hamra Street') };
  await press('Save store settings');
  await sees(/^This has changed meanwhile/);
  await sees('Store address: Hamra Street → Orchard Street 7');
  // A press right after the notice has no effect, as in a double tap: the address is still the
  // colleague's. Once a second has passed, the same press counts as a decision and replaces it.
  await press('Save store settings');
  expect(store.own.address?.en).toBe('Hamra Street');
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Save store settings');
  expect(store.own.address?.en).toBe('Orchard Street 7');
});

test('a picture that did not get through is sent again, and belongs to the store once that is saved', async () => {
  await open('store');
  jest.mocked(pickImages).mockResolvedValue([{ uri: 'file:///1.jpg', name: '1.jpg', width: 800, height: 800 }]);
  planFault(world, { path: '/api/merchant/uploads/store-image', kind: 'drop' });
  await press('Update logo');
  // Holds the repeated upload at the server, so that the busy state can be observed. `goOn`
  // releases it; without this the upload would be over before the check.
  const goOn = holdBack(world, '/api/merchant/uploads/store-image');
  await press('Retry');
  expect(button('Save store settings').props.accessibilityState).toMatchObject({ busy: true });
  goOn();
  await settle();
  await sees(/^Image prepared successfully/);
  // The upload has arrived, yet the store does not refer to it. Saving makes the link, and the
  // logo then equals the key of the first stored file.
  expect(store.own).toBeUndefined();
  await press('Save store settings');
  expect(store.own).toEqual({ logo: [...world.files.keys()][0] });
});

test('an error code of the server does not reach the user', async () => {
  await open('store');
  jest.mocked(pickImages).mockResolvedValue([{ uri: 'file:///1.jpg', name: '1.jpg', width: 800, height: 800 }]);
  // The body carries a bare code instead of a sentence, and the general message has to appear in
  // its place.
  const refusal = { kind: 'refuse', status: 422, body: { error: 'INVALID_IMAGE' } } as const;
  planFault(world, { path: '/api/merchant/uploads/store-image', ...refusal });
  await press('Update logo');
  await sees('We could not complete this action. Please try again.');
});

test('a new password counts once, also when its answer is lost', async () => {
  await open('account');
  await type('Current password (for email or password changes)', 'wrong');
  await type('New password', 'orchard-2026');
  await type('Confirm password', 'orchard-2026');
  await press('Save account details');
  await sees('The current password is wrong.');
  // A wrong current password must leave the account without a new one, so the success further down
  // cannot come from this attempt.
  expect(account.password).toBeUndefined();

  await type('Current password (for email or password changes)', PASSWORD);
  planFault(world, { path: ACCOUNT, method: 'PATCH', kind: 'dropAnswer' });
  // The read before the command succeeds, the one after it fails.
  planFault(world, { path: ACCOUNT, method: 'GET', kind: 'slow', delayMs: 0 });
  planFault(world, { path: ACCOUNT, method: 'GET', kind: 'drop' });
  await press('Save account details');
  await sees(/^Not confirmed/);
  // The account already has the new password while the form still holds the former one as current.
  // The second press must end in success all the same and not be reported as a wrong password.
  await press('Save account details');
  await sees('Merchant account details updated.');
  expect(account.password).toBe('orchard-2026');
  // The form is emptied after success, so a later save does not send the password again.
  expect(screen.getByLabelText('New password').props.value).toBe('');
});

test('a new email that another account has is called so, and a refusal without a reason is about the password', async () => {
  await open('account');
  await type('Work email', 'rana@devid');
  // The address has no dot after the @, and no current password has been entered either; the
  // button stays off.
  expect(button('Save account details')).toBeDisabled();
  await type('Work email', 'driver@devid.example');
  await type('Current password (for email or password changes)', PASSWORD);
  await press('Save account details');
  await sees(/^Nothing was saved. Another account has this email/);

  // The reason given names no field. Since the email is being changed, the message points to the
  // current password as the thing to check.
  const refusal = { kind: 'refuse', status: 422, body: { error: 'Validation failed' } } as const;
  planFault(world, { path: ACCOUNT, method: 'PATCH', ...refusal });
  await press('Save account details');
  await sees(/^Nothing was saved. Check your current password/);
});

test('a new name takes no phone number away that the session does not know', async () => {
  await open('account');
  // Set after signing in, so the session and the form do not have this number. Saving the name
  // must leave it out rather than send an empty or outdated one.
  account.phone = '+963955123456';
  await type('Responsible name', 'Samer');
  await press('Save account details');
  await sees('Merchant account details updated.');
  expect(account).toMatchObject({ name: 'Samer', phone: '+963955123456' });
});

test('a new name leaves the sign-in as it is where the server answers with the contact details of the store', async () => {
  await open('account');
  const { email, phone } = account;
  const profile = { updatedAt: 'first', name: 'Yasmin al-Sham', email: 'yasmin@shops.example', phone: '011 222 3344' };
  // The planned answer replaces the account with contact details that differ from those used to
  // sign in. If the screen took these for edits, saving a new name would change the sign-in email
  // and phone.
  planFault(world, { path: ACCOUNT, method: 'GET', kind: 'refuse', status: 200, body: { profile } });
  // Not every server asks for the password before it changes the address.
  await type('Current password (for email or password changes)', PASSWORD);
  await type('Responsible name', 'Samer');
  await press('Save account details');
  await sees('Merchant account details updated.');
  expect(account).toMatchObject({ name: 'Samer', email, phone });
});

// The rows fail for one reason each: 'seven77' has 7 characters, one too few; 'eight888' has the
// needed 8 but an empty confirmation; the last confirmation differs by a space at its end, so
// passwords are compared untrimmed. An undefined confirmation leaves that field untouched.
test.each([
  ['seven77', undefined, 'Password must contain at least 8 characters.'],
  ['eight888', '', 'Confirm the new password.'],
  ['eight888', 'eight888 ', 'Passwords do not match.'],
])('the new password %j with %j cannot be saved', async (password, confirmation, fault) => {
  await open('account');
  await type('New password', password);
  if (confirmation !== undefined) {
    // The field starts out empty, so entering '' straight away would be no change. Typing 'x'
    // first makes the empty confirmation something the user has left behind.
    await type('Confirm password', 'x');
    await type('Confirm password', confirmation);
  }
  await act(() => sees(fault));
  expect(button('Save account details').props.accessibilityState).toMatchObject({ disabled: true });
});
