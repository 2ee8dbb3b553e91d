/*
 * Checks the export on the reports screen against a sandbox server: one file for repeated presses,
 * a message on failure, and no export while the figures are in doubt. `beforeEach` connects a
 * sandbox and stores its `world`, and `open` signs in before it renders the route. Faults and
 * delays are planned on that `world` after `open`, so that the first load still succeeds.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { shareFile } from '@/platform/sharing';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { MerchantReportsScreen } from './MerchantReportsScreen';

// With the mock no real sharing takes place, and the file can be read from the arguments of the
// call.
jest.mock('@/platform/sharing', () => ({ shareFile: jest.fn() }));

let world: World;

async function open() {
  await signIn('merchant');
  await renderRoutes({ '(merchant)/reports': MerchantReportsScreen }, { initialUrl: '/reports' });
  await settle();
}

const button = (name: string) => screen.getByRole('button', { name });

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('the accountant gets one file of the period on view, however often the button is pressed', async () => {
  await open();
  await press('90 days');
  // Keeps the first export waiting, so that the second press surely falls within it.
  const letGo = holdBack(world, '/api/auth/whoami');
  await fireEvent.press(button('Export report CSV'));
  await fireEvent.press(button('Export report CSV'));
  letGo();
  await settle();
  expect(shareFile).toHaveBeenCalledTimes(1);
  const [file] = jest.mocked(shareFile).mock.calls[0] ?? [];
  expect(file?.name).toBe('nolto-devid-merchant-report-90d.csv');
  // Pins down the byte order mark at the start, CRLF between the two lines and no line break at
  // the end. The amounts are in quotes, and a no-break space stands before the currency.
  expect(file?.content).toMatch(
    /^\ufeffCurrency,Orders,Delivered,Revenue,Store net,Fees\r\nSYP,\d+,\d+,"[^"]+\u00a0SYP.","[^"]+","[^"]+"$/,
  );
});

test('without a network nothing is exported, and the person hears of it', async () => {
  await open();
  // Planned after `open`, so the figures are there and only the export meets the fault.
  planFault(world, { path: '/api/auth/whoami', kind: 'drop' });
  await press('Export report CSV');
  expect(await screen.findByText('Export failed')).toBeTruthy();
  expect(shareFile).not.toHaveBeenCalled();
});

test('figures that are being refreshed, or could not be, stay on view, but cannot be exported', async () => {
  await open();
  expect(button('Export report CSV')).toBeEnabled();
  planFault(world, { path: '/api/merchant/reports/performance', kind: 'drop' });
  // A failed refetch leaves the earlier data in the cache. The breakdown therefore stays, and the
  // button has to go by the state of the read.
  await act(() => queryClient.refetchQueries({ queryKey: qk.merchant.income() }));
  await settle();
  expect(screen.getByText('Status breakdown')).toBeTruthy();
  expect(button('Export report CSV')).toBeDisabled();
  await press('Retry');
  expect(button('Export report CSV')).toBeEnabled();

  const letGo = holdBack(world, '/api/merchant/reports/performance');
  // Not awaited, because it cannot finish before `letGo` is called further down.
  void queryClient.refetchQueries({ queryKey: qk.merchant.income() });
  await settle();
  expect(screen.getByText('Status breakdown')).toBeTruthy();
  expect(button('Export report CSV')).toBeDisabled();
  letGo();
  await settle();
  expect(button('Export report CSV')).toBeEnabled();
});
