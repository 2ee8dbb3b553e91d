/*
 * Drives the edit screen against a sandbox server and checks each save twice: by the text on
 * screen and by the store record that the sandbox holds. The first test builds its own setting
 * with a lost zone, while the others start from changeFee, which leaves a typed fee unsaved.
 * Faults are planned before the save they are meant to disturb. Between two presses the fake clock
 * is moved on, because a press right after a new notice does not count.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { defaultTerms, editorRecord } from '../../../sandbox/accounts/network.routes';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { TenantMerchantEditScreen } from './TenantMerchantEditScreen';

const save = () => press('Save changes');

test('a change of the fee takes a zone from a store only after the zone was named as lost', async () => {
  const { world } = connectSandbox();
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  if (!store) throw new Error('There is no such store.');
  // The store holds two zones, but the coverage below offers only Malki, so Mezzeh has to go with
  // the next save.
  store.terms = { ...defaultTerms, zoneIds: ['zone-mezzeh', 'zone-malki'], version: '1' };
  const coverage = {
    cities: [{ id: 'city-damascus', name: 'Damascus' }],
    zones: [{ id: 'zone-malki', name: 'Malki', cityId: 'city-damascus' }],
  };
  // The coverage no longer lists Mezzeh, so this is the form's only source for the name in the
  // notice.
  const assignment = { zones: [{ id: 'zone-mezzeh', name: 'Mezzeh' }] };
  await signIn('tenant');
  // One answer for both reads, of the list with the coverage and of the store.
  const body = { merchants: [], coverage, assignment, editor: editorRecord(store, world) };
  planFault(world, { path: '/api/tenant/merchants', method: 'GET', kind: 'refuse', status: 200, body, next: 2 });
  const screens = { '(tenant)/merchants/[id]/edit': TenantMerchantEditScreen };
  await renderRoutes(screens, { initialUrl: '/merchants/store-yasmin/edit' });
  await settle();

  await fireEvent.changeText(screen.getByLabelText('Delivery fee value'), '2500');
  await save();
  expect(screen.getByText(/^No longer in your coverage: .*Mezzeh/)).toBeTruthy();
  expect(screen.queryByText(/whole city/)).toBeNull();
  // Pressed at once, while the notice is new: nothing may be sent, so the store still has both
  // zones.
  await save();
  expect(store.terms.zoneIds).toHaveLength(2);
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await save();
  expect(screen.getByText('Merchant data was saved.')).toBeTruthy();
  // The typed 2500 is in major units and is stored as 250,000 minor units. The fee and the loss of
  // the zone arrive with the same save.
  expect([store.terms.zoneIds, store.delivery]).toEqual([['zone-malki'], { type: 'FIXED', feeMinor: 2_500_00 }]);
});

const PATH = '/api/tenant/merchants/store-yasmin';

/** Opens the terms of a store, and types another delivery fee. */
async function changeFee() {
  const { world } = connectSandbox();
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  if (!store) throw new Error('There is no such store.');
  await signIn('tenant');
  const screens = { '(tenant)/merchants/[id]/edit': TenantMerchantEditScreen };
  await renderRoutes(screens, { initialUrl: '/merchants/store-yasmin/edit' });
  await settle();
  await fireEvent.changeText(screen.getByLabelText('Delivery fee value'), '2500');
  // The store is the sandbox's own record: a test can change it as a colleague would, and can read
  // from it what a save has written.
  return { world, store };
}

test('terms that a colleague has changed are refused once, with the news, however slow the next read is', async () => {
  const { world, store } = await changeFee();
  // Must come after the form has read the store, so that its version is outdated, and before the
  // body below is built, so that this body carries the 9,000.
  Object.assign(store, { delivery: { type: 'FIXED', feeMinor: 9_000_00 }, hasOwnFee: true });
  // The read that explains the refusal still arrives.
  const body = { editor: editorRecord(store, world) };
  planFault(world, { path: PATH, method: 'GET', kind: 'refuse', status: 200, body });
  holdBack(world, PATH, 'GET');
  await save();
  await act(() => jest.advanceTimersByTimeAsync(2100));
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  expect(screen.getByText(/^Delivery fee value: .*9,000.*2,500/)).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(1100));
  // The form now sends the version of the colleague's terms, so the same fee of 2,500 is accepted.
  await save();
  expect(store.delivery).toEqual({ type: 'FIXED', feeMinor: 2_500_00 });
});

test.each([{ kind: 'drop' }, { kind: 'refuse', status: 403 }] as const)(
  'saved terms are neither called refused nor give way to the old ones, although all reads after them fail: $kind',
  async (fault) => {
    const { world, store } = await changeFee();
    // Only GET fails. The PATCH to the same path still gets through, so the fee is stored although
    // no read can confirm it.
    planFault(world, { path: PATH, method: 'GET', ...fault, next: 9 });
    await save();
    expect(store.delivery).toEqual({ type: 'FIXED', feeMinor: 2_500_00 });
    expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
    // An unconfirmed save keeps the user's changes, which are laid over the old stored terms.
    expect(screen.getByDisplayValue('2500')).toBeTruthy();
    // Emptied in place, because the sandbox holds this same array.
    world.faults.length = 0;
    await act(() => jest.advanceTimersByTimeAsync(1100));
    await save();
    expect(screen.getByText('Merchant data was saved.')).toBeTruthy();
    expect(screen.getByDisplayValue('2500')).toBeTruthy();
  },
);
