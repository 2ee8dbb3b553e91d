/*
 * Drives the direct request screens of customers and tenants against a sandbox server and checks
 * what users see as well as what the server has stored. A test connects a fresh world, signs in,
 * renders the routes, then presses and types like a user. In between it may change the world
 * directly, as a colleague or another phone would, or plan a fault for a path. Most of the cases
 * are about lost answers, outdated views and amounts of money. The last table tests the parsing of
 * a fee rule without any screen.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { CustomerDeliveryAddressScreen } from '@/checkout/address/CustomerDeliveryAddressScreen';
import { readAgainAfterMessage } from '@/core/queryCache';
import { sessionCalls } from '@/core/session/sessionCalls';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { SupportWorkspace } from '@/tickets/SupportWorkspace';
import { PASSWORD } from '../../sandbox/accounts/accounts';
import { findAddress } from '../../sandbox/checkout/addresses.routes';
import { note } from '../../sandbox/direct-requests/directRequests';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../sandbox/server/inTests';
import { CustomerDirectRequestDetailScreen } from './customer/CustomerDirectRequestDetailScreen';
import { CustomerDirectRequestNewScreen } from './customer/CustomerDirectRequestNewScreen';
import { CustomerDirectRequestsScreen } from './customer/CustomerDirectRequestsScreen';
import { REQUEST_ANEW_MS } from './customerRequests.queries';
import { buildTenantDirectRequestSettingsUpdate } from './feeRule';
import { TenantDirectRequestAccountingScreen } from './tenant/TenantDirectRequestAccountingScreen';
import { TenantDirectRequestDetailScreen } from './tenant/TenantDirectRequestDetailScreen';

// With fake timers the repeated reads and other delays run only when a test moves the clock, so
// each test decides when a screen learns of a change.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The form is mounted under two paths. Going from 'new' to 'again' gives a test a second, separate
 * form, as if the customer had left and come back.
 */
const routes = {
  '(customer)/direct-requests/index': CustomerDirectRequestsScreen,
  '(customer)/direct-requests/new': CustomerDirectRequestNewScreen,
  '(customer)/again': CustomerDirectRequestNewScreen,
  '(customer)/delivery-address': CustomerDeliveryAddressScreen,
  '(customer)/direct-requests/[id]': CustomerDirectRequestDetailScreen,
  '(customer)/customer-support': SupportWorkspace,
  '(tenant)/desk/[id]': TenantDirectRequestDetailScreen,
  '(tenant)/accounting': TenantDirectRequestAccountingScreen,
};

/**
 * Returns the sandbox's world, through which tests read and change what the server holds. A test
 * that needs a fault before the first read calls connectSandbox and signInAs itself instead.
 */
async function openAs(role: 'customer' | 'tenant', initialUrl: string) {
  const { world } = connectSandbox();
  await signInAs(role, initialUrl);
  return world;
}

/**
 * The login has to be finished before rendering, because the screens read with the session's role
 * from the start.
 */
async function signInAs(role: 'customer' | 'tenant', initialUrl: string) {
  await sessionCalls.login({ email: `${role}@devid.example`, password: PASSWORD, role, deviceId: 'phone' });
  await renderRoutes(routes, { initialUrl });
}

/**
 * Lets a second pass before the press and waits for its effects afterwards. getByRole throws
 * unless exactly one button matches, so a name that is on view twice needs getAllByRole instead.
 */
const press = async (name: string | RegExp) => {
  await act(() => jest.advanceTimersByTime(1000));
  await fireEvent.press(screen.getByRole('button', { name }));
  await settle();
};
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

// The server stores the request but its answer never arrives, so the client has to find the new
// request in the list by title and description.
test('a request whose answer was lost is there once, and its customer is led to it', async () => {
  const world = await openAs('customer', '/direct-requests/new');
  const before = world.directRequests.length;
  // The spaces around the title are deliberate: the request is stored as 'Olive oil', and the
  // search for it must still match what was typed.
  await type('Title', ' Olive oil ');
  await type('Description', 'Two litres from Idlib');
  planFault(world, { path: '/api/customer/direct-requests', method: 'POST', kind: 'dropAnswer' });
  await press('Submit request');
  await waitFor(() => screen.getByText('Request snapshot'));
  // 'Not requested' is the label of an approval state that means nothing to a customer whose
  // request is still new.
  expect(screen.queryByText('Not requested')).toBeNull();
  // toMatchObject compares the length of arrays too, so this also proves that no second request
  // was created.
  expect(world.directRequests.slice(before)).toMatchObject([{ title: 'Olive oil', status: 'NEW_DIRECT_REQUEST' }]);
});

// Here the list cannot be read after the lost answer either, so the form is left without knowing
// whether its request exists.
test('the form of a request whose answer was lost is empty once the request is seen in the list', async () => {
  const world = await openAs('customer', '/direct-requests/new');
  const before = world.directRequests.length;
  await type('Title', 'Olive oil');
  await type('Description', 'Two litres from Idlib');
  planFault(world, { path: '/api/customer/direct-requests', method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path: '/api/customer/direct-requests', method: 'GET', kind: 'drop' });
  await press('Submit request');
  // Opening the form again gives the app another chance to read the list and find the request
  // there.
  await act(async () => router.replace('/again'));
  // Exactly one more request shows that the first sending arrived and that opening the form again
  // did not repeat it.
  expect(world.directRequests).toHaveLength(before + 1);
  expect(screen.getByLabelText('Title').props.value).toBe('');
});

test('a request that was sent and cannot be read yet is not said to have failed', async () => {
  const { world } = connectSandbox();
  // Planned before signing in, as the page reads the request as soon as it is rendered.
  planFault(world, { path: '/api/customer/direct-requests/request-3', kind: 'drop' });
  await signInAs('customer', '/direct-requests/request-3');
  await waitFor(() => screen.getByText('Unable to connect. Check your connection and try again.'));
  // The general failure text would suggest that the request itself did not go through, although
  // only reading it failed.
  expect(screen.queryByText(/^Unable to complete the request/)).toBeNull();
});

// The last column says how often the title may be seen. An answer with only an id has no title, so
// the create command does not put it on view: an entry without texts would look as if they had
// been lost.
test.each([
  ['is on view at once, on its page and in the list,', undefined, 1],
  ['of which the server tells only the id is not shown without its texts', { id: 'request-3' }, 0],
])('a request %s while nothing can be read', async (_, body, times) => {
  const world = await openAs('customer', '/direct-requests/new');
  await type('Title', 'Olive oil');
  await type('Description', 'Two litres from Idlib');
  const requests = '/api/customer/direct-requests';
  // With status 200 the planned 'refusal' is a success whose body is replaced by the bare id.
  if (body) planFault(world, { path: requests, method: 'POST', kind: 'refuse', status: 200, body });
  // All reads fail from here on, so whatever is shown of the request can only come from the answer
  // to its creation.
  planFault(world, { path: requests, method: 'GET', kind: 'drop', next: 99 });
  await press('Submit request');
  expect(screen.queryAllByRole('heading', { name: 'Olive oil' })).toHaveLength(times);
  // The list must show the new request from the cache as well, next to the message that it could
  // not be read.
  await act(async () => router.replace('/direct-requests'));
  await settle();
  expect(screen.queryAllByText('Olive oil')).toHaveLength(times);
  expect(screen.getByText('Unable to connect. Check your connection and try again.')).toBeTruthy();
  expect(screen.queryByText(/^Unable to complete the request/)).toBeNull();
});

// The create command uses one lock for all forms, so a second form has to wait even though it is a
// different one with the same texts.
test('a second form asks for nothing while the first one is still on its way', async () => {
  const world = await openAs('customer', '/direct-requests/new');
  const before = world.directRequests.length;
  // Keeps the first POST pending until letGo is called, which leaves time to fill in and send the
  // second form.
  const letGo = holdBack(world, '/api/customer/direct-requests', 'POST');
  const ask = async () => {
    await type('Title', 'Olive oil');
    await type('Description', 'Two litres from Idlib');
    await press('Submit request');
  };
  await ask();
  await act(async () => router.replace('/again'));
  await ask();
  // The second press is answered with this message and not put in a queue for later.
  await waitFor(() => screen.getByText(/^Your last step is still being sent/));
  letGo();
  await waitFor(() => expect(world.directRequests).toHaveLength(before + 1));
  // Checked once more after everything has settled, since a second request that arrives late would
  // slip past the first check.
  await settle();
  expect(world.directRequests).toHaveLength(before + 1);
});

// The support button depends on the approval: it is absent while the quote is still open and
// appears once the customer has agreed.
test('an approved request leads to the support, and names itself there', async () => {
  const world = await openAs('customer', '/direct-requests/request-3');
  const name = 'Not received, or something wrong? Contact support';
  await waitFor(() => screen.getByRole('button', { name: 'Approve quote' }));
  expect(screen.queryByRole('button', { name })).toBeNull();
  await press('Approve quote');
  await press(name);
  const request = world.directRequests.find(({ id }) => id === 'request-3');
  // The subject is filled in from the request's title, so the customer need not explain which
  // request is meant.
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue(`Help with order "${request?.title}"`);
});

test('nobody is asked to agree to the price of a request that was cancelled', async () => {
  const world = await openAs('customer', '/direct-requests/request-3');
  await waitFor(() => screen.getByRole('button', { name: 'Approve quote' }));
  const request = world.directRequests.find(({ id }) => id === 'request-3');
  if (!request) throw new Error('There is no such request.');
  // Changes the stored request behind the screen's back. The page still offers the approval until
  // its next read.
  request.status = 'CANCELLED';
  note(request, 'STATUS_CANCELLED', world.clock);
  // One full interval makes the open page read the request again, without any action by the
  // customer.
  await act(() => jest.advanceTimersByTimeAsync(REQUEST_ANEW_MS));
  await settle();
  expect(screen.getAllByText('Cancelled').length).toBeGreaterThan(0);
  expect(screen.queryByRole('button', { name: 'Approve quote' })).toBeNull();
});

// A failed read must not look like a missing address, or the customer would be sent to choose one
// that already exists.
test('somebody whose address could not be read is told so, and not to choose one', async () => {
  const { world } = connectSandbox();
  planFault(world, { path: '/api/customer/location', kind: 'drop', next: 9 });
  await signInAs('customer', '/direct-requests/new');
  await press('Submit request');
  // Two matches are expected after the press, so the reason is on view in two places at once.
  expect(screen.getAllByText('Your delivery address could not be read.').length).toBe(2);
  expect(screen.queryByText(/^Choose your saved delivery address/)).toBeNull();
});

// In both cases an address is chosen on this phone first. Only the second case then changes it
// from outside, which has to be confirmed before anything is sent.
test.each([
  ['the address that was chosen last on the same phone, without a question', false],
  ['an address that was chosen on another phone only once its customer has read of it', true],
])('a request goes to %s', async (_, isChangedElsewhere) => {
  const world = await openAs('customer', '/direct-requests/new');
  const before = world.directRequests.length;
  await type('Title', 'Olive oil');
  await type('Description', 'Two litres from Idlib');
  await press(/^Delivery address: /);
  await fireEvent.press(screen.getByRole('radio', { name: /^شارع الحمرا 3/ }));
  await settle();
  await press('Use this address');

  if (isChangedElsewhere) {
    // Stands for the other phone: the choice is changed in the server's data, and the app learns
    // of it through the read that follows.
    world.chosenAddresses.set('customer-layla', findAddress(world, 'customer-layla', 'layla-home'));
    await act(async () => readAgainAfterMessage(false));
    await settle();
    await press('Submit request');
    expect(screen.getByText(/^Your delivery address is now: .*أوتوستراد المزة 14/)).toBeTruthy();
    // The first press only brings up the new address. The request goes out with the second press,
    // after the customer has closed the message.
    expect(world.directRequests).toHaveLength(before);
    await press('OK');
  }
  await press('Submit request');
  // The details of the door come last.
  const address = isChangedElsewhere ? /المزة 14.*, الطابق الثالث$/ : /الحمرا 3.*, الطابق الثالث$/;
  expect(world.directRequests.slice(before)).toMatchObject([{ deliveryAddress: expect.stringMatching(address) }]);
});

// The area column lists the further buttons to press after the city. It is empty for Tadmor, where
// the address then ends with the city's name, in Arabic, instead of a quarter.
test.each([
  ['its quarter', 'Damascus', ['Select delivery area', 'Mezzeh'], 'Palm Street, Mezzeh'],
  ['its city, where nobody delivers', 'Tadmor', [], 'Palm Street, تدمر'],
])('a request to an address that was just added names %s', async (_, city, area, deliveryAddress) => {
  const world = await openAs('customer', '/direct-requests/new');
  // Without stored addresses, the customer has to add one on the way to the request.
  world.addresses = [];
  await act(async () => readAgainAfterMessage(false));
  await settle();
  await type('Title', 'Olive oil');
  await type('Description', 'Two litres from Idlib');
  await press(/^Delivery address: /);
  await press('Choose governorate and city or village');
  await type('Search places', city);
  // The search results may come after a delay, which under fake timers passes only when the clock
  // is moved.
  await act(() => jest.advanceTimersByTimeAsync(300));
  await settle();
  await press(new RegExp(`^${city} · City`));
  await press(`Choose ${city}`);
  for (const name of area) await press(name);
  await type('Street', 'Palm Street');
  // From now on the address cannot be read back from the server, so the request must take its text
  // from what was just saved.
  planFault(world, { path: '/api/customer/location', method: 'GET', kind: 'drop', next: 99 });
  await press('Save and continue');
  await press('Saved address');
  await press('Submit request');
  expect(world.directRequests.at(-1)).toMatchObject({ title: 'Olive oil', deliveryAddress });
});

// An approval carries the updatedAt of the request that was on view. After the change below it no
// longer matches, so the server refuses and the page loads the new price.
test('nobody agrees to a price that has changed since it was read', async () => {
  const world = await openAs('customer', '/direct-requests/request-3');
  const request = world.directRequests.find(({ id }) => id === 'request-3');
  if (!request) throw new Error('There is no such request.');
  // Makes sure that the old price has been seen before it is changed. Otherwise the page might
  // load the new one at once and there would be no conflict.
  await waitFor(() => screen.getAllByText(/57,000/));
  // Amounts are in minor units, with the last two digits as the fraction: 90_000_00 is 90,000
  // pounds.
  request.quote = { baseMinor: 90_000_00, feeMinor: 0, notes: '' };
  note(request, 'QUOTE_PREPARED', world.clock);
  await press('Approve quote');
  await waitFor(() => screen.getByText(/^This has changed meanwhile/));
  expect(request.status).toBe('PENDING_CUSTOMER_APPROVAL');
  await waitFor(() => screen.getAllByText(/90,000/));
});

// The server's own explanation has to reach the user for either status, also for 409, which could
// otherwise be taken for a mere change of the request.
test.each([
  ['customer', 422, '/direct-requests/request-3', 'Approve quote', 'POST'],
  ['customer', 409, '/direct-requests/request-3', 'Approve quote', 'POST'],
  ['tenant', 409, '/desk/request-1', 'Start review', 'PATCH'],
] as const)('a %s hears why the server refuses a step with %i', async (role, status, url, name, method) => {
  const world = await openAs(role, url);
  await waitFor(() => screen.getByRole('button', { name }));
  const body = { code: 'AREA_CLOSED', error: 'Nobody delivers there today.' };
  // The path names only the common beginning, while the method picks out the step, so the page can
  // still read its request with GET.
  planFault(world, { path: `/api/${role}/direct-requests`, method, kind: 'refuse', status, body });
  await press(name);
  await waitFor(() => screen.getByText('Nobody delivers there today.'));
});

test('a price is sent as typed, never without one, and after a colleague’s change with the next press', async () => {
  const world = await openAs('tenant', '/desk/request-1');
  const request = world.directRequests.find(({ id }) => id === 'request-1');
  if (!request) throw new Error('There is no such request.');
  await waitFor(() => screen.getByText('Request snapshot'));
  // Pressed with the price left empty, which must lead to a message and not to a quote of 0.
  await press('Send quote');
  await waitFor(() => screen.getByText(/^Enter a valid non-negative value/));
  await press('OK');

  // Arabic digits for 50000, to show that a price can be typed with either set of digits.
  await type('Base quote', '٥٠٠٠٠');
  // getByText throws when nothing matches, so this line is a check although it has no expect.
  screen.getByText(/50,000 SYP.*cannot be changed once it is sent/);
  // The note alone, with no other field touched, is enough for the next step to count as based on
  // an older state.
  note(request, 'REQUEST_UNDER_REVIEW', world.clock);
  await press('Send quote');
  await waitFor(() => screen.getByText(/^This has changed meanwhile/));
  await press('OK');
  // The typed price survives the refusal, so the same press works now. 50_000_00 is the 50,000
  // that was typed, and the fee of 12,000 comes without having been typed.
  await press('Send quote');
  await waitFor(() => expect(request.quote).toMatchObject({ baseMinor: 50_000_00, feeMinor: 12_000_00 }));
});

// A number means something else under another rule, so 10 percent must not come back as a fixed
// fee of 10, even by way of the tenant default.
test('the fee of a quote is typed anew with another rule', async () => {
  const world = await openAs('tenant', '/desk/request-1');
  await waitFor(() => screen.getByText('Request snapshot'));
  await type('Base quote', '50000');
  const choose = (name: string) => fireEvent.press(screen.getByRole('radio', { name }));
  await choose('Percentage fee');
  // The radio button and the input share this label, and the input is the last match. The cast is
  // for the compiler, as at() may return undefined.
  await fireEvent.changeText(screen.getAllByLabelText('Percentage fee').at(-1) as never, '10');
  await choose('Tenant default');
  await choose('Fixed fee');
  expect(screen.queryByDisplayValue('10')).toBeNull();
  // With the fixed fee left empty nothing may be sent, and the stored quote stays null.
  await press('Send quote');
  await waitFor(() => screen.getByText(/^Enter a valid non-negative value/));
  expect(world.directRequests.find(({ id }) => id === 'request-1')?.quote).toBeNull();
});

// The colleague's quote has the same base price but a fee of 3,000. If only the price were
// compared, the app would report success for a quote that this user never made.
test('the quote of a faster colleague is not taken for one’s own, although it names the same price', async () => {
  const world = await openAs('tenant', '/desk/request-1');
  const request = world.directRequests.find(({ id }) => id === 'request-1');
  if (!request) throw new Error('There is no such request.');
  await waitFor(() => screen.getByText('Request snapshot'));
  await type('Base quote', '50000');
  Object.assign(request, { status: 'PENDING_CUSTOMER_APPROVAL' });
  request.quote = { baseMinor: 50_000_00, feeMinor: 3_000_00, notes: '' };
  note(request, 'QUOTE_PREPARED', world.clock);
  await press('Send quote');
  await waitFor(() => screen.getByText(/^This has changed meanwhile/));
  // The colleague's fee must still be there, so the refused quote has overwritten nothing.
  expect(request.quote.feeMinor).toBe(3_000_00);
});

// A step belongs to the state in which it was chosen. Reading the newer state in the meantime must
// not make the old choice valid for it.
test('what was chosen for the request as it was is not done to what has become of it, also after an earlier step', async () => {
  const world = await openAs('tenant', '/desk/request-1');
  const request = world.directRequests.find(({ id }) => id === 'request-1');
  if (!request) throw new Error('There is no such request.');
  await waitFor(() => screen.getByText('Request snapshot'));
  await press('Start review');
  // Waits until the page shows the result of the user's own step, so that the next choice is made
  // on that state and not on the first one.
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Start review' })).toBeNull());

  // Chosen while the request is under review, before the customer's approval becomes known below.
  await fireEvent.press(screen.getByRole('radio', { name: 'Cancelled' }));
  Object.assign(request, { status: 'APPROVED_BY_CUSTOMER', isApproved: true });
  request.quote = { baseMinor: 50_000_00, feeMinor: 0, notes: '' };
  note(request, 'CUSTOMER_APPROVED_QUOTE', world.clock);
  // The page now reads the approval by itself and holds the newest state, yet the cancellation
  // must still be refused.
  await act(() => jest.advanceTimersByTime(REQUEST_ANEW_MS));
  await waitFor(() => screen.getByText('Approved by customer'));
  await press('Apply status');
  await waitFor(() => screen.getByText(/^This has changed meanwhile/));
  expect(request.status).toBe('APPROVED_BY_CUSTOMER');
});

test('an amount of cash that is not the one expected is recorded only after a second look', async () => {
  const world = await openAs('tenant', '/desk/request-7');
  const request = world.directRequests.find(({ id }) => id === 'request-7');
  if (!request) throw new Error('There is no such request.');
  await waitFor(() => screen.getByText('Request snapshot'));
  // One zero short of the 82,000 expected, a typical slip that the question is there to catch.
  await type('Collected COD', '8200');
  await press('Collect COD');
  // The s flag lets the dots match line breaks too, as the two amounts may stand on separate
  // lines.
  await waitFor(() => screen.getByText(/^Expected.*82,000.*What you typed.*8,200/s));
  await press('Check the amount');
  // Going back to check the amount must leave nothing recorded.
  expect(request.collectedMinor).toBeNull();
  await type('Collected COD', '82000');
  // The expected amount goes through without a question and is stored in minor units, as
  // 82_000_00.
  await press('Collect COD');
  await waitFor(() => expect(request.collectedMinor).toBe(82_000_00));
});

test('cash that fell short stands in the accounting as it was collected', async () => {
  const world = await openAs('tenant', '/accounting');
  // 70,000 was collected where 82,000 was expected. If the request were missing, the values would
  // go into a throwaway object and the checks below would fail.
  Object.assign(world.directRequests.find(({ id }) => id === 'request-7') ?? {}, { collectedMinor: 70_000_00 });
  await act(() => readAgainAfterMessage(false));
  // The expected sum has to vanish everywhere, or the accounting would count money that never came
  // in.
  await waitFor(() => expect(screen.queryByText(/82,000/)).toBeNull());
  expect(screen.getAllByText(/70,000/).length).toBeGreaterThan(0);
});

// The first round backs out and must leave the request as it was. Only the second one confirms the
// rejection.
test('a request ends only after a second look at what its customer rejects', async () => {
  const world = await openAs('customer', '/direct-requests/request-3');
  const request = world.directRequests.find(({ id }) => id === 'request-3');
  await waitFor(() => screen.getByRole('button', { name: 'Approve quote' }));
  await press('Reject quote');
  await press('Keep request');
  expect(request?.status).toBe('PENDING_CUSTOMER_APPROVAL');
  await press('Reject quote');
  // While the question is open, two buttons have this name: the one on the page and the one that
  // confirms, which comes last. press would throw on two matches.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Reject quote' }).at(-1) as never);
  await waitFor(() => expect(request?.status).toBe('REJECTED_BY_CUSTOMER'));
});

// Two things are kept apart: a newer value may be read and shown, but the input keeps what the
// user typed.
test('a fee stays as typed when a colleague’s is read, and replaces it only after the user has been told', async () => {
  const { requestSettings } = await openAs('tenant', '/accounting');
  await fireEvent.changeText(await waitFor(() => screen.getByDisplayValue('12000')), '2500');
  // The new updatedAt marks the settings as changed since this screen first read them, and 3000 is
  // the colleague's fee.
  Object.assign(requestSettings, {
    rule: { ...requestSettings.rule, type: 'FIXED', value: 3000 },
    updatedAt: '2030-01-01T00:00:00.000Z',
  });
  await act(() => readAgainAfterMessage(false));
  // Shows that the colleague's fee has arrived, so the next line proves that it did not overwrite
  // the input.
  await waitFor(() => screen.getByText(/3000 SYP/));
  screen.getByDisplayValue('2500');

  await press('Save rule');
  await waitFor(() => screen.getByText(/^These settings changed elsewhere/));
  // The first press on save only tells the user of the change. The colleague's 3000 stays until
  // the second press.
  expect(requestSettings.rule.value).toBe(3000);
  await press('OK');
  await press('Save rule');
  await waitFor(() => expect(requestSettings.rule.value).toBe(2500));
});

// Changing the type empties the input, because the same number would mean a different fee.
test('10 % does not become 10 pounds with another type of fee', async () => {
  const { requestSettings } = await openAs('tenant', '/accounting');
  const value = requestSettings.rule.value;
  await waitFor(() => screen.getByDisplayValue(String(value)));
  await fireEvent.press(screen.getByRole('radio', { name: 'Percentage fee' }));
  screen.getByText('Type the new value.');
  await press('Save rule');
  await waitFor(() => screen.getByText(/^Enter a valid non-negative value/));
  await press('OK');
  // Still the old type and value: the refused save changed neither of them.
  expect(requestSettings.rule).toMatchObject({ type: 'FIXED', value });
  // The input is empty at this point, so it is found by its placeholder and not by a value.
  await fireEvent.changeText(screen.getByPlaceholderText('0'), '10');
  await press('Save rule');
  await waitFor(() => expect(requestSettings.rule).toMatchObject({ type: 'PERCENT', value: 10 }));
});

// Zero is a valid price. A check for a truthy amount would treat this quote as missing and hide
// the approval.
test('a price that comes to nothing can be agreed to, too', async () => {
  const world = await openAs('customer', '/direct-requests/request-3');
  const request = world.directRequests.find(({ id }) => id === 'request-3');
  if (!request) throw new Error('There is no such request.');
  request.quote = { baseMinor: 0, feeMinor: 0, notes: '' };
  // Lets the page read the changed quote first, as an approval based on the old price would be
  // refused.
  await act(() => jest.advanceTimersByTime(REQUEST_ANEW_MS));
  await waitFor(() => expect(screen.queryByText(/57,000/)).toBeNull());
  await press('Approve quote');
  await waitFor(() => expect(request.status).toBe('APPROVED_BY_CUSTOMER'));
});

/**
 * The least that the function under test needs: settings with a currency, a time of change and a
 * current rule.
 */
const settings = {
  currency: 'SYP',
  updatedAt: '2026-01-01T00:00:00Z',
  defaultRule: { type: 'FIXED', value: 0, currency: 'SYP' },
};
// An empty input counts as 0 and a comma before one digit as a decimal sign, so '12,5' is 12.5. A
// percentage may be exactly 100 but not more, and undefined means that the input is refused.
test.each([
  ['FIXED', '', 0],
  ['FIXED', '2500', 2500],
  ['FIXED', '12,5', 12.5],
  ['FIXED', '٢٥٠٠', 2500],
  // The app itself formats two thousand five hundred like this, so it must not be read as 2.5.
  ['FIXED', '2,500', undefined],
  ['FIXED', '-1', undefined],
  ['PERCENT', '100', 100],
  ['PERCENT', '100.5', undefined],
] as const)('a fee rule "%s" of "%s" is saved as %s', (type, value, saved) => {
  // For refused input there is no update at all, so the optional chaining yields the undefined
  // that the table expects.
  expect(buildTenantDirectRequestSettingsUpdate(settings, { type, value })?.value).toBe(saved);
});
