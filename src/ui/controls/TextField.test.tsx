import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import type { TypedNumber } from '../input/typedNumbers';
import { I18nProvider } from '../language/I18nProvider';
import { TextField } from './TextField';

jest.mock('expo-router', () => ({ useSegments: () => ['(merchant)'] }));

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
  await fireEvent(field, 'focus', {});
  await fireEvent.changeText(field, typed);
  expect(screen.getByDisplayValue(shown)).toBeOnTheScreen();
  expect(screen.queryAllByRole('alert')).toHaveLength(isMarked ? 1 : 0);
});

test('what is left unfinished is marked when the person goes on, and the fault of the form comes first', async () => {
  const { rerender } = await render(<Field number="amount" />, { wrapper: I18nProvider });
  const field = screen.getByLabelText('Value');
  await fireEvent(field, 'focus', {});
  await fireEvent.changeText(field, '12.');
  expect(screen.queryByRole('alert')).toBeNull();
  await fireEvent(field, 'blur', {});
  expect(screen.getByRole('alert')).toHaveTextContent(/12500/);
  await rerender(<Field number="amount" error="Too much" />);
  expect(screen.getByRole('alert')).toHaveTextContent('Too much');
});

test('a stored text that is longer than the field allows is not cut, and a word in it can be replaced', async () => {
  const note = 'Ring twice, the bell is weak.';
  const field = (value: string) => (
    <TextField label="Note" maxLength={10} value={value} onChangeText={() => undefined} />
  );
  const { rerender } = await render(field(note), { wrapper: I18nProvider });
  await rerender(field('Ring twice, the bell is .'));
  expect(screen.getByLabelText('Note').props.maxLength).toBe(note.length);
});
