/*
 * Runs the zones screen against the sandbox server and checks both what is on view and what the
 * server holds. Each test calls `open`, which connects a sandbox, signs in and renders the route.
 * Tests then play a colleague by changing `world` directly, or a bad line through `planFault`. The
 * app learns of direct changes only when it reads again, and many tests depend on that gap.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import { ZonesScreen } from './ZonesScreen';

const AREAS = '/api/tenant/geo/areas';

// The debounce and the later reads depend on timers. With fake ones a test decides when they run,
// and none waits in real time.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** The screen beside a picker that offers the same areas and has its own cached list. */
function ScreenBesidePicker() {
  return (
    <>
      <TenantRecordPicker kind="AREA" label="Desk" value="" onChange={() => undefined} />
      <ZonesScreen />
    </>
  );
}

/**
 * A fault is planned before signing in and rendering, so that it can hit the very first reads of
 * the screen. `named` looks in the records of the server and not on the screen, so it also finds
 * duplicates that a list might hide.
 */
async function open(account = 'tenant', fault?: Parameters<typeof planFault>[1]) {
  const { world } = connectSandbox();
  if (fault) planFault(world, fault);
  await signIn('tenant', { account });
  await renderRoutes({ '(tenant)/zones': ScreenBesidePicker }, { initialUrl: '/zones' });
  await waitFor(() => screen.getByText('Delivery areas'));
  await settle();
  const named = (name: string) => world.areas.filter(({ nameEn }) => nameEn === name);
  return { world, named };
}

/**
 * Typing alone does not change the list. The timers must pass the debounce first, and then the new
 * read has to settle.
 */
async function search(words: string) {
  await fireEvent.changeText(screen.getByLabelText('Search area names'), words);
  await act(() => jest.advanceTimersByTimeAsync(300));
  await settle();
}

/**
 * Marks all cached queries as stale, which makes those on view read again. It stands for any later
 * moment at which the app notices what a colleague did.
 */
async function readAgain() {
  await act(() => queryClient.invalidateQueries());
  await settle();
}

/**
 * Returns null instead of throwing, so the same helper serves to show that a button is there and
 * that it is not.
 */
const button = (name: string) => screen.queryByRole('button', { name });

test('an area is laid out once, however often it is tried on a dying line, and every list has it', async () => {
  const { world, named } = await open();
  // Opening the picker first fills its own cached list. The check near the end then proves that
  // this list was renewed too.
  await press(/^Desk/);
  await press('Close');
  await press('Add area');
  await fireEvent.changeText(screen.getByLabelText('English name'), 'South Gate');
  // The area is created but its answer is lost, and the reads that could confirm it fail as well.
  // The app cannot know the result, so the form has to stay open with its text.
  planFault(world, { path: AREAS, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path: AREAS, method: 'GET', kind: 'drop', next: 99 });
  await press('Save area');
  expect(screen.getByLabelText('English name')).toHaveDisplayValue('South Gate');
  // Lifts the faults that are left of the 99, so the line works again from here.
  world.faults.length = 0;
  // The lists are read once more, and show the area.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  await settle();
  expect(button('Edit South Gate')).toBeOnTheScreen();
  // The second attempt meets an area that already exists from the first. It must count as success
  // and leave one record, not two and not a conflict.
  await press('Save area');
  expect(named('South Gate')).toHaveLength(1);
  expect(screen.queryByLabelText('English name')).toBeNull();
  expect(button('Edit South Gate')).toBeOnTheScreen();
  expect(screen.getAllByText('Changes saved.').length).toBeGreaterThan(0);
  await press(/^Desk/);
  expect(button('South Gate')).toBeOnTheScreen();
  await press('Geography change history');
  expect(screen.getByText('Area created · South Gate')).toBeOnTheScreen();
});

test('whoever switches a quarter off reads what that means for its customers', async () => {
  const { named } = await open();
  await press('Deactivate Mezzeh');
  // Matching against an array also checks its length, so exactly one Mezzeh exists and it is
  // switched off.
  expect(named('Mezzeh')).toMatchObject([{ isActive: false }]);
  expect(screen.getAllByText('Customers there can no longer order.').length).toBeGreaterThan(0);
  // Directly after a change the button of the card is disabled, as a later test shows. Time has to
  // pass before the opposite action can be pressed.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Activate Mezzeh');
  expect(screen.queryByText('Customers there can no longer order.')).toBeNull();
});

test('an area leaves the list with all that is inside, although the answer is lost', async () => {
  const { world } = await open();
  await press('Archive Mezzeh');
  // The deletion takes effect although its answer is dropped. The command counts as done once the
  // area reads as archived or is gone.
  planFault(world, { path: AREAS, method: 'DELETE', kind: 'dropAnswer' });
  await press('Archive area and descendants');
  expect(screen.queryByText('Archive area')).toBeNull();
  expect(button('Edit Mezzeh')).toBeNull();
  await press('Archived');
  // Only Mezzeh was archived by hand. Its street turning up among the archived areas shows that
  // the descendants went along.
  expect(button('Restore Mezzeh Highway')).toBeOnTheScreen();
});

test('a name that is taken is refused with its reason, and the form stays as it is until it is closed for good', async () => {
  await open();
  await press('Add area');
  await fireEvent.changeText(screen.getByLabelText('English name'), 'Mezzeh');
  await press('Save area');
  expect(screen.getByText(/^This parent already contains an area with that name/)).toBeOnTheScreen();
  await press('Close');
  // Closing a form with typed text asks first, and this answer leads back to it.
  await press('Keep editing');
  expect(screen.getByLabelText('English name')).toHaveDisplayValue('Mezzeh');
});

test('an area that a colleague has just laid out does not pass for the new one', async () => {
  const { world, named } = await open();
  const [malki] = named('Malki');
  // The record is added without a new read, so the app does not know it. Kind `ZONE`, order 0 and
  // no Arabic name are what an otherwise untouched form sends, so comparing fields alone would
  // take this area for the one just created.
  if (malki)
    world.areas.push({
      ...malki,
      id: 'area-south',
      nameAr: undefined,
      nameEn: 'South Gate',
      kind: 'ZONE',
      sortOrder: 0,
    });
  await press('Add area');
  await fireEvent.changeText(screen.getByLabelText('English name'), 'South Gate');
  await press('Save area');
  expect(screen.getByText(/^This parent already contains an area with that name/)).toBeOnTheScreen();
});

test('what a colleague has archived meanwhile is said, and the list can be read again', async () => {
  const { world, named } = await open();
  const [malki] = named('Malki');
  // Archived on the server only; the list on screen still offers the area for editing.
  if (malki) malki.archivedAt = world.clock.text();
  await press('Edit Malki');
  await fireEvent.changeText(screen.getByLabelText('English name'), 'New Malki');
  await press('Save area');
  expect(screen.getByText('The areas changed. Refresh the list and try again.')).toBeOnTheScreen();
  // Retry reads the list and removes the message, but must not touch the typed name.
  await press('Retry');
  expect(screen.queryByText(/^The areas changed/)).toBeNull();
  expect(screen.getByLabelText('English name')).toHaveDisplayValue('New Malki');
  await press('Close');
  expect(button('Edit Malki')).toBeNull();
});

test('a person finds an area, goes down into it, searches there, and comes back up', async () => {
  await open();
  await search('mezzeh');
  expect(button('Browse descendants Malki')).toBeNull();
  await press('Browse descendants Mezzeh');
  // Opening an area empties the search, or "mezzeh" would go on filtering the areas inside it.
  expect(screen.getByLabelText('Search area names')).toHaveDisplayValue('');
  expect(button('Browse descendants West Villas')).toBeOnTheScreen();
  await search('highway');
  expect(button('Browse descendants West Villas')).toBeNull();
  await search('');
  expect(button('Browse descendants Mezzeh Highway')).toBeOnTheScreen();
  expect(screen.getAllByText('Damascus · Street · Level 2')).toHaveLength(2);
  await press('All areas');
  expect(button('Browse descendants Malki')).toBeOnTheScreen();
  // The city of the opened area stays selected as a filter.
  expect(button('Filter assigned cities: Damascus')).toBeOnTheScreen();
  await press(/^Governorate:/);
  await press('Rif Dimashq');
  expect(screen.getByText('No areas match these filters.')).toBeOnTheScreen();
  expect(button('Filter assigned cities: Choose an assigned record')).toBeOnTheScreen();
});

test('when a colleague has archived the areas of the last page, the page before it is shown', async () => {
  const { world, named } = await open();
  const [malki] = named('Malki');
  if (!malki) throw new Error('There is no such area.');
  // The copies sort behind the real areas and fill a second page. Their ids differ, as list
  // entries need.
  world.areas.push(...Array.from({ length: 20 }, (_, index) => ({ ...malki, id: `copy-${index}`, sortOrder: 99 })));
  await readAgain();
  await press('Next');
  expect(button('Edit Mezzeh')).toBeNull();
  // Takes off the same 20 copies, which were added at the end. The second page is gone while the
  // screen still stands on it.
  world.areas.splice(-20);
  await readAgain();
  expect(button('Edit Mezzeh')).toBeOnTheScreen();
});

test('an impatient finger does not take an area back that it has just closed', async () => {
  await open();
  await press('Deactivate Mezzeh');
  // No time passes between the two steps, so a second tap on the same spot would land on the
  // opposite action.
  expect(button('Activate Mezzeh')).toBeDisabled();
});

test('whoever may not change areas only looks at them', async () => {
  await open('tenant2');
  expect(button('Browse descendants Mezzeh')).toBeOnTheScreen();
  expect(button('Geography change history')).toBeOnTheScreen();
  for (const name of ['Add area', 'Edit Mezzeh', 'Archive Mezzeh']) expect(button(name)).toBeNull();
});

test('a change of which the server tells no names is in the history all the same', async () => {
  const { world } = await open();
  const body = { items: [{ id: '1', action: 'AREA_CREATED', actorName: 'Maya' }], total: 1 };
  // Despite its name, this fault answers with status 200 and the given body, which lacks the names
  // of the area.
  planFault(world, { path: '/api/tenant/geo/history', kind: 'refuse', status: 200, body });
  await press('Geography change history');
  expect(screen.getByText('Area created · Geographic record')).toBeOnTheScreen();
});

test('coverage and areas that could not be read are read again, each on its own', async () => {
  // Two requests fail: the coverage and the areas. Neither may pass for an empty result, so both
  // empty texts must be absent until a retry succeeds.
  await open('tenant-homs', { path: '/api/tenant/geo', kind: 'drop', next: 2 });
  expect(screen.queryByText('No linked cities yet.')).toBeNull();
  expect(screen.queryByText(/^The platform has not assigned a city/)).toBeNull();
  for (const retry of screen.getAllByRole('button', { name: 'Retry' })) await fireEvent.press(retry);
  await settle();
  expect(screen.getByText('No linked cities yet.')).toBeOnTheScreen();
  expect(screen.getByText(/^The platform has not assigned a city/)).toBeOnTheScreen();
});
