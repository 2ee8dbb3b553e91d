/*
 * Drives the record picker through a rendered form against the sandbox server, from the press on
 * its button to the text the form shows. `open` prepares the server's data, signs in as an
 * operator and renders, and the tests then press, search and look at the screen. The server's data
 * and its log of requests are shared through `world`, which lets a test add areas, plan a refusal,
 * hold an answer back or count reads. Changes to the data go into `prepare`, because the first
 * names are read as soon as the form is rendered.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { TenantRecordKind } from './records';
import { TenantRecordName } from './TenantRecordName';
import { TenantRecordPicker } from './TenantRecordPicker';

// The search waits for a pause in typing, which `search` passes by moving the fake clock.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Prepares the data before the sign-in and the first render, so that no read can see the old
 * state. `reads` compares the whole path: a request for `/api/tenant/geo/areas` does not count as
 * one for `/api/tenant/geo`.
 */
async function open(
  Form: () => React.JSX.Element,
  prepare?: (world: ReturnType<typeof connectSandbox>['world']) => void,
) {
  const { world } = connectSandbox();
  prepare?.(world);
  await signIn('tenant');
  await renderRoutes({ index: Form }, { initialUrl: '/' });
  await settle();
  return { world, reads: (path: string) => world.received.filter((request) => request.path === path).length };
}

/**
 * With the default pause the search is sent. A shorter one leaves it waiting, so that the next
 * text replaces it.
 */
async function search(text: string, pause = 250) {
  await fireEvent.changeText(screen.getByLabelText('Search by name'), text);
  await act(() => jest.advanceTimersByTimeAsync(pause));
  await settle();
}

/** A form with the three levels. A change of one level clears the levels below it. */
function DeskForm() {
  // All three ids are in one state, and `setDesk` replaces it as a whole. Each handler therefore
  // has to repeat the levels above its own and empty those below.
  const [{ governorate, city, zone }, setDesk] = useState({ governorate: '', city: '', zone: '' });
  return (
    <>
      <TenantRecordPicker
        kind="GOVERNORATE"
        label="Governorate"
        value={governorate}
        onChange={(record) => setDesk({ governorate: record?.id ?? '', city: '', zone: '' })}
      />
      <TenantRecordPicker
        kind="CITY"
        label="City"
        value={city}
        governorateId={governorate}
        onChange={(record) => setDesk({ governorate, city: record?.id ?? '', zone: '' })}
        allowClear
      />
      <TenantRecordPicker
        kind="ZONE"
        label="Zone"
        value={zone}
        cityId={city}
        onChange={(record) => setDesk({ governorate, city, zone: record?.id ?? '' })}
        disabled={city === ''}
      />
      <Text>{`Desk in ${city || 'no city'}, ${zone || 'no zone'}`}</Text>
    </>
  );
}

test('a place is chosen from the governorate down, and only another place clears what is chosen in it', async () => {
  const { reads } = await open(DeskForm);
  // Without a city the zone button is disabled, so the press must not open a list.
  await press('Zone: Choose an assigned record');
  expect(screen.queryByLabelText('Search by name')).toBeNull();

  // No governorate is chosen yet, so the cities of all of them are listed and Babbila is only on
  // the second page.
  await press('City: Choose an assigned record');
  await press('Next');
  await press('Babbila');
  expect(screen.getByText('Desk in city-babbila, no zone')).toBeOnTheScreen();
  await press('City: Babbila');
  // The list opens where it was left.
  await press('All records / no selection');
  expect(screen.getByText('Desk in no city, no zone')).toBeOnTheScreen();

  await press('Governorate: Choose an assigned record');
  await press('Damascus');
  await press('City: Choose an assigned record');
  // The chosen governorate now limits the cities. Its id is part of the picker's key, so the list
  // also starts again on the first page.
  expect(screen.queryByRole('button', { name: 'Duma' })).toBeNull();
  await press('Damascus');
  await press('Zone: Choose an assigned record');
  // Counted after the list has opened, so that its first read is not taken for one of the search.
  const before = reads('/api/tenant/geo');
  // Three texts are typed, but the first two get only 100 ms each. Only "mez" rests for 250 ms,
  // which makes one more read and not three.
  await search('m', 100);
  await search('me', 100);
  await search('mez');
  expect(reads('/api/tenant/geo')).toBe(before + 1);
  expect(screen.queryByRole('button', { name: 'Malki' })).toBeNull();
  await press('Mezzeh');
  expect(screen.getByText('Desk in city-damascus, zone-mezzeh')).toBeOnTheScreen();

  // Choosing the same record again closes the list without calling `onChange`. If it were
  // reported, the form's handlers would empty the city or the zone.
  for (const place of ['Governorate', 'City']) {
    await press(`${place}: Damascus`);
    await press('Damascus');
    expect(screen.getByText('Desk in city-damascus, zone-mezzeh')).toBeOnTheScreen();
  }
});

// Each row is a kind, a saved id and the name expected on the button. The form passes no
// `selectedLabel`, so the name has to be looked up. The last row is an id that the lookup does not
// find, which gives the general text for a saved record.
test.each<[TenantRecordKind, string, string]>([
  ['GOVERNORATE', 'gov-rif-dimashq', 'Rif Dimashq'],
  ['CITY', 'city-duma', 'Duma'],
  ['ZONE', 'zone-mezzeh', 'Mezzeh'],
  // The older list of zones does not have this one.
  ['ZONE', 'zone-new', 'New Mezzeh'],
  ['AREA', 'street-mezzeh-1', 'Mezzeh Highway'],
  ['MERCHANT', 'store-qasioun', 'Qasioun Bakery'],
  ['CITY', 'city-homs', 'Saved record — select to review'],
])('a saved %s %s is called "%s"', async (kind, value, name) => {
  const nothing = () => undefined;
  await open(
    () => <TenantRecordPicker kind={kind} label="Place" value={value} onChange={nothing} />,
    ({ areas }) => {
      // A copy of an existing area keeps its other fields valid; only the id and the English name
      // differ.
      const [area] = areas;
      if (area) areas.push({ ...area, id: 'area-new', nameEn: 'New Mezzeh' });
    },
  );
  // The button says that the name is loading until the lookup has answered.
  await waitFor(() => screen.getByRole('button', { name: `Place: ${name}` }));
});

// Zones arrive with the name of their city, areas only with its id. Both must end up with the same
// label, such as "Mezzeh · Damascus", once a page has records of two cities.
test.each<TenantRecordKind>(['ZONE', 'AREA'])('a list of each %s in several cities names the city', async (kind) => {
  await open(
    () => <TenantRecordPicker kind={kind} label="Place" value="" onChange={() => undefined} />,
    ({ areas }) => {
      const [mezzeh] = areas;
      if (mezzeh) areas.push({ ...mezzeh, id: 'area-duma', cityId: 'city-duma', nameEn: 'Old Town' });
    },
  );
  await press('Place: Choose an assigned record');
  expect(screen.getByRole('button', { name: 'Mezzeh · Damascus' })).toBeOnTheScreen();
  await press('Old Town · Duma');
  // The form ignores the choice, so `value` stays empty. The button follows `value` and not the
  // picker's own memory of the last record.
  expect(screen.getByRole('button', { name: 'Place: Choose an assigned record' })).toBeOnTheScreen();
});

test('an area can be chosen before the names of the cities have come', async () => {
  const { world } = await open(
    () => <TenantRecordPicker kind="AREA" label="Place" value="" onChange={() => undefined} />,
    ({ areas }) => {
      const [mezzeh] = areas;
      if (mezzeh) areas.push({ ...mezzeh, id: 'area-duma', cityId: 'city-duma' });
    },
  );
  // Only the areas are answered at once, although they stand below the cities' path.
  planFault(world, { path: '/api/tenant/geo/areas', kind: 'slow', delayMs: 0 });
  const answer = holdBack(world, '/api/tenant/geo');
  await press('Place: Choose an assigned record');
  // The copied area has the same name, and without the cities' names nothing can be added to it.
  // Both buttons therefore read "Mezzeh" until `answer` lets the cities through.
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Mezzeh' })).toHaveLength(2));
  answer();
  await settle();
  expect(screen.getByRole('button', { name: 'Mezzeh · Duma' })).toBeOnTheScreen();
});

test('only areas in use can be chosen, and a list that could not be read is read again', async () => {
  const { world } = await open(
    () => (
      <>
        <TenantRecordPicker kind="AREA" label="Area" value="" onChange={() => undefined} />
        <Text>
          <TenantRecordName kind="CITY" value="city-duma" /> / <TenantRecordName kind="ZONE" value="zone-gone" />
        </Text>
      </>
    ),
    ({ areas }) => {
      // One area is switched off and another archived, as either alone must keep an area out of
      // the list.
      for (const area of areas) {
        if (area.nameEn === 'Mezzeh') area.isActive = false;
        if (area.nameEn === 'Malki') area.archivedAt = new Date().toISOString();
      }
    },
  );
  // The zone is in neither the list of zones nor that of areas, so its name falls back to the text
  // for an unavailable place.
  expect(screen.getByText('Duma / Location unavailable')).toBeOnTheScreen();

  // Planned only after the names are on the screen, because the lookup of a missing zone reads the
  // areas too and would use up the refusal.
  planFault(world, { path: '/api/tenant/geo/areas', kind: 'refuse', body: { code: 'GEOGRAPHY_AREAS_UNAVAILABLE' } });
  await press('Area: Choose an assigned record');
  expect(screen.getByText(/^The geography catalogue is currently unavailable/)).toBeOnTheScreen();
  await press('Retry');
  expect(screen.getByRole('button', { name: 'Shaalan' })).toBeOnTheScreen();
  for (const name of ['Mezzeh', 'Malki']) expect(screen.queryByRole('button', { name })).toBeNull();
  // The server's total still includes the areas that are left out.
  expect(screen.getByText('1 / 1 · 13')).toBeOnTheScreen();
  // The total follows the search, while the pages are counted from it: 13 or 2 records fit on one
  // page of 20.
  await search('sha');
  expect(screen.getByText('1 / 1 · 2')).toBeOnTheScreen();
});
