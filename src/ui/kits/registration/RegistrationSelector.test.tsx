/*
 * Checks what the selector reports when a chip is pressed, for a single choice and for several.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { RegistrationSelector } from './RegistrationSelector';

jest.mock('expo-router', () => ({ useSegments: () => ['(auth)'] }));
jest.mock('../../language/I18nProvider', () => ({ useI18n: () => ({ language: 'en', isRTL: false }) }));

const options = ['A', 'B', 'C'].map((label) => ({ id: label, label }));

test('a single choice stays chosen when it is pressed again', async () => {
  const onChange = jest.fn();
  await render(<RegistrationSelector label="Vehicle" options={options} value="B" onChange={onChange} />);
  expect(screen.getByRole('radio', { checked: true })).toHaveAccessibleName('B');
  await fireEvent.press(screen.getByRole('radio', { name: 'B' }));
  expect(onChange).not.toHaveBeenCalled();
});

// The value `['B', 'A', 'B']` holds a duplicate on purpose. It is reduced to B, A, so pressing C
// appends it and gives B, A, C, while pressing B removes it completely and leaves only A. The
// order is that of choosing, not that of `options`.
test.each([
  ['C', ['B', 'A', 'C']],
  ['B', ['A']],
])('of several, pressing %p keeps the order of the others', async (pressed, expected) => {
  const onChange = jest.fn();
  await render(
    <RegistrationSelector multiple label="Zones" options={options} value={['B', 'A', 'B']} onChange={onChange} />,
  );
  await fireEvent.press(screen.getByRole('checkbox', { name: pressed }));
  expect(onChange).toHaveBeenCalledWith(expected);
});
