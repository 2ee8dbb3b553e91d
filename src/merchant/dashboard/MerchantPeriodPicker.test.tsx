/*
 * Checks the period picker together with its dialog: how days become moments, when a choice
 * counts, and which day a custom period starts with. Each test opens the dialog through `open`,
 * acts as a user would, and looks at the screen or at the calls to `onChange`. The picker is
 * rendered alone, so `value` stays as given even after a period is applied.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { MerchantPeriodPicker } from './MerchantPeriodPicker';
import type { MerchantDashboardPeriod } from './periods';

// Without a router or language provider around the picker, these two hooks have to be replaced.
jest.mock('expo-router', () => ({ useSegments: () => ['(merchant)'], useIsFocused: () => true }));
jest.mock('@/ui/language/I18nProvider', () => ({ useI18n: () => ({ language: 'en' }) }));

/**
 * Given at the start because the safe-area provider renders its children once it knows the
 * measurements, and no native side reports them in a test.
 */
const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, bottom: 0, left: 0, right: 0 } };
/**
 * A string has to match the whole name, so '15' finds the day and not the button "To: 15 Apr
 * 2024".
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

async function open(value: MerchantDashboardPeriod) {
  const onChange = jest.fn();
  await render(
    <SafeAreaProvider initialMetrics={metrics}>
      <MerchantPeriodPicker value={value} onChange={onChange} />
    </SafeAreaProvider>,
  );
  await press(/^Change financial summary period/);
  return onChange;
}

/**
 * Syria is at UTC+3 here, so 21:00Z on 31 March is the start of 1 April, and 20:59:59.999Z on 10
 * April is the last millisecond of that day.
 */
const april = { range: 'custom', from: '2024-03-31T21:00:00.000Z', to: '2024-04-10T20:59:59.999Z' } as const;

test('the days of a custom period are those of Syria, and new ones count once they are applied', async () => {
  const onChange = await open(april);
  expect(screen.getByText('April 2024')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'To: 10 Apr 2024' })).toBeOnTheScreen();

  // A start after the end moves the end to the same day, and the next press chooses the end.
  await press('15');
  expect(screen.getByRole('button', { name: 'To: 15 Apr 2024' })).toBeOnTheScreen();
  // The start is now 15 April, so 12 as the end gives a range that runs backwards. It is kept on
  // view with a message, and applying it does nothing.
  await press('12');
  expect(screen.getByText('Select a valid range of up to 366 days.')).toBeOnTheScreen();
  await press('Apply period');
  expect(onChange).not.toHaveBeenCalled();

  await press('20');
  await press('Apply period');
  // 15 to 20 April, both included: from midnight at the start of the 15th to the last millisecond
  // of the 20th, Syrian time.
  const applied = { range: 'custom', from: '2024-04-14T21:00:00.000Z', to: '2024-04-20T20:59:59.999Z' };
  expect(onChange.mock.calls).toEqual([[applied]]);
  expect(screen.queryByText('Apply period')).not.toBeOnTheScreen();
});

test('a period that was not applied is forgotten', async () => {
  const onChange = await open({ range: '7d' });
  await fireEvent.press(screen.getByRole('radio', { name: '6 months' }));
  await press('Close');
  await press(/^Change financial summary period/);
  expect(screen.getByRole('radio', { name: 'Last 7 days', checked: true })).toBeOnTheScreen();
  expect(onChange).not.toHaveBeenCalled();
});

test('on a tablet that has been on since yesterday, a custom period begins with today', async () => {
  jest.useFakeTimers({ now: Date.parse('2026-08-02T10:00:00Z') });
  await open({ range: '7d' });
  await press('Close');
  // The picker stays mounted while the day changes, so a day remembered from the first opening
  // would show up as 2 Aug.
  jest.setSystemTime(Date.parse('2026-08-03T10:00:00Z'));
  await press(/^Change financial summary period/);
  await fireEvent.press(screen.getByRole('radio', { name: 'Custom range' }));
  expect(screen.getByRole('button', { name: 'From: 3 Aug 2026' })).toBeOnTheScreen();
});
