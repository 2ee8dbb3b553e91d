import { act } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { Sandbox } from '../../sandbox/server/sandbox';
import { savedAddressForm } from './addresses';
import { UnfinishedSaveError } from './addresses.api';
import {
  useCustomerAddressBook,
  useCustomerSavedLocation,
  useSaveCustomerLocation,
  useSelectCustomerAddress,
} from './addresses.queries';

let sandbox: Sandbox;
let addresses: ReturnType<typeof useAddresses>;

function useAddresses() {
  const { data: location } = useCustomerSavedLocation();
  const { data: book } = useCustomerAddressBook();
  return {
    location,
    book: book?.addresses ?? [],
    save: useSaveCustomerLocation().mutateAsync,
    select: useSelectCustomerAddress().mutateAsync,
  };
}

function AddressScreen() {
  addresses = useAddresses();
  return null;
}

/** Runs a command and gives its result, or the error with which it failed. */
async function run(command: () => Promise<unknown>): Promise<unknown> {
  const result = await act(() => command().catch((error: unknown) => error));
  await settle();
  return result;
}

function entry(id: string) {
  const found = addresses.book.find((candidate) => candidate.id === id);
  if (!found) throw new Error(`The address book has no ${id}.`);
  return found;
}

/** The form as the screen fills it from the current location. */
function currentForm() {
  const { address, savedAddressId, addressUpdatedAt } = addresses.location ?? {};
  if (!address) throw new Error('There is no current address.');
  return {
    ...address,
    savedAddressId: savedAddressId ?? undefined,
    addressUpdatedAt: addressUpdatedAt ?? undefined,
  };
}

const areaKeys = [
  ['customer', 'stores', 'x'],
  ['store', 'x'],
  ['customer', 'marketplace-categories', 'x'],
  ['customer-home', 'deals', 'x'],
  ['customer-checkout-quote', 'x'],
];
const staleAreaKeys = () => areaKeys.filter((queryKey) => queryClient.getQueryState(queryKey)?.isInvalidated);

beforeEach(async () => {
  sandbox = connectSandbox();
  await signIn('customer', { locale: 'en' });
  await renderRoutes({ index: AddressScreen }, { initialUrl: '/' });
  await settle();
  for (const queryKey of areaKeys) queryClient.setQueryData(queryKey, []);
});

test('a new address becomes the current one, and its area is read anew', async () => {
  const { savedAddressId: _, ...form } = savedAddressForm(entry('layla-home'));
  const elsewhere = { lat: undefined, lng: undefined, street: 'شارع بغداد' };
  await run(() => addresses.save({ ...form, ...elsewhere, savedLabel: '', savedIsDefault: false }));
  expect(addresses.book).toHaveLength(3);
  expect(addresses.location).toMatchObject({
    savedAddressId: addresses.book[2]?.id,
    address: { street: 'شارع بغداد' },
  });
  expect(addresses.book[2]).toMatchObject({ label: 'HOME', isDefault: false, latitude: null });
  expect(staleAreaKeys()).toEqual(areaKeys);
});

test('another entry is chosen', async () => {
  expect(await run(() => addresses.select(entry('layla-work')))).toMatchObject({ savedAddressId: 'layla-work' });
  expect(addresses.location).toMatchObject({ savedAddressId: 'layla-work' });
  expect(staleAreaKeys()).toEqual(areaKeys);
});

test('the current address keeps what only the address book knows when it is changed', async () => {
  const before = entry('layla-home');
  expect(before).toMatchObject({ addressLine2: expect.stringMatching(/./), latitude: expect.any(Number) });
  const form = { ...currentForm(), geography: undefined, extraDetails: undefined, notes: 'Ring twice' };
  await run(() => addresses.save(form));
  expect(entry('layla-home')).toMatchObject({
    label: 'HOME',
    isDefault: true,
    addressLine2: before.addressLine2,
    latitude: before.latitude,
    deliveryInstructions: 'Ring twice',
    geography: { placeId: before.geography?.placeId, areaId: before.geography?.areaId },
  });
});

test('the current address has what only the address book knows of its door, also after a lost read', async () => {
  const { world } = sandbox;
  const home = world.addresses.find(({ id }) => id === 'layla-home') ?? fail();
  const { address, ...location } = addresses.location ?? fail();
  const nameless = { ...location, address: { ...address, extraDetails: null, notes: null } };
  async function read(addressUpdatedAt: string) {
    const body = { ...nameless, addressUpdatedAt };
    planFault(world, { path: '/api/customer/location', method: 'GET', kind: 'refuse', status: 200, body });
    await act(() => queryClient.refetchQueries({ queryKey: qk.customer.location() }));
    await settle();
  }
  const booksRead = () => world.received.filter(({ path }) => path === '/api/customer/addresses').length;
  const before = booksRead();
  const [second, third] = ['2027-01-02T10:00:00.000Z', '2027-01-02T11:00:00.000Z'] as const;
  // A read of the address book that began before the change is answered after it.
  const old = { status: 200, body: { addresses: [{ ...home }] }, delayMs: 50 };
  planFault(world, { path: '/api/customer/addresses', kind: 'refuse', ...old });
  void queryClient.refetchQueries({ queryKey: qk.customer.addressBook() });
  Object.assign(home, { deliveryInstructions: 'No peanuts', updatedAt: second });
  await read(second);
  await read(second);
  expect(addresses.location).toMatchObject({ address: { extraDetails: home.addressLine2, notes: 'No peanuts' } });
  expect(booksRead()).toBe(before + 2);

  planFault(world, { path: '/api/customer/addresses', kind: 'drop' });
  await read(third);
  expect(addresses.location).toMatchObject({ addressUpdatedAt: second, address: { notes: 'No peanuts' } });

  planFault(world, { path: '/api/customer/addresses', kind: 'refuse', status: 404 });
  await read(third);
  expect(addresses.location).toMatchObject({ addressUpdatedAt: third, address: { street: home.street } });
});

test.each([
  ['kept the old address', 'refuse', { status: 409 }, 'layla-home'],
  ['never got the choice at first', 'drop', { savedAddressId: 'layla-work' }, 'layla-work'],
  ['took the choice, but its answer was lost', 'dropAnswer', { savedAddressId: 'layla-work' }, 'layla-work'],
] as const)('a server that %s', async (_, kind, result, current) => {
  planFault(sandbox.world, { path: '/api/customer/location', method: 'POST', kind, status: 409 });
  expect(await run(() => addresses.select(entry('layla-work')))).toMatchObject(result);
  expect(addresses.location).toMatchObject({ savedAddressId: current });

  planFault(sandbox.world, { path: '/api/customer/location', method: 'POST', kind, status: 409 });
  const saved = await run(() => addresses.save(savedAddressForm(entry('layla-work'))));
  expect(saved).toMatchObject(result);
});

test.each([
  ['a new address', () => ({ ...savedAddressForm(entry('layla-home')), savedAddressId: undefined }), 3],
  ['a changed address', () => savedAddressForm(entry('layla-home')), 2],
])('%s whose answer was lost is written once', async (_, form, count) => {
  const changed = { ...form(), notes: 'Ring twice' };
  planFault(sandbox.world, { path: '/api/customer/addresses', kind: 'dropAnswer' });
  expect(await run(() => addresses.save(changed))).toMatchObject({ address: { notes: 'Ring twice' } });
  expect(addresses.book).toHaveLength(count);

  planFault(sandbox.world, { path: '/api/customer/addresses', kind: 'drop' });
  expect(await run(() => addresses.save({ ...changed, notes: 'Knock' }))).toMatchObject({ code: 'NETWORK' });
});

type Goal = [string, () => ReturnType<typeof savedAddressForm>, number];
const goals: Goal[] = [
  ['a new address', () => ({ ...savedAddressForm(entry('layla-home')), savedAddressId: undefined }), 3],
  ['a changed address', () => savedAddressForm(entry('layla-home')), 2],
];

test.each(
  goals.flatMap((goal) => [
    [...goal, '/api/customer/addresses', 'dropAnswer'] as const,
    [...goal, '/api/customer/location', 'drop'] as const,
  ]),
)('the next try goes on where the save of %s ended', async (_, form, count, path, kind) => {
  const first = { ...form(), notes: 'Rign twice' };
  for (const method of ['POST', 'PATCH']) planFault(sandbox.world, { path, method, kind, next: 2 });
  planFault(sandbox.world, { path: '/api/customer', method: 'GET', kind: 'drop', next: 99 });
  const failure = await run(() => addresses.save(first));
  expect(failure).toBeInstanceOf(UnfinishedSaveError);

  sandbox.world.faults.length = 0;
  const { progress } = failure as UnfinishedSaveError;
  const saved = await run(() => addresses.save({ ...first, ...progress, notes: 'Ring twice' }));
  expect(saved).toMatchObject({ address: { notes: 'Ring twice' } });
  expect(addresses.book).toHaveLength(count);
  expect(addresses.book.filter(({ deliveryInstructions }) => deliveryInstructions === 'Rign twice')).toEqual([]);
});

test('a new street of the current address is saved only once orders go there', async () => {
  const form = { ...savedAddressForm(entry('layla-home')), street: 'New Street' };
  planFault(sandbox.world, { path: '/api/customer/location', method: 'POST', kind: 'refuse', next: 2 });
  const failure = await run(() => addresses.save(form));
  expect(failure).toBeInstanceOf(UnfinishedSaveError);
  expect(entry('layla-home')).toMatchObject({ street: 'New Street' });
  expect(addresses.location).toMatchObject({ savedAddressId: 'layla-home', address: { street: 'أوتوستراد المزة' } });

  await run(() => addresses.save({ ...form, ...(failure as UnfinishedSaveError).progress }));
  expect(addresses.location).toMatchObject({ address: { street: 'New Street' } });
});

test('a saved address is saved, also when nothing can be read afterwards', async () => {
  planFault(sandbox.world, { path: '/api/customer', method: 'GET', kind: 'drop', next: 99 });
  const form = { ...savedAddressForm(entry('layla-work')), notes: 'Ring twice' };
  expect(await run(() => addresses.save(form))).toMatchObject({ savedAddressId: 'layla-work' });
  expect(addresses.location).toMatchObject({ savedAddressId: 'layla-work', address: { notes: 'Ring twice' } });
});

test('an address is on view as soon as it is chosen, with its quarter, also when nothing can be read afterwards', async () => {
  planFault(sandbox.world, { path: '/api/customer', method: 'GET', kind: 'drop', next: 99 });
  await run(() => addresses.select(entry('layla-work')));
  expect(addresses.location).toMatchObject({
    deliveryAddress: 'شارع الحمرا 3, Shaalan',
    coordinates: expect.anything(),
  });
});

test('the current address is read again when the answer to a choice was lost', async () => {
  planFault(sandbox.world, { path: '/api/customer/location', method: 'POST', kind: 'dropAnswer', next: 2 });
  planFault(sandbox.world, { path: '/api/customer/location', method: 'GET', kind: 'drop' });
  expect(await run(() => addresses.select(entry('layla-work')))).toMatchObject({ code: 'NETWORK' });
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(addresses.location).toMatchObject({ savedAddressId: 'layla-work' });
  expect(staleAreaKeys()).toEqual(areaKeys);
});

test('a new address is saved, although both answers that make it the current one are lost', async () => {
  const { savedAddressId: _, ...form } = savedAddressForm(entry('layla-home'));
  planFault(sandbox.world, { path: '/api/customer/location', method: 'POST', kind: 'dropAnswer', next: 2 });
  const saved = await run(() => addresses.save({ ...form, street: 'شارع بغداد' }));
  expect(saved).toMatchObject({ savedAddressId: addresses.book[2]?.id });

  const changed = { ...savedAddressForm(entry(addresses.book[2]?.id ?? '')), street: 'New Street' };
  planFault(sandbox.world, { path: '/api/customer/location', method: 'POST', kind: 'drop', next: 2 });
  expect(await run(() => addresses.save(changed))).toBeInstanceOf(UnfinishedSaveError);
});

test('a conflict over the address that is already the current one is none', async () => {
  planFault(sandbox.world, { path: '/api/customer/location', method: 'POST', kind: 'refuse', status: 409 });
  expect(await run(() => addresses.select(entry('layla-home')))).toMatchObject({ savedAddressId: 'layla-home' });
});

test('an address that was changed elsewhere is not overwritten, and the next try knows the new version', async () => {
  const stale = savedAddressForm(entry('layla-home'));
  const held = sandbox.world.addresses.find(({ id }) => id === 'layla-home');
  Object.assign(held ?? {}, { houseNumber: '99', updatedAt: new Date().toISOString() });
  expect(await run(() => addresses.save({ ...stale, notes: 'Ring twice' }))).toMatchObject({ status: 409 });
  expect(entry('layla-home')).toMatchObject({ houseNumber: '99', deliveryInstructions: '' });
  expect(addresses.location).toMatchObject({ addressUpdatedAt: entry('layla-home').updatedAt });
});
