/*
 * Drives the delivery address screen through its routes against a sandbox server and a device
 * whose location answers are set by hand. A test shapes `world`, plans faults or replaces device
 * answers, mostly before `open`, so that the first reads already meet them. It then acts through
 * `press`, `type` and `choose`, which find controls by their English labels. Assertions look at
 * the screen and at what the server holds, because a message on view does not prove that the right
 * address was stored.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Text } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { deviceLocation, type PostalPlace } from '@/platform/location';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CustomerDeliveryAddressScreen } from './CustomerDeliveryAddressScreen';
import { useAddressForm } from './useAddressForm';

// Starts empty and is filled by `beforeEach`, which sets again every answer that a test may have
// replaced.
jest.mock('@/platform/location', () => ({ deviceLocation: {} }));

const door = { lat: 33.52, lng: 36.28 };
/**
 * Knows nothing at all, so that a test spreads it and adds just the parts that its device can
 * name.
 */
const nowhere: PostalPlace = {
  street: null,
  streetNumber: null,
  name: null,
  postalCode: null,
  city: null,
  subregion: null,
  region: null,
  isoCountryCode: null,
  district: null,
};
const SAVE = 'Save and continue';
const GO_ON = 'Continue to payment';

let world: World;
/**
 * Looks the address up at each call, so that an assertion after a save reads what the server holds
 * by then.
 */
const home = () => world.addresses.find(({ id }) => id === 'layla-home') ?? fail();

function Workspace() {
  const home = { route: 'index', title: 'Home', icon: 'home' } as const;
  const others = ['delivery-address', 'payment', 'order-revision/[orderId]'];
  return <WorkspaceTabs tabs={[home]} hiddenRoutes={others} barHeight={70} spaceBelow={8} />;
}

/**
 * Signing in comes first, so that the first requests of the screen already belong to the customer.
 * The locale is fixed because the tests search for English words. The route `two` lies outside the
 * customer's layout and serves one test alone.
 */
async function open(path = '/delivery-address?next=payment') {
  await signIn('customer', { locale: 'en' });
  const screens = {
    '(customer)/_layout': Workspace,
    '(customer)/index': place('the home'),
    '(customer)/delivery-address': CustomerDeliveryAddressScreen,
    two: QuickFinger,
    '(customer)/payment': place('the payment'),
    '(customer)/order-revision/[orderId]': place('the order'),
  };
  await renderRoutes(screens, { initialUrl: path });
  await answers();
}

async function answers() {
  // One answer may start the next request, such as names that are read once the address is known,
  // so a single round would not be enough.
  for (let turn = 0; turn < 5; turn += 1) await settle();
  // A dialog takes a moment to come and to go.
  await act(() => jest.advanceTimersByTimeAsync(500));
  // What the end of a dialog has set off needs one more round.
  await settle();
}

/** Presses the last control of that name: those of a dialog come after those of the screen. */
async function press(name: string | RegExp, role = 'button') {
  // `getAllByRole` throws when nothing has that name, so a press on a missing control fails the
  // test here.
  await fireEvent.press(screen.getAllByRole(role, { name }).at(-1) ?? fail());
  await answers();
}

/**
 * Replaces the whole text of the field and does not append to it. Typing letter by letter
 * therefore has to be written as a row of full texts.
 */
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
/**
 * Reads are left out. An empty list shows that the customer's addresses and choice were not sent
 * again.
 */
const writes = () => world.received.filter(({ method, path }) => method !== 'GET' && /addresses|location/.test(path));

beforeEach(() => {
  ({ world } = connectSandbox());
  Object.assign(deviceLocation, {
    // Android's question was closed with the back key before, and the answer is another one now.
    permission: async () => ({ granted: false, canAskAgain: false, precise: false }),
    requestPermission: async () => ({ granted: true, canAskAgain: true, precise: true }),
    isSwitchedOn: async () => true,
    // Rejects so that location services stay off in the test that starts with them off.
    requestSwitchOn: () => Promise.reject(new Error('No.')),
    position: async () => door,
    // The house number comes in `name` while `streetNumber` is null, as devices may do. The test
    // about lunch at work expects 27 as the house number.
    postalPlaces: async () => [
      { ...nowhere, street: 'Nizar Qabbani Street', name: '27', city: 'Malki', isoCountryCode: 'sy' },
    ],
    settings: { ofApp: jest.fn(), ofDevice: jest.fn() },
  });
});

test('two homes in one street without house numbers are told apart in the address book', async () => {
  // Both copies agree in everything but the id and the details, so nothing else can tell them
  // apart.
  const homes = ['', 'Blue door'].map((addressLine2, at) => ({
    ...home(),
    id: `home-${at}`,
    houseNumber: '',
    addressLine2,
  }));
  world.addresses = homes;
  await open();
  expect(screen.getByText('Blue door')).toBeTruthy();
  // The label joins its parts with ". ", so the pattern fits only if the details follow the street
  // directly, without a stray space for the missing number.
  await press(/^أوتوستراد المزة\. Blue door\. /, 'radio');
  expect(world.chosenAddresses.get('customer-layla')?.id).toBe('home-1');
});

test('an address that stays as it is leads on without a request', async () => {
  await open();
  await press(GO_ON);
  expect(screen.getByText('the payment')).toBeTruthy();
  expect(writes()).toEqual([]);
});

test('whoever comes because nothing is delivered to the address is not told that it was saved as it is', async () => {
  await open('/delivery-address?next=payment&open=form');
  await press(SAVE);
  expect(screen.getByText('Choose another address or another area.')).toBeTruthy();
  expect(writes()).toEqual([]);
  await press('Edit delivery address');
  await press(/^شارع الحمرا/, 'radio');
  await press(GO_ON);
  expect(screen.getByText('the payment')).toBeTruthy();
});

test('whoever comes for the delivery area is told to choose the place first while the address has none', async () => {
  home().geography = null;
  await open('/delivery-address?open=area');
  await press(SAVE);
  expect(screen.getByText('Choose the governorate and locality from the directory first.')).toBeTruthy();
  await press('Use this address');
  // Without `next` in the path, the way on leads home instead of to the payment.
  expect(screen.getByText('the home')).toBeTruthy();
  expect(writes()).toEqual([]);
});

test('an address that is incomplete without a delivery area is not saved as it is, wherever its customer comes from', async () => {
  const { street, geography } = home();
  // Place and governorate stay, so the delivery area is the only part of the geography that is
  // missing.
  home().geography = geography && { governorateId: geography.governorateId, placeId: geography.placeId };
  const body = {
    hasValidAddress: false,
    savedAddressId: home().id,
    address: { street, cityName: 'دمشق', countryCode: 'SY' },
  };
  // With status 200, the planned fault puts this body in place of the server's own answer. `next`
  // keeps it up for repeated reads, as a single true answer would make the address valid again.
  planFault(world, { path: '/api/customer/location', kind: 'refuse', status: 200, body, next: 9 });
  await open('/delivery-address');
  await press(SAVE);
  expect(screen.getByText(/^Choose the delivery area in the address/)).toBeTruthy();
  expect(writes()).toEqual([]);
});

test('a new note is saved with the address, which stays what it was otherwise', async () => {
  await open();
  await type('Delivery instructions', 'Ring twice');
  await press(GO_ON);
  expect(screen.getByText('Delivery address saved.')).toBeTruthy();
  // The label and the default mark were never touched on the screen, and must survive a save that
  // is about the note.
  expect(home()).toMatchObject({ deliveryInstructions: 'Ring twice', label: 'HOME', isDefault: true });
  // The save alone does not leave the screen. It takes another press to reach the payment.
  await press(GO_ON);
  expect(screen.getByText('the payment')).toBeTruthy();
});

// A plain string has to match the whole text, so the last two rows also prove that the sentence
// about earlier orders is absent there.
test.each([
  ['is coming', 'ON_THE_WAY', '', /^Delivery address saved\. Orders that you have already placed keep their address/],
  ['is coming, in the checkout', 'ON_THE_WAY', '&next=payment', 'Delivery address saved.'],
  ['has arrived', 'DELIVERED', '', 'Delivery address saved.'],
] as const)('whoever corrects her address while an order %s learns where that goes', async (_, status, from, words) => {
  // One order of hers at most remains, so that no other order can decide which message appears.
  world.orders = world.orders.filter(({ customerId }) => customerId === 'customer-layla').slice(0, 1);
  // A single step replaces the order's history, which makes the status of the row the only one it
  // has ever had.
  for (const order of world.orders) order.steps = [{ status, at: world.clock.text(), by: 'SYSTEM' }];
  await open(`/delivery-address?open=form${from}`);
  await type('House number', '15');
  await press(SAVE);
  expect(screen.getByText(words)).toBeTruthy();
});

test('a saved street is on view at once, also where the server answers with the id alone', async () => {
  await open('/delivery-address?open=form');
  await type('Street', 'New Street');
  const path = '/api/customer/addresses';
  // The answer names the address but none of its fields, so the new street cannot be taken from
  // it.
  planFault(world, { path, method: 'PATCH', kind: 'refuse', status: 200, body: { address: { id: home().id } } });
  // Planned only after the screen has loaded. From here on nothing can be read again, and the
  // street on view has to come from what was typed.
  planFault(world, { path: '/api/customer', method: 'GET', kind: 'drop', next: 99 });
  await press(SAVE);
  expect(screen.getByText(/^Delivery address saved\./)).toBeTruthy();
  expect(screen.getByText(/^New Street 14/)).toBeTruthy();
});

test('a saved address takes the position of the device only where its customer says that she is there', async () => {
  await open('/');
  // Home was opened first, so that there is a screen to return to at the end.
  await act(async () => router.push('/delivery-address?useCurrent=1'));
  await answers();
  const { street } = home();
  expect(screen.getByText(/^Are you at .*أوتوستراد المزة 14.* now\?$/)).toBeTruthy();
  await press('Yes');
  // What she corrects afterwards is still the address where she is.
  for (const number of ['1', '14', '15']) await type('House number', number);
  await press(SAVE);
  // The number passes through 14, the saved one, on its way to 15. The position must outlast that
  // moment, in which the form looks like the saved address again.
  expect(home()).toMatchObject({ street, houseNumber: '15', latitude: door.lat, longitude: door.lng });
  await press('Saved address');
  expect(screen.getByText('the home')).toBeTruthy();
  expect(screen.queryByText(/^Are you at/)).toBeNull();
});

test.each([
  ['a saved address', true],
  ['the current address, which is not in the address book,', false],
])('a rough position is better than none, where nothing else says where %s lies', async (_, isInBook) => {
  const { street, city: cityName, geography } = home();
  const place = geography && { governorateId: geography.governorateId, placeId: geography.placeId };
  // Without area, latitude and longitude, nothing but the device can say where the door is.
  Object.assign(home(), { geography: place, latitude: null, longitude: null });
  // Here the address exists only in the planned answer, without a saved id, and the book is empty.
  // Saving then has to create the entry that the last line finds at index 0.
  if (!isInBook) {
    const body = { hasValidAddress: true, address: { street, cityName, countryCode: 'SY', geography: place } };
    planFault(world, { path: '/api/customer/location', method: 'GET', kind: 'refuse', status: 200, body, next: 9 });
    world.addresses = [];
  }
  // An accuracy of 900 is accepted here, while the test of positions that take nothing away sees
  // the same figure turned down for a home that was not cleared like this one.
  Object.assign(deviceLocation, { position: async () => ({ ...door, accuracy: 900 }) });
  await open();
  await press('Edit delivery address');
  await press('Use my current location');
  await press('Yes');
  await press(SAVE);
  expect(world.addresses[0]).toMatchObject({ street, latitude: door.lat, longitude: door.lng });
});

test('lunch brought to work leaves the saved home as it is', async () => {
  await open();
  // A deep copy, as a mere reference would follow later changes and make the comparison at the end
  // meaningless.
  const before = structuredClone(home());
  await press('Edit delivery address');
  // Each turn looks at the street before it asks, so the second turn is the one that proves that
  // "Cancel" changed nothing.
  for (const answer of ['Cancel', 'No, add where I am as a new address']) {
    expect(screen.getByLabelText('Street')).toHaveDisplayValue(before.street);
    await press('Use my current location');
    await press(answer);
  }
  expect(screen.getByLabelText('Street')).toHaveDisplayValue('Nizar Qabbani Street');
  // The button still has the wording for no chosen place: the city that the device names does not
  // choose one from the directory.
  await choose('Damascus', 'Choose governorate and city or village');
  await press(SAVE);
  const office = { street: 'Nizar Qabbani Street', houseNumber: '27', latitude: door.lat };
  expect(world.addresses.at(-1)).toMatchObject(office);
  expect(home()).toEqual(before);
});

test('a position that comes after its customer has left the address is not taken into the form that she opens next', async () => {
  // Will hold the `resolve` of the latest request for a position, so that the test decides when
  // the device answers.
  let find = (_: typeof door) => {};
  const position = () => new Promise<typeof door>((resolve) => (find = resolve));
  Object.assign(deviceLocation, { position });
  await open('/delivery-address');
  await press('Edit delivery address');
  await press('Use my current location');
  await press('No, add where I am as a new address');
  for (const path of ['/', '/delivery-address'] as const) {
    await act(async () => router.navigate(path));
    await answers();
  }
  // The device answers only now, after she has gone home and come back.
  find(door);
  await answers();
  // The summary is shown only while the form is closed, so the late position has neither opened a
  // form nor changed the address on view.
  expect(screen.getByText(`${home().street} 14 دمشق`)).toBeTruthy();
  expect(screen.queryByLabelText('Street')).toBeNull();
});

// The device names Nizar Qabbani Street 27. Number 15 is still in that street and keeps the
// position, while "Home Street" may be anywhere, so its position is saved as null.
test.each([
  ['a house number', 'House number', '15', door.lat],
  ['another street', 'Street', 'Home Street', null],
])(
  'a position taken for a new address and %s are saved together only if they may belong together',
  async (_, label, text, latitude) => {
    await open();
    await press('Add delivery address');
    await press('Use my current location');
    await press('Use my current location');
    await choose('Damascus', 'Choose governorate and city or village');
    await type(label, text);
    await press(SAVE);
    expect(world.addresses.at(-1)).toMatchObject({ latitude });
  },
);

test.each([
  ['Damascus', 'دمشق', door.lat],
  ['Tadmor', 'تدمر', null],
])('a position taken in Damascus belongs to a new address in %s if it is there', async (name, city, latitude) => {
  // The device names the city in other letters than the directory.
  const place = { ...nowhere, city: 'Dimashq', isoCountryCode: 'sy' };
  Object.assign(deviceLocation, { postalPlaces: async () => [place] });
  await open();
  await press('Add delivery address');
  await press('Use my current location');
  await press('Use my current location');
  await press('Yes, here');
  // Damascus is chosen first in both rows. The picker's button then bears its name, which is why
  // the next choice opens from "Damascus".
  await choose('Damascus', 'Choose governorate and city or village');
  await choose(name, 'Damascus');
  // The street was still empty when she said that she is there. Filling it in, first with one
  // letter, must not count as moving to another street.
  for (const street of ['P', 'Palm Street']) await type('Street', street);
  await press(SAVE);
  expect(world.addresses.at(-1)).toMatchObject({ street: 'Palm Street', city, latitude });
});

test.each([
  ['its city is chosen once more', ['Damascus']],
  ['its city is chosen once more while another one is on its way', ['Tadmor', 'Damascus']],
])('a saved address keeps its delivery area and the position of its door when %s', async (_, cities) => {
  await open('/delivery-address?open=form');
  const { street, latitude, longitude, geography } = home();
  // Tadmor lies in this governorate, so its choice stays pending while Damascus is chosen, and its
  // answer comes last. In the first row there is nothing to hold back.
  const letGo = holdPlace('gov-homs');
  // During a pending choice the button already shows the new place, so either name may be on it.
  for (const city of cities) await choose(city, /^(Damascus|Tadmor)$/);
  letGo();
  await answers();
  // One letter too many and then the old street again: the position has to be there once the text
  // is back to what was saved.
  for (const typed of [`${street}x`, street]) await type('Street', typed);
  await press(SAVE);
  const { tenantId, zoneId, areaId } = geography ?? {};
  expect(home()).toMatchObject({ street, latitude, longitude, geography: { tenantId, zoneId, areaId } });
});

// The id of the place decides, not its name. The first row has another spelling but the same
// place, and its position returns. The second has the same names under another id, and its
// position stays away.
test.each([
  ['comes back where the directory spells its city in another way', { city: 'Dimashq' }, 'place-damascus', door.lat],
  ['belongs to no other place of the same name', {}, 'place-namesake', null],
])('the saved position of a door %s', async (_, spelling, placeId, latitude) => {
  const geography = { governorateId: 'gov-damascus', placeId, names: { place: { ar: 'دمشق', en: 'Damascus' } } };
  Object.assign(home(), { latitude: door.lat, longitude: door.lng, geography, ...spelling });
  await open('/delivery-address?open=form');
  await choose('Damascus', 'Damascus');
  for (const street of [`${home().street}x`, home().street]) await type('Street', street);
  await press(SAVE);
  expect(home()).toMatchObject({ city: 'دمشق', latitude });
});

test('whoever is sent to give a position finds the button for it above the other saved addresses', async () => {
  await open('/delivery-address?open=position');
  // The label may sit in either property, depending on how a control passes it on.
  const names = screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel ?? props['aria-label']);
  const position = names.indexOf('Use my current location');
  // `indexOf` gives -1 for a missing button, which would pass the comparison below, so its
  // presence is checked first.
  expect(position).toBeGreaterThan(-1);
  expect(position).toBeLessThan(names.indexOf('Add delivery address'));
});

test('an edited street that orders do not go to yet is on view, and is saved on the way to the payment', async () => {
  // The spread makes a separate copy, which keeps the old street when the saved address is edited
  // in the next step.
  world.chosenAddresses.set('customer-layla', { ...home() });
  Object.assign(home(), { street: 'New Street', updatedAt: world.clock.version(home().updatedAt) });
  await open();
  expect(screen.getByText('New Street 14 دمشق')).toBeTruthy();
  // This press brings the chosen address up to date at the server, and only the next one leads on.
  await press(GO_ON);
  expect(world.chosenAddresses.get('customer-layla')).toMatchObject({ street: 'New Street' });
  await press(GO_ON);
  expect(screen.getByText('the payment')).toBeTruthy();
});

test('an edited street is also on view where the server does not tell the version of the current address', async () => {
  // Read before the street is edited, so the planned answer keeps the old street and carries no
  // version that would show its age.
  const address = { street: home().street, houseNumber: home().houseNumber, cityName: 'دمشق' };
  const body = { hasValidAddress: true, savedAddressId: home().id, address };
  planFault(world, { path: '/api/customer/location', method: 'GET', kind: 'refuse', status: 200, body, next: 9 });
  Object.assign(home(), { street: 'New Street' });
  await open();
  expect(screen.getByText('New Street 14 دمشق')).toBeTruthy();
});

test('a country that the server does not know by this name is called so', async () => {
  await open('/delivery-address?open=form');
  await type('Country code', 'Syria');
  await press('Save and continue');
  expect(screen.getByText('Country code: Two letters, such as SY.')).toBeTruthy();
});

// In the first row the list lacks the area, and the name that came with the address has to do. In
// the second the wanted id is undefined and that of the entry is null. These are not strictly
// equal, so only the looser second search of the picker can find it, without taking the other
// quarter.
test.each([
  ['keeps its name when it is on a later page of the list', 'area-mezzeh', 'Mezzeh'],
  ['without an id of its own is told from those with one', undefined, 'All of the west'],
])('the chosen area %s', async (_, areaId, name) => {
  const geography = home().geography ?? {};
  Object.assign(geography, { areaId });
  // Copying the geography gives the entry the same tenant. Otherwise the picker would filter it
  // out, and the test would not show that the ids are told apart.
  const quarter = { ...geography, id: 'quarter', name: 'Another quarter', areaId: 'quarter' };
  const items = areaId ? [quarter] : [quarter, { ...quarter, id: 'west', name, areaId: null }];
  const answer = { status: 200, body: { items, total: 30 } };
  planFault(world, { path: '/api/customer/geography/areas', kind: 'refuse', ...answer, next: 9 });
  await open('/delivery-address?open=form');
  expect(screen.getByRole('button', { name })).toBeTruthy();
});

test('a delivery area and a street in it can be chosen, and with another area the street goes', async () => {
  home().geography = { governorateId: 'gov-damascus', placeId: 'place-damascus' };
  await open('/delivery-address?open=form');
  const street = ['Select street (optional)', 'Abdul Munim Riad Street'];
  // The order matters: the button for streets appears only once an area has been chosen.
  for (const name of ['Select delivery area', 'Malki', ...street, SAVE]) await press(name);
  expect(home().geography).toMatchObject({
    tenantId: 'tenant-damascus',
    areaId: 'area-malki',
    streetId: 'street-malki-1',
  });
  // "Malki" is now the button of the chosen area, as the picker puts the choice in place of its
  // prompt. "Mezzeh" is the entry in the sheet that it opens.
  for (const name of ['Edit delivery address', 'Malki', 'Mezzeh', SAVE]) await press(name);
  expect(home().geography).toMatchObject({ areaId: 'area-mezzeh' });
  // The picker sets the street to undefined together with the new area. A street left behind would
  // belong to another area.
  expect(home().geography).not.toHaveProperty('streetId');
});

test('a device that names a street without its city fills in what it knows, and says so', async () => {
  Object.assign(deviceLocation, {
    // Here the number comes in `streetNumber`, unlike in the default answer, so both ways of
    // naming it are covered.
    postalPlaces: async () => [{ ...nowhere, street: 'Malki Street', streetNumber: '9' }],
  });
  await open();
  await press('Add delivery address');
  await press('Use my current location');
  await press('Use my current location');
  expect(screen.getByText(/^Available details were filled/)).toBeTruthy();
  expect(screen.getByLabelText('Street')).toHaveDisplayValue('Malki Street');
  expect(screen.getByLabelText('House number')).toHaveDisplayValue('9');
});

/**
 * Its `name` must not end up as a house number in the way that "27" does, and its street is not
 * offered as one. The district is the part that may be used.
 */
const atWork = {
  ...nowhere,
  street: 'Unnamed Road',
  name: 'G7PV+XW',
  city: 'Damascus',
  district: 'Shaalan',
  isoCountryCode: 'sy',
};

// The answer decides about position and district together: "No" leaves both out, and "Yes" saves
// both. The house number stays empty either way.
test.each([
  ['No, to another place', { latitude: null, longitude: null, houseNumber: '', addressLine2: '' }],
  ['Yes, here', { latitude: door.lat, longitude: door.lng, houseNumber: '', addressLine2: 'Shaalan' }],
])('where the device names no street, the customer says whether the address is there: "%s"', async (answer, saved) => {
  Object.assign(deviceLocation, { postalPlaces: async () => [atWork] });
  await open();
  await press('Add delivery address');
  await choose('Damascus', 'Choose governorate and city or village');
  await press('Use my current location');
  await press('Use my current location');
  expect(screen.getByText(/^The street here is not known/)).toBeTruthy();
  await press(answer);
  await type('Street', 'Home Street');
  await press(SAVE);
  expect(world.addresses.at(-1)).toMatchObject({ street: 'Home Street', city: 'دمشق', ...saved });
});

test('a half-written address gives way to another one only after a question, and an untouched form at once', async () => {
  await open();
  await press('Edit delivery address');
  // No question is answered in between, as nothing has been typed into the form yet.
  await press('Add delivery address');
  await type('Street', 'Typed Street');
  // The first pair has no role, so `press` falls back to a button.
  for (const [name, role] of [['Add delivery address'], [/^أوتوستراد المزة/, 'radio']] as const) {
    await press(name, role);
    await press('Keep editing');
    expect(screen.getByLabelText('Street')).toHaveDisplayValue('Typed Street');
  }
  await press(/^أوتوستراد المزة/, 'radio');
  await press('Discard');
  expect(screen.queryByLabelText('Street')).toBeNull();
  // The one request is the choice made after "Discard". Opening, typing and "Keep editing" have
  // sent nothing.
  expect(writes()).toHaveLength(1);
});

test('what is typed while the position is being read stays', async () => {
  let arrive = (_: typeof door) => {};
  const position = new Promise<typeof door>((resolve) => {
    arrive = resolve;
  });
  Object.assign(deviceLocation, { position: () => position });
  await open();
  await press('Edit delivery address');
  await press('Use my current location');
  await press('Yes');
  // Saving is held back until the position has arrived, since the address would otherwise go out
  // without it.
  expect(screen.getByRole('button', { name: SAVE })).toBeDisabled();
  await type('Street', 'Typed Street');
  await act(async () => arrive(door));
  await answers();
  await press(SAVE);
  // The device names another street, which must not replace the typed one, while its position is
  // still taken.
  expect(home()).toMatchObject({ street: 'Typed Street', latitude: door.lat });
});

/**
 * `precise` is false in both cases, so `answer(true)` stands for a permission that covers only the
 * approximate location.
 */
const answer = (granted: boolean) => async () => ({ granted, canAskAgain: false, precise: false });
// The last column names the settings page that the message offers. It is undefined where settings
// would not help, and the message then has just "OK". The position in that row never settles, so
// only a time limit can end the wait.
test.each([
  ['is not allowed', { requestPermission: answer(false) }, /^Location was not allowed/, 'ofApp'],
  ['is only approximate', { requestPermission: answer(true) }, /^Only your approximate location/, 'ofApp'],
  ['is switched off', { isSwitchedOn: async () => false }, 'Location services are off.', 'ofDevice'],
  [
    'lies streets away',
    { position: async () => ({ ...door, accuracy: 900 }) },
    /^Your phone only knows roughly/,
    'ofDevice',
  ],
  ['does not come', { position: () => new Promise(() => {}) }, /^Unable to get your location/, undefined],
] as const)('a position that %s takes nothing away', async (_, device, words, settings) => {
  Object.assign(deviceLocation, device);
  await open();
  await press('Edit delivery address');
  await type('Street', 'Typed Street');
  await press('Use my current location');
  await press('Yes');
  // Fake time that takes the screen past its limit for a position. The other rows have their
  // message before that.
  await act(() => jest.advanceTimersByTimeAsync(15_000));
  await answers();
  expect(screen.getByText(words)).toBeTruthy();
  await press(settings ? 'Open settings' : 'OK');
  // `beforeEach` makes new mocks for each test, so the count covers this row alone.
  if (settings) expect(deviceLocation.settings?.[settings]).toHaveBeenCalledTimes(1);
  expect(screen.getByLabelText('Street')).toHaveDisplayValue('Typed Street');
  expect(screen.getByRole('button', { name: SAVE })).toBeEnabled();
});

/** Chooses all entries of the address book at once, as quick presses do before the screen is redrawn. */
function QuickFinger() {
  const { entries, form, select } = useAddressForm();
  // All calls use the `select` of one and the same render, so none of them can see on the screen's
  // state that another came first. `toReversed` works on a copy and leaves the entries as they
  // are.
  const pressAll = () => void entries.toReversed().map(select);
  return <Text onPress={pressAll}>{`Chosen: ${form.savedAddressId}`}</Text>;
}

test('two quick presses in the address book choose one address, here and at the server', async () => {
  await open('/two');
  await fireEvent.press(screen.getByText('Chosen: layla-home'));
  await answers();
  expect(screen.getByText('Chosen: layla-work')).toBeTruthy();
  expect(world.chosenAddresses.get('customer-layla')?.id).toBe('layla-work');
  // A second request could reach the server last and leave it with another address than the screen
  // shows.
  expect(writes()).toHaveLength(1);
});

test('the address on view is the one to which an order goes, also when the answer to the last choice was lost', async () => {
  await open();
  await press(/^شارع الحمرا/, 'radio');
  // The server carries out the choice but its answer is lost, for a repeated request too. The next
  // read is dropped as well, so the screen cannot learn at once which address counts.
  planFault(world, { path: '/api/customer/location', method: 'POST', kind: 'dropAnswer', next: 2 });
  planFault(world, { path: '/api/customer/location', method: 'GET', kind: 'drop' });
  await press(/^أوتوستراد المزة/, 'radio');
  await press('OK');
  // Leaves time for a later read, which is no longer dropped and tells the screen what the server
  // holds.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(world.chosenAddresses.get('customer-layla')?.id).toBe('layla-home');
  expect(screen.getByRole('radio', { name: /^أوتوستراد المزة/ })).toBeChecked();
});

test('what was typed outlives a change elsewhere, and is saved when the customer has heard of it', async () => {
  await open();
  await press('Edit delivery address');
  await type('Street', 'Typed Street');
  // Stands for an edit from elsewhere: another number together with a newer version, by which the
  // server can tell that the form is based on an old state.
  Object.assign(home(), { houseNumber: '99', updatedAt: world.clock.version(home().updatedAt) });
  // Makes the screen read the changed address while the form is open, which must not overwrite the
  // typed street.
  await act(() => queryClient.invalidateQueries());
  await answers();
  expect(screen.getByLabelText('Street')).toHaveDisplayValue('Typed Street');
  await press(SAVE);
  expect(screen.getByText(/^This address was changed elsewhere/)).toBeTruthy();
  await press('OK');
  // The same button again: the first press brought only the message, and this one saves after she
  // has read it.
  await press(SAVE);
  expect(home()).toMatchObject({ street: 'Typed Street' });
});

test('a note for an address that has moved elsewhere is saved with the new street, and not with the old one', async () => {
  await open();
  await type('Delivery instructions', 'Ring twice');
  const moved = { street: 'New Street', latitude: null, longitude: null };
  // The screen is not told to read again here, so it learns of the move only when it tries to save
  // the note.
  Object.assign(home(), moved, { updatedAt: world.clock.version(home().updatedAt) });
  await press(GO_ON);
  await press('OK');
  expect(screen.getByText('New Street 14 دمشق')).toBeTruthy();
  await press(GO_ON);
  // Street and position are those of the move. Sending back the whole address as it was first read
  // would have undone it.
  expect(home()).toMatchObject({ ...moved, deliveryInstructions: 'Ring twice' });
});

test('a half-written address is there on the next visit, and one with nothing but a position is not', async () => {
  const leaveAndReturn = async () => {
    for (const path of ['/', '/delivery-address?next=payment'] as const) {
      await act(async () => router.navigate(path));
      await answers();
    }
  };
  await open();
  await press('Add delivery address');
  await press('Use my current location');
  await press('Use my current location');
  await leaveAndReturn();
  // A position alone is quickly taken again, and it may be out of date by the next visit, so the
  // form is closed.
  expect(screen.queryByLabelText('Street')).toBeNull();

  await press('Edit delivery address');
  await type('Street', 'Typed Street');
  await leaveAndReturn();
  expect(screen.getByLabelText('Street')).toHaveDisplayValue('Typed Street');
});

test('a form that is filled in before the current address can be read stays open, and as it is', async () => {
  // Only the first read fails, so "Retry" succeeds while the form already holds typed text.
  planFault(world, { path: '/api/customer/location', kind: 'drop' });
  await open();
  await type('Street', 'Typed Street');
  await press('Retry');
  expect(screen.queryByText('Your saved addresses could not be loaded.')).toBeNull();
  expect(screen.getByLabelText('Street')).toHaveDisplayValue('Typed Street');
  await press(SAVE);
  // The address that was read at last has not been mixed into the form, which therefore still
  // lacks a place.
  expect(screen.getByText('Choose the governorate and locality from the directory first.')).toBeTruthy();
});

test('a place counts when its governorate is known, and the last one chosen wins', async () => {
  // The choice of Damascus cannot finish until this is released, which happens only after Tadmor
  // has been chosen.
  const answerFirst = holdPlace('gov-damascus');
  await open();
  await press('Add delivery address');
  await choose('Damascus', 'Choose governorate and city or village');
  // The region is part of the address, so saving waits for the name of the governorate.
  expect(screen.getByRole('button', { name: SAVE })).toBeDisabled();
  await choose('Tadmor', 'Damascus');
  // The answer for Damascus now comes after that for Tadmor, and has to be ignored although it is
  // the later one.
  answerFirst();
  await answers();

  await type('Street', 'Palm Street');
  await type('District (optional)', 'Old Town');
  await type('Apartment or additional details', 'Blue door');
  await press(SAVE);
  // District and details are two fields in the form but one at the server, joined by a comma.
  expect(world.addresses.at(-1)).toMatchObject({
    city: 'تدمر',
    region: 'حمص',
    street: 'Palm Street',
    addressLine2: 'Old Town, Blue door',
  });
});

/** Keeps back the answers about a place until the returned function is called. */
function holdPlace(id: string): () => void {
  const { fetch } = globalThis;
  // Hands out `resolve` separately from its promise, so that the caller can end the wait from
  // outside.
  const { promise, resolve } = Promise.withResolvers<void>();
  globalThis.fetch = async (input, init) => {
    // Waits before the request is sent on, so the server does not see it until the release. Other
    // requests pass at once, and so do those for this place once the promise is resolved.
    if (String(input).includes(`id=${id}`)) await promise;
    return fetch(input, init);
  };
  return resolve;
}

/**
 * Goes the whole way through the directory: `button` opens it, and its name changes with the place
 * chosen so far. The wait after typing lets the search start, and the type in the pattern picks
 * the city among places with similar names. The place counts only after the last press confirms
 * it.
 */
async function choose(name: string, button: string | RegExp) {
  await press(button);
  await type('Search places', name);
  await act(() => jest.advanceTimersByTimeAsync(300));
  await answers();
  await press(new RegExp(`^${name} · City`));
  await press(`Choose ${name}`);
}

test('the address of an order is changed with the order', async () => {
  // An `orderId` sends the customer on to the route for revising that order, which `open` fills
  // with the text "the order".
  await open('/delivery-address?orderId=order-1');
  expect(screen.getByText('the order')).toBeTruthy();
});
