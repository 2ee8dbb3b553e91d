import { fireEvent, screen } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { TenantMerchantCreateScreen } from './TenantMerchantCreateScreen';

test('a new store delivers to a zone whose city cannot be read', async () => {
  const { world } = connectSandbox();
  await signIn('tenant');
  const coverage = {
    cities: [{ name: 'دمشق' }],
    zones: [{ id: 'zone-mezzeh', name: 'المزة', cityId: 'city-damascus' }],
  };
  const body = { merchants: [], coverage };
  planFault(world, { path: '/api/tenant/merchants', method: 'GET', kind: 'refuse', status: 200, body, next: 9 });
  await renderRoutes({ '(tenant)/merchants/create': TenantMerchantCreateScreen }, { initialUrl: '/merchants/create' });
  await settle();

  for (const [label, text] of [
    ['Store name', 'Nofara Tea'],
    ['Owner name', 'Rim'],
    ['Owner email', 'rim@devid.example'],
  ] as const) {
    await fireEvent.changeText(screen.getByLabelText(label), text);
  }
  for (const name of ['Coffee', 'Tenant default', 'city-damascus', 'المزة', 'Create merchant and send invitation']) {
    await fireEvent.press(screen.getByText(name));
  }
  await settle();
  expect(world.stores.at(-1)?.terms).toMatchObject({ cityIds: ['city-damascus'], zoneIds: ['zone-mezzeh'] });
});
