/*
 * Checks the registration picker through a small form that holds the value, once with a plain
 * option list and once with a place directory. The directory is made of a few fixed places, a
 * minimal browser and a mocked page read, so the tests can count reads and make them fail. Fake
 * timers drive these reads, which is why a test has to call `settle` before it counts them.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Pressable, Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { PlaceBrowserProps, PlaceFilters, ReferencePlace, ReferenceType } from './placeDirectory';
import { RegistrationPicker } from './RegistrationPicker';

jest.mock('expo-router', () => ({ useSegments: () => ['(auth)'], useIsFocused: () => true }));
jest.mock('../../language/I18nProvider', () => ({ useI18n: () => ({ language: 'en', isRTL: false }) }));

const options = [
  { id: 'damascus', label: 'Damascus' },
  { id: 'homs', label: 'Homs' },
  { id: 'other', label: 'Other' },
];

/**
 * Each place covers one case: a village without an older id, a city and a region that share the
 * older id `homs`, and a region whose older id is missing from `options`.
 */
const places: ReferencePlace[] = [
  { id: 'p1', name: 'Ain al-Fijah', type: 'VILLAGE' },
  { id: 'p2', name: 'Homs city', type: 'CITY', legacyCityId: 'homs' },
  { id: 'p3', name: 'Homs Governorate', type: 'GOVERNORATE', legacyRegionId: 'homs' },
  { id: 'p4', name: 'Aleppo Governorate', type: 'GOVERNORATE', legacyRegionId: 'aleppo' },
];

/** A simple place directory that offers every place that can be chosen. */
function Browser({ visible, onClose, onSelect, canSelect }: PlaceBrowserProps) {
  // Nothing is drawn until the picker opens the browser, so finding a place on the screen also
  // proves that it was opened.
  if (!visible) return null;
  return places.filter(canSelect).map((place) => (
    <Pressable
      key={place.id}
      role="menuitem"
      onPress={() => {
        // The choice is reported before the browser closes, so the picker handles the two
        // callbacks in this order.
        onSelect(place);
        onClose();
      }}
    >
      <Text>{place.name}</Text>
    </Pressable>
  ));
}

/**
 * Stands in for the network. It lies outside `directory` so that tests can count its calls and
 * replace its answer.
 */
const readPage = jest.fn<Promise<{ items: ReferencePlace[] }>, [PlaceFilters]>();

const directory = {
  Browser,
  // The filters are the whole query key, so the read by id and the read by older id are cached
  // apart. With `retry` off, a failed read counts as one call.
  pageQuery: (filters: PlaceFilters) => ({
    queryKey: [filters],
    queryFn: () => readPage(filters),
    staleTime: 60_000,
    retry: false,
  }),
};

type FormProps = { start: string; referenceType?: ReferenceType; onChange: (id: string) => void };

function Form({ start, referenceType, onChange }: FormProps) {
  // The value is kept in state because the picker is controlled: without it, a pick would be
  // reported but never shown.
  const [value, setValue] = useState(start);
  const change = (id: string) => {
    onChange(id);
    setValue(id);
  };
  const picker = { label: 'City', options, value, onChange: change };
  // `referenceType` and `directory` are passed together or not at all, as the props of the picker
  // demand.
  return referenceType ? (
    <RegistrationPicker {...picker} referenceType={referenceType} directory={directory} />
  ) : (
    <RegistrationPicker {...picker} />
  );
}

/**
 * Returns the `onChange` mock, so that a test can check which ids reached the form and in what
 * order.
 */
async function renderPicker(start: string, referenceType?: ReferenceType) {
  const onChange = jest.fn();
  const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, bottom: 0, left: 0, right: 0 } };
  // A new client for each render keeps the answers of one test out of the next.
  await render(
    <QueryClientProvider client={new QueryClient({ defaultOptions: { queries: { gcTime: 0 } } })}>
      <SafeAreaProvider initialMetrics={metrics}>
        <Form start={start} referenceType={referenceType} onChange={onChange} />
      </SafeAreaProvider>
    </QueryClientProvider>,
  );
  return onChange;
}

/** Waits until all reads have ended. */
const settle = () => act(() => jest.advanceTimersByTimeAsync(20));

const field = (text: string) => screen.findByRole('button', { name: `City: ${text}` });

beforeEach(() => {
  jest.useFakeTimers();
  // The checks for `undefined` matter: a read by id sends no older id, and without them it would
  // match every place that has none either, such as `p1`.
  readPage.mockImplementation(async ({ id, legacyCityId, legacyRegionId }) => ({
    items: places.filter(
      (place) =>
        place.id === id ||
        (legacyCityId !== undefined && place.legacyCityId === legacyCityId) ||
        (legacyRegionId !== undefined && place.legacyRegionId === legacyRegionId),
    ),
  }));
});

// The search `  HO ` finds only Homs, so neither spaces around it nor letter case count. It
// survives closing the sheet, while after a pick all three options are back. Pressing the chosen
// option again must not call `onChange` a second time.
test('a search narrows the list, a pick ends it, and closing without one keeps it', async () => {
  const onChange = await renderPicker('');
  await fireEvent.press(await field('Select'));
  await fireEvent.changeText(screen.getByLabelText('Select'), '  HO ');
  expect(screen.getAllByRole('radio')).toHaveLength(1);

  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  await fireEvent.press(await field('Select'));
  expect(screen.getByLabelText('Select')).toHaveDisplayValue('  HO ');

  await fireEvent.press(screen.getByRole('radio', { name: 'Homs' }));
  expect(onChange.mock.calls).toEqual([['homs']]);
  await fireEvent.press(await field('Homs'));
  expect(screen.getAllByRole('radio')).toHaveLength(3);
  expect(screen.getByRole('radio', { name: 'Homs' })).toBeChecked();
  await fireEvent.press(screen.getByRole('radio', { name: 'Homs' }));
  expect(onChange).toHaveBeenCalledTimes(1);
});

// The last column counts reads. The id `p1` is found at once, `homs` needs a second read by older
// id, and `other` needs none. For `unknown` both reads come back empty, so the placeholder stays.
test.each([
  ['city', 'p1', 'Ain al-Fijah', 1],
  ['city', 'homs', 'Homs city', 2],
  ['region', 'homs', 'Homs Governorate', 2],
  ['city', 'other', 'Other', 0],
  ['city', 'unknown', 'Select', 2],
] as const)('a %s with the value %j reads %j', async (referenceType, value, name, reads) => {
  await renderPicker(value, referenceType);
  await settle();
  expect(await field(name)).toBeOnTheScreen();
  expect(readPage).toHaveBeenCalledTimes(reads);
});

// The name can only come from the picked place here, as the read fails. A failed read is not an
// empty answer, so the lookup by older id does not start and the count stays at one.
test('a village from the directory is named although the network is gone', async () => {
  readPage.mockRejectedValue(new Error('offline'));
  const onChange = await renderPicker('', 'city');
  await fireEvent.press(await field('Select'));
  expect(screen.queryByText('Homs Governorate')).not.toBeOnTheScreen();

  await fireEvent.press(screen.getByText('Ain al-Fijah'));
  expect(onChange.mock.calls).toEqual([['p1']]);
  await settle();
  expect(await field('Ain al-Fijah')).toBeOnTheScreen();
  expect(readPage).toHaveBeenCalledTimes(1);
});

// Aleppo is not offered because its older id is not among the options. Homs is, and the form
// receives `homs` rather than the directory id `p3`.
test('a region comes from the list, or from the directory if the list has it too', async () => {
  const onChange = await renderPicker('', 'region');
  await fireEvent.press(await field('Select'));
  await fireEvent.press(screen.getByRole('radio', { name: 'Damascus' }));

  await fireEvent.press(screen.getByRole('button', { name: 'Search the Syrian place directory' }));
  expect(screen.queryByText('Aleppo Governorate')).not.toBeOnTheScreen();
  await fireEvent.press(screen.getByText('Homs Governorate'));
  expect(onChange.mock.calls).toEqual([['damascus'], ['homs']]);
  await settle();
});
