/*
 * Drives the form for a new store through the rendered route against a sandbox server and checks
 * what the server stored or what the user is told. Each test starts with a fresh sandbox and a
 * signed-in tenant. The helpers build on one another: `fillForm` starts with `beginForm`, and
 * `serve` must run before the form opens if the test needs its own coverage. Later calls of
 * `serve` change what the next read returns.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { merchantFormCopy } from './merchantForm.copy';
import { TenantMerchantCreateScreen } from './TenantMerchantCreateScreen';

const zones = [{ id: 'zone-mezzeh', name: 'المزة', cityId: 'city-damascus' }];
/**
 * Replaced before each test, so stores and planned faults do not carry over.
 */
let world: World;

/** Lets the operator deliver to these places from now on. */
function serve(coverage: { cities: object[]; zones: object[] }) {
  const body = { merchants: [], coverage };
  // Removes what was planned earlier, so that a second call in the same test replaces the first
  // answer instead of queueing behind it.
  world.faults.length = 0;
  // The fault mechanism is used here for a successful answer: status 200 with this body takes the
  // place of the sandbox's own list.
  planFault(world, { path: '/api/tenant/merchants', method: 'GET', kind: 'refuse', status: 200, body, next: 9 });
}

/** Opens the form and names the store and its owner. */
async function beginForm() {
  await renderRoutes({ '(tenant)/merchants/create': TenantMerchantCreateScreen }, { initialUrl: '/merchants/create' });
  await settle();
  for (const [label, text] of [
    ['Store name', 'Nofara Tea'],
    ['Owner name', 'Rim'],
    ['Owner email', 'rim@devid.example'],
  ] as const) {
    await fireEvent.changeText(screen.getByLabelText(label), text);
  }
}

/** Fills in the form for a store in the one zone that there is. */
async function fillForm(city: string) {
  await beginForm();
  // "Coffee" is the category and "Tenant default" the markup, without which the create button
  // stays disabled. The city is passed in because its label differs between tests.
  for (const name of ['Coffee', 'Tenant default', city, 'المزة']) await fireEvent.press(screen.getByText(name));
}

const create = () => press('Create merchant and send invitation');

beforeEach(async () => {
  ({ world } = connectSandbox());
  await signIn('tenant');
});

// The served city has no id, so the form can know it only through the zone's `cityId`. It is then
// offered under that id, which is why the test presses "city-damascus" instead of a name.
test('a new store delivers to a zone whose city cannot be read', async () => {
  serve({ cities: [{ name: 'دمشق' }], zones });
  await fillForm('city-damascus');
  await create();
  expect(world.stores.at(-1)?.terms).toMatchObject({ cityIds: ['city-damascus'], zoneIds: ['zone-mezzeh'] });
});

test('a store for one zone becomes one for the whole city only after the zone was named as lost', async () => {
  // Taken before anything is sent, to prove later that the second press created nothing.
  const { length } = world.stores;
  const cities = [{ id: 'city-damascus', name: 'دمشق' }];
  serve({ cities, zones });
  await fillForm('دمشق');
  // The zone disappears while the form is open. Invalidating the queries makes the mounted form
  // read the coverage again.
  serve({ cities, zones: [] });
  await act(() => queryClient.invalidateQueries());
  await settle();
  // This press only names the lost zone and sends no store.
  await create();
  expect(screen.getByText(/^No longer in your coverage: .*المزة.* whole city/)).toBeTruthy();
  // Pressed right after the message appeared, so it does not count: the number of stores is
  // unchanged. Once 1100 ms have passed on the fake clock, the third press creates the store with
  // the city and no zones.
  await create();
  expect(world.stores).toHaveLength(length);
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await create();
  expect(world.stores.at(-1)?.terms).toMatchObject({ cityIds: ['city-damascus'], zoneIds: [] });
});

// No coverage is served here, so the sandbox's own city "Damascus" is used. The warning about a
// missing city must be there first and vanish with the choice. The form is then unmounted and
// opened anew, where "Tea" has to appear as a radio option.
test('a new category belongs to the new store, and is offered for the next one', async () => {
  await beginForm();
  expect(screen.getByText(/^Without a city, nobody/)).toBeTruthy();
  for (const name of ['Add new category', 'Tenant default', 'Damascus']) await fireEvent.press(screen.getByText(name));
  expect(screen.queryByText(/^Without a city, nobody/)).toBeNull();
  await fireEvent.changeText(screen.getByLabelText('New category label'), 'Tea');
  await create();
  await screen.unmount();
  await beginForm();
  expect(screen.getByRole('radio', { name: 'Tea' })).toBeTruthy();
});

const VAT = 'This VAT number belongs to another store.';

// A message from the server is shown whether it sits inside `error` or beside it. Without one, a
// 409 falls back to the text about the owner's email and a 422 to the general request to review
// the entries.
test.each([
  [422, { error: { code: 'VAT_TAKEN', message: VAT } }, VAT],
  [409, { error: 'Conflict', message: VAT }, VAT],
  [409, { code: 'EMAIL_TAKEN' }, /^The store was not created\. The owner’s email may/],
  [422, { code: 'VAT_TAKEN' }, 'Please review the entered information and try again.'],
])('a complete new store that is refused with %i %j says why', async (status, body, told) => {
  serve({ cities: [{ id: 'city-damascus', name: 'دمشق' }], zones });
  await fillForm('دمشق');
  // Planned after the form is filled and for POST only, so the reading of the coverage is not
  // affected.
  planFault(world, { path: '/api/tenant/merchants', method: 'POST', kind: 'refuse', status, body });
  await create();
  expect(screen.getByText(told)).toBeOnTheScreen();
});

// The new category is opened but its label is left empty. No fault is planned, so the refusal
// comes from the sandbox itself, and the incomplete draft makes the form add its own explanation.
test('a new category without a name is said to be missing', async () => {
  const copy = merchantFormCopy.ar;
  await renderRoutes(
    { '(tenant)/merchants/create': TenantMerchantCreateScreen },
    { initialUrl: '/merchants/create', language: 'ar' },
  );
  await settle();
  await fireEvent.changeText(screen.getByLabelText('اسم المتجر'), 'نوفرة');
  await fireEvent.changeText(screen.getByLabelText('اسم المالك'), 'ريم');
  await fireEvent.changeText(screen.getByLabelText(/بريد المالك/), 'rim@devid.example');
  for (const name of [copy.addNewCategory, 'هامش المستأجر الافتراضي']) await fireEvent.press(screen.getByText(name));
  await press(copy.create);
  expect(screen.getByText(copy.refusedForm)).toBeOnTheScreen();
});
