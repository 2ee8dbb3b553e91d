/*
 * Renders the delivery pricing screen against a sandbox server and checks both what an operator
 * reads on it and which policy versions the server holds afterwards. The world is the server's
 * state, shared by screen and test: a test can change it before the screen opens or behind its
 * back. Fields and buttons are found by their visible labels. Amounts are typed in SYP but stored
 * in minor units, 100 to the pound, so 9000 on the screen is 900_000 in a policy. A fault has to
 * be planned before the press that sends the request it is meant for.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import * as dialogs from '@/ui/dialogs/premiumDialog';
import { TENANT } from '../../../sandbox/accounts/tenant';
import { platformGovernance, versionsOf } from '../../../sandbox/checkout/deliveryPolicies';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { DeliveryPricingPolicy } from './DeliveryPricingPolicy';

// The fake clock has to be in place before a test renders, since timers that were started earlier
// would stay real.
beforeEach(() => jest.useFakeTimers());
// restoreAllMocks also puts back what jest.replaceProperty has changed, so neither the allowed
// modes nor a spied dialog reach the next test.
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const path = '/api/tenant/delivery-pricing';

type Options = { account?: string; tenantId?: string; arrange?: (world: World) => void };

/**
 * arrange runs before the sign-in and the first read, so the form opens on the arranged policies.
 * Without it, the tenant account has seven versions, the latest with a base fee of 8,000 SYP and a
 * minimum fee of 5,000 SYP. The wait at the end keeps a test from touching fields before the
 * policy has been read.
 */
async function open({ account = 'tenant', tenantId = TENANT.id, arrange }: Options = {}) {
  const { world } = connectSandbox();
  arrange?.(world);
  await signIn('tenant', { account });
  const routes = { '(tenant)/pricing': DeliveryPricingPolicy, '(tenant)/zones': place('zones') };
  await renderRoutes(routes, { initialUrl: '/pricing' });
  await waitFor(() => screen.getByText('Review changes'));
  // This is a function and not a list, so each call reads what the world holds at that moment,
  // with the newest version first.
  const versions = () => versionsOf(world, { tenantId, scope: 'TENANT', scopeId: null });
  return { world, versions };
}

const field = (name: string) => screen.getByLabelText(name);
const type = (name: string, text: string) => fireEvent.changeText(field(name), text);

/**
 * Waits until the button is enabled, because a press on a disabled one would do nothing and the
 * test would go on without it. The name must match a single element of that role. Chips are found
 * with the role radio.
 */
async function press(name: string | RegExp, role = 'button') {
  await waitFor(() => expect(screen.getByRole(role, { name })).toBeEnabled());
  await fireEvent.press(screen.getByRole(role, { name }));
  await settle();
}

test('a new fee is seen in pounds, reviewed and saved once, although the answer is lost', async () => {
  const { world, versions } = await open();
  const [before] = versions();
  // Arabic digits have to count as the same number: the review below shows 9,000 SYP for them.
  await type('Base fee (SYP)', '٩٠٠٠');
  await press('Review changes');
  // The \W* leaves room for characters around the amounts that are not part of a word, such as
  // direction marks.
  expect(screen.getByText(/^\W*8,000 SYP\W* → \W*9,000 SYP\W*$/)).toBeTruthy();
  planFault(world, { path, method: 'PATCH', kind: 'dropAnswer' });
  await press('Save new version');
  await waitFor(() => screen.getByText('A new version was saved for future quotes.'));

  // A second save would put version 9 in front of these two. The spread of the earlier policy also
  // checks that nothing but the base fee has changed.
  expect(versions().slice(0, 2)).toMatchObject([
    { version: 8, policy: { ...before?.policy, baseFeeMinor: 900_000 } },
    { version: 7 },
  ]);
  // The digits typed were Arabic, so Western ones show that the edit is gone and the field is
  // filled from the saved version.
  expect(field('Base fee (SYP)').props.value).toBe('9000');
  expect(screen.queryByText('Review before saving')).toBeNull();
});

test('after a colleague was faster, what was typed is still there, and goes with what the colleague has changed', async () => {
  const { world, versions } = await open();
  await type('Base fee (SYP)', '9000');
  await press('Review changes');
  const [latest] = versions();
  if (!latest) throw new Error('There is no policy.');
  const policy = { ...latest.policy, baseFeeMinor: 1_200_000, minimumFeeMinor: 600_000 };
  // The colleague's version arrives while the review is open. The screen still expects to replace
  // version 7, but the server is now at 8 and refuses the save.
  world.deliveryPolicies.push({ ...latest, id: 'theirs', version: 8, policy });

  await press('Save new version');
  await waitFor(() => screen.getByText(/^Version or policy conflict/));
  expect(field('Base fee (SYP)').props.value).toBe('9000');
  await press('Refresh');
  expect(screen.queryByText(/^Version or policy conflict/)).toBeNull();
  // Refreshing puts the edit on top of the new version: the untouched minimum fee becomes the
  // colleague's 6000, while the typed base fee stays.
  expect(field('Minimum fee (SYP)').props.value).toBe('6000');

  // The earlier review does not cover the colleague's version, so the changes have to be reviewed again.
  expect(screen.queryByRole('button', { name: 'Save new version' })).toBeNull();
  await press('Review changes');
  // The old side is now the colleague's 12,000 SYP, no longer the 8,000 SYP of the first review.
  expect(screen.getByText(/^\W*12,000 SYP\W* → \W*9,000 SYP\W*$/)).toBeTruthy();
  await press('Save new version');
  await waitFor(() => screen.getByText('A new version was saved for future quotes.'));
  expect(versions()[0]).toMatchObject({ version: 9, policy: { baseFeeMinor: 900_000, minimumFeeMinor: 600_000 } });
});

test('whoever changes a policy at once reads that a price saved for later would apply at once, too', async () => {
  const { world } = await open({
    arrange: ({ deliveryPolicies, clock }) => {
      const latest = deliveryPolicies.at(-1);
      if (!latest) throw new Error('There is no policy.');
      // One day ahead of the sandbox clock, so version 7 stays in force and version 8 is the
      // latest.
      const effectiveFrom = new Date(clock.now() + 86_400_000).toISOString();
      deliveryPolicies.push({
        ...latest,
        version: 8,
        effectiveFrom,
        policy: { ...latest.policy, baseFeeMinor: 950_000 },
      });
    },
  });
  await type('Minimum fee (SYP)', '6000');
  await press('Review changes');
  // The form starts from version 8, so its 9,500 SYP would come into force together with the new
  // minimum fee. The review therefore compares with version 7, which is in force, and shows a
  // change that nobody has typed.
  expect(screen.getByText(/^\W*8,000 SYP\W* → \W*9,500 SYP\W*$/)).toBeTruthy();
  expect(screen.getByRole('alert')).toHaveTextContent(/^Version 8 is scheduled for .* schedule it again\.$/);

  // Two days ahead is after version 8 takes effect. The new version then replaces version 8, whose
  // base fee is the same 9,500 SYP, so that row and the warning both go.
  await type(
    'Optional effective date (ISO 8601 with timezone)',
    new Date(world.clock.now() + 172_800_000).toISOString(),
  );
  await press('Review changes');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(screen.getByText(/^Effective date: [0-9]{1,2} [A-Z][a-z]+ 20[0-9]{2}, /)).toBeTruthy();
  expect(screen.queryByText(/9,500 SYP/)).toBeNull();
});

test('what cannot be saved is marked at its field, and nothing is sent', async () => {
  const { versions } = await open();
  // A grouping comma makes the text unreadable as a number. It is refused and not taken for 8000.
  await type('Base fee (SYP)', '8,000');
  expect(screen.getByText('Enter a number such as 12500.')).toBeTruthy();
  await press('Review changes');
  expect(screen.getByText(/^Unable to complete. Enter numbers/)).toBeTruthy();
  await press('Fixed', 'radio');
  await type('Base fee (SYP)', '8000');
  await type('Rounding increment (SYP)', '0');
  expect(screen.getByText('Enter a number of more than 0.')).toBeTruthy();
  await type('Rounding increment (SYP)', '500');
  // 100 is a valid number by itself. The fault lies in its relation to the minimum fee, so it is
  // reported at the review.
  await type('Maximum fee (SYP, optional)', '100');
  await press('Review changes');
  expect(screen.getByText(/The maximum fee is below the minimum fee.$/)).toBeTruthy();
  await press('Cancel changes');
  expect(field('Maximum fee (SYP, optional)').props.value).toBe('');

  // A date without a timezone does not keep the review from opening, because only the policy is
  // checked there. The save stops at the date before it sends anything, which the unchanged count
  // of seven versions confirms.
  await type('Optional effective date (ISO 8601 with timezone)', '2030-03-01T08:00:00');
  await press('Review changes');
  await press('Save new version');
  expect(screen.getByText(/^Unable to complete/)).toBeTruthy();
  expect(versions()).toHaveLength(7);
});

test('prices by area without any route are said to stop all orders before they are saved', async () => {
  await open();
  await press('Zone matrix', 'radio');
  await press('Review changes');
  expect(screen.getByRole('alert')).toHaveTextContent(/^No area route has a price/);
});

test('a route that costs less than the minimum fee shows what customers pay', async () => {
  await open();
  await press('Zone matrix', 'radio');
  await press('Add route');
  // The route's 3,000 SYP lies below the minimum fee of 5,000 SYP, so customers pay the minimum. A
  // city surcharge of 2,000 SYP brings the sum to exactly 5,000 SYP, and the note goes.
  await type('Fee (SYP) 1', '3000');
  expect(screen.getByText(/Customers pay: .*5,000 SYP/)).toBeTruthy();
  await type('City surcharge (SYP)', '2000');
  expect(screen.queryByText(/Customers pay/)).toBeNull();
});

test('an unfinished route can be found and removed after another pricing mode was chosen', async () => {
  await open();
  await press('Zone matrix', 'radio');
  await press('Add route');
  // The mode Fixed needs no routes, yet the unfinished one still blocks the review. It must stay
  // on view, or there would be no way to remove it.
  await press('Fixed', 'radio');
  await press('Review changes');
  expect(screen.getByText(/Each area route needs two areas and a fee.$/)).toBeTruthy();
  await press('Remove route 1');
  await press('Review changes');
  expect(screen.getByText('Review before saving')).toBeTruthy();
});

test('prices by area are said to close every other route', async () => {
  const zonePrices = [{ originZoneId: 'zone-mezzeh', destinationZoneId: 'zone-mezzeh', feeMinor: 700_000 }];
  await open({
    arrange: ({ deliveryPolicies }) => Object.assign(deliveryPolicies.at(-1)?.policy ?? {}, { zonePrices }),
  });
  await press('Zone matrix', 'radio');
  await press('Review changes');
  // One priced route is enough to turn the alert of a policy without routes into this plain note.
  expect(screen.getByText('Customers can order only on routes that have a price here.')).toBeTruthy();
  expect(screen.queryByRole('alert')).toBeNull();
});

test('nobody knows whether a version was saved: it is said, and the next press saves no second one', async () => {
  const { world, versions } = await open();
  await type('Base fee (SYP)', '9000');
  await press('Review changes');
  planFault(world, { path, method: 'PATCH', kind: 'dropAnswer' });
  // The version reaches the server, but both the answer to the save and the read that could
  // confirm it are lost, so the screen can claim neither success nor failure.
  planFault(world, { path, method: 'GET', kind: 'drop' });
  await press('Save new version');
  await waitFor(() => screen.getByText(/^Not confirmed/));
  expect(field('Base fee (SYP)').props.value).toBe('9000');
  await press('Save new version');
  await waitFor(() => screen.getByText('A new version was saved for future quotes.'));
  // Seven versions and the one from the first press. The second press has found that version
  // instead of adding a ninth.
  expect(versions()).toHaveLength(8);
});

test('another scope takes nothing away that somebody has typed before he has agreed', async () => {
  await open();
  const dialog = jest.spyOn(dialogs, 'premiumAlert').mockImplementation(() => undefined);
  await type('Base fee (SYP)', '9000');
  expect(screen.getByText('Unsaved changes')).toBeTruthy();
  await type('Distance (meters)', '1500');
  await press('City', 'radio');
  expect(field('Base fee (SYP)').props.value).toBe('9000');
  // The dialog is mocked, so nothing has answered it yet. Its third argument is the list of
  // buttons, and the second of them discards the edit and opens the other scope.
  await act(() => dialog.mock.lastCall?.[2]?.[1]?.onPress?.());
  expect(screen.queryByLabelText('Base fee (SYP)')).toBeNull();
  await press('Tenant', 'radio');
  expect(field('Base fee (SYP)').props.value).toBe('8000');
  // The preview's distance is no part of the policy, so it outlives the change of scope that has
  // discarded the base fee.
  expect(field('Distance (meters)').props.value).toBe('1500');
  // The way back from City asks nothing, since no edit was left to lose.
  expect(dialog).toHaveBeenCalledTimes(1);
});

test.each([
  ['a policy', {}, '٨٠٠٠'],
  ['a policy that lacks a number', { mode: 'FIXED', additionalRateMinor: null }, '8000'],
] as const)('in %s, what was typed back is no change, also when another scope is chosen', async (_, saved, fee) => {
  await open({ arrange: ({ deliveryPolicies }) => Object.assign(deliveryPolicies.at(-1)?.policy ?? {}, saved) });
  const dialog = jest.spyOn(dialogs, 'premiumAlert');
  // The field passes through another number and an empty text before it is back at the saved fee.
  // What counts is the number at the end, in either kind of digits, and not that somebody has
  // typed.
  for (const typed of ['9000', '', fee]) await type('Base fee (SYP)', typed);
  expect(screen.queryByText('Unsaved changes')).toBeNull();
  await press('City', 'radio');
  expect(screen.queryByLabelText('Base fee (SYP)')).toBeNull();
  expect(dialog).not.toHaveBeenCalled();
});

test('a look at the areas takes nothing of a new policy away', async () => {
  await open();
  await type('Base fee (SYP)', '9000');
  // replace takes the pricing screen away instead of covering it, so the fee can only come back
  // from a draft kept outside the component.
  await act(() => router.replace('/zones'));
  expect(screen.getByText('zones')).toBeTruthy();
  await act(() => router.replace('/pricing'));
  await waitFor(() => screen.getByText('Review changes'));
  expect(field('Base fee (SYP)').props.value).toBe('9000');
});

test('an operator who has just begun keeps the proposal when the changes are taken back', async () => {
  const { versions } = await open({ account: 'tenant-homs', tenantId: 'tenant-homs' });
  // This operator has no saved version. The 8000 is only proposed, so typing it back is still an
  // edit, unlike with a saved policy.
  for (const typed of ['9000', '8000']) await type('Base fee (SYP)', typed);
  expect(screen.getByText('Unsaved changes')).toBeTruthy();
  await type('Base fee (SYP)', '9000');
  await press('Cancel changes');
  expect(field('Base fee (SYP)').props.value).toBe('8000');
  // The proposal can be reviewed and saved without an edit, because with nothing saved before, it
  // is itself the change.
  await press('Review changes');
  await press('Save new version');
  await waitFor(() => screen.getByText('A new version was saved for future quotes.'));
  expect(versions()).toMatchObject([{ version: 1, policy: { baseFeeMinor: 800_000 } }]);
});

test('a policy with codes that are newer than the app can be read and changed, and keeps them', async () => {
  const newer = { mode: 'BY_WEIGHT', roundingMethod: 'HALF_EVEN', roadRouteUnavailable: 'ASK' };
  jest.replaceProperty(platformGovernance, 'allowedModes', [newer.mode]);
  const { versions } = await open({
    arrange: ({ deliveryPolicies }) => Object.assign(deliveryPolicies.at(-1)?.policy ?? {}, newer),
  });
  // getByRole fails on more than one match, so this also proves that no choice in the form is
  // marked as chosen for the unknown codes.
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('Tenant');
  await press(/^Version 7/);
  // The history shows codes that it has no words for as they are.
  for (const code of Object.values(newer)) expect(screen.getByText(code)).toBeTruthy();

  await type('Base fee (SYP)', '9000');
  await press('Review changes');
  await press('Save new version');
  await waitFor(() => screen.getByText('A new version was saved for future quotes.'));
  expect(versions()[0]).toMatchObject({ version: 8, policy: { ...newer, baseFeeMinor: 900_000 } });
});

test('an operator whose limits stand in the policy, without a single range, can change prices', async () => {
  const { versions } = await open({
    arrange: (world) => {
      const latest = world.deliveryPolicies.at(-1);
      // The limits are part of the policy here, and the answer has no governance of its own. An
      // empty list of ranges must not be read as a ban on changing numbers.
      const policy = { ...latest?.policy, allowTenantOverrides: true, parameterRanges: [] };
      const body = { effective: { ...latest, policy }, latest: { ...latest, policy }, latestVersion: latest?.version };
      planFault(world, { path, method: 'GET', kind: 'refuse', next: 9, status: 200, body });
    },
  });
  await type('Base fee (SYP)', '9000');
  await press('Review changes');
  await press('Save new version');
  expect(versions()[0]).toMatchObject({ version: 8 });
});

test('a policy that the platform has locked can be read, not changed', async () => {
  const governance = { allowTenantOverrides: false, parameterLocks: [], allowedScopeOverrides: [] };
  const answer = (world: World) => ({ latest: world.deliveryPolicies.at(-1), latestVersion: 7, governance });
  await open({ arrange: (world) => planFault(world, { path, kind: 'refuse', status: 200, body: answer(world) }) });
  expect(screen.getByText(/^Changes are locked by the platform/)).toBeTruthy();
  expect(field('Base fee (SYP)').props.editable).toBe(false);
  expect(screen.getByRole('button', { name: 'Review changes' })).toBeDisabled();
  // Taking changes back stays possible under a lock, since that button is disabled only during a
  // save. The wait is for the moment in which it accepts no press.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Cancel changes' })).toBeEnabled());
});

test.each([
  ['the saved policy lacks it', 'FIXED'],
  ['it was cleared before the mode was changed', 'DISTANCE_STEPS'],
] as const)('a number that the pricing mode does not use can be filled in where %s', async (_, mode) => {
  const { versions } = await open({
    arrange({ deliveryPolicies }) {
      const latest = deliveryPolicies.at(-1);
      // Only the first case changes the saved policy. In the second, the saved number is there and
      // the test clears it while the distance mode is still chosen.
      if (latest && mode === 'FIXED') latest.policy = { ...latest.policy, mode, additionalRateMinor: null };
    },
  });
  await type('Distance unit / block fee (SYP)', '');
  await press('Fixed', 'radio');
  // Two entries, as when somebody types digit by digit: the field must still be there and take
  // more after the first one.
  await type('Distance unit / block fee (SYP)', '1');
  await type('Distance unit / block fee (SYP)', '1000');
  await press('Review changes');
  await press('Save new version');
  await waitFor(() => screen.getByText('A new version was saved for future quotes.'));
  expect(versions()[0]?.policy).toMatchObject({ mode: 'FIXED', additionalRateMinor: 100_000 });
});
