/*
 * Signs in as an operator against the sandbox and checks that both account tabs name their stores
 * and drivers.
 */
import { screen } from '@testing-library/react-native';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { FinanceScreen } from './FinanceScreen';

test('an operator reads whose account is whose', async () => {
  connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/finance': FinanceScreen }, { initialUrl: '/finance' });
  await press('Merchant settlements', 'tab');
  // getByText throws unless exactly one element matches; getAllByText below accepts a driver who
  // is named more than once.
  for (const store of [/Yasmin al-Sham/, /Qasioun Bakery/]) expect(screen.getByText(store)).toBeTruthy();
  await press('Driver payouts', 'tab');
  for (const driver of [/Omar Jaber/, /يوسف درويش/]) expect(screen.getAllByText(driver)).toBeTruthy();
});
