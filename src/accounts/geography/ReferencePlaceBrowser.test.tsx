/*
 * Walks through the place browser as a person would: going down and up, searching, marking and
 * choosing, with the keyboard open or closed and after a failed read. `Form` owns the visibility
 * that the browser expects from its parent, and `open` renders it and presses its button. The
 * sandbox logs what it receives, so the tests can also count the requests. Sandbox and keyboard
 * state are set afresh before each test.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { type ComponentProps, useState } from 'react';
import { useKeyboardState } from 'react-native-keyboard-controller';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { GeoButton } from './kit/GeoButton';
import { ReferencePlaceBrowser } from './ReferencePlaceBrowser';

type Choice = Omit<ComponentProps<typeof ReferencePlaceBrowser>, 'visible' | 'onClose'>;

let sandbox: ReturnType<typeof connectSandbox>;
const reads = () => sandbox.world.received.filter(({ path }) => path === '/api/geo/places').length;

let isKeyboardOpen: boolean;
/**
 * Stands in for the keyboard hook and reads `isKeyboardOpen` when it is called. Setting the
 * variable renders nothing by itself; the tests type afterwards, and that render picks up the new
 * value.
 */
const keyboard = (select: (state: object) => unknown) => select({ isVisible: isKeyboardOpen });

beforeEach(() => {
  sandbox = connectSandbox();
  isKeyboardOpen = false;
  jest.mocked(useKeyboardState).mockImplementation(keyboard as never);
});

function Form(choice: Choice) {
  const [visible, setVisible] = useState(false);
  return (
    <>
      <GeoButton label="Open" onPress={() => setVisible(true)} />
      <ReferencePlaceBrowser {...choice} visible={visible} onClose={() => setVisible(false)} />
    </>
  );
}

async function open(choice: Choice = {}) {
  await renderRoutes({ index: () => <Form {...choice} /> }, { initialUrl: '/' });
  // A closed sheet must not read any places.
  expect(reads()).toBe(0);
  await press('Open');
}

const search = () => screen.getByLabelText('Search places');
/**
 * The spoken name starts with the place's own name, followed by its type. Anchoring it keeps "Rif
 * Dimashq" from matching "Sahnaya · Town · Rif Dimashq". It gives null for no match but throws for
 * several, so a name shared by a city and its governorate needs the full label.
 */
const place = (name: string) => screen.queryByRole('button', { name: new RegExp(`^${name} · `) });

/**
 * The default pause is long enough for a search to be sent. A shorter one leaves it waiting.
 */
async function type(text: string, pause = 300) {
  await fireEvent.changeText(search(), text);
  await act(() => jest.advanceTimersByTimeAsync(pause));
  await settle();
}

test('a person goes down from the governorates, searches below the open place and goes up again', async () => {
  await open();
  expect(place('Homs')).toBeOnTheScreen();
  expect(place('Tadmor')).not.toBeOnTheScreen();
  // One request serves two reads: the opening list and the lookup of governorate names ask with
  // the same filters.
  expect(reads()).toBe(1);

  await type('Rif Di');
  await press('Browse places within');
  expect(search()).toHaveDisplayValue('');
  expect(place('Darayya')).toBeOnTheScreen();
  expect(place('Sahnaya')).not.toBeOnTheScreen();

  // Browsing listed only what lies directly below Rif Dimashq, so Sahnaya was missing; the search
  // reaches deeper. Salamiyah contains "ya" as well but lies outside the open place.
  await type('ya');
  expect(screen.getByRole('button', { name: 'Sahnaya · Town · Rif Dimashq' })).toBeOnTheScreen();
  expect(place('Salamiyah')).not.toBeOnTheScreen();

  await press('Devid');
  expect(search()).toHaveDisplayValue('');
  expect(place('Homs')).toBeOnTheScreen();
  expect(screen.queryByText('Select a place')).not.toBeOnTheScreen();
});

test('while the keyboard is open, there is only the search and what it finds, until a place is marked', async () => {
  await open({ onSelect: jest.fn() });
  const around = [/^Search in Arabic or English/, /View source$/, 'Devid', 'Next', 'Select a place'];
  const seen = () => around.filter((text) => screen.queryByText(text));
  // Finding all five texts first gives the empty lists further down their meaning: a misspelt text
  // would otherwise pass as hidden.
  expect(seen()).toEqual(around);

  isKeyboardOpen = true;
  await type('Rif Di');
  expect(seen()).toEqual([]);
  await press(/^Rif Dimashq · /);
  expect(screen.getByRole('button', { name: 'Choose Rif Dimashq' })).toBeEnabled();
  // Typing again removes the mark, and with it the buttons that had come back above the keyboard.
  await type('Rif Dim');
  expect(seen()).toEqual([]);
  expect(screen.queryByRole('button', { name: 'Choose Rif Dimashq' })).toBeNull();
  await press(/^Rif Dimashq · /);
  await press('Browse places within');
  // Below the top, the trail stays even with the keyboard open, since it is the way back up.
  expect(screen.getByRole('button', { name: 'Devid' })).toBeOnTheScreen();
});

test('a search that is taken back in time asks nothing', async () => {
  await open();
  // The text is emptied before the pause is over, so the count stays at the one read from opening.
  await type('ho', 200);
  await type('');
  expect(reads()).toBe(1);
});

test('only a place that the form accepts can be chosen, also from another page', async () => {
  const onSelect = jest.fn();
  await open({ onSelect, canSelect: ({ type }) => type === 'CITY', selectionHint: 'Choose a city.' });
  expect(screen.getByRole('button', { name: 'Select a place' })).toBeDisabled();

  await press(/^Homs · /);
  expect(screen.getByRole('button', { name: 'Choose Homs' })).toBeDisabled();
  expect(screen.getByText('Choose a city.')).toBeOnTheScreen();

  await type('a');
  await press('Damascus · City · Damascus');
  expect(screen.queryByText('Choose a city.')).not.toBeOnTheScreen();
  // The mark outlives turning the page: Damascus is no longer listed, yet the button still names
  // and chooses it.
  await press('Next');
  expect(place('Damascus')).not.toBeOnTheScreen();
  await press('Choose Damascus');
  expect(onSelect.mock.calls).toEqual([[expect.objectContaining({ id: 'place-damascus', name: 'Damascus' })]]);

  // Choosing has closed the sheet, and opening it again starts without the old search and mark.
  await press('Open');
  expect(search()).toHaveDisplayValue('');
  expect(screen.getByRole('button', { name: 'Select a place' })).toBeDisabled();
});

test('a city that has the name of its governorate is found from there', async () => {
  const onSelect = jest.fn();
  await open({ onSelect, canSelect: ({ type }) => type === 'CITY' });
  await press('Damascus · Governorate');
  expect(screen.getByRole('button', { name: 'Choose Damascus' })).toBeDisabled();
  await press('Browse places within: Damascus');
  await press('Damascus · City · Damascus');
  // The button for going deeper is offered only while the marked place cannot be chosen itself.
  expect(screen.queryByRole('button', { name: /^Browse places within: / })).toBeNull();
  await press('Choose Damascus');
  expect(onSelect).toHaveBeenCalledWith(expect.objectContaining({ id: 'place-damascus' }));
});

test('a failed read can be tried again', async () => {
  // Planned before opening, because opening sends the read that is to fail. The fault is used up
  // by then, so the retry succeeds.
  planFault(sandbox.world, { path: '/api/geo/places', kind: 'drop' });
  await open();
  expect(await screen.findByText(/^Unable to complete the request/)).toBeOnTheScreen();
  expect(screen.queryByText('No matching places.')).not.toBeOnTheScreen();

  await press('Retry');
  await waitFor(() => expect(place('Homs')).toBeOnTheScreen());
  expect(screen.queryByText(/^Unable to complete the request/)).not.toBeOnTheScreen();
});
