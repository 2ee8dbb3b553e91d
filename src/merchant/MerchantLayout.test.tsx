/*
 * Runs the merchant frame against a sandbox server, in a window whose size a test may set. The
 * function open signs in, puts placeholders at the tabs and hidden routes, and mounts the layout;
 * the tests then push routes, press, or move the fake clock. Two texts on the Profile screen tell
 * what a switch of workspace did: plain state is lost when the frame is mounted anew, a form draft
 * survives it. The sandbox world is changed directly to play the server's side, such as a new
 * order, and the frame learns of it when it next reads.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { Dimensions, Text } from 'react-native';
import { useFormDraft } from '@/core/formDraft';
import { readAgainAfterMessage } from '@/core/queryCache';
import { requireUser } from '@/core/session/guard';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import { signedInSession } from '@/core/session/revision';
import { TenantRelationships } from '@/network/relationships/TenantRelationships';
import { switchMerchantWorkspace } from '@/network/workspace/merchantWorkspace.queries';
import { storage } from '@/platform/storage';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { isUndecided } from '../../sandbox/orders/orders';
import { move } from '../../sandbox/orders/steps';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { Sandbox } from '../../sandbox/server/sandbox';
import { MerchantLayout } from './MerchantLayout';
import { MerchantOrdersScreen } from './orders/MerchantOrdersScreen';
import { colorWithAlpha } from './workspace/merchantColors';
import { useMerchantResponsive } from './workspace/merchantFrame';
import { merchantHiddenRoutes, merchantTabs } from './workspace/merchantTabs';

const phone = Dimensions.get('window');
/**
 * Only the window changes, the screen stays that of the phone. Wrapped in act so that components
 * which depend on the width are updated before a test goes on.
 */
const resize = (width: number, height = 800) =>
  act(async () => Dimensions.set({ window: { ...phone, width, height }, screen: phone }));

/**
 * Gives the tests something to lose. Its last line joins four measures in a fixed order: "264 916
 * 4 3" is a sidebar of 264, content of 916, four dashboard and three catalogue columns.
 */
function Profile() {
  const [typed, setTyped] = useState('nothing');
  const [written, write] = useFormDraft('question to the operator', () => 'nothing');
  const { sidebarWidth, contentWidth, dashboardColumns, catalogColumns } = useMerchantResponsive();
  return (
    <>
      <Text onPress={() => setTyped('something')}>{`${typed} typed`}</Text>
      <Text onPress={() => write(() => 'something')}>{`${written} written`}</Text>
      <Text>{[sidebarWidth, contentWidth, dashboardColumns, catalogColumns].join(' ')}</Text>
    </>
  );
}

let sandbox: Sandbox;

async function open(opened = {}, initialUrl = '/profile') {
  await signIn('merchant');
  const others = [...merchantTabs('en').map(({ route }) => route), ...merchantHiddenRoutes];
  // In the routes below, a later entry replaces an earlier one with the same path, so a test can
  // put a real screen in place of its placeholder through opened.
  const screens = Object.fromEntries(others.map((route) => [`(merchant)/${route}`, place(route)]));
  await renderRoutes(
    { '(merchant)/_layout': MerchantLayout, ...screens, '(merchant)/profile': Profile, ...opened },
    { initialUrl },
  );
  await settle();
}

beforeEach(() => {
  sandbox = connectSandbox();
});
// The size outlives a test, as Dimensions is shared by the whole file.
afterEach(() => resize(phone.width, phone.height));

test('the frame follows the width of the window, and the sidebar the person', async () => {
  // One below the tablet width of 768, where there is neither a sidebar nor a button to open one.
  await resize(767);
  await open();
  expect(screen.getByText('0 767 2 1')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Open menu' })).toBeNull();
  // The widths sit at the edges: 768 brings the second catalogue column and takes the tabs away,
  // 1180 brings the sidebar, which leaves 1180 - 264 = 916 for the content.
  for (const [width, metrics] of [
    [768, '0 768 2 2'],
    [1179, '0 1179 2 2'],
    [1180, '264 916 4 3'],
  ] as const) {
    await resize(width);
    expect(screen.getByText(metrics)).toBeTruthy();
    expect(screen.queryAllByRole('tab')).toHaveLength(0);
  }

  await press('Hide menu');
  // The columns follow the window, not the content, so they stay at 4 and 3 with the sidebar
  // hidden. The choice to hide it also has to outlast the new mount that follows.
  expect(screen.getByText('0 1180 4 3')).toBeTruthy();
  await act(async () => advanceMerchantWorkspaceRevision());
  await settle();
  expect(screen.getByText('0 1180 4 3')).toBeTruthy();

  await press(/^Open menu, \d+$/);
  // Below 1180 the sidebar stays away by default, but here the person has opened it, so it takes
  // 228 of the 1000.
  await resize(1000);
  expect(screen.getByText('228 772 2 2')).toBeTruthy();
});

test('a switch of the workspace leaves the person on the same screen, as new', async () => {
  await open();
  await fireEvent.press(screen.getByText('nothing typed'));
  expect(screen.getByText('something typed')).toBeTruthy();
  // The pushes and the switch fall into one act, so the frame is mounted anew while the navigation
  // is under way.
  await act(async () => {
    router.push('/');
    router.push('/profile');
    advanceMerchantWorkspaceRevision();
  });
  await settle();
  expect(screen.getByText('nothing typed')).toBeTruthy();
});

test('a store that opens the operator for whom it works already finds what it was typing again', async () => {
  await open({ '(merchant)/tenant-relationships': () => <TenantRelationships role="merchant" /> });
  await fireEvent.press(screen.getByText('nothing typed'));
  await act(async () => router.push('/tenant-relationships'));
  await settle();
  // This operator is already the current one, so the frame is not mounted anew and even the plain
  // state of Profile is still there afterwards.
  await press('Open this tenant’s orders and settlements');
  expect(screen.getByText('index')).toBeTruthy();
  await act(async () => router.push('/profile'));
  await settle();
  expect(screen.getByText('something typed')).toBeTruthy();
});

test('the header names the screen on view, and the sidebar marks where it belongs', async () => {
  await resize(1180);
  await open();
  for (const [path, title, marked] of [
    ['/', 'Dashboard', 'Dashboard'],
    ['/orders/order-1', 'Orders', 'Orders'],
    ['/tracking', 'Tracking', 'Tracking'],
    ['/ratings', 'Ratings', 'Dashboard'],
  ] as const) {
    await act(async () => router.push(path as Href));
    await settle();
    expect(screen.getByRole('heading', { name: title })).toBeTruthy();
    // Fails if two entries are selected. The name is compared from its start, since a count may
    // follow it.
    expect(screen.getByRole('button', { selected: true })).toHaveAccessibleName(new RegExp(`^${marked}`));
  }
});

test('on a low tablet, the header names the operator, and leads to the others', async () => {
  await resize(1024, 528);
  await open();
  await press(/^Current tenant workspace: /);
  expect(screen.getByText('tenant-relationships')).toBeTruthy();
});

test('a switch whose answer is lost is finished as soon as the server names the other operator', async () => {
  await open();
  await fireEvent.press(screen.getByText('nothing typed'));
  await fireEvent.press(screen.getByText('nothing written'));
  const { world } = sandbox;
  world.relationships.push({ id: 'homs', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' });
  const path = '/api/merchant/tenant-relationships/workspace';
  // The server carries out the switch, but the phone does not hear of it. The next two reads of
  // the workspace fail as well, so that it cannot find out at once.
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path, method: 'GET', kind: 'drop', next: 2 });
  await expect(switchMerchantWorkspace(requireUser(signedInSession()), 'tenant-homs')).rejects.toThrow();
  await settle();
  expect(screen.getByRole('button', { name: 'Current tenant workspace: …' })).toBeTruthy();

  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
  expect(screen.getByRole('button', { name: 'Current tenant workspace: Homs Express' })).toBeTruthy();
  expect(screen.getByText('nothing typed')).toBeTruthy();
  expect(screen.getByText('something written')).toBeTruthy();
});

test('after a switch, a line names the operator whose orders are not shown, until there is something new from there', async () => {
  const { world } = sandbox;
  const order = world.orders.find(({ storeId }) => storeId === 'store-yasmin');
  if (!order) throw new Error('The store has no order.');
  // Copies an order of the store under another id and operator, with a single step at the
  // sandbox's present time, so that it counts as just placed whatever became of the original.
  const arrive = (id: string, tenantId: string) => {
    const steps: typeof order.steps = [
      { status: 'PENDING_STORE_CONFIRMATION', at: world.clock.text(), by: 'CUSTOMER' },
    ];
    world.orders.push({ ...order, id, tenantId, steps });
  };
  world.relationships.push({ id: 'homs', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' });
  arrive('before-the-switch', 'tenant-damascus');
  await open({ '(merchant)/orders': MerchantOrdersScreen }, '/orders');
  // Puts the first order clearly before the switch, by more than the half second of doubt
  // mentioned below.
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  await act(async () => {
    await switchMerchantWorkspace(requireUser(signedInSession()), 'tenant-homs');
    advanceMerchantWorkspaceRevision();
  });
  await settle();
  const left = /^Not shown here: orders of /;
  await press(left);
  expect(screen.getByText('tenant-relationships')).toBeTruthy();

  // The phone knows the server's time only to half a second.
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  // Comes from the operator that was left, but after the switch, so it is news and takes the place
  // of the line about orders not shown.
  arrive('after-the-switch', 'tenant-damascus');
  await act(() => jest.advanceTimersByTimeAsync(31_000));
  await settle();
  expect(screen.queryByRole('button', { name: left })).toBeNull();
  await press('Something new from another tenant');
  expect(screen.getByText('notifications')).toBeTruthy();
});

test('an order from the other operator of the store is told beside the name of this one', async () => {
  await open();
  const news = 'Something new from another tenant';
  expect(screen.queryByRole('button', { name: news })).toBeNull();
  const { world } = sandbox;
  const order = world.orders.find(({ storeId }) => storeId === 'store-yasmin');
  if (!order) throw new Error('The store has no order.');
  const steps: typeof order.steps = [{ status: 'PENDING_STORE_CONFIRMATION', at: world.clock.text(), by: 'CUSTOMER' }];
  world.orders.push({ ...order, id: 'from-homs', tenantId: 'tenant-homs', steps });
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
  await press(news);
  expect(screen.getByText('notifications')).toBeTruthy();

  // The order is missed after a quarter of an hour, which is new once more. Were the line to stay, the next order would
  // change nothing on the screen.
  await act(() => jest.advanceTimersByTimeAsync(31 * 60_000));
  // 31 minutes are more than twice that quarter of an hour, so the repeated news has had time to
  // go too.
  expect(screen.queryByRole('button', { name: news })).toBeNull();
});

test('“Orders” counts the new ones on every screen, and reads the long list again only after a message or while some wait', async () => {
  await open();
  const { world } = sandbox;
  const tab = () => screen.getByRole('tab', { name: /^Orders/ });
  const reads = () => world.received.filter(({ path }) => path === '/api/orders').length;
  const waiting = world.orders.filter((order) => order.storeId === 'store-yasmin' && isUndecided(order));
  expect(tab()).toHaveAccessibleName(`Orders, ${waiting.length}`);
  // With none undecided, the count goes from the tab, and so does the reason to keep reading the
  // list.
  for (const order of waiting) move(world, order, 'ACCEPTED', 'MERCHANT');
  await act(() => jest.advanceTimersByTimeAsync(61_000));
  await settle();
  expect(tab()).toHaveAccessibleName('Orders');

  const before = reads();
  const [order] = waiting;
  if (!order) throw new Error('The store has no new order.');
  const steps: typeof order.steps = [{ status: 'PENDING_STORE_CONFIRMATION', at: world.clock.text(), by: 'CUSTOMER' }];
  world.orders.push({ ...order, id: 'another', steps });
  // Two minutes, longer than the 61 seconds above, in which the new order goes unnoticed because
  // nothing waits and no message has come.
  await act(() => jest.advanceTimersByTimeAsync(121_000));
  expect(reads()).toBe(before);
  await act(async () => readAgainAfterMessage(false));
  await settle();
  expect(tab()).toHaveAccessibleName('Orders, 1');
});

test('a stored choice that is none is ignored', async () => {
  await resize(1180);
  // Has to be set before the frame is mounted. "TRUE" is not accepted as a choice, so the sidebar
  // takes its default for this width.
  jest.spyOn(storage, 'read').mockResolvedValueOnce('TRUE');
  await open();
  expect(screen.getByText('264 916 4 3')).toBeTruthy();
});

// The opacity is appended as two hex digits: #1677F2 with 42 is #1677F242, while #fff42 would be
// no colour.
test('a colour gets its opacity only when it is written with six digits', () => {
  expect(['#1677F2', '#fff', 'red'].map((color) => colorWithAlpha(color, '42'))).toEqual(['#1677F242', '#fff', 'red']);
});
