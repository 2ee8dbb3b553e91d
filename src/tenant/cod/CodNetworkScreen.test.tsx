/*
 * Drives the operator's cash screen against a sandbox server that runs inside the tests. Each test
 * starts with open, which hands back the live records of that server: changing them directly plays
 * a colleague, and reading them afterwards shows what was really saved. The screen learns of such
 * a change only when it reads again, be it after a message, before a form opens or after a
 * refusal, so the moment at which a test alters a record decides which path it takes. Timers are
 * fake, so waits on the screen cost no real time.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { readAgainAfterMessage } from '@/core/queryCache';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { CodNetworkScreen } from './CodNetworkScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Presses the button once what it agrees to has been in view for a second. */
async function savePolicy() {
  // The time has to pass inside act, so that whatever the timers change is rendered before the
  // press.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Save policy');
}

/**
 * Returns only once the custody is on view, so that a change made by the test afterwards cannot
 * slip into the first read.
 */
async function open(account = 'tenant') {
  const { world } = connectSandbox();
  await signIn('tenant', { account });
  await renderRoutes({ '(tenant)/cod-network': CodNetworkScreen }, { initialUrl: '/cod-network' });
  await waitFor(() => screen.getByText('Cash currently in custody'));
  const network = world.cashNetworks.get('tenant-damascus');
  if (!network) throw new Error('There is no cash network.');
  return { world, network };
}

async function press(name: string | RegExp) {
  // The page and the form over it can have buttons of the same name, such as "Create batch". The
  // last match is the one rendered furthest down the tree, which is the form's.
  const control = screen.getAllByRole('button', { name }).at(-1);
  if (!control) throw new Error(`There is no button "${name}".`);
  await fireEvent.press(control);
  await settle();
}

/** Lets a message arrive, after which everything on view is read again. */
async function hearMessage() {
  await act(() => readAgainAfterMessage(false));
  await settle();
}

test('cash can be handed over while the network is read again', async () => {
  const { world } = await open();
  // Keeps the read unanswered, so that the check below falls into the time in which it is still
  // running. Calling the returned function lets it finish.
  const answer = holdBack(world, '/api/tenant/cod/overview');
  await hearMessage();
  expect(screen.getByRole('button', { name: 'Create cash remittance batch' })).toBeEnabled();
  answer();
});

test('two people change a cash point at a time, and both changes are kept', async () => {
  const { world, network } = await open();
  const [office] = network.points;
  if (!office) throw new Error('There is no point.');
  const allDay: [string, string][] = [['08:00', '20:00']];
  const openingHours = { sun: allDay, fri: allDay };
  // The form opens with these values, and what either person changes later is a difference from
  // them: Friday is open, no capacity is set, and tenant2 is the only cashier.
  Object.assign(office, { openingHours, acceptedCurrencies: ['SYP', 'USD'], capacityByCurrency: {} });
  office.authorizedCashierIds = ['tenant2'];
  await press('Cash points');
  await press(`Edit point ${office.name}`);
  await fireEvent.changeText(screen.getByLabelText('Point name'), 'Mezzeh office');
  await fireEvent.changeText(screen.getByLabelText('Sunday'), '10:00-12:00');
  await fireEvent.changeText(screen.getByLabelText(/^Capacity.*SYP/), '5000');
  await fireEvent.changeText(screen.getByLabelText('Latitude'), '33.6');
  await fireEvent.press(screen.getByRole('switch', { name: 'رنا العلي' }));
  // A save by a colleague renews the version, too. Without this, the record would look unchanged
  // to a comparison of versions.
  const updatedAt = world.clock.version(office.updatedAt);
  const capacityByCurrency = { USD: 100_00 };
  // The colleague closes Friday and sets a capacity in USD, while the form has changed Sunday and
  // the capacity in SYP. Both touch the same fields, but different entries of them.
  Object.assign(office, { address: 'Malki 5', openingHours: { sun: allDay }, capacityByCurrency, updatedAt });
  Object.assign(office, { latitude: 33.7, longitude: 36.7 });
  office.authorizedCashierIds = [];
  await hearMessage();
  expect(screen.getByLabelText('Address').props.value).toBe('Malki 5');

  // The first press changes nothing on the server and only tells that the data changed. The same
  // press again saves.
  await press('Save cash point');
  await waitFor(() => screen.getByText(/^The data changed/));
  expect(office.name).not.toBe('Mezzeh office');
  await press('Save cash point');
  await waitFor(() => screen.getByText('Changes saved.'));
  // Entries are merged one by one: Sunday and the 5,000 pounds (5000_00 in minor units) come from
  // the form, the closed Friday and the USD capacity from the colleague. Of the cashiers, tenant2
  // stays removed and tenant is added. The position is kept as a pair: only the latitude was
  // typed, yet the longitude is 36.256 and not the colleague's 36.7, since a mixture would be a
  // place that nobody chose.
  expect(office).toMatchObject({
    name: 'Mezzeh office',
    address: 'Malki 5',
    openingHours: { sun: [['10:00', '12:00']], fri: [] },
    capacityByCurrency: { SYP: 5000_00, USD: 100_00 },
    authorizedCashierIds: ['tenant'],
    latitude: 33.6,
    longitude: 36.256,
  });
});

test('a cash point can be changed after one of its cashiers has left the team', async () => {
  const { world, network } = await open();
  const [office] = network.points;
  const cashier = world.accounts.find(({ id }) => id === 'tenant2');
  if (!office || !cashier) throw new Error('There is no point, or nobody to receive there.');
  office.authorizedCashierIds = [cashier.id, 'tenant'];
  cashier.isActive = false;
  await hearMessage();
  await press('Cash points');
  await press(`Edit point ${office.name}`);
  // An inactive cashier still has a switch while the point names them. Without it, nobody could
  // take them off the list.
  await fireEvent.press(screen.getByRole('switch', { name: cashier.name }));
  await press('Save cash point');
  await waitFor(() => screen.getByText('Changes saved.'));
  expect(office.authorizedCashierIds).toEqual(['tenant']);
});

/** Opens the list of batches, of which the last one waits for its receiver. */
async function openWaitingBatch(account?: string) {
  const { world, network } = await open(account);
  const batch = network.batches.at(-1);
  if (!batch) throw new Error('There is no batch.');
  batch.status = 'AWAITING_RECEIVER';
  await press('Batches');
  // Every form first reads the network again.
  await press('Create batch');
  // Opening the form has brought the status set above into the list. The form itself is not
  // needed.
  await press('Close');
  return { world, network, batch };
}

test.each([
  [[], 'an operations manager'],
  [['tenant'], 'an authorized cashier of this cash point'],
])('a dispatcher reads who can receive cash at a point with the cashiers %j: %s', async (cashiers, who) => {
  const { network } = await openWaitingBatch('tenant2');
  // All points get the same cashiers, so it does not matter which of them the batch is meant for.
  for (const point of network.points) point.authorizedCashierIds = cashiers;
  await hearMessage();
  screen.getByText(new RegExp(`^You cannot confirm this receipt.* or ${who} can\\. If the handover PIN is lost`));
  expect(screen.queryByRole('button', { name: /^Confirm receipt/ })).toBeNull();
});

test('a batch that a colleague has received meanwhile is not confirmed again', async () => {
  const { world, batch } = await openWaitingBatch();
  // No message follows, so the list still offers the button. The press reads the network first,
  // finds that the batch can no longer be received, and leaves the form closed.
  Object.assign(batch, { status: 'UNDER_REVIEW', updatedAt: world.clock.text() });
  await press(`Confirm receipt ${batch.id}`);
  expect(screen.queryByText('Confirm actual receipt')).toBeNull();
  screen.getByText(/^Discrepancy under review/);
  screen.getByText(/^Only support can settle this difference/);
});

test('a receipt without a zero is recorded only after a second look', async () => {
  const { batch } = await openWaitingBatch();
  await press(`Confirm receipt ${batch.id}`);
  // The form stays open between the attempts. The PIN, once typed, holds for the later ones, and
  // only the amount is entered anew.
  const receive = async (pounds: string) => {
    await fireEvent.changeText(screen.getByLabelText(/^Actual amount received/), pounds);
    await press('I confirm actual receipt');
  };
  await receive('86300');
  // The form's own checks come first.
  screen.getByText(/^Enter the amount actually received and the correct handover PIN/);
  await fireEvent.changeText(screen.getByLabelText('Six-digit handover PIN'), batch.pin);
  await receive('86300');
  // 86,300 is a tenth of the 863,000 expected, so the form asks before it sends anything. The s
  // flag lets the dots run across line breaks.
  screen.getByText(/^Expected.*863,000.*What you typed.*86,300/s);
  screen.getByText(/Until then this driver cannot hand over any more cash/);
  await press('Check the amount');
  expect(batch.status).toBe('AWAITING_RECEIVER');
  await receive('863000');
  // The server counts in minor units: 863,000 pounds are 863_000_00.
  await waitFor(() => expect(batch.actualMinor).toBe(863_000_00));
});

test('whoever receives cash of a batch on the second page stays there', async () => {
  const { network, batch } = await openWaitingBatch();
  const closed = Array.from({ length: 20 }, (_, at) => ({ ...batch, id: `closed-${at}`, status: 'CLOSED' as const }));
  // Behind 20 closed batches, the waiting one is the 21st and falls on the second page.
  network.batches = [...closed, batch];
  await hearMessage();
  await press('Next');
  await press(`Confirm receipt ${batch.id}`);
  await fireEvent.changeText(screen.getByLabelText(/^Actual amount received/), '863000');
  await fireEvent.changeText(screen.getByLabelText('Six-digit handover PIN'), batch.pin);
  await press('I confirm actual receipt');
  screen.getByText('Receipt recorded. Driver confirmation remains required.');
  // Only creating a batch sends the list back to its first page; a receipt leaves the page as it
  // is.
  expect(screen.getByText(/^2 \/ 2/)).toBeOnTheScreen();
});

test('the custody names who holds the cash, and a currency that was chosen for it holds for the batches, too', async () => {
  await open();
  await press('Holders & custody');
  screen.getByText('Omar Jaber');
  await press('Show custody age alerts');
  expect(screen.queryByText('Holder: Tenant')).toBeNull();
  await press(/^Currency: /);
  // The filter belongs to the whole screen. Omar Jaber holds nothing in USD, and the batches,
  // opened afterwards, are filtered by the same currency without another choice.
  await press('USD');
  expect(screen.queryByText('Omar Jaber')).toBeNull();
  await press('Batches');
  screen.getByText('No batches match these filters.');
});

/**
 * Fills in only the driver and the receiving point. No order is chosen by hand, and the batch can
 * be created all the same.
 */
async function handOver(point = '') {
  await press('Create cash remittance batch');
  await press(/^Driver: /);
  await press('Omar Jaber');
  await press(/^Receiving point: /);
  await press(point);
  await press('Create batch');
}

test('a batch holds only chosen orders, also when a colleague has received the cash of some meanwhile', async () => {
  const { world, network } = await open();
  await press('Create cash remittance batch');
  await press(/^Driver: /);
  await press('Omar Jaber');
  await press(/^Receiving point: /);
  await press(network.points[0]?.name ?? '');
  // Each order is named with its amount.
  const held = screen.getAllByRole('switch').map((toggle) => String(toggle.props.accessibilityLabel));
  // Takes the order's id from the text before the comma. The rest of the pattern requires an
  // amount in whole thousands of SYP.
  const [first = '', second = '', third = ''] = held.map((label) => /^(.+), .*\d,000.*SYP/.exec(label)?.[1]);
  // The comma after the id keeps an id from also matching a longer one that begins with it.
  const choose = (id: string) => fireEvent.press(screen.getByRole('switch', { name: new RegExp(`^${id}, `) }));
  // An order that is part of a batch is no longer cash in the driver's hands. Adding it to an
  // existing batch has that effect without touching the screen.
  const receive = (id: string) => network.batches[0]?.orderIds.push(id);
  const made = () => network.batches.filter(({ status }) => status === 'AWAITING_RECEIVER');
  const create = () => screen.getByRole('button', { name: 'Create batch' });

  const chooseAgain = async () => {
    await press(/^Driver: /);
    await press('Omar Jaber');
    await press(/^Currency: /);
    await press('SYP');
  };

  await choose(first);
  // Choosing the same driver and currency again must not drop the order: the warning below can
  // appear only if it is still selected.
  await chooseAgain();
  receive(first);
  await hearMessage();
  screen.getByText(/^The cash of the selected orders is no longer with the driver/);
  expect(create()).toBeDisabled();
  // The same steps now let go of the lost order, so the warning has to disappear with it.
  await chooseAgain();
  expect(screen.queryByText(/^The cash of the selected orders is no longer with the driver/)).toBeNull();

  await choose(second);
  await choose(third);
  await act(() => jest.advanceTimersByTimeAsync(1100));
  // This time no message follows. The form still counts the second order, and it is the server
  // that refuses the batch.
  receive(second);
  // Holds back the read that follows the refusal, to look at the form while it still shows the
  // outdated orders.
  const answer = holdBack(world, '/api/tenant/cod/overview');
  await press('Create batch');
  await act(() => jest.advanceTimersByTimeAsync(2000));
  screen.getByText(/^An order is no longer eligible/);
  // Until the rest is on view, an impatient press would only be refused again.
  expect(create()).toBeDisabled();
  answer();
  await settle();
  screen.getByText('Selected orders whose cash is still with the driver: 1');
  // The selection has shrunk from two orders to one, so it has to be in view for a while again
  // before the press.
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await press('Create batch');
  // toMatchObject also compares the length of an array. Exactly one batch is waiting, so the
  // refused attempt has left none behind.
  expect(made()).toMatchObject([{ orderIds: [third] }]);
});

test('the handover code is not lost to a slip: without it nobody can receive the cash', async () => {
  const { network } = await open();
  await handOver(network.points[0]?.name);
  // Taken from the server's record, so that the screen is compared with the real code and not with
  // itself.
  const pin = network.batches.at(-1)?.pin ?? '';
  screen.getByText(/^This PIN is not shown again/);
  await press('Close');
  await press('Back to the PIN');
  expect(screen.getByText(pin)).toBeOnTheScreen();
});

test('whoever has not got the code of a new batch hears what to do about it', async () => {
  const { world, network } = await open();
  // The server creates the batch, but its answer is lost. The screen is then locked until the
  // network has been read, and that read reveals a batch whose PIN never arrived.
  planFault(world, { path: '/api/tenant/cod/remittance-batches', kind: 'dropAnswer' });
  await handOver(network.points[0]?.name);
  await press('Refresh recorded status');
  expect(screen.getByText(/^The batch was created, but its handover PIN did not arrive/)).toBeOnTheScreen();
});

test('what a colleague sets in the policy meanwhile stays as it is, unless it is replaced knowingly', async () => {
  const { network } = await open();
  await press('Policy');
  await press('Edit policy');
  await fireEvent.changeText(screen.getByLabelText('Maximum custody age · minutes'), '720');
  // The colleague changes the age, which the form has changed as well, and a threshold, which it
  // has not. The age is replaced after "600 → 720" has been shown; the threshold has to survive
  // the save.
  network.policy = { ...network.policy, maxCustodyAgeMinutes: 600, thresholdByCurrency: { SYP: 500_000_00 } };
  await hearMessage();
  expect(screen.getByText('Maximum custody age · minutes: 600 → 720')).toBeTruthy();
  await savePolicy();
  await waitFor(() => screen.getByText('Changes saved.'));
  expect(network.policy).toMatchObject({ maxCustodyAgeMinutes: 720, thresholdByCurrency: { SYP: 500_000_00 } });
});

test('what a colleague has saved in the policy a moment ago is told before it is replaced', async () => {
  const { network } = await open();
  await press('Policy');
  await press('Edit policy');
  await fireEvent.changeText(screen.getByLabelText('Maximum custody age · minutes'), '720');
  network.policy = { ...network.policy, maxCustodyAgeMinutes: 600 };
  // Without a message, this press still rests on the former policy and is refused. Only the next
  // one, with "600 → 720" on view, may replace the 600.
  await savePolicy();
  await waitFor(() => screen.getByText('Maximum custody age · minutes: 600 → 720'));
  expect(network.policy.maxCustodyAgeMinutes).toBe(600);
  await savePolicy();
  await waitFor(() => screen.getByText('Changes saved.'));
  expect(network.policy.maxCustodyAgeMinutes).toBe(720);
});
