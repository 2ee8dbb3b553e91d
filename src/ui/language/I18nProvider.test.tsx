/*
 * Renders the provider with a mocked restart and layout direction, and checks what the user gets:
 * the stored language, the error screen with its retry, and the cover while a restart is pending.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { layoutDirection } from '@/platform/layoutDirection';
import { I18nProvider, useI18n } from './I18nProvider';

const mockRestart = jest.fn(async () => undefined);
// Jest moves this call above the imports. The arrow function therefore reads `mockRestart` only
// when a restart is requested, after the constant has been set.
jest.mock('@/platform/restartApp', () => ({ restartApp: () => mockRestart() }));

beforeEach(async () => {
  await AsyncStorage.clear();
  // Right to left matches Arabic, the language used when none is stored, so the app starts without
  // a restart.
  jest.spyOn(layoutDirection, 'isRightToLeft').mockReturnValue(true);
});

function Welcome() {
  const { t, setLanguage } = useI18n();
  return <Text onPress={() => setLanguage('en')}>{t('common.welcome')}</Text>;
}

test.each([
  ['ar', true, 'إعادة المحاولة'],
  ['en', false, 'Retry'],
])('applies the stored language %p', async (language, rightToLeft, retry) => {
  await AsyncStorage.setItem('@nolto_sy_language', language);
  // The direction agrees with the language, as otherwise the provider would try to restart instead
  // of applying it.
  jest.spyOn(layoutDirection, 'isRightToLeft').mockReturnValue(rightToLeft);
  const { result } = await renderHook(useI18n, { wrapper: I18nProvider });

  expect(result.current).toMatchObject({ language, isRTL: rightToLeft, isHydrated: true, isChangingLanguage: false });
  expect(result.current.t('common.retry')).toBe(retry);
  expect(result.current.t('role.support')).toBe('role.support');
});

test('a language that cannot be applied is said in that language over the app, until it is tried again', async () => {
  // Only the first restart is refused. The one after the retry resolves while the app keeps
  // running, so that attempt ends at the limit of five seconds.
  mockRestart.mockRejectedValueOnce(new Error('refused'));
  await render(
    <I18nProvider>
      <Welcome />
    </I18nProvider>,
  );
  await fireEvent.press(screen.getByText('مرحباً'));

  expect(screen.getByRole('heading', { name: 'Unable to apply language' })).toBeOnTheScreen();
  expect(screen.getByText('مرحباً', { includeHiddenElements: true })).toBeOnTheScreen();

  // Faked before the press, so that the time limit of the retry runs on the clock that the test
  // advances.
  jest.useFakeTimers();
  await fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
  expect(mockRestart).toHaveBeenCalledTimes(2);
  expect(screen.getByRole('button', { name: 'Retry' })).toBeDisabled();

  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(screen.getByRole('button', { name: 'Retry' })).toBeEnabled();
  jest.useRealTimers();
});

test('from the press until the app starts anew, nobody types what the restart would lose', async () => {
  // The mocked restart does not end the app. On a faked clock the time limit does not pass, which
  // would replace the cover with the error.
  jest.useFakeTimers();
  await render(
    <I18nProvider>
      <Welcome />
    </I18nProvider>,
  );
  await fireEvent.press(screen.getByText('مرحباً'));
  expect(screen.getByLabelText('NOLTO Devid application loading')).toBeOnTheScreen();
  jest.useRealTimers();
});
