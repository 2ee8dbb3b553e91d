import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { defaultTerms, editorRecord } from '../../../sandbox/accounts/network.routes';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { TenantMerchantEditScreen } from './TenantMerchantEditScreen';

test('a change of the fee takes a zone from a store only after the zone was named as lost', async () => {
  const { world } = connectSandbox();
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  if (!store) throw new Error('There is no such store.');
  store.terms = { ...defaultTerms, zoneIds: ['zone-mezzeh', 'zone-malki'], version: '1' };
  const coverage = {
    cities: [{ id: 'city-damascus', name: 'Damascus' }],
    zones: [{ id: 'zone-malki', name: 'Malki', cityId: 'city-damascus' }],
  };
  const assignment = { zones: [{ id: 'zone-mezzeh', name: 'Mezzeh' }] };
  await signIn('tenant');
  // One answer for both reads, of the list with the coverage and of the store.
  const body = { merchants: [], coverage, assignment, editor: editorRecord(store, world) };
  planFault(world, { path: '/api/tenant/merchants', method: 'GET', kind: 'refuse', status: 200, body, next: 2 });
  const screens = { '(tenant)/merchants/[id]/edit': TenantMerchantEditScreen };
  await renderRoutes(screens, { initialUrl: '/merchants/store-yasmin/edit' });
  await settle();

  const save = async () => {
    await fireEvent.press(screen.getByText('Save changes'));
    await settle();
  };
  await fireEvent.changeText(screen.getByLabelText('Delivery fee value'), '2500');
  await save();
  expect(screen.getByText(/^No longer in your coverage: .*Mezzeh/)).toBeTruthy();
  expect(screen.queryByText(/whole city/)).toBeNull();
  await save();
  expect(store.terms.zoneIds).toHaveLength(2);
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await save();
  expect(screen.getByText('Merchant data was saved.')).toBeTruthy();
  expect([store.terms.zoneIds, store.delivery]).toEqual([['zone-malki'], { type: 'FIXED', feeMinor: 2_500_00 }]);
});
