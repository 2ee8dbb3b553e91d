/*
 * Checks the choice, the sheet and the pager by what a user can read and press, inside the safe
 * area and language providers. The expected labels are Arabic, so the tests rely on the language
 * provider starting in that language. Presses and renders are awaited, so that state changes are
 * on the screen before the next expectation.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { I18nProvider } from '../../language/I18nProvider';
import { CodChoice } from './CodChoice';
import { CodPager } from './CodParts';
import { CodSheet } from './CodSheet';

// No navigator is mounted here, so the router is replaced by these two hooks. Code under test that
// needs another export of expo-router must have it added.
jest.mock('expo-router', () => ({ useSegments: () => ['(tenant)'], useIsFocused: () => true }));

/**
 * Without initial metrics, SafeAreaProvider renders no children until the native side reports its
 * measurements, which does not happen in a test.
 */
const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 24, bottom: 16, left: 0, right: 0 },
};

const inApp = (part: ReactNode) => (
  <SafeAreaProvider initialMetrics={metrics}>
    <I18nProvider>{part}</I18nProvider>
  </SafeAreaProvider>
);

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const press = (name: string | RegExp) => fireEvent.press(button(name));

/**
 * Fires requestClose on the first Modal, the event by which React Native reports the Android back
 * key. Does nothing when no modal is rendered.
 */
async function pressBackKey() {
  const [modal] = screen.container.queryAll((element) => element.type === 'Modal');
  if (modal) await fireEvent(modal, 'requestClose');
}

test('a choice is found by part of its name, and the search lasts until something is chosen', async () => {
  const onChange = jest.fn();
  const options = [
    { id: '', name: 'الكل' },
    { id: 'dam', name: 'Damascus' },
    { id: 'alp', name: 'Aleppo' },
    // Listed twice by the server.
    { id: 'dam', name: 'Damascus' },
  ];
  // The value matches no option, so the field must read as if nothing were chosen, which the name
  // in the next press relies on.
  await render(inApp(<CodChoice label="المحافظة" value="gone" options={options} onChange={onChange} />));

  await press('المحافظة: اختيار');
  // Spaces and mixed case show that the search text is trimmed and compared without regard to
  // case.
  await fireEvent.changeText(screen.getByLabelText('بحث'), ' aLe ');
  expect(screen.queryByText('Damascus')).not.toBeOnTheScreen();
  await press('إغلاق');
  expect(screen.queryByText('Aleppo')).not.toBeOnTheScreen();
  expect(onChange).not.toHaveBeenCalled();

  // The sheet was closed without a choice, so the old search must still hide Damascus.
  await press(/المحافظة/);
  expect(screen.queryByText('Damascus')).not.toBeOnTheScreen();
  await press('Aleppo');
  expect(onChange).toHaveBeenCalledWith('alp');

  await press(/المحافظة/);
  // The choice of Aleppo has cleared the search. getByText throws on two matches, so this also
  // proves that the option listed twice is shown once.
  expect(screen.getByText('Damascus')).toBeOnTheScreen();
  await fireEvent.changeText(screen.getByLabelText('بحث'), 'Homs');
  expect(screen.getByText('لا توجد خيارات مطابقة.')).toBeOnTheScreen();
});

test('a sheet cannot be closed while its request runs', async () => {
  const onClose = jest.fn();
  const sheet = (busy: boolean) =>
    inApp(
      <CodSheet title="دفعة" busy={busy} onClose={onClose}>
        <Text>المبلغ</Text>
      </CodSheet>,
    );
  const { rerender } = await render(sheet(true));
  await press('إغلاق');
  await pressBackKey();
  expect(onClose).not.toHaveBeenCalled();

  await rerender(sheet(false));
  // The mock does not hide the sheet, so it is still open for the back key after the button: one
  // call each, two in all.
  await press('إغلاق');
  await pressBackKey();
  expect(onClose).toHaveBeenCalledTimes(2);
});

// No pageSize is passed, so the rows rest on the pager's default: 20 items fill one page and 21
// need two. An empty list still reads as page 1 of 1.
test.each([
  [1, 0, '1 / 1 · 0', false, false],
  [1, 20, '1 / 1 · 20', false, false],
  [1, 21, '1 / 2 · 21', false, true],
  [2, 21, '2 / 2 · 21', true, false],
])('page %i of %i items reads "%s"', async (page, total, text, hasPrevious, hasNext) => {
  const onPage = jest.fn();
  await render(inApp(<CodPager page={page} total={total} onPage={onPage} />));
  expect(screen.getByText(text)).toBeOnTheScreen();
  await press('السابق');
  await press('التالي');
  // Both buttons are pressed in every row, and a press at an end of the range must give no call.
  // With 21 items, page 1 expects [[2]] and page 2 expects [[1]].
  expect(onPage.mock.calls).toEqual([...(hasPrevious ? [[page - 1]] : []), ...(hasNext ? [[page + 1]] : [])]);
});
