/*
 * Checks what a text field hands to its owner and when it shows a fault. The tests drive it by the
 * events a person causes: focus, typing, then blur or a closing keyboard. Their order matters,
 * because a field counts as left from the start, and stops doing so only once it has the focus and
 * no fault. Until it is left again, an unfinished text goes unmarked. Some tests let a small
 * stateful wrapper hold the typed text, others set the value themselves.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { KeyboardEvents } from 'react-native-keyboard-controller';
import type { TypedNumber } from '../input/typedNumbers';
import { I18nProvider } from '../language/I18nProvider';
import { TextField } from './TextField';

jest.mock('expo-router', () => ({ useSegments: () => ['(merchant)'] }));

/**
 * Feeds each change back as the value, so the tests see the text after the field has converted it.
 */
function Field({ number, error }: { number?: TypedNumber; error?: string }) {
  const [value, setValue] = useState('');
  return <TextField label="Value" number={number} error={error} value={value} onChangeText={setValue} />;
}

test.each<[TypedNumber, string, string, boolean]>([
  // Kind of number, typed text, shown text, and whether the field shows an error.
  ['amount', '١٢٫٥', '12٫5', false],
  ['amount', '12.', '12.', false],
  ['amount', '1,000', '1,000', true],
  ['wholeAmount', '۱۲۰۰', '1200', false],
  ['wholeAmount', '12.5', '12.5', true],
  ['count', '-3', '-3', true],
  ['code', '٠٠٤٢', '0042', false],
  ['phone', '٠٩٣٣ ١٢٣ ٤٥٦', '0933 123 456', false],
  ['phone', 'x', 'x', true],
])('a field for a number of the kind "%s" in which somebody types "%s"', async (number, typed, shown, isMarked) => {
  await render(<Field number={number} />, { wrapper: I18nProvider });
  const field = screen.getByLabelText('Value');
  // Without the focus the field would still count as left, and the unfinished "12." would be
  // marked at once.
  await fireEvent(field, 'focus', {});
  await fireEvent.changeText(field, typed);
  expect(screen.getByDisplayValue(shown)).toBeOnTheScreen();
  // Read while the field still has the focus: "1,000" is marked even then, whereas "12." is still
  // tolerated.
  expect(screen.queryAllByRole('alert')).toHaveLength(isMarked ? 1 : 0);
});

test('what is left unfinished is marked when the person goes on, and the fault of the form comes first', async () => {
  const { rerender } = await render(<Field number="amount" />, { wrapper: I18nProvider });
  const field = screen.getByLabelText('Value');
  await fireEvent(field, 'focus', {});
  await fireEvent.changeText(field, '12.');
  expect(screen.queryByRole('alert')).toBeNull();
  await fireEvent(field, 'blur', {});
  // Only the example number in the message is matched, so the rest of its wording is free to
  // change.
  expect(screen.getByRole('alert')).toHaveTextContent(/12500/);
  await rerender(<Field number="amount" error="Too much" />);
  expect(screen.getByRole('alert')).toHaveTextContent('Too much');
});

// The limit cuts the inserted letters and keeps what followed them. "01ABCDEFGH234" is three
// letters too long and shares the end "234" with "01234", so "01ABCDE" and "234" remain. Direction
// marks are removed before counting, which is why the first date fits whole.
test.each([
  // The text before, what the field then holds by the keyboard or a paste, and what is left of it within ten letters.
  ['', '\u20662026-12-03\u2069', '2026-12-03'],
  ['', '\u200Esami@devid.example', 'sami@devid'],
  ['0123456789', '012X3456789', '0123456789'],
  ['01234', '01ABCDEFGH234', '01ABCDE234'],
  ['aaaaaaaaaa', 'aaaaaaaaaaa', 'aaaaaaaaaa'],
  // A longer text of the server is not cut, and a word in it can be replaced.
  ['Ring twice, the bell is weak.', 'Ring twice, the bell is quiet!', 'Ring twice, the bell is quiet'],
])('in a field for ten letters, "%s" becomes "%s" and then "%s"', async (before, typed, shown) => {
  const onChangeText = jest.fn();
  await render(<TextField label="Note" maxLength={10} value={before} onChangeText={onChangeText} />, {
    wrapper: I18nProvider,
  });
  await fireEvent.changeText(screen.getByLabelText('Note'), typed);
  // The value never changes here, so the result is read from the callback and not from the screen.
  expect(onChangeText).toHaveBeenCalledWith(shown);
});

test('a fault of an unfinished text is told once the field has been left, and goes when the text is right', async () => {
  const field = (fault: string, value = '5/1') => (
    <TextField label="Day" value={value} faultWhenLeft={fault} onChangeText={() => undefined} />
  );
  // The text comes with a draft.
  const { rerender } = await render(field('Write 2026-12-31.'), { wrapper: I18nProvider });
  expect(screen.getByRole('alert')).toHaveTextContent('Write 2026-12-31.');

  // The faulty day is cleared, the next form is begun, or a day that was right is changed.
  for (const before of ['', '', '2026-12-31']) {
    await fireEvent(screen.getByLabelText('Day'), 'focus', {});
    // An empty fault during typing is what ends the "left" state. From then on the same fault
    // stays silent until the blur, which also puts the field back into the state the next round
    // starts from.
    await rerender(field('', before));
    expect(screen.queryByRole('alert')).toBeNull();
    await rerender(field('Write 2026-12-31.', '2'));
    expect(screen.queryByRole('alert')).toBeNull();
    await fireEvent(screen.getByLabelText('Day'), 'blur', {});
    expect(screen.getByRole('alert')).toHaveTextContent('Write 2026-12-31.');
  }
});

test('whoever closes the keyboard with the back button reads what is wrong, though the field keeps the focus', async () => {
  await render(<Field number="amount" />, { wrapper: I18nProvider });
  await fireEvent(screen.getByLabelText('Value'), 'focus', {});
  await fireEvent.changeText(screen.getByLabelText('Value'), '12.');
  expect(screen.queryByRole('alert')).toBeNull();
  // The field listens for the keyboard only while it has the focus, so the handler exists only
  // after the focus event. If none was registered, nothing is called and the last expectation
  // fails.
  const [, closed] = jest.mocked(KeyboardEvents.addListener).mock.lastCall ?? [];
  await act(async () => closed?.({} as never));
  expect(screen.getByRole('alert')).toHaveTextContent(/12500/);
});

test('a keyboard offers no words for a password, also while it is shown', async () => {
  await render(<TextField secureTextEntry label="Password" value="secret" onChangeText={jest.fn()} />, {
    wrapper: I18nProvider,
  });
  // The button is found by its Arabic label, as no language is chosen here. Pressing it turns
  // `secureTextEntry` off on the input, while `autoCorrect` follows the field's own prop and has
  // to stay off.
  await fireEvent.press(screen.getByLabelText('إظهار كلمة المرور'));
  expect(screen.getByLabelText('Password').props).toMatchObject({ secureTextEntry: false, autoCorrect: false });
});
