/*
 * Checks the parts of a sign-up step together, in Arabic: how fields treat typed digits, what a
 * screen reader is told, and where the buttons lead. The language and the router are mocked, so
 * the expected texts are the Arabic ones and navigation shows up as calls.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { RegistrationDocument } from './RegistrationDocument';
import { RegistrationField } from './RegistrationField';
import { RegistrationPending } from './RegistrationPending';
import { RegistrationShell } from './RegistrationShell';

// `canGoBack` answers true, so that the back button has a screen to return to.
jest.mock('expo-router', () => ({
  useSegments: () => ['(auth)'],
  router: { canGoBack: () => true, back: jest.fn(), replace: jest.fn() },
}));
jest.mock('../../language/I18nProvider', () => ({ useI18n: () => ({ language: 'ar', isRTL: true }) }));

const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, bottom: 0, left: 0, right: 0 } };

// The number mixes both sets of digits, Arabic-Indic `٩٦٣` and Persian `۹۳۳`, and both become
// Latin while the plus sign and the space stay. The address field has no phone keyboard, so its
// `٥` is passed on unchanged.
test('digits of an Arabic keyboard become a phone number, and stay what they are in a text', async () => {
  const onChangeText = jest.fn();
  await render(
    <>
      <RegistrationField label="الهاتف" keyboardType="phone-pad" value="" onChangeText={onChangeText} />
      <RegistrationField label="العنوان" value="" onChangeText={onChangeText} />
    </>,
  );
  await fireEvent.changeText(screen.getByLabelText('الهاتف'), '+٩٦٣ ۹۳۳');
  await fireEvent.changeText(screen.getByLabelText('العنوان'), 'شارع ٥');
  expect(onChangeText.mock.calls).toEqual([['+963 933'], ['شارع ٥']]);
});

// Without a section title the progress bar takes the name of the review step, and step 6 of 5 is
// still read out as it is. The field with an empty error must not raise an alert, so exactly one
// is expected. As no `onBack` is given, the back button falls through to the router.
test('a step names itself, says at the field what is wrong, and leads back and on to the sign-in of its role', async () => {
  await render(
    <SafeAreaProvider initialMetrics={metrics}>
      <RegistrationShell role="merchant" step={6} totalSteps={5} Logo={() => null} footer={null}>
        <RegistrationField label="الهاتف" error="الرقم قصير" value="12" onChangeText={jest.fn()} />
        <RegistrationField label="الاسم" error="" value="" onChangeText={jest.fn()} />
        <RegistrationDocument uploaded label="رخصة القيادة" loading={false} disabled={false} onPress={jest.fn()} />
        <RegistrationPending role="merchant" />
      </RegistrationShell>
    </SafeAreaProvider>,
  );
  expect(screen.getByRole('progressbar', { name: 'مراجعة الطلب' })).toHaveAccessibilityValue({ text: '6 / 5' });
  expect(screen.getAllByRole('alert').map((alert) => alert.props.children)).toEqual(['الرقم قصير']);
  expect(screen.getByRole('button', { name: 'استبدال المستند: رخصة القيادة' })).toBeOnTheScreen();

  await fireEvent.press(screen.getByRole('button', { name: 'السابق' }));
  expect(router.back).toHaveBeenCalledTimes(1);
  await fireEvent.press(screen.getByRole('button', { name: 'تسجيل الدخول' }));
  expect(router.replace).toHaveBeenCalledWith({ pathname: '/(auth)/login', params: { role: 'merchant' } });
});
