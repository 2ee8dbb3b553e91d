/*
 * Checks that a picture that failed to load gives way to its fallback only until the app is
 * returned to, and that a bare path is given a server address in front.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { foreground } from '@/platform/foreground';
import { Picture } from './Picture';

test('a picture that could not be loaded is tried again when the person comes back', async () => {
  let comeBack = () => {};
  // Keeps the listener that the picture registers, so that the test can call it later as if the
  // person had returned.
  jest.spyOn(foreground, 'onReturn').mockImplementation((listener) => {
    comeBack = listener;
    return () => undefined;
  });
  await render(<Picture uri="https://media.example/logo.png" label="Logo" fallback={<Text>No logo</Text>} />);
  await fireEvent(screen.getByLabelText('Logo'), 'error', { nativeEvent: { error: '' } });
  expect(screen.getByText('No logo')).toBeOnTheScreen();
  await act(async () => comeBack());
  expect(screen.getByLabelText('Logo')).toBeOnTheScreen();
});

test('a path without the address of the server is found there', async () => {
  await render(<Picture uri="/media/1.png" label="Offer" fallback={null} />);
  expect(JSON.stringify(screen.getByLabelText('Offer').props.source)).toMatch(/https?:\/\/[^/]+\/media\/1\.png/);
});
