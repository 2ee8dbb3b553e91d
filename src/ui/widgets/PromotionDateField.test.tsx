/*
 * Drives the field as a user would: press it, change something in the dialog, then confirm, clear
 * or close. The tests check what reaches `onChange`, which is ISO text in UTC, while the times in
 * the tests are on the local clock and are converted first, so the expected values follow the
 * machine's own time zone. Only confirming and clearing may report a value.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { PromotionDateField, type PromotionDateFieldProps } from './PromotionDateField';

jest.mock('expo-router', () => ({ useSegments: () => ['(tenant)'], useIsFocused: () => true }));
jest.mock('../language/I18nProvider', () => ({ useI18n: () => ({ language: 'en' }) }));

const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, bottom: 0, left: 0, right: 0 } };
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const isSelected = (day: string) => screen.getByRole('button', { name: day }).props.accessibilityState?.selected;

async function open(value: string, startsWith?: PromotionDateFieldProps['startsWith']) {
  const onChange = jest.fn();
  await render(
    <SafeAreaProvider initialMetrics={metrics}>
      <PromotionDateField label="Start" value={value} startsWith={startsWith} onChange={onChange} />
    </SafeAreaProvider>,
  );
  await press(/^Start/);
  return onChange;
}

/** Converts a time on the clock of this machine to ISO text. */
const local = (time: string) => new Date(time).toISOString();

// Each part wraps round within itself without a carry: 23:30 plus an hour is 00:30 on the same
// day, and 10:59 plus a minute is 10:00, not 11:00.
test.each([
  ['Increase Hour', '2026-08-02T23:30', '2026-08-02T00:30'],
  ['Decrease Hour', '2026-08-02T00:30', '2026-08-02T23:30'],
  ['Increase Minute', '2026-08-02T10:59', '2026-08-02T10:00'],
  ['Decrease Minute', '2026-08-02T10:00', '2026-08-02T10:59'],
  ['31', '2026-08-02T10:30', '2026-08-31T10:30'],
])('%p changes nothing but its own part of %p', async (button, before, after) => {
  // The field gets a value with 41.5 seconds in it, while the expected text ends at the full
  // minute, so each row also shows that seconds are dropped.
  const onChange = await open(local(before).replace('00.000Z', '41.500Z'));
  await press(button);
  await press('Confirm selection');
  expect(onChange.mock.calls).toEqual([[local(after)]]);
  expect(screen.queryByText('Confirm selection')).not.toBeOnTheScreen();
});

test('leafing moves only the month, a day is taken from the month on view, and closing keeps nothing', async () => {
  const onChange = await open(local('2026-01-31T10:30'));
  expect(isSelected('31')).toBe(true);
  await press('Next month');
  expect(screen.getByText('February 2026')).toBeOnTheScreen();
  // February 2026 has 28 days, so no 29 may appear. Nor may the selected 31 January show up as the
  // 28th here, which the next check covers.
  expect(screen.queryByText('29')).not.toBeOnTheScreen();
  expect(isSelected('28')).toBe(false);
  await press('28');
  expect(screen.getByText('28 Feb 2026, 10:30')).toBeOnTheScreen();
  await press('Close');
  expect(onChange).not.toHaveBeenCalled();

  await press(/^Start/);
  expect(screen.getByText('January 2026')).toBeOnTheScreen();
  expect(isSelected('31')).toBe(true);
  await press('Clear date');
  expect(onChange.mock.calls).toEqual([['']]);
});

test.each([
  ['', undefined, '10:30'],
  ['tomorrow', undefined, '10:30'],
  ['', 'beginOfDay', '00:00'],
  ['', 'endOfDay', '23:59'],
] as const)('%p is no date, and choosing begins with %p at %s', async (value, startsWith, time) => {
  // The clock stands at 10:30:41.5 on 2 August 2026 (month 7 counts from zero), so an empty field
  // starts at 10:30 on that day unless `startsWith` sets the hours and minutes.
  jest.useFakeTimers({ now: new Date(2026, 7, 2, 10, 30, 41, 500) });
  try {
    const onChange = await open(value, startsWith);
    expect(screen.getByText('Choose date')).toBeOnTheScreen();
    await press('Confirm selection');
    expect(onChange).toHaveBeenCalledWith(local(`2026-08-02T${time}`));
  } finally {
    jest.useRealTimers();
  }
});
