import { act, fireEvent, screen } from '@testing-library/react-native';
import { KeyboardEvents } from 'react-native-keyboard-controller';
import { deviceLocation, type PostalPlace } from '@/platform/location';
import type { PositionFix } from '@/platform/positionFix';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../../sandbox/server/inTests';
import { forgetForm } from '../form/keptForms';
import { CustomerRegistrationScreen } from './CustomerRegistrationScreen';

const open = () =>
  renderRoutes({ '(auth)/signup/customer': CustomerRegistrationScreen }, { initialUrl: '/(auth)/signup/customer' });

beforeEach(async () => {
  await forgetForm('customer');
  jest.spyOn(deviceLocation, 'permission').mockResolvedValue({ granted: true, canAskAgain: true, precise: true });
  jest.spyOn(deviceLocation, 'isSwitchedOn').mockResolvedValue(true);
});

test('a list that is on its way cannot be opened yet, and its only country is chosen by itself', async () => {
  const arrive = holdBack(connectSandbox().world, '/api/superadmin/geo/countries');
  await open();
  expect(screen.getByRole('button', { name: 'Country: Please wait...' })).toBeDisabled();
  arrive();
  await settle();
  expect(screen.getByRole('button', { name: 'Country: Syria' })).toBeEnabled();
});

test('what is typed while the phone looks for the position stays as it is', async () => {
  connectSandbox();
  let find = (_: PositionFix) => {};
  jest.spyOn(deviceLocation, 'position').mockReturnValue(
    new Promise((resolve) => {
      find = resolve;
    }),
  );
  const place = { city: 'Damascus', street: 'Al-Hamra', streetNumber: '14', isoCountryCode: 'SY' } as PostalPlace;
  jest.spyOn(deviceLocation, 'postalPlaces').mockResolvedValue([place]);
  await open();

  await fireEvent.press(screen.getByRole('button', { name: 'Use current location' }));
  await fireEvent.changeText(screen.getByLabelText('City'), 'Jaramana');
  find({ lat: 33.5, lng: 36.3, accuracy: 10, timestamp: 0 } as PositionFix);
  await settle();
  expect(screen.getByLabelText('City')).toHaveDisplayValue('Jaramana');
  expect(screen.getByLabelText('Street address')).toHaveDisplayValue('Al-Hamra');
  expect(screen.getByLabelText('House / building number')).toHaveDisplayValue('14');
});

test('a position that could not be read is not said to have been saved', async () => {
  connectSandbox();
  jest.spyOn(deviceLocation, 'position').mockRejectedValue(new Error('Location is switched off'));
  await open();
  await press('Use current location');
  expect(screen.getByText('Your location could not be found. You can enter the address manually.')).toBeTruthy();
});

test('a position that comes after the account was created asks nothing any more', async () => {
  connectSandbox();
  let find = (_: PositionFix) => {};
  jest.spyOn(deviceLocation, 'position').mockReturnValue(new Promise((resolve) => (find = resolve)));
  jest.spyOn(deviceLocation, 'postalPlaces').mockResolvedValue([]);
  const screens = { '(auth)/signup/customer': CustomerRegistrationScreen, index: place('the home') };
  await renderRoutes(screens, { initialUrl: '/(auth)/signup/customer' });
  await fillIn('دمشق');
  await press('Use current location');
  await press('Create account');
  await settle();
  expect(screen.getByText('the home')).toBeTruthy();
  find({ lat: 33.52, lng: 36.28, accuracy: 10, timestamp: 0 } as PositionFix);
  await settle();
  expect(screen.queryByText(/^The street here is not known/)).toBeNull();
});

test('a second password that lacks its last letter is told once the keyboard has closed', async () => {
  connectSandbox();
  await open();
  await fireEvent.changeText(screen.getByLabelText('Password'), 'pomegranate');
  const confirmation = screen.getByLabelText('Confirm password');
  await fireEvent(confirmation, 'focus', {});
  await fireEvent.changeText(confirmation, 'pomegranat');
  expect(screen.queryByText('Passwords do not match.')).toBeNull();
  const [, closed] = jest.mocked(KeyboardEvents.addListener).mock.lastCall ?? [];
  await act(async () => closed?.({} as never));
  expect(screen.getByText('Passwords do not match.')).toBeTruthy();
});

async function fillIn(cityName: string) {
  const person = { 'Full name': 'Rana', Email: 'rana@example.com', City: cityName, 'Street address': 'شارع الحمرا' };
  for (const [label, text] of Object.entries(person)) await fireEvent.changeText(screen.getByLabelText(label), text);
  // Android fills in a suggested password into both fields at once.
  const passwords = [screen.getByLabelText('Password'), screen.getByLabelText('Confirm password')];
  await act(async () => {
    for (const { props } of passwords) props.onChangeText('pomegranate');
  });
}

test('whoever types her city as people say it reads how to write it when the server does not know it', async () => {
  connectSandbox();
  await open();
  await fillIn('الشام');
  await press('Create account');
  expect(await screen.findByText(/Write only the city’s name, such as Damascus/)).toBeTruthy();
});

test('whoever lives where the server sees no delivery yet can sign up, if it takes her', async () => {
  const { world } = connectSandbox();
  const body = { success: false, message: 'Nobody delivers there yet.' };
  planFault(world, { path: '/api/auth/customer/signup/preview', kind: 'refuse', status: 200, body });
  await open();
  await fillIn('دمشق');
  await press('Create account');
  await settle();
  expect(world.addresses.at(-1)).toMatchObject({ street: 'شارع الحمرا' });
});

test.each([
  ['keeps nobody out whose phone knows only roughly where it is', 'جرمانا', 33.486],
  ['takes the rough position with it once it is corrected', 'دمشق', null],
])('a city that the server does not know %s', async (_, corrected, latitude) => {
  const { world } = connectSandbox();
  const mast = { lat: 33.486, lng: 36.34, accuracy: 900, timestamp: 0 } as PositionFix;
  jest.spyOn(deviceLocation, 'position').mockResolvedValue(mast);
  const elsewhere = { street: 'شارع الروضة', streetNumber: '14', isoCountryCode: 'SY' } as PostalPlace;
  jest.spyOn(deviceLocation, 'postalPlaces').mockResolvedValue([elsewhere]);
  await open();
  await fillIn('جرمانا');
  await press('Create account');
  await press('OK');
  await act(() => jest.advanceTimersByTimeAsync(500));
  await press('Use current location');
  await press('Yes, here');
  await fireEvent.changeText(screen.getByLabelText('City'), corrected);
  await press('Create account');
  await settle();
  expect(world.addresses.at(-1)).toMatchObject({ street: 'شارع الحمرا', houseNumber: '', latitude });
});

/** The phone is at the customer's work, and knows this street there, or nothing, as the address service never answers. */
function beAtWork(street?: string) {
  const office = { lat: 33.52, lng: 36.28, accuracy: 10, timestamp: 0 } as PositionFix;
  jest.spyOn(deviceLocation, 'position').mockResolvedValue(office);
  const place = { street, isoCountryCode: 'SY' } as PostalPlace;
  jest.spyOn(deviceLocation, 'postalPlaces').mockReturnValue(street ? Promise.resolve([place]) : new Promise(() => {}));
}

test.each([
  ['no street', undefined, 'Yes, here', 33.52],
  ['no street', undefined, 'No, to another place', null],
  ['another street', 'شارع العمل', 'No, to another place', null],
])(
  'where the device names %s, its position belongs to the typed address only after "Yes"',
  async (_, street, answer, latitude) => {
    const { world } = connectSandbox();
    beAtWork(street);
    await open();
    await fillIn('دمشق');
    await press('Use current location');
    await act(() => jest.advanceTimersByTimeAsync(8000));
    await press(answer);
    await press('Create account');
    await settle();
    expect(world.addresses.at(-1)).toMatchObject({ street: 'شارع الحمرا', latitude });
  },
);

test.each([
  ['orders to her home', false, null],
  ['is there once she says so', true, 33.52],
])('whoever types her home over the street that the device names %s', async (_, isHere, latitude) => {
  const { world } = connectSandbox();
  beAtWork('شارع العمل');
  await open();
  await press('Use current location');
  await press('OK');
  await fillIn('دمشق');
  if (isHere) {
    await press('Use current location');
    // The last dialog has to be gone before the question comes.
    await act(() => jest.advanceTimersByTimeAsync(500));
    await press('Yes, here');
  }
  await press('Create account');
  await settle();
  expect(world.addresses.at(-1)).toMatchObject({ street: 'شارع الحمرا', latitude });
});
