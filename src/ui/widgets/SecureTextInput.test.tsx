/*
 * Follows one field through a press on the eye, a change of language, a spell as a plain field and
 * a disabled state, and checks that the secret stays revealed when the eye returns.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SecureTextInput } from './SecureTextInput';

/**
 * Jest lets a mock factory use an outer variable only if its name begins with `mock`.
 */
let mockLanguage = 'en';
jest.mock('expo-router', () => ({ useSegments: () => ['(auth)'] }));
jest.mock('../language/I18nProvider', () => ({ useI18n: () => ({ language: mockLanguage }) }));

const isHidden = () => screen.getByDisplayValue('1234').props.secureTextEntry;

test('the eye shows the secret, and what it shows outlasts a change of language and a plain spell', async () => {
  const { rerender } = await render(<SecureTextInput secureTextEntry value="1234" />);
  expect(isHidden()).toBe(true);
  await fireEvent.press(screen.getByRole('button', { name: 'Show password' }));
  expect(isHidden()).toBe(false);

  mockLanguage = 'ar';
  await rerender(<SecureTextInput value="1234" />);
  expect(screen.queryByRole('button')).not.toBeOnTheScreen();
  await rerender(<SecureTextInput secureTextEntry editable={false} value="1234" />);
  expect(screen.getByRole('button', { name: 'إخفاء كلمة المرور' })).toBeDisabled();
  expect(isHidden()).toBe(false);
});
